/*
 * Builds the editor's scene objects and lays them out as three columns, with the bonds and the
 * event banner above. Template first creates the viewer with the parts that are updated later,
 * then lets PowerPlate and Buttons arrange them on either side of the deck plate. Those two are
 * instance methods, as they place the viewer's own labels and wire buttons to its handlers, so the
 * viewer has to exist before the layout.
 */
namespace Lanelight.Cards;

partial class DeckEditViewer
{
    /// <summary>From one member to the next, in the row and on the stage above it.</summary>
    public const float MemberStep = 150;

    /// <summary>
    /// The rows leave 22 free on either side of the plate: 244 - 44 = 200, so they run from -100 to
    /// 100 about its middle.
    /// </summary>
    const float SideWidth = 244, RowWidth = SideWidth - 44;

    public required Label DeckLifeLabel { get; init; }

    public required Label DeckParameterTotalLabel { get; init; }

    /// <summary>Performance, technique and visual.</summary>
    public required (Label Value, GaugeController Bar)[] Parameters { get; init; }

    public required VaskUIButton MainDeckSettingButton { get; init; }

    public required VaskUIButton DeckDeleteButton { get; init; }

    public required DeckRecommendManager DeckRecommendManager { get; init; }

    public required DeckBondsInfo BondsInfo { get; init; }

    public required SceneObject EventPointBannerContainer { get; init; }

    /// <summary>Fills the page's lower half, and the corners beside the stage.</summary>
    public static DeckEditViewer Template()
    {
        var viewer = new DeckEditViewer
        {
            DeckNameLabel = Label("DeckName", Type.Page).AsWritten().Within(600).At(0, 118),
            MemberThumbnailController = DeckMemberThumbnailController.Template(MemberStep).At(0, 8),
            DeckSelector = DeckSelector.Template(nextArrow: new(470, 368)).At(0, -106),
            DeckLifeLabel = Label("Value", Type.Strong),
            DeckParameterTotalLabel = Label("Total", Type.Page.Sized(46)).ToTheRight().Within(RowWidth).At(-RowWidth / 2, 84),
            Parameters = [Parameter("gauge_pink"), Parameter("gauge_blue"), Parameter("gauge_gold")],
            MainDeckSettingButton = Button("MainButton", Look.Primary, Word("deck_makeMain"), SideWidth, 84),
            DeckDeleteButton = Button("DeleteButton", Look.Quiet, Word("deck_delete"), SideWidth, 58),
            DeckRecommendManager = new(),
            BondsInfo = DeckBondsInfo.Template().At(543, 200),
            EventPointBannerContainer = Group("Event").At(-533, 156),
        };
        var deck = Group("Deck", Plate("Plate", 766, 320), viewer.DeckNameLabel, viewer.MemberThumbnailController, viewer.DeckSelector);
        // The deck plate, 766 wide, reaches from -383 to 383. The side columns, 244 wide and
        // centred at -521 and 521, begin 399 from the middle, which leaves a gap of 16.
        return Group("DeckEditViewer",
            viewer.PowerPlate().At(-521, -196),
            deck.At(0, -196),
            viewer.Buttons().At(521, -196),
            viewer.BondsInfo,
            viewer.EventPointBannerContainer).Add(viewer.DeckRecommendManager).Put(viewer);
    }

    static (Label, GaugeController) Parameter(string bar) =>
        (Label("Value", Type.Strong).ToTheLeft().Within(80), Gauge("Bar", RowWidth, 10, bar));

    SceneObject PowerPlate()
    {
        // The index picks both the entry of Parameters and the height: 0, 1 and 2 give 30, -21 and
        // -72. The names passed below have to keep the order in which ShowValues fills Parameters,
        // or a value would stand beside the wrong word.
        SceneObject Line(int index, string name, Phrase word) => Group(name,
            Label("Name", Type.Strong.Sized(17).In(Palette.Ink2), word.Text).ToTheRight().Within(116).At(-RowWidth / 2, 0),
            Parameters[index].Value.At(RowWidth / 2, 0),
            Parameters[index].Bar.At(0, -21)).At(0, 30 - 51 * index);
        return Group("Power",
            Plate("Plate", SideWidth, 320),
            Label("Name", Type.Strong.In(Palette.Ink2), Word("deck_power")).ToTheRight().At(-RowWidth / 2, 126),
            DeckParameterTotalLabel,
            Line(0, "Performance", "band_sortingKind_paramPerformance"),
            Line(1, "Technique", "band_sortingKind_paramTechnique"),
            Line(2, "Visual", "band_sortingKind_paramVisual"),
            LifeRow(DeckLifeLabel, RowWidth).At(-RowWidth / 2, -128));
    }

    /// <summary>
    /// The top button's upper edge is at 131 + 58 / 2 = 160, half the height of the neighbouring
    /// plates, so the column lines up with them.
    /// </summary>
    SceneObject Buttons() => Group("Buttons",
        Button("RenameButton", Look.Quiet, Word("deck_rename"), SideWidth, 58).Calls(OnClickDeckNameEdit).At(0, 131),
        DeckDeleteButton.Calls(OnClickDeleteDeckButton).At(0, 57),
        Button("RecommendButton", Look.Second, Word("deck_recommend"), SideWidth, 66)
            .Calls(DeckRecommendManager.OnClickDeckRecommendButton).At(0, -21),
        MainDeckSettingButton.Calls(OnClickMainDeckSetting).At(0, -114));
}
