using System.Collections;
using Lanelight.Content;
using Lanelight.Map;

namespace Lanelight.Play;

/// <summary>The black scene between the menus and a play, in which the menus' memory is freed.</summary>
public sealed class PreRhythmGame : Component
{
    /// <summary>Leaves the menus for the play that <see cref="RhythmGameStartData"/> describes; its bundles must be downloaded.</summary>
    public static void LoadScene()
    {
        ScreenLayerMap.Unload();
        PlayArt.ReadAhead(RhythmGameStartData.Instance.NoteSkin);
        Scene.Load(SceneNames.PreRhythmGame);
    }

    public static IEnumerable<SceneObject> Build() =>
        [new SceneObject(nameof(PreRhythmGame), new Camera { Background = Color.Black }, new PreRhythmGame())];

    protected override void OnStart() => StartRoutine(start());

    static IEnumerator start()
    {
        yield return null;
        VaskDeformUtil.Instance.DestroyCharacterLoaderAll();
        VaskSkeletalUtil.Instance.DestroyCharacterBundleAll();
        SpotAssetManager.Instance.ClearCacheAll();
        AssetLoaderManager.Instance.DisposeAll();
        yield return null;

        TextureMemory.UnloadOlder();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        yield return Wait.Seconds(0.1f);
        Scene.Load(SceneNames.RhythmGame);
    }
}
