// dotnet run --project bench -c Release -- --filter '*FrameBench*'

using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;

// In this process: the game's content and native libraries are already here.
var job = Job.Default.WithToolchain(InProcessEmitToolchain.Instance).AsDefault();
BenchmarkSwitcher.FromAssembly(System.Reflection.Assembly.GetExecutingAssembly())
    .Run(args, DefaultConfig.Instance.AddJob(job).WithArtifactsPath("artifacts/bench"));
