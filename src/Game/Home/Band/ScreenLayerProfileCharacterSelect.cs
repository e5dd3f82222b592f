/*
 * Lets the player scroll through the bands on the left and tap a member on the right, which opens
 * the costume screen for that member. While the screen is playing, OnUpdate has FollowList turn
 * the grid's offset into an index and change the large logo. When a scroll ends, SelectBand loads
 * that band's members and introduction. The index is shared: Setup gives the starting value,
 * BuildBandList scrolls to it and FollowList overwrites it. The two "before" indices remember what
 * is on display, so that nothing is loaded twice for the same band.
 */
using System.Numerics;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Home;

/// <summary>Whom to dress. The large logo follows the list of bands while it moves; the five members follow when it rests.</summary>
public sealed class ScreenLayerProfileCharacterSelect : ScreenLayer, IMenuScreen
{
    const float outScreenPositionX = 1000, CellHeight = 112, ListHeight = 690;

    /// <summary>All five bands fit below the first one.</summary>
    const float FocusY = 178;

    readonly Grid bandGrid = Group("Grid").Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = CellHeight });
    readonly UITextureLoader activeCellLogo = BandLogo(226);
    readonly BandCharacterSelector bandCharacterSelector = BandCharacterSelector.Template().At(146, 40);
    readonly Label introduction = Label("Introduction", Type.Body).Within(720, 3);
    readonly SceneObject leftContainer = Group("Left"), rightContainer = Group("Right");
    readonly List<BandListCell> cells = [];
    VaskScrollView scrollView = null!;

    /// <summary>The cell whose logo is large, and the one whose members show; -1 for none.</summary>
    int beforeScrollIndex, beforeLoadIndex;

    /// <summary>
    /// Outlives a visit, unlike the two indices above, which OnInitComponent sets back to -1; this
    /// is how the list finds its old position again.
    /// </summary>
    int currentScrollIndex;

    public static ScreenLayerData Record { get; } = new(MenuScreenType.ProfileCharacterSelect, DisplayLayerType.Layer_UI, Template)
    {
        StartAnimationType = ScreenInAnimType.AlphaIn,
        ExitAnimationType = ScreenOutAnimType.AlphaOut,
        DisplayHeaderBackButton = HeaderBackButtonDisplay.Show,
        DisplayHeaderScreenName = HeaderScreenNameDisplay.Show,
        ScreenName = "header_title_characterSelect",
        ScreenSubName = "header_subTitle_characterSelect",
    };

    static SceneObject Template()
    {
        var screen = new ScreenLayerProfileCharacterSelect();
        var touch = Group("Touch").Add(new BoxCollider { Size = new(280, ListHeight) }).Put(new GestureTrigger());
        // Place carries the offset to FocusY, not the grid, so the grid's own Y is 0 with the
        // first band in focus and grows by 112 for each further band. FollowList relies on this.
        var clip = Group("Clip", Group("Place", screen.bandGrid).At(0, FocusY))
            .Add(new Panel { Clips = true, ClipSize = new(280, ListHeight) });
        var focus = Group("Focus", Picture("Plate", "tray_chosen", 268, 122), screen.activeCellLogo).At(0, FocusY).Add(new Panel());
        screen.scrollView = Group("Bands", touch, clip, focus).At(-514, -37).Put(new VaskScrollView
        {
            CellGrid = screen.bandGrid,
            SnapType = VaskScrollView.ListSnapType.Near,
            IsEnableSpring = true,
            OnFinishScrollCallback = _ => screen.SelectBand(),
        });
        // This area takes swipes that begin in the gaps around the cells; the cells register
        // themselves in BandListCell.Setup.
        GestureTriggerUtility.RegisterScrollViewGestureTriggerCallback(screen.scrollView, touch);
        screen.leftContainer.AddChild(screen.scrollView);
        screen.rightContainer.AddChildren(
            screen.bandCharacterSelector,
            Group("Words", Plate("Plate", 990, 136), screen.introduction).At(146, -284));
        return Group("ProfileCharacterSelect", screen.leftContainer, screen.rightContainer).Add(screen);
    }

    /// <summary>Call it right after the push. On the way back, the list stands where it was left.</summary>
    public void Setup(int startScrollIndex) => currentScrollIndex = startScrollIndex;

    protected override void OnBoot()
    {
        ScreenManager.Instance.ShowCoverBg("costumeBG");
        screenBootDone();
    }

    protected override void OnInitComponent()
    {
        ScreenManager.Instance.SetBackButtonEventToDefault();
        (beforeScrollIndex, beforeLoadIndex) = (-1, -1);
        bandCharacterSelector.Initialize(onClickMember);
        // The indices must be -1 before this, or a return to the same band would look like no
        // change and load neither its logo nor its members.
        BuildBandList();
        TutorialManager.Instance.ShowSeparateTutorialSlide(SeparateTutorialSlideType.Costume);
    }

    protected override void OnScreenStart() => SlideContainers(1, 0);

    protected override void OnExiting() => SlideContainers(0, 1);

    protected override void OnExit() => bandCharacterSelector.Destroy();

    protected override void OnUpdate()
    {
        // The list isn't followed while the screen is still coming in or already going out.
        if (ScreenLayerState == State.Playing)
            FollowList();
    }

    static void onClickMember(ProfileCharacterTexture member) =>
        ScreenManager.Instance.Open<ScreenLayerCostumeSelect>(screen => screen.Setup(member.CharacterId));

    void BuildBandList()
    {
        // The list is built at each initialization, so the old cells go first; otherwise the
        // indices in the list would no longer match the rows of the grid.
        cells.ForEach(cell => cell.Object.DestroyNow());
        cells.Clear();
        // A missing table counts as no bands. The list is then empty, and FollowList and
        // SelectBand return early.
        var bands = MasterDataManager.Instance.GetMasterBandMap()?.entries?.Values.AsEnumerable() ?? [];
        foreach (var band in bands.Where(band => band.bandType == MasterBand.BANDTYPE_NORMAL).OrderBy(band => band.seq))
        {
            cells.Add(WidgetUtil.InstantiateTemplate(BandListCell.Template, bandGrid, $"band{band.bandId}").Get<BandListCell>()!);
            // Cells hang downwards at Y 0, -112, -224, so the grid has to move up by the negated
            // value: a tap on the third cell scrolls to 224.
            cells[^1].Setup(band, cell => scrollView.ScrollToCommandedPosition(new(0, -cell.Object.Y)));
        }
        scrollView.Init(cells.Count);
        // Index 2 puts the grid at 224. An index past the end, as when there are fewer bands than
        // before, falls back to the top.
        scrollView.SetScrollPosition(new Vector2(0, currentScrollIndex < cells.Count ? currentScrollIndex * CellHeight : 0));
    }

    void FollowList()
    {
        if (cells.Count == 0)
            return;
        // Rounding picks the nearest cell: a Y of 150 gives 1.34 and so index 1, while 180 gives
        // 1.61 and index 2. The clamp covers a pull beyond either end, where -80 would give -1.
        currentScrollIndex = Math.Clamp((int)MathF.Round(bandGrid.Object.Y / CellHeight), 0, cells.Count - 1);
        if (currentScrollIndex == beforeScrollIndex)
            return;
        // At -1 the first logo is only being filled in and nothing has been scrolled, so there is
        // no sound.
        if (beforeScrollIndex >= 0)
            SoundManager.Instance.PlaySEOneShot("SE_VERTICAL_SCROLL");
        beforeScrollIndex = currentScrollIndex;
        activeCellLogo.LoadLogo(cells[currentScrollIndex].MasterData.bandId);
    }

    void SelectBand()
    {
        // Brings the index and the large logo up to the final resting place, since the last update
        // may have seen the grid still moving.
        FollowList();
        // A swipe that comes back to the same band leaves its members and text as they are.
        if (cells.Count == 0 || currentScrollIndex == beforeLoadIndex)
            return;
        beforeLoadIndex = currentScrollIndex;
        var band = cells[currentScrollIndex].MasterData;
        bandCharacterSelector.Setup(band.bandId);
        introduction.Text = band.introductions ?? "";
    }

    void SlideContainers(float from, float to)
    {
        // A value of 1 puts the left half at -1000 and the right half at 1000, both out of view; 0
        // brings both to their places.
        void Place(float value) => (leftContainer.X, rightContainer.X) = (-outScreenPositionX * value, outScreenPositionX * value);
        Place(from);
        leftContainer.Jump();
        rightContainer.Jump();
        // The animation belongs to the right container, but Place moves both, so they stay in
        // step.
        rightContainer.Animate(from, to, 0.2f, Place).Named("MoveContainer");
    }
}
