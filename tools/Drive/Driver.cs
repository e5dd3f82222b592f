using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Play;

namespace Lanelight.Drive;

/// <summary>A line of a script could not be carried out, or what it expected was not so.</summary>
public sealed class ScriptException(string message) : Exception(message);

/// <summary>A player who follows a script: touches what is on the screen, waits, looks and takes pictures.</summary>
public sealed class Driver : IDisposable
{
    /// <summary>How long anything that is waited for may take, in seconds of game time: a song may have to end first.</summary>
    const double Patience = 300;

    readonly DriveOptions options;
    readonly string? freshFolder;
    readonly Session session;
    WavWriter? recording;
    readonly Stopwatch clock = Stopwatch.StartNew();

    public Driver(DriveOptions options)
    {
        this.options = options;
        freshFolder = options.Data == null ? Directory.CreateTempSubdirectory("lanelight-drive-").FullName : null;
        PluginInterface.Opener = address => Console.WriteLine($"opens {address}");
        session = new Session(options.Program with { DataFolder = options.Data ?? freshFolder }, offscreen: true);
        Step();
    }

    /// <summary>Carries out a script; the first thing that fails ends it with its line and the reason.</summary>
    public void Play(IEnumerable<string> lines)
    {
        var number = 0;
        foreach (var line in lines)
        {
            number++;
            var words = Words.Of(line);
            if (words.Count == 0)
                continue;
            try
            {
                Do(words);
            }
            catch (ScriptException e)
            {
                throw new ScriptException($"line {number}: {line.Trim()}\n  {e.Message}");
            }
        }
    }

    public void Dispose()
    {
        session.Dispose();
        StopRecording();
        if (freshFolder != null)
            Directory.Delete(freshFolder, recursive: true);
    }

    void Do(IReadOnlyList<string> words)
    {
        switch (words)
        {
            case ["wait", "end"]:
                WaitFor(() => App.IsEnding, "the program to end");
                break;
            case ["wait", "for", var path]:
                WaitFor(() => Scene.Find(path) is { ActiveInScene: true }, $"'{path}'");
                break;
            case ["wait", var seconds]:
                Step((int)Math.Round(Number(seconds) * Time.StepsPerSecond));
                break;
            case ["tap", var target]:
                Tap(Aim.At(target));
                break;
            case ["hold", var finger, var target]:
                Input.Press(Source(finger), Aim.At(target));
                Step();
                break;
            case ["release", var finger]:
                Input.Lift(Source(finger));
                Step();
                break;
            case ["drag", var target, var x, var y]:
                Drag(Aim.At(target), new Vector2(Number(x), Number(y)));
                break;
            case ["key", var name]:
                Press(name);
                break;
            case ["type", ..]:
                Input.Type(string.Join(' ', words.Skip(1)));
                Step();
                break;
            case ["expect", var path, var text]:
                Expect(path, text);
                break;
            case ["gone", var path]:
                if (Scene.Find(path) is { ActiveInScene: true })
                    throw new ScriptException($"'{path}' is still there");
                break;
            case ["perform", var skill]:
                var hand = PlayerHand.From(skill) ?? throw new ScriptException("A hand plays perfect, great, miss, or some milliseconds late");
                Scene.Add(new SceneObject("PlayerHand", hand));
                break;
            case ["shot", var name]:
                Directory.CreateDirectory(options.Out);
                Step();
                session.Loop.Draw();
                Png.Write(session.Loop.TakePicture(), Path.Combine(options.Out, name + ".png"));
                break;
            case ["record", var name]:
                Record(name);
                break;
            case ["server", ..]:
                (session.Server ?? throw new ScriptException("The game plays on a server of its own")).Order(string.Join(' ', words.Skip(1)));
                break;
            case ["tree"]:
                Console.WriteLine(Tree.Of(Scene.Roots));
                break;
            case ["errors", var count]:
                if (Log.Errors != (int)Number(count))
                    throw new ScriptException($"{Log.Errors} errors were logged");
                break;
            default:
                throw new ScriptException("There is no such command");
        }
    }

    /// <summary>
    /// At full speed a step takes no time, unless work beside the main thread is under way: then it takes at most
    /// what it would take in real time, so that time-outs mean what they say.
    /// </summary>
    void Step(int count = 1)
    {
        for (var i = 0; i < count; i++)
        {
            var due = TimeSpan.FromSeconds((Time.Frame + 1) / (double)Time.StepsPerSecond) - clock.Elapsed;
            if (options.IsRealTime && due > TimeSpan.Zero)
                Thread.Sleep(due);
            else if (!options.IsRealTime)
                Background.WaitForIdle(TimeSpan.FromSeconds(1.0 / Time.StepsPerSecond));
            App.Step();
            if (options.IsRealTime)
                session.Loop.Draw();
        }
    }

    void WaitFor(Func<bool> condition, string what)
    {
        for (var steps = 0; !condition(); steps++)
        {
            if (steps > Patience * Time.StepsPerSecond)
                throw new ScriptException($"Waited {Patience} s for {what}. There is:\n{Tree.Of(Scene.Roots)}");
            Step();
        }
    }

    void Tap(Vector2 point)
    {
        Input.Press(1, point);
        Step(2);
        Input.Lift(1);
        Step(2);
    }

    void Drag(Vector2 from, Vector2 units)
    {
        const int Steps = 12;
        var pixels = units * (Display.Width / Display.ManualWidth);
        Input.Press(1, from);
        for (var i = 1; i <= Steps; i++)
        {
            Step();
            Input.Move(1, from + pixels * i / Steps);
        }
        Step(4);
        Input.Lift(1);
        Step(2);
    }

    void Press(string name)
    {
        if (!Enum.TryParse<Key>(name, out var key))
            throw new ScriptException($"There is no key '{name}'");
        Input.KeyDown(key);
        Step(2);
        Input.KeyUp(key);
        Step();
    }

    void Record(string name)
    {
        StopRecording();
        Directory.CreateDirectory(options.Out);
        recording = new WavWriter(Path.Combine(options.Out, name + ".wav"));
        Mixer.Main.Mixed += recording.Write;
    }

    void StopRecording()
    {
        if (recording == null)
            return;
        Mixer.Main.Mixed -= recording.Write;
        recording.Dispose();
    }

    static void Expect(string path, string text)
    {
        var found = Scene.Find(path) ?? throw new ScriptException($"There is no '{path}'");
        var texts = found.GetAllBelow<Label>().Select(label => label.Text).ToList();
        if (!texts.Contains(text))
            throw new ScriptException($"'{path}' reads \"{string.Join("\", \"", texts)}\"");
    }

    static long Source(string finger) => 100 + (long)Number(finger);

    static float Number(string word) => float.TryParse(word, CultureInfo.InvariantCulture, out var number)
        ? number
        : throw new ScriptException($"'{word}' is no number");
}
