/*
 * Lays out the story screen: the chapter list on the left, the cover, synopsis and Read button on
 * the right, and the background and lock overlay behind them. The field initialisers make the
 * parts, the constructor joins the grid to its scroll view, and Build puts them into one tree. The
 * other half of the class fills and moves these same fields.
 */
namespace Lanelight.Story;

partial class ScreenLayerStorySelect
{
    /// <summary>
    /// Both the grid's spacing and the unit that turns a scroll offset into a cell index, so 300
    /// means index 3.
    /// </summary>
    const float CellHeight = 100;
    const float ListX = -350, SelectionY = 40, DetailX = 341;
    const float CoverWidth = 592, CoverHeight = 333, CoverY = 106;

    readonly Grid grid = Group("Grid").Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = CellHeight });
    readonly Label detailSynopsis = Label("Synopsis", Type.Body).ToTheRight().Within(552, 6);
    readonly Label detailUnlockCondition = Label("Condition", Type.Heading.Sized(24).In(Palette.Paper)).Within(540, 2);
    readonly VaskUIButton btnRead = Button("Read", Look.Primary, Word("story_read"), 280);
    readonly StoryBandIcon bandIcon = StoryBandIcon.Template();
    readonly ActiveStoryCell activeCell = ActiveStoryCell.Template();
    readonly FadingPicture cover = FadingPicture.On(Group("Cover").Put(new Image { Width = CoverWidth, Height = CoverHeight }));
    readonly FadingPicture background = FadingPicture.On(Ground("Background", null));
    readonly Panel lockOverlay = new() { Alpha = 0 };
    /// <summary>
    /// Set in the constructor because a field initialiser can't refer to grid, another instance
    /// field.
    /// </summary>
    readonly VaskScrollView scrollView;

    ScreenLayerStorySelect() => scrollView = new() { CellGrid = grid, SnapType = VaskScrollView.ListSnapType.Near };

    static SceneObject Template() => new ScreenLayerStorySelect().Build();

    SceneObject Build() => Group("StorySelect", Group("Root",
        Fill("Ground", Palette.Dusk, 1500, 1100),
        background,
        Fill("Veil", Palette.Night.WithAlpha(0.3f), 1500, 1100),
        Fill("CoverGround", Palette.Night.WithAlpha(0.6f), CoverWidth, CoverHeight).At(DetailX, CoverY),
        LockOverlay(),
        // A panel of their own keeps these in front of the lock overlay's.
        Group("Front",
            ChapterList().At(ListX, SelectionY),
            activeCell.At(ListX - 20, SelectionY),
            Detail().At(DetailX, 0)).Add(new Panel()))).Add(this);

    /// <summary>
    /// The lock and the condition lie in the cover's area, at Y 156 and 70. The overlay is behind
    /// the cover, so they rely on the cover having faded out for a locked chapter.
    /// </summary>
    SceneObject LockOverlay() => Group("LockOverlay",
        Fill("Shade", Palette.Night.WithAlpha(0.5f), 1500, 1100),
        Picture("Lock", "thin_lock", 64, 64).At(DetailX, CoverY + 50),
        detailUnlockCondition.At(DetailX, CoverY - 36)).Add(lockOverlay);

    /// <summary>The gaps between the cells drag the list too.</summary>
    SceneObject ChapterList()
    {
        // Covers only what lies between and around the cells; each StoryCell registers its own
        // trigger for the same scroll view in Setup.
        var gaps = Group("Touch").Add(new BoxCollider { Size = new(620, 1100) }).Put(new GestureTrigger());
        GestureTriggerUtility.RegisterScrollViewGestureTriggerCallback(scrollView, gaps);
        return Group("Chapters", gaps, grid).Add(scrollView);
    }

    /// <summary>
    /// Placed at DetailX and Y 0, so the cover lands exactly on CoverGround, which shows while the
    /// cover is transparent.
    /// </summary>
    SceneObject Detail() => Group("Detail",
        Framed(cover.Image).At(0, CoverY),
        Plate("Plate", CoverWidth + 12, 188).At(0, -179),
        detailSynopsis.At(-276, -179),
        bandIcon.At(-146, -320),
        btnRead.Calls(OnClickRead).At(162, -320));
}
