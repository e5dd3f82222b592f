using Lanelight.Content;
using Lanelight.Engine.Formats;
using Lanelight.Events;
using Lanelight.Protocol;
using static Lanelight.Protocol.ScenarioSnippetSpecialEffect;

namespace Lanelight.Story;

/// <summary>Reads scenes, and tells which bundles they need.</summary>
public static class ScenarioFiles
{
    /// <summary>None, with an error line, when the bytes are no scene.</summary>
    public static ScenarioSceneData? Parse(byte[] bytes)
    {
        try
        {
            return new QovSerializer().Deserialize<ScenarioSceneData>(bytes);
        }
        catch (Exception e)
        {
            Log.Error("A story scene can't be read", e);
            return null;
        }
    }

    /// <summary>A scene that ships with the program; none, with an error line, when there is no such scene.</summary>
    public static ScenarioSceneData? LoadBuiltIn(string scenarioId)
    {
        var path = $"Scenario/{AssetBundleNames.GetScenarioFileName(scenarioId)}";
        using var bundle = new Bundle(ContentFolder.FileOf("builtin/scenario"));
        if (bundle.Find(path) is { } entry)
            return Parse(bundle.Read(entry));
        Log.Error($"There is no built-in scene {path}");
        return null;
    }

    /// <summary>An event's music that is kept loaded anyway is left out.</summary>
    public static IEnumerable<string> MusicBundlesOf(ScenarioSceneData scene) => scene.soundData.Select(sound => sound.bgm)
        .Prepend(scene.firstBgm)
        .Where(cue => cue != "")
        .Select(cue => AssetBundleNames.GetScenarioBgmBundleName(cue.ToLowerInvariant()))
        .Where(bundle => !EventUtility.IsExistSoundBundleUnloadCheckMap(bundle))
        .Distinct();

    /// <summary>Backgrounds, and whatever else the scene lists.</summary>
    public static IEnumerable<string> OtherBundlesOf(ScenarioSceneData scene) => scene.needBundleNames
        .Append(scene.firstBackgroundBundleName)
        .Concat(scene.specialEffectData.Where(each => each.effectType == EffectType.ChangeBackground).Select(each => each.stringVal))
        .Where(bundle => bundle != "")
        .Distinct();
}
