using System.Collections;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Content;

/// <summary>
/// Owns the content that is downloaded. The server's catalogue says what there is, the client's what lies in the cache, and
/// from the two follows what must be fetched. Until <see cref="Initialize"/> names a content server (in a direct play, a demo,
/// a test), bundles are opened where the build put them and none needs a download.
/// </summary>
public sealed partial class AssetBundleManager : ContentManager<AssetBundleManager>
{
    /// <summary>The names are the catalogue's keys. Bundles of any other category are fetched when they are asked for.</summary>
    public enum AssetBundleCategory { StartApp, AdditionalVoice }

    public delegate void DownloadResourceResultHandler(HttpResult result);

    string? assetBundleURLBase;
    BundleCache? cache;
    AssetBundleInfo? serverAssetBundleInfo;
    ILookup<string?, string>? categoryResourceMap;
    DownloadInfo? downloadInfo;
    Routine? fetching;

    /// <summary>Whether the server's catalogue is there.</summary>
    public bool IsValid => serverAssetBundleInfo != null;

    /// <summary>Bytes in the set that was built last.</summary>
    public long TotalDownloadFileSize => downloadInfo?.totalFileSize ?? 0;

    static string cacheStoragePath => Path.Combine(App.DataFolder, "data");

    /// <summary>Takes the content of the server's data version from now on. False while the server hasn't told its status.</summary>
    public bool Initialize()
    {
        if (ClientConfig.CurrentAppStatus is not { } status)
        {
            Log.Error("[AssetBundleManager] ClientConfig.CurrentAppStatus is null!!");
            return false;
        }
        assetBundleURLBase = $"{ClientConfig.AssetBundleUrlBase}{Uri.EscapeDataString(status.dataVersion ?? "")}/{DeviceUtility.Os}";
        cache ??= new BundleCache(cacheStoragePath);
        cache.loadClientAssetBundleInfo();
        return true;
    }

    /// <summary>Fetches the server's catalogue, once. An answer that is no catalogue counts as a failed fetch.</summary>
    public void DownloadResourceList(DownloadResourceResultHandler? onFinished)
    {
        fetching?.Stop();
        fetching = StartRoutine(downloadResourceList(onFinished));
    }

    public void ClearServerBundleInfo() => serverAssetBundleInfo = null;

    /// <summary>
    /// Forgets both catalogues and deletes all that was downloaded; wait for it before you download anew. False when files had to be left.
    /// </summary>
    public Task<bool> ClearCache()
    {
        StopDownload();
        (serverAssetBundleInfo, categoryResourceMap) = (null, null);
        return (cache ?? new BundleCache(cacheStoragePath)).Clear();
    }

    /// <summary>Whether the bundle, or one that it depends on, is missing from the cache or lies there in another version.</summary>
    public bool CheckNeedsDownload(string bundleName) => IsMissing(bundleName) || DependenciesOf(bundleName).Any(IsMissing);

    public bool ExistsDownloadedBundleFile(string bundleName) => File.Exists(getStorageAssetBundleName(bundleName, cache));

    /// <summary>Builds the set of what these categories lack. Returns its size, or -1 before a catalogue has arrived.</summary>
    public int InitCategoryDownloadInfo(IReadOnlyList<string> categories)
    {
        if (cache == null)
            return InitBundleListDownloadInfo([]);
        if (categoryResourceMap == null)
            return -1;
        foreach (var unknown in categories.Where(category => !categoryResourceMap.Contains(category)))
            Log.Error($"[AssetBundleManager]InitCategoryDownloadInfo category is not found. {unknown}");
        return InitBundleListDownloadInfo([.. categories.SelectMany(category => categoryResourceMap[category])]);
    }

    /// <summary>Builds the set of what is missing of these bundles, each followed by its dependencies. Returns its size.</summary>
    public int InitBundleListDownloadInfo(IReadOnlyList<string> bundleNames)
    {
        downloadInfo = new DownloadInfo();
        foreach (var name in bundleNames.SelectMany(name => DependenciesOf(name).Prepend(name)).Distinct().Where(IsMissing))
        {
            if (ServerEntry(name) is not { } entry)
            {
                Log.Error($"not register serverAssetBundleInfo bundleName:{name}");
                continue;
            }
            downloadInfo.bundles.Add(name);
            downloadInfo.totalFileSize += entry.fileSize;
        }
        if (serverAssetBundleInfo != null)
            cache?.TakeVersions(serverAssetBundleInfo);
        return downloadInfo.fileNumber = downloadInfo.bundles.Count;
    }

    protected override void OnDestroy() => cache?.WaitUntilSaved();

    /// <summary>A cached bundle that the server no longer lists stays usable.</summary>
    bool IsMissing(string bundleName) => cache != null && !ContentFolder.IsBuiltIn(bundleName)
        && (cache.HashOf(bundleName) is not { } hash || (ServerEntry(bundleName) is { } entry && entry.hash != hash));

    string[] DependenciesOf(string bundleName) => ServerEntry(bundleName)?.dependencies ?? [];

    AssetBundleElement? ServerEntry(string bundleName) => serverAssetBundleInfo?.bundles?.GetValueOrDefault(bundleName);

    /// <summary>The time stamp keeps any cache on the way from answering.</summary>
    string AddressOf(string name) => FormattableString.Invariant($"{assetBundleURLBase}/{name}?t={DateTime.Now:yyyyMMddHHmmss}");

    IEnumerator downloadResourceList(DownloadResourceResultHandler? onFinished)
    {
        var client = new WwwClient();
        client.Get(AddressOf(BundleCache.assetBundleInfoName));
        // Who opens a bundle on the spot finds damage too late to fetch it again. Only the first screens' are waited for.
        var check = Background.Run(() => cache?.Verify(IsForStart));
        yield return client.WaitForResponse();
        while (!check.IsCompleted)
            yield return null;
        Background.Run(() => cache?.Verify(bundle => !IsForStart(bundle)));

        var result = client.ResultInfo;
        serverAssetBundleInfo = null;
        if (result.HttpStatus == HttpResult.Status.Success && !parseServerAssetBundleInfo(client.ResponseBytes ?? []))
            result.SetResult(HttpResult.Status.Exception, result.StatusCode, result.StatusMessage, "The catalogue is damaged");
        if (!IsValid)
            Log.Error($"downloadResourceList Error:{result.HttpStatus} {result.ErrorMessage}");
        onFinished?.Invoke(result);
    }

    static bool IsForStart(AssetBundleElement bundle) => bundle.category == nameof(AssetBundleCategory.StartApp);

    bool parseServerAssetBundleInfo(byte[] body)
    {
        try
        {
            if (new QovSerializer().Deserialize<AssetBundleInfo>(body) is not { bundles: { Count: > 0 } bundles } catalogue)
                return false;
            serverAssetBundleInfo = catalogue;
            categoryResourceMap = bundles.ToLookup(entry => entry.Value.category, entry => entry.Key);
            return true;
        }
        catch (DecodingException)
        {
            return false;
        }
    }
}
