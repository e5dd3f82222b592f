/*
 * Checks the content of the built story scenes without playing them. Every scene of the tables is
 * read from its bundle into a list, together with the name of its voice bundle. One test looks for
 * the files and cues that a scene refers to; the other walks through its steps, keeps track of who
 * stands where, and checks each page of talk against that. Bundles are opened only for as long as
 * they are read.
 */
using Lanelight.Content;
using Lanelight.DevTools;
using Lanelight.Engine.Formats;
using Lanelight.Protocol;
using static Lanelight.Content.AssetBundleNames;
using static Lanelight.Protocol.ScenarioCharacterLayout;
using Layout = Lanelight.Protocol.ScenarioSnippetCharacterLayout.ActionType;

namespace Lanelight.Game.Tests.Story;

/// <summary>The scenes as Studio built them, looked up by the game's own names.</summary>
public sealed class BuiltScenesTests
{
    /// <summary>
    /// The test framework makes a new instance for each test, so the scenes are read again for
    /// each.
    /// </summary>
    readonly List<(ScenarioSceneData Scene, string VoiceBundle)> scenes =
        [.. StoryScenes.All().Select(each => (Read(each.Bundle, each.Id), each.VoiceBundle))];

    [Fact]
    public void EverySceneOfTheTablesHasItsModelsPictureMusicAndVoices()
    {
        Assert.NotEmpty(scenes);
        Assert.All(scenes, each =>
        {
            var scene = each.Scene;
            var bundles = scene.appearCharacters.Select(model => GetDeformCharacterBundleName(model.GetResourceKey()))
                .Append(GetScenarioBackgroundBundleName(scene.firstBackground))
                .Append(GetScenarioBgmBundleName(scene.firstBgm));
            Assert.All(bundles, bundle => Assert.True(File.Exists(ContentFolder.FileOf(bundle)), bundle));

            using var voices = new Bundle(ContentFolder.FileOf(each.VoiceBundle));
            // The sound sheets lie in the bundles that the voice bundle depends on, so the cues
            // are gathered from there.
            var cues = voices.Dependencies.SelectMany(CuesIn).ToHashSet();
            Assert.All(scene.talkData.SelectMany(talk => talk.voices), voice => Assert.Contains(voice.voiceId, cues));
        });
    }

    [Fact]
    public void WhoeverSpeaksOrActsIsOnStageAndNobodyStandsInAnothersPlace() => Assert.All(scenes, each =>
    {
        var scene = each.Scene;
        // Maps each character on stage to a side. A character listed twice in the first layout
        // would throw here.
        var stage = scene.firstLayout.ToDictionary(entry => entry.characterId, entry => entry.side);
        foreach (var step in scene.snippets)
        {
            if (step.actionType == ScenarioSnippet.ActionType.CharacerLayout)
                Follow(scene.layoutData[step.referenceIndex], stage);
            if (step.actionType != ScenarioSnippet.ActionType.Talk)
                continue;
            var talk = scene.talkData[step.referenceIndex];
            // Both motions and voices count as acting. The id 0 names nobody and is let through
            // below.
            var seen = talk.motions.Select(motion => motion.characterId).Concat(talk.voices.Select(voice => voice.characterId));
            Assert.True(seen.All(id => id == 0 || stage.ContainsKey(id)), $"{scene.scenarioSceneId}: {talk.body}");
            // Two characters on one side give fewer distinct sides than characters. This is
            // checked only when someone talks, so two may share a place briefly while they change
            // sides.
            Assert.True(stage.Values.Distinct().Count() == stage.Count, $"{scene.scenarioSceneId}: {talk.body}");
        }
    });

    static void Follow(ScenarioSnippetCharacterLayout layout, Dictionary<int, Side> stage)
    {
        // Only an entrance may name someone who is not yet on stage.
        if (layout.type != Layout.Apper)
            Assert.Contains(layout.characterId, stage);
        if (layout.type == Layout.Hide)
            stage.Remove(layout.characterId);
        else if (layout.type != Layout.None)
            stage[layout.characterId] = layout.sideTo;
    }

    static ScenarioSceneData Read(string bundleName, string? id)
    {
        using var bundle = new Bundle(ContentFolder.FileOf(bundleName));
        return new QovSerializer().Deserialize<ScenarioSceneData>(bundle.Read(GetScenarioFileName(id!)));
    }

    static IEnumerable<string> CuesIn(string bundleName)
    {
        using var bundle = new Bundle(ContentFolder.FileOf(bundleName));
        // The names are copied into a list before the bundle is closed; a lazy sequence would read
        // from it afterwards.
        return [.. bundle.Entries.SelectMany(sheet => CueSheet.Read(bundle.Locate(sheet)).Cues).Select(cue => cue.Name)];
    }
}
