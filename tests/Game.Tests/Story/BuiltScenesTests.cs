using Lanelight.Content;
using Lanelight.Engine.Formats;
using Lanelight.Protocol;
using static Lanelight.Content.AssetBundleNames;
using static Lanelight.Protocol.ScenarioCharacterLayout;
using Layout = Lanelight.Protocol.ScenarioSnippetCharacterLayout.ActionType;

namespace Lanelight.Game.Tests.Story;

/// <summary>The scenes as Studio built them, looked up by the game's own names.</summary>
public sealed class BuiltScenesTests
{
    readonly List<(ScenarioSceneData Scene, string VoiceBundle)> scenes =
        [.. Named().Select(each => (Read(each.Bundle, each.Id), each.VoiceBundle))];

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
            var cues = voices.Dependencies.SelectMany(CuesIn).ToHashSet();
            Assert.All(scene.talkData.SelectMany(talk => talk.voices), voice => Assert.Contains(voice.voiceId, cues));
        });
    }

    [Fact]
    public void WhoeverSpeaksOrActsIsOnStageAndNobodyStandsInAnothersPlace() => Assert.All(scenes, each =>
    {
        var scene = each.Scene;
        var stage = scene.firstLayout.ToDictionary(entry => entry.characterId, entry => entry.side);
        foreach (var step in scene.snippets)
        {
            if (step.actionType == ScenarioSnippet.ActionType.CharacerLayout)
                Follow(scene.layoutData[step.referenceIndex], stage);
            if (step.actionType != ScenarioSnippet.ActionType.Talk)
                continue;
            var talk = scene.talkData[step.referenceIndex];
            var seen = talk.motions.Select(motion => motion.characterId).Concat(talk.voices.Select(voice => voice.characterId));
            Assert.True(seen.All(id => id == 0 || stage.ContainsKey(id)), $"{scene.scenarioSceneId}: {talk.body}");
            Assert.True(stage.Values.Distinct().Count() == stage.Count, $"{scene.scenarioSceneId}: {talk.body}");
        }
    });

    static void Follow(ScenarioSnippetCharacterLayout layout, Dictionary<int, Side> stage)
    {
        if (layout.type != Layout.Apper)
            Assert.Contains(layout.characterId, stage);
        if (layout.type == Layout.Hide)
            stage.Remove(layout.characterId);
        else if (layout.type != Layout.None)
            stage[layout.characterId] = layout.sideTo;
    }

    static IEnumerable<(string Bundle, string? Id, string VoiceBundle)> Named()
    {
        var master = new QovSerializer().Deserialize<SuiteMasterGetResponse>(File.ReadAllBytes($"{ContentFolder.Path}/world/master.bin"));
        MasterBandStoryMap?[] bands =
        [
            master.masterCorvantaStoryMap, master.masterEbbenhallStoryMap, master.masterTamberluxStoryMap,
            master.masterSolvinetteStoryMap, master.masterNightvaneStoryMap,
        ];
        foreach (var story in master.masterMainStoryMap!.entries!.Values.Where(story => story.publishedAt == 0))
            yield return (MainStoryAssetBundleName, story.scenarioId, GetMainStoryVoiceBundleName(story.mainStoryId));
        foreach (var story in bands.SelectMany(band => band!.entries!.Values))
            yield return (GetBandStoryScenarioBundleName(story.bandId), story.scenarioId, GetBandStoryVoiceBundleName(story.bandStoryId));
        foreach (var (id, storyEvent) in master.masterStoryEventMap!.entries!)
            foreach (var story in storyEvent.stories!)
                yield return (GetEventScenarioBundleName(id), story.scenarioId, GetEventScenarioVoiceBundleName(id, story.seq));
        foreach (var card in master.masterCharacterSituationMap!.entries!.Values)
            foreach (var episode in card.episodes!.entries!)
                yield return (GetCharacterResourceSetBundleName(card.resourceSetName!), episode.scenarioId,
                    GetEpisodeVoiceBundleName(card.resourceSetName!));
        foreach (var (id, talk) in master.masterAfterLiveTalkMap!.entries!)
            yield return (GetAfterLiveTalkScenarioBundleName(id), talk.scenarioId, GetAfterLiveVoiceBundleName(id));
        foreach (var (id, _) in master.masterActionSetMap!.entries!.Where(set => set.Value.characterIds!.Length > 1))
            yield return (GetActionSetScenarioBundleName(id), ScenarioSceneData.IdOfActionSet(id), GetActionSetVoiceBundleName(id));
    }

    static ScenarioSceneData Read(string bundleName, string? id)
    {
        using var bundle = new Bundle(ContentFolder.FileOf(bundleName));
        return new QovSerializer().Deserialize<ScenarioSceneData>(bundle.Read(GetScenarioFileName(id!)));
    }

    static IEnumerable<string> CuesIn(string bundleName)
    {
        using var bundle = new Bundle(ContentFolder.FileOf(bundleName));
        return [.. bundle.Entries.SelectMany(sheet => CueSheet.FromBytes(bundle.Read(sheet)).Cues).Select(cue => cue.Name)];
    }
}
