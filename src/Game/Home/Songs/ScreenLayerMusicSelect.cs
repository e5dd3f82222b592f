/*
 * Lets the player pick a song from the drum and a difficulty from the buttons, then hands both to
 * the deck select. OnInitComponent fills the drum and gives it two callbacks, one for when it is
 * ready and one for each change of song. These and the difficulty callback all end in ShowChoice,
 * which renews the plate and decides whether the start button works. That button writes the choice
 * into RhythmGameStartData before it opens the next screen. The chosen song's BgmId is kept
 * between visits, so that a return finds the same song in the middle.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Home;

/// <summary>Where a solo live's song and difficulty are chosen. It writes them into the play's start record for the deck select.</summary>
public sealed class ScreenLayerMusicSelect : ScreenLayer, IMenuScreen
{
    /// <summary>Fewer songs than this are repeated, so that they fill the drum.</summary>
    const int LeastEntries = 7;

    readonly SongBackdrop backdrop = SongBackdrop.Template();
    readonly SceneObject musicListRoot = Group("MusicList");
    readonly AchievementBeads btnAchievement = AchievementBeads.Template();
    readonly DifficultyManager difficultyManager = DifficultyManager.Template().Get<DifficultyManager>()!;
    readonly VaskUIButton musicSelectButton = Button("Start", Look.Primary, Word("musicSelect_chooseBand"), 334, 72);
    readonly Label noSongs = Label("NoSongs", Type.Page.In(Palette.Paper), Word("musicSelect_noSongs"));
    readonly MusicInfoController musicInfo;
    MusicSelectController? musicSelectController;
    /// <summary>
    /// BgmId of the song to open on. Each change of song writes it, and OnExit empties it after a
    /// song that the player doesn't own.
    /// </summary>
    string selectBgmId = "";

    /// <summary>
    /// Done in the constructor because a field's initializer can't read another instance field; by
    /// now the beads exist and can go into the plate as its row.
    /// </summary>
    ScreenLayerMusicSelect() => musicInfo = MusicInfoController.Template(btnAchievement);

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.MusicSelect, Template, "header_title_freeLive");

    /// <summary>The song in the middle of the drum; none when there are no songs.</summary>
    public MusicData? CurrentSong => musicSelectController?.GetCurrentMusicData();

    static ScreenManager Screens => ScreenManager.Instance;

    static TutorialManager Tutorial => TutorialManager.Instance;

    static SceneObject Template()
    {
        var screen = new ScreenLayerMusicSelect();
        // The difficulty buttons go into the group that the plate hides for a locked song, so
        // hiding them needs no code here.
        screen.musicInfo.UnlockObjectRoot.AddChild(screen.difficultyManager);
        screen.btnAchievement.Button.Calls(screen.OnClickAchievement);
        return Group("MusicSelect", Group("Root",
            screen.backdrop,
            screen.musicListRoot.At(-372, -17),
            screen.musicInfo.At(314, 15),
            screen.noSongs,
            screen.musicSelectButton.Calls(screen.OnClickMusicSelectButton).At(460, -316).KeepsBottom()))
            .Add(new Panel()).Add(screen);
    }

    /// <summary>
    /// An inventory entry whose song is missing from the tables gives null, which OfType drops. A
    /// missing inventory counts as an empty one.
    /// </summary>
    public static IEnumerable<MusicData> OwnedSongs() => (UserDataManager.Instance.MusicInventoryList?.entries ?? [])
        .Select(entry => MasterMusicUtil.GetMusicData(entry.musicId)).OfType<MusicData>();

    /// <summary>The player's own songs, then the other published ones, each in the order of the tables.</summary>
    public static List<MusicData> ListSongs()
    {
        var now = MasterDataManager.Instance.GetCurrentServerTime();
        // The publishing time is checked only for songs that the player doesn't own; an owned song
        // is listed whatever its date.
        var others = MasterMusicUtil.GetMusicDataList().Where(song => !MusicUtility.IsOwned(song.MusicId) && song.PublishedAt <= now);
        List<MusicData> pass = [.. OwnedSongs().OrderBy(song => song.Seq), .. others.OrderBy(song => song.Seq)], list = [];
        // Whole passes are added until there are at least 7 entries: 3 songs give 9 entries, 4
        // give 8, and 7 stay 7. One song can therefore stand in the list several times. Without
        // songs the loop doesn't run and the list stays empty.
        while (pass.Count > 0 && list.Count < LeastEntries)
            list.AddRange(pass);
        return list;
    }

    public void OnClickMusicSelectButton()
    {
        // The music that is playing is spared, so that it goes on into the deck select.
        SampleMusicController.Instance.RemoveAllSoundBundle(isRemoveCurrentBgm: false);
        // While the drum still moves, another song may come to the middle, so a tap then starts
        // nothing.
        if (musicSelectController!.CurrentScrollState != VaskScrollView.ScrollState.None || CurrentSong is not { } song)
            return;
        var start = RhythmGameStartData.Instance;
        // Choose has to come first, because the target score below is read from the chart in the
        // start record. ShowChoice enables the button only for a chart that exists.
        start.Choose(song, difficultyManager.CurrentDifficulty);
        (start.PlayMode, start.RhythmGameTargetData) = (RhythmGamePlayMode.Single, new(start.MusicDifficulty!.scoreC));

        var deck = DeckUtility.GetMainUserDeck();
        // Without a main deck the next screen gets deck 1 and no deck data.
        Screens.Open<ScreenLayerSoloLiveDeckSelect>(screen => screen.Setup(deck?.deckId ?? 1, deck));

        // Read back by OnInitComponent when no choice is in memory, so the drum opens on the song
        // last taken to the deck select.
        PersistentDataUtility.ChangeInAppCacheData(cache => cache.lastSelectedSoloPlayMusicId = song.BgmId);
    }

    public void OnClickAchievement()
    {
        if (CurrentSong is { } song)
            Dialogs.Show<MusicAchievementDialog>().Init(song.MusicId);
    }

    protected override void OnInitComponent()
    {
        Screens.SetHeaderBackButtonEvent(onClickBackButton);
        // The stored song is used only after the tutorial, and only if this screen remembers none
        // from an earlier visit.
        if (Tutorial.IsComplete && selectBgmId == "")
            selectBgmId = PersistentDataUtility.LoadInAppCacheData()?.lastSelectedSoloPlayMusicId ?? "";
        // One controller serves all visits. Init fills it again each time, since OnExit destroys
        // its cells.
        musicSelectController ??= MusicSelectController.InstantiateSelectMusicListController(musicListRoot);
        musicSelectController.Init(ListSongs(), selectBgmId, RhythmGamePlayMode.Single, difficultyManager,
            onFinishMusicSelectControllerInitialize, onMusicSelectChanged);
        backdrop.Show(CurrentSong);
        (musicInfo.Object.Active, noSongs.Object.Active) = (CurrentSong != null, CurrentSong == null);
        // Off until a later callback reaches ShowChoice. With no songs the ready callback returns
        // early, and the button stays off.
        musicSelectButton.Enabled = false;

        // During the tutorial's live the achievements and the drum are closed, which leaves the
        // start button as the way on.
        btnAchievement.Button.Enabled = !TutorialLive.IsRunning;
        musicSelectController.SetEnableTouch(!TutorialLive.IsRunning);
        TutorialLive.SetUpHeaderButtons();
        // Who comes back from the band has read the page.
        if (Tutorial.IsAt(TutorialState.live, "entry"))
            TutorialUtility.ShowSlides("tutorial_slideTitle_a", nextTutorialStep, TutorialManager.TUTORIAL_SLIDE_TUTORIAL_A1);
        else if (TutorialLive.IsRunning)
            nextTutorialStep();
    }

    /// <summary>The back button is given up now: by the exit's end the next screen may have set an action of its own.</summary>
    protected override void OnExiting()
    {
        Screens.SetBackButtonEventToDefault();
        TutorialLive.RemoveArrow();
    }

    protected override void OnExit()
    {
        musicSelectController?.DestroyCell();
        KeepChoice();
        // A locked song was only looked at. Forgetting it makes the next visit open on the stored
        // song instead.
        if (CurrentSong is { } song && !MusicUtility.IsOwned(song.MusicId))
            selectBgmId = "";
    }

    protected internal override void KeepChoice() => difficultyManager.SaveSelectedDifficulty();

    void onFinishMusicSelectControllerInitialize()
    {
        if (CurrentSong is not { } song)
            return;
        // The buttons are set up before ShowChoice, which reads the current difficulty from them.
        difficultyManager.InitDifficultyButton(song.MusicId, onClickDifficultyButton);
        ShowChoice(song);
        if (TutorialLive.IsRunning)
            musicSelectController!.ForcedLockAll();
    }

    void onMusicSelectChanged()
    {
        var song = CurrentSong!;
        // Remembered at once, not on leaving, so that OnExit only has to deal with locked songs.
        selectBgmId = song.BgmId;
        backdrop.Show(song, fades: true);
        difficultyManager.ShowLevels(song);
        ShowChoice(song);
    }

    void onClickDifficultyButton(bool isChangeDifficulty, DifficultyButtonController clickedButton)
    {
        // A tap on the difficulty that is already chosen changes nothing, so plate and marks are
        // left alone.
        if (!isChangeDifficulty)
            return;
        ShowChoice(CurrentSong!);
        // The list's clear marks belong to one difficulty and have to follow the button.
        musicSelectController!.SetClearMark(clickedButton.Difficulty);
    }

    /// <summary>Only a chart that the song has, of a song that the player owns, can be started.</summary>
    void ShowChoice(MusicData song)
    {
        var (isOwned, difficulty) = (MusicUtility.IsOwned(song.MusicId), difficultyManager.CurrentDifficulty);
        musicInfo.SetlLockState(!isOwned);
        musicInfo.SetMusicInfo(song.MusicId, difficulty);
        btnAchievement.Show(song.MusicId);
        musicSelectButton.Enabled = isOwned && song.Has(difficulty);
    }

    static void onClickBackButton()
    {
        // Here the song's music goes too, unlike on the way to the deck select, where it plays on.
        SampleMusicController.Instance.RemoveAllSoundBundle(isRemoveCurrentBgm: true);
        Screens.BackUIScreen(isWaitExitAnimation: true);
    }

    /// <summary>
    /// Comes as the slides' callback on the first visit and straight from OnInitComponent on a
    /// return, so it must work at either checkpoint.
    /// </summary>
    void nextTutorialStep()
    {
        TutorialLive.Pass("entry");
        Tutorial.ShowUIHighlightArrow(musicSelectButton.Object.WorldPosition, null, 0, 0, 0, 80)
            .Follow(musicSelectButton).SetArrowDepth(0);
    }
}
