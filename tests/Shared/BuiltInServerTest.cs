using Lanelight.Boot;
using Lanelight.Drive;
using Lanelight.Engine;

namespace Lanelight.Tests;

/// <summary>Flows on one device, started with options of the command line; the game brings its own server unless they name one.</summary>
public abstract class BuiltInServerTest : IDisposable
{
    /// <summary>It draws next to nothing, so most of its time would go into pictures that nobody sees.</summary>
    protected BuiltInServerTest() => TextureMemory.LoadsAhead = false;

    protected string Folder { get; } = Directory.CreateTempSubdirectory("lanelight-flow-").FullName;

    /// <summary>The device's own folder in <see cref="Folder"/>; empty for that one itself.</summary>
    protected string Device { get; set; } = "";

    protected Driver Game { get; private set; } = null!;

    public void Dispose()
    {
        Game.Dispose();
        App.Begin();
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    protected void Start(params string[] options)
    {
        Game = new Driver(new DriveOptions("")
        {
            Out = Path.Combine(AppContext.BaseDirectory, "pictures"),
            Data = Path.Combine(Folder, Device),
            Program = new ProgramOptions().With(options),
        });
        Game.Start();
    }

    protected void Play(params string[] lines) => Game.Play([.. lines.SelectMany(line => line.Split('\n'))]);
}
