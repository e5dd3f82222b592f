using System.Collections;
using Lanelight.Engine.Deforming;

namespace Lanelight.Content;

/// <summary>
/// The open bundles that half-figures are built from. It lasts, so screens also run routines on it that must outlive them.
/// </summary>
public sealed class VaskDeformUtil : ContentManager<VaskDeformUtil>
{
    const string modelPathBase = "deform/model";

    readonly Dictionary<string, AssetLoader> cacheBundles = [];

    public enum LoadResultState { None, Success, Error }

    public sealed class ResultInfo
    {
        public LoadResultState resultState { get; private set; }

        public void SetResult(LoadResultState state) => resultState = state;
    }

    /// <summary>How the load that ended last went. A load's callback always finds its own outcome here.</summary>
    public ResultInfo LastResult { get; } = new();

    public AssetLoader? GetLoader(string bundleName) => checkCache(bundleName) ? cacheBundles[bundleName] : null;

    public AssetLoader? GetCharacterLoader(string characterId) => GetLoader(AssetBundleNames.GetDeformCharacterBundleName(characterId));

    /// <summary>The base bundle's, which all characters share.</summary>
    public AssetLoader? GetModelLoader(string characterId) => GetLoader(modelPathBase);

    /// <summary>A bundle that somebody else has closed, or that proved damaged, no longer counts.</summary>
    public bool checkCache(string bundleName) => cacheBundles.GetValueOrDefault(bundleName) is { AB.IsDamaged: false };

    public bool addCache(string bundleName, AssetLoader loader)
    {
        if (checkCache(bundleName))
            return false;
        cacheBundles[bundleName] = loader;
        return true;
    }

    /// <summary>Opens the bundle before it returns. The result is this load's own.</summary>
    public ResultInfo load(string bundlePath) =>
        Finish(bundlePath, GetLoader(bundlePath) ?? AssetLoaderManager.Instance.CreateAssetLoader(bundlePath));

    public ResultInfo LoadBundle(string bundleName) => load(bundleName);

    public ResultInfo LoadCharacterBundle(string characterId) => load(AssetBundleNames.GetDeformCharacterBundleName(characterId));

    /// <summary>Calls back whether it worked or not. For a bundle in the cache no frame passes.</summary>
    public IEnumerator loadAsync(string bundlePath, Action? onLoadFinished = null)
    {
        if (GetLoader(bundlePath) is not { } loader)
        {
            loader = AssetLoaderManager.Instance.CreateAssetLoaderAsync(bundlePath);
            yield return StartRoutine(loader.WaitForLoadedAssetBundle());
        }
        Finish(bundlePath, loader);
        onLoadFinished?.Invoke();
    }

    public IEnumerator LoadBundleAsync(string bundleName, Action? onLoadFinished = null) => loadAsync(bundleName, onLoadFinished);

    public IEnumerator LoadCharacterBundleAsync(string characterId, Action? onLoadFinished = null) =>
        loadAsync(AssetBundleNames.GetDeformCharacterBundleName(characterId), onLoadFinished);

    public IEnumerator LoadModelsAsync(Action? onLoadFinished = null) => loadAsync(modelPathBase, onLoadFinished);

    public IEnumerator LoadBaseBundles(Action? onLoadFinished = null) => LoadModelsAsync(onLoadFinished);

    /// <summary>Only forgets the bundle; it stays open.</summary>
    public void DestroyCache(string bundleName) => cacheBundles.Remove(bundleName);

    /// <summary>Closes the character's bundle. Models that were built from it go on.</summary>
    public void DestroyCharacterLoader(string characterId)
    {
        if (cacheBundles.Remove(AssetBundleNames.GetDeformCharacterBundleName(characterId), out var loader))
            AssetLoaderManager.Instance.Dispose(loader, false);
    }

    /// <summary>Closes every bundle of the cache, the base bundle too.</summary>
    public void DestroyCharacterLoaderAll()
    {
        foreach (var bundleName in cacheBundles.Keys)
            AssetLoaderManager.Instance.Dispose(bundleName, false);
        cacheBundles.Clear();
    }

    protected override void OnWake()
    {
        base.OnWake();
        DeformRuntime.Start();
    }

    protected override void OnDestroy() => DeformRuntime.Stop();

    ResultInfo Finish(string bundlePath, AssetLoader loader)
    {
        var isOpen = loader.AssetbundleLoadState == AssetLoader.LoadState.Done;
        if (isOpen)
            addCache(bundlePath, loader);
        var result = new ResultInfo();
        result.SetResult(isOpen ? LoadResultState.Success : LoadResultState.Error);
        LastResult.SetResult(result.resultState);
        return result;
    }
}
