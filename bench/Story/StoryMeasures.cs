/*
 * Measures story scenes in a fresh offscreen session with a real mixer and output. Run waits for
 * the first screen to settle, has FetchAll download what the scenes need, then lets Play open each
 * scene, skip through it and print its times. All of them advance the game through the same Pace,
 * whose Step returns the milliseconds that go into the lists. A scene must have closed and the
 * screens come to rest before the next one opens.
 */
using System.Diagnostics;
using Lanelight.Boot;
using Lanelight.Content;
using Lanelight.DevTools;
using Lanelight.Engine;
using Lanelight.Engine.Desktop;
using Lanelight.Frame;
using Lanelight.Protocol;
using Lanelight.Story;
using Pace = Lanelight.Bench.Content.Pace;

namespace Lanelight.Bench.Story;

/// <summary>In real time, without pictures: how soon a scene begins from the cache, and its worst steps in skip mode.</summary>
static class StoryMeasures
{
    /// <summary>
    /// The first scene comes again at the end, to compare its first showing with a later one in the
    /// same session.
    /// </summary>
    static readonly string[] Scenes = ["main003", "main011", "episode0111", "main003"];

    [Measure("story")]
    public static void Run()
    {
        // A new folder for each run, so that nothing cached by an earlier one shortens the work.
        var folder = Directory.CreateTempSubdirectory("lanelight-bench-");
        // The session has a block of its own, so that it is disposed before its folder is deleted.
        using (var session = new Session(new ProgramOptions { DataFolder = folder.FullName, Player = "regular" }, offscreen: true))
        {
            // A live mixer, as in a window: one without a clock would decode each sound on the main thread.
            var (pace, clock) = (new Pace(), Stopwatch.StartNew());
            using var mixer = Mixer.Main = new Mixer(() => clock.Elapsed.TotalSeconds);
            using var speakers = new SpeakerOutput(mixer);
            // The manager may not exist yet in the first steps; the pattern counts that as not at
            // rest.
            while (ScreenManager.Instance is not { IsAtRest: true } screens || screens.IsActiveScreen(MenuScreenType.Loading))
                pace.Step();
            session.Loop.Draw();
            var scenes = StoryScenes.All().ToDictionary(scene => scene.Id);
            FetchAll(pace, Scenes.Select(id => scenes[id]));
            foreach (var id in Scenes)
                Play(pace, scenes[id]);
        }
        folder.Delete(recursive: true);
    }

    /// <summary>Fills the cache without the scenario screen, whose first showing is to be measured too.</summary>
    static void FetchAll(Pace pace, IEnumerable<(string Bundle, string Id, string VoiceBundle)> scenes)
    {
        var bundles = new List<string>();
        foreach (var (bundleName, id, voices) in scenes)
        {
            // The scenario itself names the music, other bundles and costumes to fetch, so it has
            // to be read before the download can start.
            using var bundle = new Lanelight.Engine.Formats.Bundle(ContentFolder.FileOf(bundleName));
            var scene = ScenarioFiles.Parse(bundle.Read(AssetBundleNames.GetScenarioFileName(id)))!;
            bundles.AddRange([bundleName, voices, .. ScenarioFiles.MusicBundlesOf(scene), .. ScenarioFiles.OtherBundlesOf(scene)]);
            bundles.AddRange(scene.appearCharacters.Select(model => AssetBundleNames.GetDeformCharacterBundleName(model.costumeType)));
        }
        AssetBundleManager.Instance.StartBundleListDownload(bundles, null, null, null);
        while (AssetBundleManager.Instance.IsDownloading)
            pace.Step();
    }

    static void Play(Pace pace, (string Bundle, string Id, string VoiceBundle) scene)
    {
        var clock = Stopwatch.StartNew();
        var screen = StoryScenes.Open(scene, withVoices: true);
        // The first entry is the time to open the screen and the rest are steps, hence the Count -
        // 1 in the report.
        var (player, loading) = (screen.ScenarioPlayer, new List<double> { clock.Elapsed.TotalMilliseconds });
        while (!player.IsPlaying)
            loading.Add(pace.Step());
        var begins = clock.Elapsed.TotalMilliseconds;

        // The 0 lets Max work when nobody enters. The counter starts far above 15, so steps before
        // the first entrance count as others, and at half the greatest int, so that counting on
        // doesn't overflow.
        var (entering, others, sinceEntrance) = (new List<double> { 0 }, new List<double>(), int.MaxValue / 2);
        void Watch(ScenarioSnippet step) =>
            sinceEntrance = step.actionType == ScenarioSnippet.ActionType.CharacerLayout ? 0 : sinceEntrance;
        player.onChangeCurrentSnippet += Watch;
        player.scenarioMenu.OnClickSkipMode();
        while (screen.Object.Active)
        {
            // Watch can set the counter to 0 during this step, which then counts as entering along
            // with the 14 after it.
            var time = pace.Step();
            (sinceEntrance++ < 15 ? entering : others).Add(time);
        }
        player.onChangeCurrentSnippet -= Watch;
        Console.WriteLine($"{scene.Id} begins after {begins:0} ms, in {loading.Count - 1} steps, the worst {loading.Max():0.0} ms " +
            $"(the push {loading[0]:0.0}); worst step when somebody enters or leaves {entering.Max():0.0} ms, " +
            $"otherwise {others.Max():0.0} ms");
        while (!ScreenManager.Instance.IsAtRest)
            pace.Step();
    }
}
