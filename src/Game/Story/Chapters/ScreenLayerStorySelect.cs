/*
 * Runs the chapter list of one story line and keeps the cover, background, synopsis and Read
 * button in step with it. SetShowMode picks a strategy object that creates the cells and plays the
 * chapters; OnInitComponent then builds the list through it. Scrolling only updates the overlay
 * through setActiveCell, while coming to rest selects a cell through selectCell. Pictures go
 * through loadScreenImage, which remembers its last target. OnExit empties everything, and
 * ShowAsRead runs it before building the list again.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Events;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Story;

/// <summary>
/// The chapters of one story line, newest first, in a list that snaps. The chapter at the selection point fills the rest of
/// the screen. Back from a chapter, the list is built anew and announces what the reading has brought.
/// </summary>
public sealed partial class ScreenLayerStorySelect : ScreenLayer, IMenuScreen
{
    public enum ShowMode { None, MainStory, BandStory, EventStory }

    readonly List<StoryCell> cells = [];
    /// <summary>
    /// Null while the list is being dragged or scrolled to a clicked cell, which is what keeps
    /// OnClickRead from opening a dialog.
    /// </summary>
    StoryCell? selectedCell;
    ShowMode showMode;
    IStorySelectableObject? storySelectableObject;
    SoundAssetBundleFileElement? specialBgmBundleElement;

    /// <summary>The cell whose pictures were asked for last.</summary>
    StoryCell? loadTargetCell;

    /// <summary>
    /// The index at the last scroll sound, compared in OnUpdate.
    /// </summary>
    int beforeScrollIndex;

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.StorySelect, Template, "story_main");

    static ScreenManager Screens => ScreenManager.Instance;

    static TutorialManager Tutorial => TutorialManager.Instance;

    /// <summary>The cell that is nearest to the selection point.</summary>
    int ScrollIndex => Math.Clamp((int)MathF.Round(grid.Object.Y / CellHeight), 0, Math.Max(0, cells.Count - 1));

    /// <summary>Pushes the list of a story line.</summary>
    /// <param name="resourceId">The band or the event.</param>
    /// <param name="music">Plays in place of the menus' music.</param>
    public static void Open(ShowMode mode, uint resourceId = 0, SoundAssetBundleFileElement? music = null) =>
        Screens.Open<ScreenLayerStorySelect>(list =>
        {
            // The mode goes first, since the id is stored in the strategy that it creates.
            list.SetShowMode(mode);
            list.SetTypeResourceId(resourceId);
            list.SetBundleBgmElement(music);
        });

    /// <summary>Call it first: it makes a new strategy, which knows no band or event and keeps no answer.</summary>
    public void SetShowMode(ShowMode mode)
    {
        showMode = mode;
        storySelectableObject = mode switch
        {
            ShowMode.MainStory => new StorySelectableMainStory(),
            ShowMode.BandStory => new StorySelectableBandStory(),
            ShowMode.EventStory => new StorySelectableEventStory(),
            _ => storySelectableObject,
        };
        storySelectableObject?.OnRead = ShowAsRead;
    }

    public void SetTypeResourceId(uint id) => storySelectableObject?.SetResourceId(id);

    public void SetBundleBgmElement(SoundAssetBundleFileElement? music)
    {
        // With null the music that is playing goes on; PlayMusic will later choose the menus'
        // music.
        specialBgmBundleElement = music;
        if (music != null)
            PlayMusic();
    }

    public void OnClickRead()
    {
        if (selectedCell is not { } cell)
            return;
        // Both handlers hold the cell selected now, so a later change of selection can't switch
        // the chapter that is played.
        var dialog = Dialogs.Show<StoryConfirmDialog>();
        dialog.RegisterVoicePlayHandler(() => playScenario(cell, playVoice: true), () => playScenario(cell, playVoice: false));
        dialog.SetupStory(cell.Chapter?.Title ?? "");
    }

    protected override void OnInitComponent()
    {
        Screens.SetBackButtonEventToDefault();
        ShowTitle();
        cover.Clear();
        background.Clear();
        lockOverlay.Alpha = 0;
        // Undoes what PointAtReadButton may have switched off.
        SetColliders(areEnabled: true);

        (scrollView.OnFinishScrollCallback, scrollView.OnBeginDragCallback) = (_ => onFinishScroll(), onBeginDrag);
        (scrollView.OnDragCallback, scrollView.OnScrollCallback) = (onScrollList, onScrollList);
        // Comes after the callbacks are set, so that they are in place when onFinishCreateList
        // scrolls the list.
        createStoryList();

        bandIcon.Object.Active = showMode == ShowMode.BandStory;
        if (showMode == ShowMode.BandStory)
            bandIcon.Setup(storySelectableObject!.ResourceId);
        AnnounceRewards();
    }

    protected override void OnFinishStartAnimation()
    {
        // Only the "story" step points at the button; the later steps mean that the player is on
        // the way back from the scene.
        if (Tutorial.IsAtStoryStep("story"))
            PointAtReadButton();
        else if (Tutorial.IsAtStoryStep("play") || Tutorial.IsAtStoryStep("slide")
            || Tutorial.CurrentTutorialState == TutorialState.area_talk)
            StartRoutine(processTutorialOfRetuenScenario());
    }

    protected override void OnUpdate()
    {
        // One sound per change of index, not per frame of scrolling.
        if (cells.Count == 0 || ScrollIndex == beforeScrollIndex)
            return;
        beforeScrollIndex = ScrollIndex;
        SoundManager.Instance.PlaySEOneShot("SE_VERTICAL_SCROLL");
    }

    /// <summary>Cells fade out before they reach the header.</summary>
    protected override void OnLateUpdate()
    {
        const float FadeWay = 60;
        // The height, in the grid's own coordinates, at which a cell is fully gone. With an active
        // height of 720 and the grid at 0 it is 360 - 60 - 40 = 260: a cell at 200 is opaque, one
        // at 230 half faded and one at 260 invisible.
        var top = Display.ActiveHeight / 2 - FadeWay - SelectionY - grid.Object.Y;
        foreach (var cell in cells)
            cell.Get<Panel>()!.Alpha = Math.Clamp((top - cell.Object.Y) / FadeWay, 0, 1);
    }

    protected override void OnExit()
    {
        // Scrolling stops before the cells go, because its callbacks look cells up; once the list
        // is empty their count checks turn them away.
        scrollView.StopScroll();
        scrollView.DestoryCell();
        cells.Clear();
        cover.Clear();
        background.Clear();
    }

    void ShowTitle() => Screens.GetLayerComponent<ScreenLayerHeader>(MenuScreenType.Header)?.SetScreenName(showMode switch
    {
        ShowMode.BandStory => "story_band",
        ShowMode.EventStory => "story_event",
        _ => "story_main",
    });

    /// <summary>After a scene that couldn't be loaded, the list is back before the player has let the reading be reported again.</summary>
    void ShowAsRead()
    {
        // Only a screen in play is rebuilt here. OnExit must run first, or the new cells would
        // join the old ones.
        if (ScreenLayerState != State.Playing)
            return;
        OnExit();
        OnInitComponent();
    }

    /// <summary>
    /// Clears the selection first. Forgetting loadTargetCell matters too, as it makes the first
    /// selection load its pictures.
    /// </summary>
    void createStoryList()
    {
        (selectedCell, loadTargetCell) = (null, null);
        (btnRead.Enabled, activeCell.Object.Active, detailSynopsis.Text) = (false, false, "");
        storySelectableObject?.CreateList(cells, grid, StoryCell.Template, onFinishCreateList, onClickStoryCell);
    }

    void onFinishCreateList(int firstIndex, bool enableRead)
    {
        // A negative index means there is no cell to start at, so the list stays where it is and
        // Read stays disabled.
        scrollView.Init(cells.Count);
        if (firstIndex < 0)
            return;
        // Set before the jump, so that opening the list at index 3, an offset of 300, makes no
        // scroll sound.
        beforeScrollIndex = firstIndex;
        scrollView.ScrollToPositionNoInterval(new(0, firstIndex * CellHeight));
        // Can only switch Read off: a locked or unknown chapter stays unreadable even when
        // enableRead is true.
        btnRead.Enabled &= enableRead;
    }

    void AnnounceRewards()
    {
        if (storySelectableObject == null)
            return;
        storySelectableObject.ReceiveResponseRewards(out var rewards, out var opened);
        if (rewards != null || opened != null)
            ScreenManager.Instance.UpdateHeader();
        UserGameDataUtility.NotifyCompleteRewards(rewards);
        UserGameDataUtility.NotifyUnlockNewlyContents(opened);
    }

    /// <summary>Nothing can be read until the list rests: the overlay may name another chapter than the one that was selected.</summary>
    void onBeginDrag()
    {
        // The button itself isn't disabled; the null check in OnClickRead does the blocking.
        selectedCell = null;
        foreach (var cell in cells)
            cell.ReleaseSelect();
    }

    void onScrollList()
    {
        // ScrollIndex is 0 for an empty list too, so the count must be checked before it is used.
        if (cells.Count > 0)
            setActiveCell(cells[ScrollIndex]);
    }

    void onFinishScroll()
    {
        if (cells.Count > 0)
            selectCell(cells[ScrollIndex]);
    }

    /// <summary>
    /// Drops the selection as a drag does, then scrolls; onFinishScroll selects the cell. Its
    /// pictures are requested at once to save the scrolling time, and selectCell's own request is
    /// then skipped as a repeat.
    /// </summary>
    void onClickStoryCell(StoryCell cell)
    {
        onBeginDrag();
        scrollView.ScrollToCommandedPosition(new(0, cells.IndexOf(cell) * CellHeight));
        loadScreenImage(cell);
    }

    void selectCell(StoryCell cell)
    {
        selectedCell = cell;
        setActiveCell(cell);
        detailSynopsis.Text = cell.Chapter?.Synopsis ?? "";
        // Written only for a locked cell, so the former condition stays readable while the overlay
        // fades out.
        if (cell.IsLock)
            detailUnlockCondition.Text = cell.Chapter?.ReleaseConditions ?? "";
        btnRead.Enabled = cell is { IsLock: false, Chapter: not null };
        loadScreenImage(cell);
    }

    void setActiveCell(StoryCell cell)
    {
        activeCell.Object.Active = true;
        activeCell.Setup(cell.Chapter, cell.IsLock, cell.IsNew);
    }

    /// <summary>A locked chapter shows its place, but not its cover.</summary>
    void loadScreenImage(StoryCell cell)
    {
        if (cell == loadTargetCell)
            return;
        loadTargetCell = cell;
        // The overlay leaves at once and returns only through the background's callback, when a
        // locked chapter's picture is in. A newer request stops the older routine along with its
        // callback, so a passed chapter can't bring the overlay back.
        FadeLockOverlay(0);
        if (cell is { IsLock: false, Chapter: { } open })
            cover.Change(open.CoverBundle, open.CoverFile);
        else
            cover.Hide();
        if (cell.Chapter is { } chapter)
            background.Change(AssetBundleNames.GetStoryBgBundleName(), $"StoryBackground{chapter.BgImage}",
                cell.IsLock ? () => FadeLockOverlay(1) : null);
        else
            background.Hide();
    }

    void FadeLockOverlay(float alpha) => lockOverlay.Object.FadeTo(alpha, FadingPicture.FadeTime, Ease.Linear).Named("LockFade");

    void playScenario(StoryCell cell, bool playVoice) => storySelectableObject!.PlayScenario(cell, playVoice, null, PlayMusic);

    /// <summary>
    /// Also handed to PlayScenario as a callback, so the strategy needn't know which music belongs
    /// to this list.
    /// </summary>
    void PlayMusic()
    {
        if (specialBgmBundleElement is { } music)
            EventUtility.PlayEventBgm(music.bundleName, music.fileName, StoryScreens.MusicFade, 0, rewind: false);
        else
            StoryScreens.PlayMenuMusic();
    }

    void PointAtReadButton()
    {
        // Everything is switched off first, then the Read button and its collider alone are
        // switched on again; the reverse order would disable them too.
        DisableAllUIButtons();
        SetColliders(areEnabled: false);
        (btnRead.Enabled, btnRead.Get<BoxCollider>()!.Enabled) = (true, true);
        Tutorial.ShowUIHighlightArrow(btnRead.Object.WorldPosition, null, 0, 0, 270, 200).Follow(btnRead).SetArrowDepth(0);
        Tutorial.Next();
    }

    void SetColliders(bool areEnabled)
    {
        foreach (var collider in Object.GetAllBelow<BoxCollider>())
            collider.Enabled = areEnabled;
    }

    /// <summary>Waits for a reading that is still to be counted.</summary>
    static IEnumerator processTutorialOfRetuenScenario()
    {
        // Polls once a frame while the step is still "play"; at "slide" or in area_talk it goes
        // straight on.
        while (Tutorial.IsAtStoryStep("play"))
            yield return null;
        // Lets the queued dialogs finish before leaving for home.
        yield return DialogQueueManager.Instance.WaitFinished();
        StoryScreens.GoHome(waitsForExit: false, isForward: true);
    }
}
