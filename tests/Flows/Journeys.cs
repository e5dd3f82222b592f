using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;
using System.Text.RegularExpressions;
using Lanelight.Drive;
using Lanelight.Frame;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Lanelight.Flows;

/// <summary>
/// Every script in Journeys/ is a test. One process holds one game, so each gets a Drive of its own, and they run side
/// by side. Their pictures are left in artifacts/journeys.
/// </summary>
[Collection(nameof(Journeys))]
[TestCaseOrderer("Lanelight.Flows.Journeys+HeadStart", "Flows")]
public sealed partial class Journeys
{
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);
    static readonly SemaphoreSlim Processors = new(Math.Max(1, Environment.ProcessorCount * 2 / 3));
    static readonly ConcurrentDictionary<string, Task<string?>> Runs = [];

    static readonly string[] All =
        [.. Directory.GetFiles(Folder("Journeys"), "*.drive").Select(file => Path.GetFileNameWithoutExtension(file))];

    public static TheoryData<string> Names => [.. All];

    [Theory]
    [MemberData(nameof(Names))]
    public async Task Plays(string journey)
    {
        if (await Runs.GetOrAdd(journey, Run) is { } failure)
            Assert.Fail(failure);
    }

    /// <summary>What no button reaches belongs into a demo, such as <c>SpareDemo</c>.</summary>
    [Fact]
    public async Task Together_they_show_every_screen_and_dialog()
    {
        await Task.WhenAll(All.Select(journey => Runs.GetOrAdd(journey, Run)));
        var shown = All.SelectMany(journey => Directory.GetFiles(PicturesOf(journey), ShownClasses.FileName, SearchOption.AllDirectories))
            .SelectMany(File.ReadLines);

        var unseen = typeof(ScreenLayer).Assembly.GetTypes()
            .Where(type => !type.IsAbstract && (type.IsSubclassOf(typeof(ScreenLayer)) || type.IsSubclassOf(typeof(AbstractDialog))))
            .Select(type => type.Name).Except(shown).Order().ToList();
        Assert.True(unseen.Count == 0, $"No journey shows {string.Join(", ", unseen)}");
    }

    /// <summary>
    /// What Drive printed when it failed; null when the journey came to its end. One that the other tests have held up for longer than
    /// the game waits for an answer gets a second try.
    /// </summary>
    static async Task<string?> Run(string journey) =>
        await Play(journey).ConfigureAwait(false) is { } failure
            && (!HeldUp().IsMatch(failure) || await Play(journey).ConfigureAwait(false) != null) ? failure : null;

    static async Task<string?> Play(string journey)
    {
        await Processors.WaitAsync().ConfigureAwait(false);
        try
        {
            var script = ScriptOf(journey);
            Directory.CreateDirectory(PicturesOf(journey)).Delete(recursive: true);
            string[] arguments = [typeof(Driver).Assembly.Location, script, "--out", PicturesOf(journey)];
            var start = new ProcessStartInfo("dotnet", arguments) { RedirectStandardError = true };
            // A journey is over before most of what the runtime would optimise after 30 calls has paid for it. In hexadecimal.
            start.Environment["DOTNET_TC_CallCountThreshold"] = "800";
            // The rooms of the week go by the player's own day, which the scripts name.
            start.Environment["TZ"] = "UTC";
            using var drive = Process.Start(start)!;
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

    [GeneratedRegex("An error was logged: .*Timeout")]
    private static partial Regex HeldUp();

    static string ScriptOf(string journey) => Path.Combine(Folder("Journeys"), journey + ".drive");

    static string PicturesOf(string journey) => Path.Combine(Folder("Pictures"), journey);

    static string Folder(string key) =>
        typeof(Journeys).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(fact => fact.Key == key).Value!;

    /// <summary>
    /// The runner takes a class's tests one by one, but shows its orderer all that were chosen: here they begin, the longest
    /// first. Where a filter has left a journey out, the test of all of them together is left out too.
    /// </summary>
    public sealed class HeadStart : ITestCaseOrderer
    {
        public IEnumerable<T> OrderTestCases<T>(IEnumerable<T> chosen) where T : ITestCase
        {
            var journeys = chosen.SelectMany(test => test.TestMethodArguments ?? []).Cast<string>();
            foreach (var journey in journeys.OrderByDescending(journey => new FileInfo(ScriptOf(journey)).Length))
                _ = Runs.GetOrAdd(journey, Run);
            return Runs.Count == All.Length ? chosen : chosen.Where(test => test.TestMethod.Method.Name == nameof(Plays));
        }
    }
}
