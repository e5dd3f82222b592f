using System.Diagnostics;
using Lanelight.Boot;

namespace Lanelight.Flows;

/// <summary>The game as a program of its own, which the system asks to end.</summary>
public sealed class SignalFlows : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lanelight-flow-").FullName;

    /// <summary>As by its window's button, when the server closes its database: SQLite leaves no index of its log then.</summary>
    [Fact]
    public async Task A_game_that_is_asked_to_end_saves_first_however_often_it_is_asked()
    {
        if (OperatingSystem.IsWindows())
            return;
        const string AskUntilItEnds = "while kill -HUP $0 && kill -INT $0 && kill -TERM $0; do sleep 0.01; done 2> /dev/null";
        string[] options = ["--data", folder, "--player", "regular", "--size", "480x270", "--narrate", "on"];
        using var game = Process.Start(new ProcessStartInfo("dotnet", [typeof(Session).Assembly.Location, .. options])
        {
            RedirectStandardOutput = true,
            Environment = { ["SDL_VIDEO_DRIVER"] = "offscreen", ["SDL_AUDIO_DRIVER"] = "dummy" },
        })!;
        while (await game.StandardOutput.ReadLineAsync() is { } told && !told.Contains("Menu Home", StringComparison.Ordinal))
            continue;
        using var signals = Process.Start("sh", ["-c", AskUntilItEnds, $"{game.Id}"]);
        await game.WaitForExitAsync();
        Assert.Equal((0, false), (game.ExitCode, File.Exists(Path.Combine(folder, "server", "players.db-shm"))));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
