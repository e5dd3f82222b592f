namespace Lanelight.Server.Tests;

/// <summary>A server of its own for each test, and games that call it as the real one does.</summary>
public abstract class ServerTest : IDisposable
{
    protected string Folder { get; } = Directory.CreateTempSubdirectory("lanelight-server-").FullName;

    protected ServerTest() => Server = Start();

    protected LocalServer Server { get; private set; }

    protected LocalServer Start() => LocalServer.Start(new(Folder, ServerOptions.BuiltContent));

    /// <summary>Ends the server and starts one with the same players.</summary>
    protected void Restart()
    {
        Server.Dispose();
        Server = Start();
    }

    public void Dispose()
    {
        Server.Dispose();
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
