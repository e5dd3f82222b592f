/*
 * Brings the player from a dark scene to the first menu screen, in one of two ways that OnStart
 * chooses by BootData.Initialized. If it is set, the screens are put up within OnStart itself; if
 * not, the catalogue is requested and its callback starts the download steps, which end with the
 * same loadStartScreen, preLoadBundles and openScreen. MenuBootData outlives the scene, so the
 * flag and the chosen screen carry over from one visit to the next.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Boot;

/// <summary>Opens the menus: after the title once the start-up content is there, after a play at once.</summary>
public sealed partial class MenuContoller : Component
{
    const uint HomeAreaId = 4, CafeAreaId = 1;
    const uint OpeningChapterId = 1;

    /// <summary>Seconds that the scene stays dark at most while it waits for the content server.</summary>
    const float LongestDark = 0.75f;

    static readonly WeakComponent<MenuContoller> instance = new();

    public static MenuContoller Instance
    {
        get
        {
            // Searches the scene only while no component is remembered. If there is none, callers
            // get null in spite of the type, after a logged error.
            if ((instance.Target ??= Scene.Find<MenuContoller>()) == null)
                Log.Error("MenuContoller is nothing");
            return instance.Target!;
        }
    }

    /// <summary>What the player hasn't seen yet.</summary>
    public required GameNotice Notice { get; init; }

    static ScreenManager Screens => ScreenManager.Instance;

    static MenuBootData BootData => MenuBootData.Instance;

    public static IEnumerable<SceneObject> Build()
    {
        // One object serves as both component and property, so the Load in OnStart fills the
        // notice that readers of Notice see.
        var notice = new GameNotice();
        return [.. MenuFrame.Build(), new SceneObject(nameof(MenuContoller), notice, new MenuContoller { Notice = notice })];
    }

    protected override void OnStart()
    {
        CollectGarbage();
        if (UserDataManager.Instance?.UserInfo is not { } user)
        {
            Scene.Load(SceneNames.Title);
            return;
        }
        // Dark at once, without delay or fade, so that the screens aren't seen while they are put
        // together.
        Screens.FadeOut(0, 0);
        TouchEffectManager.InstantiateTouchEffectManager();
        Notice.Load();
        OfferContentController.SetUserCohort();
        Bundles.Initialize();
        if (BootData.Initialized)
        {
            loadStartScreen();
            preLoadBundles();
            openScreen();
            return;
        }
        // A slow server would otherwise leave the player in the dark: the fade begins after 0.75
        // seconds even without an answer, while openScreen asks for one after 0.125.
        Screens.FadeIn(LongestDark, 0.5f);
        Bundles.ClearServerBundleInfo();
        Bundles.DownloadResourceList(onFinishedDownloadResourceList);
        CrashReport.SetUserId($"{user.userId}");
    }

    /// <summary>The machine may have slept, and the server's time gone on without the game.</summary>
    protected override void OnPause(bool paused)
    {
        // The pattern also covers a BootData that is null. Before the start-up is done, no call is
        // made.
        if (!paused && BootData is { Initialized: true })
            VaskAPIExecutor.Instance.Execute(new GetServerSystemAPI());
    }

    /// <summary>The music that screens have left loaded goes with the menus.</summary>
    protected override void OnDestroy()
    {
        const UserDataManager.TemporaryCacheType Key = UserDataManager.TemporaryCacheType.UnloadSoundBundleCheckMap;
        if (UserDataManager.Instance?.GetTemporaryCache(Key) is not Dictionary<string, SoundAssetBundleFileElement> loaded)
            return;
        foreach (var sound in loaded.Values)
            SoundManager.Instance?.RemoveSoundBundle(sound.bundleName);
        // Emptied so that the next menus don't remove the same bundles a second time.
        UserDataManager.Instance.SetTemporaryCache(Key, null);
    }

    /// <summary>Beside the main thread.</summary>
    static void CollectGarbage() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);

    static void loadStartScreen()
    {
        var tutorial = TutorialManager.Instance;
        var state = tutorial.CurrentTutorialState;
        BootData.BootAreaId = state is TutorialState.start or TutorialState.read_story_2 ? CafeAreaId : HomeAreaId;
        // The checkpoint condition applies to both states. Where this doesn't hold, as in live at
        // the result checkpoint, the screen type stays what it was: Home at first, or what was set
        // before the scene was loaded.
        if (state is TutorialState.start or TutorialState.live && tutorial.CurrentCheckPointName != TutorialManager.RESULT_CHECKPOINT_NAME)
            BootData.BootMenuScreenType = MenuScreenType.MusicSelect;
        Screens.AddScreen(MenuScreenType.Map);
        Screens.AddScreen(MenuScreenType.Header);
        Screens.GetLayerComponent<ScreenLayerHeader>(MenuScreenType.Header)?.HideBackButton();
        // The opening story takes the place of ChangeUIScreen, so this branch must return. The
        // tutorial moves on only in the callback.
        if (state == TutorialState.start)
        {
            tutorial.ShowTutorialMainStoryScreen(OpeningChapterId, MenuScreenType.MusicSelect, () =>
            {
                Screens.ShowCoverBg("normalBG");
                tutorial.GoNextState();
            });
            return;
        }
        Screens.ChangeUIScreen(BootData.BootMenuScreenType);
    }

    /// <summary>The icons of the areas, which the world map shows all at once.</summary>
    static void preLoadBundles()
    {
        // Area 4 asks for "area_icon004". Without a map in the master data the loop has nothing to
        // do, and no callback waits for the icons.
        foreach (var area in MasterDataManager.Instance.GetMasterAreaMap()?.entries?.Keys.AsEnumerable() ?? [])
            SpotAssetManager.Instance.LoadAsset(AssetBundleNames.WorldMapBundleName, $"area_icon{area:D3}", true, false, null);
    }

    static void openScreen() => Screens.FadeIn(0.125f, 0.5f);
}
