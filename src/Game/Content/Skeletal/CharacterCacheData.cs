/*
 * Gathers what one skeletal character needs from its own bundle and from the bundles that its
 * build data points to. Init names the bundle, LoadBundle or its async twin obtains the loader,
 * and only then can LoadResource or its twin read the build data and the parts it lists. Both
 * twins build a Reading, whose Parts each fetch one asset, and hand it to Take, which checks them
 * and fills the properties. A non-null buildData marks a character as loaded, so repeated loads do
 * nothing until Destroy clears it.
 */
using System.Collections;
using Lanelight.Engine.Formats;

namespace Lanelight.Content;

/// <summary>The assets of one skeletal character, for any number of models. A load gives all of them or none.</summary>
public sealed class CharacterCacheData : IMapResourceCacheData
{
    /// <summary>In bytes of pixels.</summary>
    const int UploadPerStep = 4 << 20;

    public string bundleName { get; private set; } = "";

    public string characterResourceId => bundleName;

    public AssetLoader? loader { get; private set; }

    /// <summary>None until all resources are loaded.</summary>
    public VaskSkeletalBuildData? buildData { get; private set; }

    public SkeletonDataAsset? modelData { get; private set; }

    /// <summary>None where the build data names none.</summary>
    public IReadOnlyList<SkeletonFile>? animAssets { get; private set; }

    public IReadOnlyList<SkeletonAtlas>? textureAssets { get; private set; }

    /// <summary>
    /// Pads the number to five digits, so 42 names the bundle "00042"; longer numbers stay whole.
    /// </summary>
    public void Init(uint id) => Init($"{id:D5}");

    public void Init(string id) => bundleName = id;

    public bool LoadBundle()
    {
        if (loader != null)
            return true;
        // The outcome is judged by whether the loader can then be found, not by what this call
        // returns.
        VaskSkeletalUtil.Instance.LoadCharacterBundle(bundleName);
        return TakeLoader();
    }

    public IEnumerator LoadBundleAsync(Component parent, Action onError)
    {
        if (loader != null)
            yield break;
        // Stepped by hand, one step a frame; if the enumerator ends at its first step, no frame
        // passes.
        for (var opening = VaskSkeletalUtil.Instance.LoadCharacterBundleAsync(bundleName); opening.MoveNext();)
            yield return null;
        if (!TakeLoader())
            onError();
    }

    public bool LoadResource()
    {
        if (buildData == null && ReadBuildData() is { } data)
            Take(new Reading(data, atOnce: true));
        return buildData != null;
    }

    /// <summary>Reads all parts at the same time, beside the main thread; then the atlases are uploaded a little in each step.</summary>
    public IEnumerator LoadResourceAsync(Component parent, Action onError)
    {
        if (buildData != null)
            yield break;
        if (ReadBuildData() is { } data)
        {
            var reading = new Reading(data, atOnce: false);
            // Take reads each task's Result, which would block the main thread if a task were
            // still running.
            while (!reading.IsCompleted)
                yield return null;
            Take(reading);
        }
        // Empty when Take refused the reading or the build data names no textures.
        foreach (var atlas in textureAssets ?? [])
        {
            while (!atlas.ReadyInParts(UploadPerStep))
                yield return null;
        }
        // Covers both failures, missing build data and a missing part; the log tells which.
        if (buildData == null)
            onError();
    }

    /// <summary>Models that were built from it keep showing. The shared bundles stay open.</summary>
    public void Destroy()
    {
        // Only the atlases are disposed of here; the model and the motions are merely let go. The
        // bundle name stays, so the character can be loaded again without Init.
        foreach (var atlas in textureAssets ?? [])
            atlas.Dispose();
        (buildData, modelData, animAssets, textureAssets) = (null, null, null, null);
        if (loader != null)
            VaskSkeletalUtil.Existing?.DestroyCharacterBundle(bundleName);
        loader = null;
    }

    bool TakeLoader()
    {
        loader = VaskSkeletalUtil.Instance.GetCharacterLoader(bundleName);
        if (loader == null)
            Log.Error("[Character]loader is null:" + bundleName);
        return loader != null;
    }

    /// <summary>A few lines of text, not worth a frame's wait.</summary>
    VaskSkeletalBuildData? ReadBuildData()
    {
        // Without a loader this ends in the same error line as a bundle that lacks the asset.
        var data = loader?.LoadResource<VaskSkeletalBuildData>(VaskSkeletalBuildData.AssetName);
        if (data == null)
            Log.Error("[Character]buildData is null:" + bundleName);
        return data;
    }

    void Take(Reading read)
    {
        // Stops at the first missing part, so one failed load logs one part, in the order model,
        // textures, motions. No property is touched before all checks have passed.
        if (!read.Model.IsThere("modelLodaer", "modelData is null:modelData") ||
            !read.Textures.All(part => part.IsThere("texLoader", "atlasData is null:atlas")) ||
            !read.Motions.All(part => part.IsThere("animLoader", "animData is null:anim")))
            return;
        (buildData, modelData) = (read.Data, read.Model.Asset.Result);
        textureAssets = read.Textures is [] ? null : [.. read.Textures.Select(part => part.Asset.Result!)];
        animAssets = read.Motions is [] ? null : [.. read.Motions.Select(part => part.Asset.Result!)];
    }

    /// <summary>All that one build data names, on its way from the bundles.</summary>
    sealed class Reading(VaskSkeletalBuildData data, bool atOnce)
    {
        public VaskSkeletalBuildData Data { get; } = data;

        public Part<SkeletonDataAsset> Model { get; } = new(data.model, atOnce);

        /// <summary>
        /// Held as an array so that each Part is made once; a lazy query would start the loads
        /// again at every pass.
        /// </summary>
        public Part<SkeletonAtlas>[] Textures { get; } = [.. data.textures.Select(path => new Part<SkeletonAtlas>(path, atOnce))];

        public Part<SkeletonFile>[] Motions { get; } = [.. data.motions.Select(path => new Part<SkeletonFile>(path, atOnce))];

        public bool IsCompleted =>
            Model.Asset.IsCompleted && Textures.All(part => part.Asset.IsCompleted) && Motions.All(part => part.Asset.IsCompleted);
    }

    sealed class Part<T> where T : class
    {
        readonly BundlePathData path;
        readonly AssetLoader? source;

        public Part(BundlePathData path, bool atOnce)
        {
            (this.path, source) = (path, VaskSkeletalUtil.Instance.GetLoaderWithLoadStreage(path.bundleName));
            // Without an open bundle, or when all is wanted at once, the asset is read here and
            // wrapped in a finished task, so that callers treat both ways alike. A missing loader
            // gives a null result.
            Asset = !atOnce && source?.AB is { } bundle
                ? bundle.LoadAsync<T>(path.fileName)
                : Task.FromResult(source?.LoadResource<T>(path.fileName));
        }

        public Task<T?> Asset { get; }

        /// <summary>Logs which is missing if not, the bundle or the asset.</summary>
        public bool IsThere(string loaderName, string missingAsset)
        {
            if (source == null)
                Log.Error($"[Character]{loaderName} is null:bundleName={path.bundleName}");
            else if (Asset.Result == null)
                Log.Error($"[Character]{missingAsset}={path.bundleName}/{path.fileName}");
            return Asset.Result != null;
        }
    }
}
