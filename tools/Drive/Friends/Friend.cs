using System.Diagnostics;
using Lanelight.Content;
using Lanelight.Server;

namespace Lanelight.Drive;

/// <summary>A second program with a game of its own, and the server on which both play. It gets its lines one by one.</summary>
sealed class Friend : IDisposable
{
    /// <summary>In place of a script's name: the lines come from the program that started this one.</summary>
    public const string Script = "friend";

    const string Done = "done";

    readonly string folder = Directory.CreateTempSubdirectory("lanelight-friend-").FullName;
    readonly Process process;
    readonly Lockstep link;
    bool isLinked;

    public Friend(Driver driver, string pictures)
    {
        if (driver.Program.Server == null)
        {
            Server = StartServer(driver);
            driver.Program = driver.Program with { Server = new(Server.Address) };
        }
        string[] arguments =
        [
            typeof(Friend).Assembly.Location, Script, "--out", pictures, "--data", Path.Combine(folder, "game"),
            "--", "--player", driver.Program.Player!, "--server", driver.Program.Server.ToString(),
        ];
        var start = new ProcessStartInfo("dotnet", arguments) { RedirectStandardInput = true, RedirectStandardOutput = true };
        process = Process.Start(start)!;
        link = new(process.StandardOutput, process.StandardInput);
    }

    /// <summary>None when the drive was given a server that runs by itself.</summary>
    public LocalServer? Server { get; }

    /// <summary>The friend's side: its game runs on between lines, until the other program has ended.</summary>
    public static void Follow(Driver driver)
    {
        var link = new Lockstep(Console.In, Console.Out);
        Console.SetOut(Console.Error);
        driver.Start();
        driver.Stepped += _ => link.Step();
        for (; !link.IsAlone; driver.Step())
        {
            if (link.Incoming is not { Length: > 0 } line)
                continue;
            link.Incoming = "";
            driver.Play([line]);
            link.Outgoing = Done;
        }
    }

    /// <summary>Hands over a line once the one before is done. From the first line on both games run in step.</summary>
    public void Begin(Driver driver, string line)
    {
        if (isLinked)
            Finish(driver);
        else
            driver.Stepped += _ => link.Step();
        (isLinked, link.Incoming, link.Outgoing) = (true, "", line);
    }

    /// <summary>Both games run until the friend has carried its line out.</summary>
    public void Finish(Driver driver)
    {
        while (link.Incoming != Done)
        {
            if (link.IsAlone)
                throw new ScriptException("The friend's program has ended");
            driver.Step();
        }
    }

    /// <summary>Ends the program without a word to the server.</summary>
    public void Kill()
    {
        process.Kill();
        process.WaitForExit();
    }

    public void Dispose()
    {
        Kill();
        process.Dispose();
        Server?.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Guests keep out of private rooms; with them the server asks for beats, so that no game outruns it.</summary>
    LocalServer StartServer(Driver driver)
    {
        var server = LocalServer.Start(new(Path.Combine(folder, "server"), ContentFolder.Path)
        {
            Clock = driver.Program.Clock,
            DemoPlayer = driver.Program.Player,
            HasGuests = true,
        });
        server.Started.Wait();
        return server;
    }
}
