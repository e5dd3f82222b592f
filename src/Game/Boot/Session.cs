using Lanelight.Engine;
using Lanelight.Engine.Desktop;

namespace Lanelight.Boot;

/// <summary>One run of the program, from its first picture to its end: in a window, or led by a script without a screen.</summary>
public sealed class Session : IDisposable
{
    readonly ProgramOptions options;

    public Session(ProgramOptions options, bool offscreen = false)
    {
        this.options = options;
        App.Begin();
        MenuFrame.Prepare();
        if (options.DataFolder is { } folder)
            (App.DataFolder, App.CacheFolder) = (folder, Path.Combine(folder, "cache"));

        Window = new Window(new WindowOptions("Lanelight")
        {
            Width = options.Width,
            Height = options.Height,
            Offscreen = offscreen,
        });
        Loop = new GameLoop(Window);
        Scenes.Register();
        if (options.Song is { } song)
            Play.DirectPlay.Load(song, options.Difficulty);
        else
            Scene.Load(options.Scene ?? Scenes.First);
    }

    public Window Window { get; }

    public GameLoop Loop { get; }

    /// <summary>Plays in real time until the player or the program ends it.</summary>
    public int Run()
    {
#if DEBUG
        foreach (var fault in TemplateCheck.Run())
            Log.Error(fault);
#endif
        if (options.Seconds is { } seconds)
            Scene.Add(new SceneObject("End", new EndsAfter(seconds)));
        Loop.Run();
        return App.ExitCode;
    }

    public void Dispose() => Window.Dispose();

    sealed class EndsAfter(double seconds) : Component
    {
        protected override void OnWake() => Scene.Keep(Object);

        protected override void OnUpdate()
        {
            if (Time.RealTime >= seconds)
                App.Quit();
        }
    }
}
