/*
 * Lists every song as a card in a grid and starts a live when a chart's level is tapped. Template
 * builds the fixed parts and hands those that change to the component, and OnInitComponent fills
 * them. A tap runs Play, which stores the choice in RhythmGameStartData, sets up the deck and
 * opens a loading screen for the download. Begin gets the download's result and either goes on to
 * the live scene or gives up through Stay, which releases that loading screen.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Events;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Story;
using Lanelight.Tutorial;

namespace Lanelight.Home;

/// <summary>All songs, each with its four charts. A tap on a level plays it.</summary>
public sealed class ScreenLayerMusicSelect : ScreenLayer, IMenuScreen
{
    const int Columns = 3;
    const float CardWidth = 418, CardHeight = 196;

    public static ScreenLayerData Record { get; } = new(MenuScreenType.MusicSelect, DisplayLayerType.Layer_UI, Template)
    {
        StartAnimationType = ScreenInAnimType.AlphaIn,
        ExitAnimationType = ScreenOutAnimType.AlphaOut,
        DisplayHeader = HeaderDisplay.ShowWithAnimation,
        DisplayHeaderBackButton = HeaderBackButtonDisplay.Hide,
        DisplayHeaderScreenName = HeaderScreenNameDisplay.Hide,
    };

    /// <summary>
    /// Parent of the song cards, which OnInitComponent replaces as a whole; anything else put in
    /// here would be destroyed with them.
    /// </summary>
    public required SceneObject Cards { get; init; }

    public required Label LastPlay { get; init; }

    public required VaskUIBadge PresentBadge { get; init; }

    public required VaskUIBadge StoryBadge { get; init; }

    static SceneObject Template()
    {
        var cards = Group("Cards");
        var last = Label("LastPlay", Type.Strong).At(0, 250);
        var speed = Button("Speed", Look.Quiet, Word("dialog_hiSpeed_title")).Calls(() => Dialogs.Show<HiSpeedSettingDialog>());
        var settings = Button("Settings", Look.Quiet, Word("dialog_liveSettings_title")).Calls(() => Dialogs.Show<RhythmGameSettingDialog>());
        var badge = Badge("Badge").At(26, 24);
        var presents = Picture("Presents", "round_present").Object.AddChild(badge).Add(new BoxCollider())
            .Put(new VaskUIButton { ClickSE = ClickSEType.Decide1 })
            .Calls(() => ScreenManager.Instance.PushUIScreen(MenuScreenType.PresentList));
        var unread = Badge("Badge").At(78, 24);
        var stories = Button("Stories", Look.Quiet, Word("story_header"), 170)
            .Calls(() => ScreenManager.Instance.PushUIScreen(MenuScreenType.StoryTypeSelect));
        stories.Object.AddChild(unread);
        var band = Button("Band", Look.Second, Word("header_title_bandTop"), 170)
            .Calls(() => ScreenManager.Instance.PushUIScreen(MenuScreenType.BandTop));
        var inventory = Button("Inventory", Look.Quiet, Word("header_title_inventory"), 170)
            .Calls(() => ScreenManager.Instance.PushUIScreen(MenuScreenType.Inventory));
        return Group("MusicSelect", cards, last, Group("Ways", band.At(-116, -300), inventory.At(68, -300)),
            stories.At(-300, -300), speed.At(-519, -300), presents.At(336, -300), settings.At(519, -300))
            .Add(new ScreenLayerMusicSelect { Cards = cards, LastPlay = last, PresentBadge = badge, StoryBadge = unread });
    }

    protected override void OnInitComponent()
    {
        // The old cards go first, so that another init doesn't lay a second set over them. The
        // loop walks a copy of the children, because destroying a card changes the list it came
        // from.
        foreach (var card in Cards.Children.ToArray())
            card.DestroyNow();
        var songs = MasterMusicUtil.GetMusicDataList().OrderBy(song => song.Seq).ToList();
        // The column runs from -1 to 1 and the row comes from whole-number division. Song 4 has
        // column 4 % 3 - 1 = 0 and row 4 / 3 = 1, so it stands at x 0 and y 110 - 216 = -106.
        for (var i = 0; i < songs.Count; i++)
            Cards.AddChild(Card(songs[i]).At((i % Columns - 1) * (CardWidth + 10), 110 - i / Columns * (CardHeight + 20)).SetLayerBelow(Cards.Layer));
        // Without a record of a finished live the label is emptied. A score of 1234567 reads
        // 1,234,567.
        LastPlay.Text = RhythmGameClearData.Instance?.UserInGameRecord is { } record
            ? Word(record.IsFullCombo ? "musicSelect_lastFullCombo" : "musicSelect_lastCleared", $"{record.score:#,##0}")
            : "";
        var presents = UserDataManager.Instance.ResourceCount?.present ?? 0;
        // 99 presents still show as 99, and from 100 on the badge says 99+. The story badge below
        // has no such cap.
        PresentBadge.SetText(presents > 99 ? "99+" : $"{presents}");
        StoryBadge.SetText($"{UnreadChapters.OfMainStory + UnreadChapters.OfAllBands}");
    }

    static SceneObject Card(MusicData song)
    {
        var jacket = Fill("Jacket", Color.White, 132, 132).At(-126, 4);
        var bundle = MasterMusicUtil.GetJacketAssetBundleName(song.MusicId);
        jacket.Object.Add(new UITextureLoader { onStartLoadAsset = new(bundle, MasterMusicUtil.JACKET_IMAGE_NAME), AdjustTextureSize = false });
        // This query is lazy and makes a button each time it is walked. It is walked just once,
        // where the row is filled.
        var levels = song.GetDifficultyTypeList().Select(difficulty => Level(song, difficulty));
        return Group($"Music{song.MusicId}", Plate("Plate", CardWidth, CardHeight), jacket,
            Label("Title", Type.Strong, song.Title).ToTheRight().Within(230, 2).At(-46, 36),
            Row(8, [.. levels]).At(69, -34));
    }

    static SceneObject Level(MusicData song, DifficultyType difficulty)
    {
        // The difficulty's name serves both as the button's object name and as the key to its ink
        // colour.
        var name = difficulty.ToString();
        var look = Look.Quiet with { Ink = Palette.OfDifficulty(name) };
        return Button(name, look, $"{song.GetPlayLevel(difficulty)}", 52, SmallButtonHeight).Calls(() => Play(song, difficulty));
    }

    static void Play(MusicData song, DifficultyType difficulty)
    {
        var start = RhythmGameStartData.Instance;
        // Choice and deck are set before the loading screen starts the download, since Begin may
        // go straight to the live scene and passes no song or deck along.
        start.Choose(song, difficulty);
        DeckUtility.SetupRhythmGameDeckUserSituation(DeckUtility.PlacedAreaItems);
        ScreenManager.Instance.ShowLoadingScreen(start).SetupFileListDownload([.. PlayContent.Bundles()], Begin, null);
    }

    static void Begin(DownloadInfo download)
    {
        // After a failed download no scene is loaded. The loading screen is released before the
        // error dialog opens, so the player is back at the song list.
        if (download.resultCode != DownloadResultCode.Success)
        {
            Stay();
            Dialogs.Tell("word_error", AssetBundleManager.FailureText(download.resultCode));
        }
        else if (TutorialManager.Instance.CurrentTutorialState == TutorialState.live)
        {
            // In the tutorial's live step the scene loads at once, without the request that the
            // other branch sends.
            PreRhythmGame.LoadScene();
        }
        else
        {
            // The scene loads only once the request has been answered. If it is interrupted, Stay
            // has to release the loading screen, or the player would be stuck on it.
            UserMusicPreProcessAPI.ForComingPlay().Send(_ => PreRhythmGame.LoadScene()).OnInterruption = Stay;
        }
    }

    /// <summary>
    /// Release names the same RhythmGameStartData instance that Play gave to ShowLoadingScreen.
    /// </summary>
    static void Stay() => ScreenManager.Instance.ReleaseLoadingScreen(RhythmGameStartData.Instance);
}
