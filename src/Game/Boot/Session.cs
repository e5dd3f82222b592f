using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Engine.Desktop;
using Lanelight.MultiLive;
using Lanelight.Play;
using Lanelight.Server;

namespace Lanelight.Boot;

/// <summary>One run of the program, from its first picture to its end: in a window, or led by a script without a screen.</summary>
public sealed class Session : IDisposable
{
    readonly ProgramOptions options;
    readonly IDisposable? folderLock;
    readonly BuiltInServer? builtIn;

    /// <summary>Where the window's place is kept; none for a window without a screen, or of a program that has been refused.</summary>
    readonly string? placeFile;

    public Session(ProgramOptions options, bool offscreen = false)
    {
        this.options = options = Scenes.WithWhatTheSceneNeeds(options);
        App.Begin();
        FileTable.Enlarge();
        MenuFrame.Prepare();
        var beginsAtTitle = options.Song == null && (options.Player != null || (options.Scene ?? SceneNames.Title) == SceneNames.Title);
        if (beginsAtTitle)
            TitleArt.Load();
        if ((options.DataFolder ?? DemoFolder(options)) is { } folder)
            (App.DataFolder, App.CacheFolder) = (folder, Path.Combine(folder, "cache"));
        var ownsFolder = FolderLock.TryTake(App.DataFolder, out folderLock);

        placeFile = ownsFolder && !offscreen ? Path.Combine(App.DataFolder, "window") : null;
        Window = new Window(new WindowOptions("Lanelight")
        {
            Place = options.HasSize || placeFile == null ? null : WindowPlace.Read(placeFile),
            Width = options.Width,
            Height = options.Height,
            IsSizeFixed = options.HasSize,
            Offscreen = offscreen,
        });
        if (!offscreen && TitleArt.Icon is { } icon)
            Window.ShowIcon(icon);
        Loop = new GameLoop(Window);
        Scenes.Register(options.ShowsSplash && options.Player == null);
        if (!ownsFolder)
        {
            Scene.Load(FolderLock.RefusalScene);
            return;
        }
        if (options.Scene != null)
            Scenes.RegisterDemos();
        if (options.IsDeveloper)
            Scenes.SwitchOnDeveloperTools();
        if (options.Narrates)
            Scenes.SwitchOnNarrator();
        // The first use of a cipher loads the system's library, which takes longer than a step.
        Background.Run(static () => Protocol.Ciphers.Records.Encrypt([0], 0));
        PlayerFolder.Enter(options.Server);
        LoadFirstScene();
        Scene.Add(new SceneObject(nameof(CodeLoader), new Alarm(BuiltInServer.FirstPicture, LoadCode)));
        Scene.Add(new SceneObject(nameof(ShortCollections), new ShortCollections()));
        if (options.Server is { } named)
            ClientConfig.Server = named;
        else if (beginsAtTitle)
            Scene.Add(new SceneObject("Server", builtIn = new BuiltInServer(OwnServerOptions)));
    }

    public Window Window { get; }

    public GameLoop Loop { get; }

    /// <summary>The one that the game brings along; none while it plays on another.</summary>
    public LocalServer? Server => builtIn?.Server;

    /// <summary>Plays in real time until the player, the program or the system ends it.</summary>
    public int Run()
    {
        ShellJob.EndBy(Window.Close);
        if (options.Seconds is { } seconds)
            Scene.Add(new SceneObject("End", new Alarm(seconds, () => App.Quit())));
        Loop.Run();
        return App.ExitCode;
    }

    public void Dispose()
    {
        FinishChanges();
        AssetBundleManager.Existing?.Object.DestroyNow();
        PersistentDataUtility.FinishSaving();
        Server?.Dispose();
        if (placeFile != null)
            Window.Place?.Save(placeFile);
        Window.Dispose();
        folderLock?.Dispose();
    }

    /// <summary>
    /// What the player has chosen on the open screen or in the play's settings is kept, too. A server that doesn't answer holds the window
    /// up briefly.
    /// </summary>
    static void FinishChanges()
    {
        ScreenManager.Instance?.KeepChoice();
        if (Scene.Find<RhythmGameSettingDialog>() is { } settings)
            settings.Close();
        if (APIManager.Instance?.IsExecutingUpdateAPI(ignoreApiId: "") == true)
            Background.WaitForIdle(TimeSpan.FromSeconds(1));
    }

    static void LoadCode() => CodeLoader.Start(
        [typeof(Scene).Assembly, typeof(Protocol.GameDefine).Assembly, typeof(Session).Assembly],
        MultiPlayUtil.Prepare);

    void LoadFirstScene()
    {
        if (options.Song is { } song)
        {
            LoadCode();
            DirectPlay.Load(song, options.Difficulty, options.Players);
        }
        else if (options.Player != null)
            DemoLogin.Begin(options.Scene);
        else
            Scene.Load(options.Scene ?? SceneNames.Title);
    }

    /// <summary>A demo player never touches the account of the person at this machine.</summary>
    static string? DemoFolder(ProgramOptions options) =>
        options.Player == null ? null : Path.Combine(App.DataFolder, "demo", $"{options.Player}-{options.Tutorial}".TrimEnd('-'));

    ServerOptions OwnServerOptions => new(Path.Combine(App.DataFolder, "server"), ContentFolder.Path)
    {
        Clock = options.Clock,
        DemoPlayer = options.Player,
        Tutorial = options.Tutorial,
        HasGuests = true,
        IsForDevelopers = options.IsDeveloper,
        Log = line => Log.Error(line),
    };

    /// <summary>Does something once, so many seconds after the start.</summary>
    sealed class Alarm(double seconds, Action ring) : Component
    {
        protected override void OnWake() => Scene.Keep(Object);

        protected override void OnUpdate()
        {
            if (Time.RealTime < seconds)
                return;
            ring();
            Object.Destroy();
        }
    }
}
