/*
 * Builds the screen that fills a deck slot: the card list with its sorting bar on the left, and
 * the comparison with the decide button on the right. Template creates the parts, wires sorting
 * and the button, and adds the screen component to the root group. The cursor methods make the
 * marks that AddCursors hangs on the list's thumbnails. Those marks are drawn for a parent
 * enlarged by CURSOR_SCALE, so their sizes and offsets only make sense together with that factor.
 */
using System.Numerics;

namespace Lanelight.Cards;

partial class ScreenLayerDeckEditSituationSelect : IMenuScreen
{
    /// <summary>
    /// AddCursors enlarges the cursors by this, and SelectCursor divides by it to cancel the
    /// effect; change it and the tags grow while the ring keeps its size.
    /// </summary>
    const float CURSOR_SCALE = 5f / 3;

    /// <summary>
    /// The leader and in-deck tags hang at the upper place, the selection ring at the lower. The
    /// ring's own offset is (-0.6, 30.6), which at 5/3 becomes (-1, 51) and cancels the lower
    /// place, so the ring is centred on the thumbnail.
    /// </summary>
    static readonly Vector2 UPPER_CURSOR_POS = new(-25, 72), LOWER_CURSOR_POS = new(1, -51);

    public static ScreenLayerData Record { get; } =
        ScreenLayerData.Page(MenuScreenType.DeckEditSituationSelect, Template, "deck_slot_title");

    public required VaskUIButton CharaDecideButton { get; init; }

    public required CardThumbnail EditTargetThumbnail { get; init; }

    public required CardThumbnail SelectedSituationThumbnail { get; init; }

    /// <summary>The names of the members on the slot's card and on the chosen one.</summary>
    public required Label EditTargetName { get; init; }

    public required Label SelectedName { get; init; }

    public required DeckEditSituationParameterDiffController ParameterDiffController { get; init; }

    public required DeckEditInventoryController DeckEditInventory { get; init; }

    public required SituationSortManager SortManager { get; init; }

    static SceneObject Template()
    {
        // Made ahead of the screen because two parts share it: the difference controller switches
        // it on and off, while it hangs on the side that shows the slot's present card.
        var leaderIcon = CardThumbnail.Tag("LeaderMark", "card_leader").At(-30, 64);
        var screen = new ScreenLayerDeckEditSituationSelect
        {
            CharaDecideButton = Button("DecideButton", Look.Primary, Word("deck_slot_decide"), 424, 84),
            EditTargetThumbnail = CardThumbnail.Template().Get<CardThumbnail>()!,
            SelectedSituationThumbnail = CardThumbnail.Template().Get<CardThumbnail>()!,
            EditTargetName = Label("Name", Type.Strong).Within(160),
            SelectedName = Label("Name", Type.Strong).Within(160),
            ParameterDiffController = DeckEditSituationParameterDiffController.Template(leaderIcon),
            DeckEditInventory = DeckEditInventoryController.Template(780, 536).OnPlate().Growing(),
            SortManager = SituationSortManager.Template(showsFilter: true),
        };
        // A changed order or filter reloads the list, and MarkEntries goes along so that the new
        // entries get their leader, in-deck and selection marks.
        screen.SortManager.RegisterCallbackOnClickSortButton(() =>
            screen.DeckEditInventory.LoadSituationList(screen.SortManager, screen.MarkEntries));
        // The cards and the values have opposite height factors, so they shift in opposite
        // directions when the height changes.
        var comparison = Group("Comparison",
            Plate("Plate", 424, 530).Grows(),
            Group("Cards",
                Side("Now", "deck_slot_now", screen.EditTargetThumbnail, screen.EditTargetName).AddChild(leaderIcon).At(-110, 0),
                Picture("Arrow", "thin_right", 40, 40).Tinted(Palette.Pink),
                Side("Chosen", "deck_slot_chosen", screen.SelectedSituationThumbnail, screen.SelectedName).At(110, 0))
                .At(0, 132).MovesWithHeight(0.15f),
            screen.ParameterDiffController.Object.At(0, -126).MovesWithHeight(-0.15f));
        // The plates come before what lies on them. The screen is added to this root, which
        // AddCursors later uses as the parent of its cursors.
        return Group("DeckEditSituationSelect",
            Plate("ListPlate", 850, 554).Grows().At(-218, -75),
            screen.DeckEditInventory.At(-232, -75),
            Picture("SortPlate", "plate_round", 850, 68).At(-218, 248).KeepsTop(),
            screen.SortManager.At(-218, 248).KeepsTop(),
            comparison.At(431, 17),
            screen.CharaDecideButton.Calls(screen.OnClickOKButton).At(431, -310).KeepsBottom()).Add(screen);
    }

    /// <summary>
    /// Used for both halves of the comparison; the caller keeps the thumbnail and label, and
    /// ShowCard fills them later.
    /// </summary>
    static SceneObject Side(string name, Phrase heading, CardThumbnail thumbnail, Label member) => Group(name,
        Label("Heading", Type.Strong.In(Palette.Ink2), heading.Text).Within(160).At(0, 100),
        Picture("Tray", "tray", 126, 126),
        thumbnail.Object.Sized(0.8f),
        member.At(0, -90));

    /// <summary>The ring around a whole thumbnail, for a cursor that hangs at <see cref="LOWER_CURSOR_POS"/>.</summary>
    static SceneObject SelectCursor() => Group("SelectCursor",
        CardThumbnail.SelectionCursor().At(-LOWER_CURSOR_POS.X / CURSOR_SCALE, -LOWER_CURSOR_POS.Y / CURSOR_SCALE)
            .Sized(1 / CURSOR_SCALE));

    static SceneObject LeaderCursor() => Cursor(CardThumbnail.Tag("Tag", "card_leader"));

    /// <summary>
    /// Handed over as a method, not as a built object, because several members of the deck can be
    /// marked at once.
    /// </summary>
    static SceneObject UsedCursor() => Cursor(Group("Tag",
        Picture("Plate", "pill", 74, 24).Tinted(Palette.Grape),
        Label("Text", Type.Strong.Sized(15).In(Palette.Paper), Word("deck_slot_inDeck")).Within(62)));

    /// <summary>A tag on a thumbnail's upper edge, in front of the selection's ring.</summary>
    static SceneObject Cursor(SceneObject tag)
    {
        // The children are moved too, so the plate and its text stay together in front of the
        // ring.
        WidgetUtil.OffsetDepth(tag, 1, includeChildren: true);
        // Under the cursor scale of 5/3 the size 0.72 comes to 1.2, and the offset (13, 4) to
        // about (21.7, 6.7).
        return Group("Cursor", tag.At(13, 4).Sized(0.72f));
    }
}
