using System.IO.Hashing;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Content;

/// <summary>The folder of downloaded bundles, each in a file named by its hash, and the client's catalogue that lists them.</summary>
sealed class BundleCache(string folder)
{
    public const string assetBundleInfoName = "AssetBundleInfo";

    /// <summary>Equals no real hash, so that the bundle is fetched again.</summary>
    const string DamagedHash = "0";

    static readonly QovSerializer Serializer = new();

    /// <summary>Guards the catalogue: it is saved, and damage is found, beside the main thread.</summary>
    readonly Lock gate = new();
    AssetBundleInfo clientAssetBundleInfo = new();
    bool isClientInfoDirty;
    Task saving = Task.CompletedTask;

    string clientAssetBundleInfoPath => Path.Combine(folder, assetBundleInfoName);

    OrderedDictionary<string, AssetBundleElement> Bundles => clientAssetBundleInfo.bundles ??= [];

    /// <summary>Where the bundle of a hash lies; none for a hash that is no plain file name, and so could lead anywhere.</summary>
    public string? FileFor(string? hash) =>
        hash is { Length: > 1 and <= 128 } && hash.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_')
        && !hash.Equals(assetBundleInfoName, StringComparison.OrdinalIgnoreCase)
            ? Path.Combine(folder, hash)
            : null;

    /// <summary>None for a bundle that isn't cached, or that was found damaged.</summary>
    public string? HashOf(string bundleName)
    {
        lock (gate)
            return Bundles.GetValueOrDefault(bundleName)?.hash is { } hash and not DamagedHash ? hash : null;
    }

    /// <summary>Reads the catalogue anew; whether its files are still whole is for <see cref="Verify"/> to find.</summary>
    public void loadClientAssetBundleInfo()
    {
        WaitUntilSaved();
        var catalogue = Read();
        lock (gate)
            (clientAssetBundleInfo, isClientInfoDirty) = (catalogue, false);
    }

    /// <summary>Marks the chosen bundles that are gone or changed. It reads them whole: call it beside the main thread.</summary>
    public void Verify(Func<AssetBundleElement, bool> isChosen)
    {
        List<KeyValuePair<string, AssetBundleElement>> entries;
        lock (gate)
            entries = [.. Bundles.Where(bundle => isChosen(bundle.Value))];
        foreach (var (name, entry) in entries)
            if (FileFor(entry.hash) is { } file && CrcOf(file) != entry.crc && HashOf(name) == entry.hash)
                MarkDamaged(name);
    }

    /// <summary>Records a bundle whose file is in place.</summary>
    public void Add(string bundleName, AssetBundleElement entry) => Change(() => Bundles[bundleName] = new(entry));

    /// <summary>May be called beside the main thread.</summary>
    public void MarkDamaged(string bundleName)
    {
        Change(() => Bundles.GetValueOrDefault(bundleName)?.hash = DamagedHash);
        Log.Error($"[LoadAssetBundle]Delete Cache:{bundleName}");
    }

    /// <summary>Takes over the version of the catalogue, and of each bundle whose content has stayed the same.</summary>
    public void TakeVersions(AssetBundleInfo server)
    {
        if (clientAssetBundleInfo.version == server.version)
            return;
        Change(() =>
        {
            clientAssetBundleInfo.version = server.version;
            foreach (var (name, entry) in Bundles)
                if (server.bundles?.GetValueOrDefault(name) is { } current && current.hash == entry.hash)
                    entry.version = current.version;
        });
    }

    /// <summary>Forgets the catalogue now, and deletes the files beside the main thread. False when some had to be left.</summary>
    public Task<bool> Clear()
    {
        WaitUntilSaved();
        lock (gate)
            clientAssetBundleInfo = new();
        return Background.Run(Delete);
    }

    public void WaitUntilSaved() => saving.Wait();

    bool Delete()
    {
        try
        {
            if (Directory.Exists(folder))
                Directory.Delete(folder, recursive: true);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The downloaded content can't be deleted", e);
            return false;
        }
    }

    /// <summary>None for a file that can't be read.</summary>
    static uint? CrcOf(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            var crc = new Crc32();
            crc.Append(file);
            return crc.GetCurrentHashAsUInt32();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    AssetBundleInfo Read()
    {
        try
        {
            return File.Exists(clientAssetBundleInfoPath)
                ? Serializer.Deserialize<AssetBundleInfo>(File.ReadAllBytes(clientAssetBundleInfoPath))
                : new();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or DecodingException)
        {
            Log.Error("The list of downloaded bundles can't be read", e);
            return new();
        }
    }

    /// <summary>Every change is saved at once, but beside the main thread: the disk may take longer than a frame.</summary>
    void Change(Action change)
    {
        lock (gate)
        {
            change();
            isClientInfoDirty = true;
            saving = saving.ContinueWith(_ => saveClientAssetBundleInfo(), TaskScheduler.Default);
        }
    }

    void saveClientAssetBundleInfo()
    {
        byte[] data;
        lock (gate)
        {
            if (!isClientInfoDirty)
                return;
            (data, isClientInfoDirty) = (Serializer.Serialize(clientAssetBundleInfo), false);
        }
        try
        {
            WholeFile.Write(clientAssetBundleInfoPath, data);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The list of downloaded bundles can't be saved", e);
        }
    }
}
