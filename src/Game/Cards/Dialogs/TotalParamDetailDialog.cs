/*
 * Splits a deck's total into two lines, one for the cards and one for the area items. Template
 * builds the lines around the two value labels, and Init writes the numbers it is given without
 * adding or checking them. The close button and the back key end in the same method.
 */
namespace Lanelight.Cards;

/// <summary>What a deck's total is made of: its cards, and the boosts of area items.</summary>
public sealed class TotalParamDetailDialog : ConfirmCommonDialog, ITemplate
{
    public required Label BandParamLabel { get; init; }

    public required Label AreaItemBonusLabel { get; init; }

    public static new SceneObject Template()
    {
        var dialog = new TotalParamDetailDialog
        {
            BandParamLabel = Label("Value", Type.Heading),
            AreaItemBonusLabel = Label("Value", Type.Heading.In(Palette.Pink)),
        };
        return Window(dialog, DialogSize.S, "dialog_totalParam_title", Column(8,
            Line("Band", "dialog_totalParam_band", dialog.BandParamLabel),
            Line("AreaItems", "dialog_totalParam_areaItems", dialog.AreaItemBonusLabel)));
    }

    public void Init(uint bandParam, uint areaItemBonus) =>
        (BandParamLabel.Text, AreaItemBonusLabel.Text) = ($"{bandParam:N0}", $"{areaItemBonus:N0}");

    public void OnClickCloseButton() => Close();

    /// <summary>Also while the window still opens, but not from below another dialog.</summary>
    protected override void onHardwareBackKeyProcess()
    {
        if (BackKeyProcess.AcceptsAt(Object))
            OnClickCloseButton();
    }

    /// <summary>
    /// Caption and value start 20 inside the edges of the 520 wide tray. The caption may reach 80
    /// and the value begins no further left than 90, so they can't overlap.
    /// </summary>
    static SceneObject Line(string name, Phrase text, Label value) => Group(name,
        Picture("Tray", "tray", 520, 52),
        Label("Name", Type.Row, text.Text).ToTheRight().Within(320).At(-240, 0),
        value.ToTheLeft().Within(150).At(240, 0));
}
