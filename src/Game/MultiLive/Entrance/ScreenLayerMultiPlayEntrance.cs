/*
 * Offers the choice between solo and co-op lives, with event banners above and a character beside
 * them. OnBoot creates the character viewer and OnInitComponent fills and starts everything;
 * banner taps stay off until OpenBanners is called back. Both buttons go through
 * startTransitionProcess, where LiveBoostLackDialog gets its say before goLive picks the next
 * screen. Solo leads straight to the song list, while co-op first needs a complete deck and then
 * passes the checks for maintenance and penalty.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Events;
using Lanelight.Home;
using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>The entrance of all lives: alone or together, and a member who has something to say about it.</summary>
public sealed class ScreenLayerMultiPlayEntrance : ScreenLayer, IMenuScreen
{
    const string MULTI_PLAY_BGM_CUE_NAME = "before_live";
    const float TileWidth = 700, TileHeight = 200, ArtWidth = 330, ArtX = -167;

    readonly UITextureLoader[] jackets = [.. Enumerable.Range(0, 3).Select(_ => LoadedPicture("Jacket", 116, 116))];
    readonly VaskUIButton freeLiveButton, multiLiveButton;
    readonly StoryEventBannerController bannerController = StoryEventBannerController.Template(162);
    /// <summary>
    /// Created by OnBoot, which has to run before the other screen events: they use it without a
    /// check.
    /// </summary>
    CharacterCostumeViewer? charaViewer;

    ScreenLayerMultiPlayEntrance()
    {
        // The field initializers run before this body, so the jackets that JacketFan puts into
        // frames already exist.
        freeLiveButton = Tile("FreeLive", "liveEntrance_free", "liveEntrance_free_about", Palette.Pink, JacketFan());
        multiLiveButton = Tile("MultiLive", "liveEntrance_multi", "liveEntrance_multi_about", Palette.Sky, Faces());
    }

    enum TransitionPage { SoloLive = 1, MultiLive }

    public static ScreenLayerData Record { get; } =
        ScreenLayerData.Page(MenuScreenType.MultiPlayEntrance, Template, "header_title_liveEntrance");

    static ScreenManager Screens => ScreenManager.Instance;

    static SceneObject Template()
    {
        var screen = new ScreenLayerMultiPlayEntrance();
        var choices = Group("Choices",
            screen.freeLiveButton.Calls(screen.OnClickSoloLive).At(0, 108),
            screen.multiLiveButton.Calls(screen.OnClickStandardLive).At(0, -108));
        var root = Group("Root", screen.bannerController.At(270, 198), choices.At(270, -134));
        return Group("MultiPlayEntrance", root).Add(new Panel()).Add(screen);
    }

    public void OnClickSoloLive() => startTransitionProcess(TransitionPage.SoloLive);

    public void OnClickStandardLive()
    {
        // Only the co-op way asks for a complete deck here; the solo button goes on without this
        // check.
        if (DeckUtility.IsComplete(DeckUtility.GetMainUserDeck()))
            startTransitionProcess(TransitionPage.MultiLive);
        else
            Dialogs.Tell("dialog_soloLiveLackOfMember_title", "dialog_soloLiveLackOfMember_message");
    }

    protected override void OnBoot()
    {
        Screens.ShowCoverBg("normalBG");
        // Children[0] is the Root group from Template, so another child placed before it would
        // take the viewer instead. An existing viewer is kept if the boot runs again.
        charaViewer ??= CharacterCostumeViewer.InstantiateViewer(Object.Children[0]);
        screenBootDone();
    }

    protected override void OnInitComponent()
    {
        charaViewer!.Initialize(MasterCommonsLook.CATEGORY_LIVE_MENU, CharacterCostumeViewer.Side.Left);
        charaViewer.OnClickCharacter = charaViewer.Talk;
        // Zip ends with the shorter list: with two songs the third jacket gets no picture, and
        // songs after the third are left out.
        foreach (var (jacket, song) in jackets.Zip(ScreenLayerMusicSelect.ListSongs()))
            jacket.LoadJacket(song, MasterMusicUtil.JACKET_THUMB_NAME);
        Screens.SetHeaderBackButtonEvent(onClickBackButton);
        SoundManager.Instance.PlayBGMNoRewind(MULTI_PLAY_BGM_CUE_NAME, 0, 0);
        TutorialLive.SetUpHeaderButtons();
        multiLiveButton.Enabled = !TutorialLive.IsRunning;
        ShowBanners();
        // Comes after ShowBanners, which turns the taps off, so that the callback OpenBanners has
        // the last word on them.
        charaViewer.Hold(OpenBanners, freeLiveButton, multiLiveButton);
        charaViewer.ShowModel(charaViewer.Talk);
    }

    /// <summary>The back button is given up now: by the exit's end the next screen may have set an action of its own.</summary>
    protected override void OnExiting()
    {
        charaViewer!.Exit();
        Screens.SetBackButtonEventToDefault();
    }

    /// <summary>
    /// The banners are taken down here and not in OnExiting, so they are still there while the exit
    /// runs.
    /// </summary>
    protected override void OnExit()
    {
        charaViewer!.Exited();
        bannerController.DestoryBannerContents();
    }

    void ShowBanners()
    {
        bannerController.DisableTap();
        if (EventUtility.GetPublishingEventList().entries is [])
        {
            bannerController.Hide();
            return;
        }
        bannerController.Show();
        bannerController.Init();
    }

    /// <summary>In the tutorial they lead nowhere.</summary>
    void OpenBanners()
    {
        if (!TutorialLive.IsRunning)
            bannerController.EnableTap();
    }

    /// <summary>
    /// The page is carried in the callback, so nothing changes on the screen until CheckBeforeLive
    /// calls it.
    /// </summary>
    static void startTransitionProcess(TransitionPage transitionPage) => LiveBoostLackDialog.CheckBeforeLive(() => goLive(transitionPage));

    static void goLive(TransitionPage transitionPage)
    {
        if (transitionPage == TransitionPage.SoloLive)
            Screens.PushUIScreen(MenuScreenType.MusicSelect);
        else
            AskWhetherRoomsAreOpen();
    }

    /// <summary>
    /// The answers are tried in order: a failed maintenance update ends the attempt, then co-op
    /// maintenance shows its page, then a running penalty shows its count-down, and only then does
    /// the level choice open. Times are in milliseconds: with penaltyDate 1,000,000 and now
    /// 400,000, 600 seconds are left and the dialog begins at ten minutes and zero seconds. A
    /// penalty that ends exactly now no longer bars the player.
    /// </summary>
    static void AskWhetherRoomsAreOpen() => MasterDataManager.Instance.DownloadDataVersion(request =>
    {
        if (!MasterDataManager.Instance.TryUpdateMaintenance(request))
            return;
        // The status is text, so it is compared with the name of the enum value. Without a status
        // this check doesn't hold the player back.
        if (ClientConfig.CurrentAppStatus?.multiLive == nameof(GameDefine.AppStatus.maintenance))
            Dialogs.Show<WebViewDialog>(title: "dialog_error_maintenanceTitlePinpoint")
                .InitMaintenance(ClientConfig.PINPOINT_MAINTENANCE_MULTI_LIVE_URL);
        else if (UserDataManager.Instance.UserBadPenalty is { } penalty && penalty.penaltyDate > TimeUtility.GetNowTime())
            Dialogs.Show<PenaltyMessageDialog>().Init(penalty.penaltyDate);
        else
            Screens.PushUIScreen(MenuScreenType.MultiPlayLiveLevelSelect);
    }, () => { });

    void onClickBackButton()
    {
        // The viewer can refuse to let go, and the tap is then dropped, before the music or the
        // screen changes.
        if (!charaViewer!.LetsGo)
            return;
        SoundManager.Instance.PlayBGM("map", 0, 0);
        Screens.ChangeUIScreen(MenuScreenType.Home, isWaitExitAnimation: true, isForward: false);
    }

    /// <summary>
    /// Later children lie in front of earlier ones. The pressed picture therefore sits behind the
    /// art and the text, while the disabled one comes last and veils the whole tile. Each is 8
    /// smaller than the plate, which leaves a margin of 4 on every side. The arrow lands at 306,
    /// -56, which is 44 from the right and the bottom edge.
    /// </summary>
    static VaskUIButton Tile(string name, string titleKey, string aboutKey, Color color, SceneObject art)
    {
        var pressed = Picture("Pressed", "tray_chosen", TileWidth - 8, TileHeight - 8).Hidden();
        var disabled = Picture("Disabled", "tray", TileWidth - 8, TileHeight - 8).Tinted(Palette.Paper.WithAlpha(0.7f)).Hidden();
        return Plate(name, TileWidth, TileHeight).Object.AddChildren(
                pressed,
                Picture("Ground", "box", ArtWidth, TileHeight - 36).Tinted(color).At(ArtX, 0),
                Picture("Glow", "glow", ArtWidth, TileHeight - 36).Tinted(Palette.Paper.WithAlpha(0.7f)).At(ArtX, 0),
                art.At(ArtX, 0),
                Label("Title", Type.Page.Sized(38), Word(titleKey)).ToTheRight().Within(290).At(28, 46),
                Label("About", Type.Row.In(Palette.Ink2), Word(aboutKey)).ToTheRight().Within(280, 2).At(28, -14),
                Picture("Arrow", "thin_right").Tinted(color).At(TileWidth / 2 - 44, 44 - TileHeight / 2),
                disabled)
            .Add(new BoxCollider())
            .Put(new VaskUIButton { EnableWidget = pressed, DisableWidget = disabled, ClickSE = ClickSEType.Decide1 });
    }

    /// <summary>The first song in front, the next two behind it.</summary>
    SceneObject JacketFan()
    {
        // ToArray builds each frame once; the rotation set here and the placing below must reach
        // the same objects.
        var framed = jackets.Select(jacket => Framed(jacket.Texture)).ToArray();
        (framed[1].Rotation, framed[2].Rotation) = (12, -12);
        return Group("Jackets", framed[1].At(-88, -6).Sized(0.86f), framed[2].At(88, -6).Sized(0.86f), framed[0].Sized(1.1f));
    }

    /// <summary>The leaders of the five bands.</summary>
    static SceneObject Faces()
    {
        // The number is padded to three digits, so member 6 takes icon_character006. The middle
        // face is the largest and is added last, which puts it in front of its neighbours.
        static SceneObject Face(int member, float x, float y, float size) => Group("Face",
            Picture("Rim", "song_dot", size + 10, size + 10),
            Picture("Member", $"icon_character{member:D3}", size, size)).At(x, y);
        return Group("Faces",
            Face(6, -116, -30, 66), Face(21, 116, -30, 66), Face(1, -70, 36, 72), Face(11, 70, 36, 72), Face(16, 0, -22, 96));
    }
}
