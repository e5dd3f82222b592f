/*
 * Times a single small request and a complete fetch of all tables against a Player's own server,
 * with one account that is registered and logged in before the measurements begin.
 */
using BenchmarkDotNet.Attributes;
using Lanelight.Client;

namespace Lanelight.Bench.Client;

/// <summary>What the server costs beyond the frames that its answers wait for.</summary>
[MemoryDiagnoser]
public class RequestBench
{
    readonly string folder = Directory.CreateTempSubdirectory("lanelight-bench-").FullName;
    Player player = null!;

    [GlobalSetup]
    public void Begin()
    {
        player = new Player(folder);
        player.Register();
        player.Enter(hasMasterData: false);
    }

    [GlobalCleanup]
    public void End()
    {
        // The server keeps its data inside this folder, so it has to stop before the folder is
        // deleted.
        player.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Benchmark]
    public void Ask() => player.Ask(new GetServerSystemAPI());

    [Benchmark]
    public void FetchAllTables() => player.Enter(hasMasterData: false);
}
