// dotnet run --project bench -c Release                              lists the measures
// dotnet run --project bench -c Release -- MEASURE [ITS VALUES]
// dotnet run --project bench -c Release -- --filter '*FrameBench*'   runs micro-benchmarks

using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using Lanelight.Bench;

if (args is not [['-', ..], ..])
    return Measures.Run(args);

// In this process: the game's content and native libraries are already here.
var job = Job.Default.WithToolchain(InProcessEmitToolchain.Instance).AsDefault();
BenchmarkSwitcher.FromAssembly(typeof(Measures).Assembly)
    .Run(args, DefaultConfig.Instance.AddJob(job).WithArtifactsPath("artifacts/bench"));
return 0;
