using System.Collections;

namespace Lanelight.Content;

/// <summary>Keeps the bundles of skeletal characters open, parks models to be copied, and hosts routines that outlive a screen.</summary>
public sealed class VaskSkeletalUtil : ContentManager<VaskSkeletalUtil>
{
    const string modelPathBase = "sdchara/model", characterPathBase = "sdchara/";

    public enum LoadResultState { None, Success, Error }

    readonly Dictionary<string, AssetLoader> cacheBundles = [];
    readonly Dictionary<string, SceneObject> cacheModelObjMap = [];

    /// <summary>Of the load that ended last, whoever started it. Where loads overlap, ask for the loader instead.</summary>
    public ResultInfo LastResult { get; } = new();

    public AssetLoader? GetLoader(string bundleName) => checkCache(bundleName) ? cacheBundles[bundleName] : null;

    public AssetLoader? GetCharacterLoader(string characterId) => GetLoader(getCharacterPathBase(characterId));

    public AssetLoader? GetModelLoader() => GetLoader(modelPathBase);

    /// <summary>Opens the bundle if need be; none when that fails.</summary>
    public AssetLoader? GetLoaderWithLoadStreage(string bundleName)
    {
        if (!checkCache(bundleName))
            load(bundleName);
        return GetLoader(bundleName);
    }

    public ResultInfo LoadBundle(string bundleName) => load(bundleName);

    public ResultInfo LoadCharacterBundle(string characterId) => load(getCharacterPathBase(characterId));

    public IEnumerator LoadBundleAsync(string bundleName, Action? onLoadFinished = null) => loadAsync(bundleName, onLoadFinished);

    public IEnumerator LoadCharacterBundleAsync(string characterId, Action? onLoadFinished = null) =>
        loadAsync(getCharacterPathBase(characterId), onLoadFinished);

    public IEnumerator LoadModelsAsync(Action? onLoadFinished = null) => loadAsync(modelPathBase, onLoadFinished);

    public IEnumerator LoadBaseBundles(Action? onLoadFinished = null) => LoadModelsAsync(onLoadFinished);

    /// <summary>What was read from the bundle stays usable.</summary>
    public void DestroyCharacterBundle(string characterId)
    {
        if (cacheBundles.Remove(getCharacterPathBase(characterId), out var loader))
            AssetLoaderManager.Existing?.Dispose(loader, false);
    }

    /// <summary>Closes every bundle that was opened here; parked models stay.</summary>
    public void DestroyCharacterBundleAll()
    {
        foreach (var loader in cacheBundles.Values)
            AssetLoaderManager.Existing?.Dispose(loader, false);
        cacheBundles.Clear();
    }

    /// <summary>Parks a model, or a copy of it, inactive below this object. The one that had the key before is destroyed.</summary>
    public void AddCacheModel(string key, SceneObject modelObject, bool duplicateModel)
    {
        var parked = duplicateModel ? modelObject.Copy() : modelObject;
        parked.Active = false;
        Object.AddChild(parked);
        if (GetCacheModel(key) is { } before && before != parked)
            before.Destroy();
        cacheModelObjMap[key] = parked;
    }

    public SceneObject? GetCacheModel(string key) => cacheModelObjMap.TryGetValue(key, out var parked) && parked.Exists() ? parked : null;

    /// <summary>Forgets the model without destroying it.</summary>
    public void DeleteCacheModel(string key) => cacheModelObjMap.Remove(key);

    protected override void OnDestroy() => DestroyCharacterBundleAll();

    static string getCharacterPathBase(string characterId) => characterPathBase + characterId;

    ResultInfo load(string bundlePath)
    {
        addCache(bundlePath, GetLoader(bundlePath) ?? AssetLoaderManager.Instance.CreateAssetLoader(bundlePath));
        return LastResult;
    }

    IEnumerator loadAsync(string bundlePath, Action? onLoadFinished)
    {
        var loader = GetLoader(bundlePath) ?? AssetLoaderManager.Instance.CreateAssetLoaderAsync(bundlePath);
        for (var waiting = loader.WaitForLoadedAssetBundle(); waiting.MoveNext();)
            yield return null;
        addCache(bundlePath, loader);
        onLoadFinished?.Invoke();
    }

    /// <summary>Keeps a loader whose bundle is open, and records the result either way.</summary>
    void addCache(string bundleName, AssetLoader loader)
    {
        var isOpen = loader.AssetbundleLoadState == AssetLoader.LoadState.Done;
        if (isOpen)
            cacheBundles[bundleName] = loader;
        LastResult.SetResult(isOpen ? LoadResultState.Success : LoadResultState.Error);
    }

    /// <summary>A bundle that somebody else has closed meanwhile counts as not loaded.</summary>
    bool checkCache(string bundleName) =>
        cacheBundles.TryGetValue(bundleName, out var loader) && loader.AssetbundleLoadState == AssetLoader.LoadState.Done;

    public sealed class ResultInfo
    {
        public LoadResultState resultState { get; private set; }

        public void SetResult(LoadResultState state) => resultState = state;
    }
}
