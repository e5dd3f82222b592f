/*
 * Lets the player pick filters and a sort key in a window of check boxes and radio buttons, and
 * hands the choice back. Template builds the boxes in the order of SituationSortManager's
 * Attributes and Bands, and that order alone ties a box to its value: SetupDisplay and the getters
 * match them by place. SituationSortManager shows the dialog, calls SetupDisplay with its present
 * choice and reads the getters once OK is pressed; nothing is saved here.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Cards.SituationSortManager;

namespace Lanelight.Cards;

/// <summary>Which attributes and bands the card list shows, and what it is sorted by.</summary>
public sealed class DeckSortDialog : SelectableCommonDialog, ITemplate
{
    const float Left = -390, Step = 204;

    public required VaskUICheckBox[] AttributeBoxes { get; init; }

    public required VaskUICheckBox[] BandBoxes { get; init; }

    public required VaskUIRadioButtonManager RadioButtonManager { get; init; }

    public static new SceneObject Template()
    {
        // Bands wrap after four: the fifth, i = 4, starts a second row at x -390, y 34. A band
        // without master data keeps its box, with an empty caption, so the places still match.
        var dialog = new DeckSortDialog
        {
            AttributeBoxes = [.. Attributes.Select((attribute, i) =>
                Box(AttributeSign(attribute), Word($"card_attribute_{attribute}")).At(Left + i * Step, 150))],
            BandBoxes = [.. Bands.Select((band, i) =>
                Box(BandSign(band), MasterDataManager.Instance.GetMasterBand(band)?.bandName ?? "")
                    .At(Left + i % 4 * Step, 86 - i / 4 * 52))],
            RadioButtonManager = RadioGroup("Keys", 4, Step, [.. Enum.GetNames<SortKey>().Select(key => Word($"band_sortingKind_{key}"))])
                .At(Left, -86),
        };
        return Window(dialog, DialogSize.L, "dialog_sort_title", Group("Contents",
        [
            Heading("Show", "dialog_sort_show").At(0, 198),
            .. dialog.AttributeBoxes.Select(box => box.Object),
            .. dialog.BandBoxes.Select(box => box.Object),
            Heading("Sort", "dialog_sort_key").At(0, -36),
            dialog.RadioButtonManager,
        ]).At(0, -12));
    }

    /// <summary>
    /// Only ticks boxes and never clears one, so it expects a dialog whose boxes are still clear.
    /// </summary>
    public void SetupDisplay(IReadOnlyList<SituationAttribute> attributeList, IReadOnlyList<MasterBand> bandList, SortKey radioButtonIndex)
    {
        foreach (var (box, attribute) in AttributeBoxes.Zip(Attributes))
            if (attributeList.Contains(attribute))
                box.Check();
        foreach (var (box, band) in BandBoxes.Zip(Bands))
            if (bandList.Any(shown => shown.bandId == band))
                box.Check();
        RadioButtonManager.Init(null);
        RadioButtonManager.Check((int)radioButtonIndex);
    }

    public List<SituationAttribute> GetCheckBoxAttributeList() => [.. Attributes.Where((_, i) => AttributeBoxes[i].IsChecked())];

    public List<MasterBand> GetCheckBoxMasterBandList() => MasterBands(i => BandBoxes[i].IsChecked());

    /// <summary>
    /// The buttons were made from Enum.GetNames, so the cast is right as long as SortKey's values
    /// run from 0 without gaps.
    /// </summary>
    public SortKey GetCheckedRadioButtonIndex() => (SortKey)RadioButtonManager.GetCheckedRadioButtonIndex();

    protected override void OnPressOKButton() => CloseThen(onPressOK);

    static VaskUICheckBox Box(Sprite sign, string text)
    {
        // The box takes the sign's name, so this has to come before the sign is renamed.
        var box = CheckBox(sign.Object.Name, text, Step - 52);
        box.Button.Label!.Within(Step - 98).At(67, 0);
        sign.Object.Name = "Sign";
        box.Object.AddChild(sign.At(43, 0).Object.Sized(0.9f));
        return box;
    }

    static SceneObject Heading(string name, Phrase text) => Group(name,
        Label("Text", Type.Strong.In(Palette.Ink2), text.Text).ToTheRight().At(Left - 16, 0),
        Fill("Line", Palette.Line, 700, 2).At(56, 0));
}
