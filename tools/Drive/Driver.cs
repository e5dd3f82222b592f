using System.Diagnostics;
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Engine;

namespace Lanelight.Drive;

/// <summary>A player who follows a script. It runs the game and its clock; what a script can say stands in Commands/.</summary>
public sealed class Driver(DriveOptions options) : IDisposable
{
    /// <summary>Seconds of game time that a target may take to appear.</summary>
    public const double ShortPatience = 10;

    /// <summary>Seconds of game time that what a script waits for may take: a song may have to end first.</summary>
    public const double LongPatience = 300;

    static readonly TimeSpan StepLength = TimeSpan.FromSeconds(1.0 / Time.StepsPerSecond);

    readonly string dataFolder = options.Data ?? Directory.CreateTempSubdirectory("lanelight-drive-").FullName;
    readonly Stopwatch clock = new();
    Session? session;
    Action? withNextStep;

    /// <summary>Raised after each step, with what it cost where a report or a list of steps was asked for.</summary>
    public event Action<Cost>? Stepped;

    /// <summary>Raised once, before the game ends.</summary>
    public event Action? Ending;

    /// <summary>The options with which the game starts; a script's opening lines add to them.</summary>
    public ProgramOptions Program { get; set; } = options.Program with { ShowsSplash = false, Clock = new ScriptClock() };

    /// <summary>How long a step waits for work beside the main thread. With a long wait, loading takes no game time.</summary>
    public TimeSpan WaitForLoading { get; set; } = StepLength;

    public Session Session => session ?? throw new InvalidOperationException("The game hasn't started");

    /// <summary>The addresses that the game has given to the system's browser.</summary>
    public List<string> Opened { get; } = [];

    /// <summary>The script's line that is being carried out.</summary>
    internal string Line { get; private set; } = "";

    internal ErrorWatch Errors { get; } = new();

    internal StepMeter StepMeter { get; } = new(isOn: options.Report != null || options.Steps != null);

    internal LeftScenes LeftScenes { get; } = new();

    internal Friend? Friend { get; set; }

    /// <summary>Carries out a script; the first thing that fails ends it with its line, the reason and what could be seen.</summary>
    public void Play(IEnumerable<string> lines)
    {
        foreach (var (index, line) in lines.Index())
        {
            var place = Line = $"line {index + 1}: {line.Trim()}";
            try
            {
                Do(Words.Of(line));
            }
            catch (Exception e) when (e is ScriptException or FormatException)
            {
                throw new ScriptException($"{place}\n  {e.Message}{Evidence()}");
            }
        }
    }

    /// <summary>Starts the game, or starts it again with the same files. A demo player is in the menus when it returns.</summary>
    public void Start()
    {
        Launch();
        WaitUntil(() => Scene.Find<DemoLogin>() == null ? null : "The player doesn't get to the menus", LongPatience);
    }

    /// <summary>Starts the game like <see cref="Start"/>, but returns after the first step.</summary>
    public void Launch()
    {
        End();
        PluginInterface.Opener = Opened.Add;
        session = new Session(Program with { DataFolder = dataFolder }, offscreen: true);
        Mixer.Main.WorksOnMainThread += StepMeter.LeaveOut;
        Scene.Loaded += LeftScenes.NotePresentScene;
        clock.Restart();
        Step();
    }

    /// <summary>
    /// Takes steps at full speed. While work beside the main thread is under way, one takes at most what it would take in real time, so
    /// that time-outs mean what they say.
    /// </summary>
    public void Step(int count = 1)
    {
        for (var i = 0; i < count; i++)
        {
            if (!options.IsRealTime)
                Background.WaitForIdle(WaitForLoading);
            else if (StepLength * (Time.Frame + 1) - clock.Elapsed is { Ticks: > 0 } early)
                Thread.Sleep(early);

            StepMeter.Start();
            withNextStep?.Invoke();
            withNextStep = null;
            App.Step();
            Stepped?.Invoke(StepMeter.Stop());
            if (options.IsRealTime)
                Session.Loop.Draw();
            Errors.ThrowIfUnexpected();
        }
    }

    /// <summary>Calls into the game as part of a step, so that the call counts in that step's time.</summary>
    public void StepWith(Action call)
    {
        withNextStep = call;
        Step();
    }

    /// <summary>Takes steps until there is no complaint; when patience ends, the script fails with the last one.</summary>
    public void WaitUntil(Func<string?> complaint, double seconds = ShortPatience)
    {
        for (var steps = 0; complaint() is { } reason; steps++)
        {
            if (steps >= seconds * Time.StepsPerSecond)
                throw new ScriptException($"{reason} (waited {seconds} s)");
            Step();
        }
    }

    /// <summary>The path of a file in the folder for pictures.</summary>
    public string OutFile(string name) => Path.Combine(Directory.CreateDirectory(options.Out ?? options.Report ?? ".").FullName, name);

    public void SavePicture(string file)
    {
        // The first drawing asks for halved copies, and for what was unloaded.
        Session.Loop.Draw();
        Background.WaitForIdle(TimeSpan.FromSeconds(0.5));
        Png.Write(Session.Loop.TakePicture(), file);
    }

    public void Dispose()
    {
        End();
        Friend?.Dispose();
        Errors.Dispose();
        if (options.Data == null)
            Directory.Delete(dataFolder, recursive: true);
    }

    void Do(IReadOnlyList<string> words)
    {
        if (words.Count == 0)
            return;
        var command = Command.For(words);
        if (command.IsOpening && session != null)
            throw new ScriptException("This says how the game starts: it belongs before the lines that play it");
        if (!command.IsOpening && session == null)
            Start();
        command.Run(this, words);
        Errors.ThrowIfUnexpected();
    }

    void End()
    {
        Ending?.Invoke();
        Ending = null;
        session?.Dispose();
        session = null;
    }

    string Evidence()
    {
        if (session == null)
            return "";
        var file = OutFile("failure.png");
        SavePicture(file);
        return $"\nThe scene {Scene.Name} shows ({file}):\n{ScreenReader.Describe()}";
    }
}
