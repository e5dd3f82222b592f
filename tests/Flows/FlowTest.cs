using Lanelight.Boot;
using Lanelight.Content;
using Lanelight.Drive;
using Lanelight.Engine;
using Lanelight.Server;

// One process holds one game, so its tests run one after another. The journeys have processes of their own, and run beside them.
[assembly: CollectionBehavior(CollectionBehavior.CollectionPerAssembly)]

namespace Lanelight.Flows;

/// <summary>Flows that need more than a script can say: the real game on a real server, each device with a folder of its own.</summary>
public abstract class FlowTest : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lanelight-flow-").FullName;
    Driver? game;

    protected FlowTest(bool hasGuests = false)
    {
        // A flow draws next to nothing, so most of its time would go into pictures that nobody sees.
        TextureMemory.LoadsAhead = false;
        Server = LocalServer.Start(
            new(Path.Combine(folder, "server"), ContentFolder.Path) { DemoPlayer = "newcomer", HasGuests = hasGuests });
    }

    protected LocalServer Server { get; }

    public virtual void Dispose()
    {
        game?.Dispose();
        App.Begin();
        Server.Dispose();
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    /// <summary>Starts the game on a device; what ran before has ended. Its player has seen today's bonuses and the news.</summary>
    protected void Start(string device)
    {
        game?.Dispose();
        game = new Driver(new DriveOptions("")
        {
            Out = Path.Combine(AppContext.BaseDirectory, "pictures"),
            Data = Path.Combine(folder, device),
            Program = new ProgramOptions { Server = new(Server.Address) },
        });
        game.Start();
        MenuBootData.Instance.FinishedStartUpHome = true;
    }

    protected void Play(string script) => game!.Play(script.Split('\n'));

    /// <summary>Starts the game on a new device and goes from the title to the home screen.</summary>
    protected void StartAtHome()
    {
        Start("device");
        Play("""
            wait 1.5
            tap Title/Touch
            tap "I agree"
            wait for ScreenLayerHome
            """);
    }

    /// <summary>Asks after every step, for a few seconds.</summary>
    protected void Until(Func<bool> condition, double seconds = Driver.ShortPatience) =>
        game!.WaitUntil(() => condition() ? null : "What the test waits for doesn't happen", seconds);
}
