/*
 * Begins the app anew before and after a test, so no scene state passes to the next one. In
 * between, a handler on the shared log collects error lines in Errors, which a test has to check
 * itself. Witness components given one common diary show the order of callbacks across several
 * objects.
 */
namespace Lanelight.Engine.Tests.Scenes;

/// <summary>A fresh scene for each test; the clock moves only when asked.</summary>
public abstract class SceneTest : IDisposable
{
    protected SceneTest()
    {
        App.Begin();
        Log.Written += Remember;
    }

    protected List<string> Errors { get; } = [];

    protected static void Step(int count = 1)
    {
        for (var i = 0; i < count; i++)
            App.Step();
    }

    public virtual void Dispose()
    {
        // Log.Written outlives the test, so a handler left on it would keep this instance alive
        // and still recording.
        Log.Written -= Remember;
        App.Begin();
        GC.SuppressFinalize(this);
    }

    void Remember(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error)
            Errors.Add(entry.ToString());
    }
}

/// <summary>Writes down every callback, under its object's name.</summary>
public class Witness(List<string> diary) : Component
{
    public Action<string>? Then { get; init; }

    protected internal override void OnWake() => Note("wake");

    protected internal override void OnEnable() => Note("enable");

    protected internal override void OnStart() => Note("start");

    protected internal override void OnUpdate() => Note("update");

    protected internal override void OnLateUpdate() => Note("late");

    protected internal override void OnDisable() => Note("disable");

    protected internal override void OnDestroy() => Note("destroy");

    void Note(string what)
    {
        diary.Add($"{Object.Name} {what}");
        // Runs after the entry is written, so callbacks that it sets off appear below their cause.
        Then?.Invoke(what);
    }
}
