using Lanelight.Boot;
using Lanelight.Drive;
using Lanelight.Engine;

namespace Lanelight.Flows;

/// <summary>Flows on one device, started with options of the command line; the game brings its own server unless they name one.</summary>
public abstract class BuiltInServerTest : IDisposable
{
    protected string Folder { get; } = Directory.CreateTempSubdirectory("lanelight-flow-").FullName;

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
            Data = Folder,
            Program = new ProgramOptions().With(options),
        });
        Game.Start();
    }

    protected void Play(string script) => Game.Play(script.Split('\n'));
}
