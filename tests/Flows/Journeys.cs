using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;
using Lanelight.Drive;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Lanelight.Flows;

/// <summary>
/// Every script in Journeys/ is a test. One process holds one game, so each gets a Drive of its own, and they run side
/// by side. Their pictures are left in artifacts/journeys.
/// </summary>
[TestCaseOrderer("Lanelight.Flows.Journeys+HeadStart", "Flows")]
public sealed class Journeys
{
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);
    static readonly SemaphoreSlim Processors = new(Math.Max(1, Environment.ProcessorCount / 2));
    static readonly ConcurrentDictionary<string, Task<string?>> Runs = [];

    public static TheoryData<string> Names =>
        [.. Directory.GetFiles(Folder("Journeys"), "*.drive").Select(file => Path.GetFileNameWithoutExtension(file))];

    [Theory]
    [MemberData(nameof(Names))]
    public async Task Plays(string journey)
    {
        if (await Runs.GetOrAdd(journey, Run) is { } failure)
            Assert.Fail(failure);
    }

    /// <summary>What Drive printed when it failed; null when the journey came to its end.</summary>
    static async Task<string?> Run(string journey)
    {
        await Processors.WaitAsync().ConfigureAwait(false);
        try
        {
            var script = Path.Combine(Folder("Journeys"), journey + ".drive");
            string[] arguments = [typeof(Driver).Assembly.Location, script, "--out", Path.Combine(Folder("Pictures"), journey)];
            using var drive = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, arguments) { RedirectStandardError = true })!;
            using var patience = new CancellationTokenSource(Patience);
            using var ending = patience.Token.Register(drive.Kill);
            var complaints = await drive.StandardError.ReadToEndAsync().ConfigureAwait(false);
            await drive.WaitForExitAsync().ConfigureAwait(false);
            return drive.ExitCode == 0 ? null : $"{script} {(patience.IsCancellationRequested ? "hangs" : "fails")}\n{complaints}";
        }
        finally
        {
            Processors.Release();
        }
    }

    static string Folder(string key) =>
        typeof(Journeys).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(fact => fact.Key == key).Value!;

    /// <summary>The runner takes a class's tests one by one, but shows its orderer all that were chosen: here they begin.</summary>
    public sealed class HeadStart : ITestCaseOrderer
    {
        public IEnumerable<T> OrderTestCases<T>(IEnumerable<T> chosen) where T : ITestCase
        {
            foreach (var test in chosen)
                if (test.TestMethodArguments is [string journey])
                    _ = Runs.GetOrAdd(journey, Run);
            return chosen;
        }
    }
}
