// dotnet run --project bench -c Release -- --filter '*FrameBench*'
// dotnet run --project bench -c Release -- music [SECONDS [BUSY THREADS]]

using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using Lanelight.Bench.Sound;

if (args is ["music", .. var numbers])
{
    MusicAndClock.Run(numbers is [var seconds, ..] ? int.Parse(seconds) : 60,
        numbers is [_, var threads] ? int.Parse(threads) : Environment.ProcessorCount);
    return;
}

// In this process: the game's content and native libraries are already here.
var job = Job.Default.WithToolchain(InProcessEmitToolchain.Instance).AsDefault();
BenchmarkSwitcher.FromAssembly(System.Reflection.Assembly.GetExecutingAssembly())
    .Run(args, DefaultConfig.Instance.AddJob(job).WithArtifactsPath("artifacts/bench"));
