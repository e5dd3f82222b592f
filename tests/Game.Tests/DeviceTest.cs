using Lanelight.Client;
using Lanelight.Engine;

namespace Lanelight.Game.Tests;

/// <summary>A data folder of its own for each test, a clock that only the test moves, and the error lines that it causes.</summary>
public abstract class DeviceTest : IDisposable
{
    readonly string usualFolder = App.DataFolder;

    protected DeviceTest()
    {
        App.Begin();
        App.DataFolder = Directory.CreateTempSubdirectory("lanelight-test-").FullName;
        Log.Written += Remember;
    }

    protected List<string> Errors { get; } = [];

    public virtual void Dispose()
    {
        Log.Written -= Remember;
        App.Begin();
        // What still runs beside the main thread would miss this folder, and its error lines would count for the next test.
        Background.WaitForIdle(TimeSpan.FromSeconds(5));
        PersistentDataUtility.FinishSaving();
        Directory.Delete(App.DataFolder, recursive: true);
        App.DataFolder = usualFolder;
        GC.SuppressFinalize(this);
    }

    protected static void Step(int steps = 1)
    {
        for (var i = 0; i < steps; i++)
            App.Step();
    }

    /// <summary>Steps until the condition holds. Before each step it waits for the work beside the main thread.</summary>
    /// <param name="atMost">Seconds of game time.</param>
    /// <returns>The seconds of game time that it took.</returns>
    protected static double StepUntil(Func<bool> condition, double atMost = 200)
    {
        var steps = 0;
        for (; !condition(); steps++)
        {
            Assert.True(steps < atMost * Time.StepsPerSecond, "It never happened");
            Background.WaitForIdle(TimeSpan.FromSeconds(10));
            Step();
        }
        return steps / (double)Time.StepsPerSecond;
    }

    /// <summary>Whether an error line comes only from what the test has left out.</summary>
    protected virtual bool Ignores(LogEntry error) => false;

    void Remember(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error && !Ignores(entry))
            Errors.Add(entry.ToString());
    }
}
