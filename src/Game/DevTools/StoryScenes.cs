using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Story;
using static Lanelight.Content.AssetBundleNames;

namespace Lanelight.DevTools;

/// <summary>Every story scene by its id, whether the player has unlocked it or not.</summary>
public static class StoryScenes
{
    /// <summary>The scenes that the built tables name, each with its bundle and its voices' bundle.</summary>
    public static IEnumerable<(string Bundle, string Id, string VoiceBundle)> All()
    {
        var master = new QovSerializer().Deserialize<SuiteMasterGetResponse>(File.ReadAllBytes($"{ContentFolder.Path}/world/master.bin"));
        MasterBandStoryMap?[] bands =
        [
            master.masterCorvantaStoryMap, master.masterEbbenhallStoryMap, master.masterTamberluxStoryMap,
            master.masterSolvinetteStoryMap, master.masterNightvaneStoryMap,
        ];
        foreach (var story in master.masterMainStoryMap!.entries!.Values.Where(story => story.publishedAt == 0))
            yield return (MainStoryAssetBundleName, story.scenarioId!, GetMainStoryVoiceBundleName(story.mainStoryId));
        foreach (var story in bands.SelectMany(band => band!.entries!.Values))
            yield return (GetBandStoryScenarioBundleName(story.bandId), story.scenarioId!, GetBandStoryVoiceBundleName(story.bandStoryId));
        foreach (var (id, storyEvent) in master.masterStoryEventMap!.entries!)
            foreach (var story in storyEvent.stories!)
                yield return (GetEventScenarioBundleName(id), story.scenarioId!, GetEventScenarioVoiceBundleName(id, story.seq));
        foreach (var card in master.masterCharacterSituationMap!.entries!.Values)
            foreach (var episode in card.episodes!.entries!)
                yield return (GetCharacterResourceSetBundleName(card.resourceSetName!), episode.scenarioId!,
                    GetEpisodeVoiceBundleName(card.resourceSetName!));
        foreach (var (id, talk) in master.masterAfterLiveTalkMap!.entries!)
            yield return (GetAfterLiveTalkScenarioBundleName(id), talk.scenarioId!, GetAfterLiveVoiceBundleName(id));
        foreach (var (id, _) in master.masterActionSetMap!.entries!.Where(set => set.Value.characterIds!.Length > 1))
            yield return (GetActionSetScenarioBundleName(id), ScenarioSceneData.IdOfActionSet(id), GetActionSetVoiceBundleName(id));
    }

    /// <summary>Reads all tables for it. An id that none of them names is taken for a built-in scene's.</summary>
    public static (string Bundle, string Id, string VoiceBundle) Find(string id) =>
        All().FirstOrDefault(scene => scene.Id == id, (Bundle: "", Id: id, VoiceBundle: ""));

    public static ScreenLayerEvent Open(string id, bool withVoices = true) => Open(Find(id), withVoices);

    /// <summary>Pushes the scenario screen with a scene.</summary>
    public static ScreenLayerEvent Open((string Bundle, string Id, string VoiceBundle) scene, bool withVoices) =>
        Open(screen => screen.SetScenario(scene.Bundle, scene.Id, withVoices ? scene.VoiceBundle : ""));

    /// <summary>Pushes the scenario screen with whatever it is told to play, and returns it.</summary>
    public static ScreenLayerEvent Open(Action<ScreenLayerEvent> setUp)
    {
        ScreenManager.Instance.Open(setUp);
        return ScreenManager.Instance.GetLayerComponent<ScreenLayerEvent>(MenuScreenType.Event)!;
    }
}
