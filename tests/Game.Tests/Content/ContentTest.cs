using System.IO.Hashing;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Engine.Formats;
using Lanelight.Game.Tests.Frame;
using Lanelight.Protocol;
using Lanelight.Server;

namespace Lanelight.Game.Tests.Content;

/// <summary>
/// A real content server with a few small bundles. "a", "b" and "c" are the start-up category; "voice" depends on "stock". Each
/// holds the pictures "w1" to "w9", as many pixels wide as their name says.
/// </summary>
public abstract class ContentTest : FrameTest
{
    readonly string content;
    DateTime built = DateTime.UtcNow;

    protected ContentTest()
    {
        content = Path.Combine(App.DataFolder, "built");
        Directory.CreateDirectory(Path.Combine(content, "world"));
        foreach (var file in Directory.EnumerateFiles(Path.Combine(ContentFolder.Path, "world"), "*.bin"))
            File.Copy(file, Path.Combine(content, "world", Path.GetFileName(file)));
        foreach (var name in new[] { "a", "b", "c", "voice", "stock" })
            Build(name, shade: (byte)Listed.Count);
        (Listed["voice"].category, Listed["voice"].dependencies, Listed["stock"].category) = ("AdditionalVoice", ["stock"], "OnDemand");
        Publish();
        Server = LocalServer.Start(new(Path.Combine(App.DataFolder, "server"), content));
        ClientConfig.ServerAddress = Server.Address;
        Boot();
    }

    protected LocalServer Server { get; }

    /// <summary>What the next <see cref="Publish"/> puts into the catalogue.</summary>
    protected OrderedDictionary<string, AssetBundleElement> Listed { get; } = [];

    protected static AssetBundleManager Bundles => AssetBundleManager.Instance;

    protected static string CacheFolder => Path.Combine(App.DataFolder, "data");

    public override void Dispose()
    {
        App.Begin();
        Server.Dispose();
        ClientConfig.CurrentAppStatus = null;
        base.Dispose();
    }

    /// <summary>Lets the frames go on, each for as long as work beside them takes, but for a server that is told to stall.</summary>
    protected static void Until(Func<bool> condition, int patience = 100)
    {
        for (var steps = 0; !condition() && steps < 2000; steps++)
        {
            Background.WaitForIdle(TimeSpan.FromMilliseconds(patience));
            Step();
        }
        Assert.True(condition());
    }

    protected void Build(string name, byte shade)
    {
        var file = Path.Combine(content, name + ".bundle");
        Bundle.Write(file, Enumerable.Range(1, 9).Select(width =>
            new BundleAsset($"w{width}", AssetType.Picture, new Picture(width, 1, [.. Enumerable.Repeat(shade, width * 4)]).ToBytes())));
        var data = File.ReadAllBytes(file);
        Listed[name] = new()
        {
            bundleName = name,
            hash = Convert.ToHexStringLower(XxHash3.Hash(data)),
            category = "StartApp",
            crc = Crc32.HashToUInt32(data),
            fileSize = data.Length,
        };
    }

    protected void Publish()
    {
        built = built.AddSeconds(1);
        var (file, version) = (Path.Combine(content, "catalogue.bin"), $"v{built.Ticks}");
        File.WriteAllBytes(file, new QovSerializer().Serialize(new AssetBundleInfo { version = version, bundles = Listed }));
        File.SetLastWriteTimeUtc(file, built);
        ClientConfig.CurrentAppStatus = new() { dataVersion = version };
    }

    /// <summary>As after a new start of the program: the cache is read from the disk, the catalogue from the server.</summary>
    protected static HttpResult Boot()
    {
        AssetBundleManager.Existing?.Object.DestroyNow();
        HttpResult? result = null;
        Assert.True(Bundles.Initialize());
        Bundles.DownloadResourceList(fetched => result = fetched);
        Until(() => result != null);
        // The bundles that the first screens don't need are checked after the call has ended.
        Background.WaitForIdle(TimeSpan.FromSeconds(30));
        return result!;
    }

    protected string CachedFile(string name) => Path.Combine(CacheFolder, Listed[name].hash!);

    /// <summary>Changes the last byte, which belongs to the picture "w9".</summary>
    protected void Damage(string name)
    {
        var data = File.ReadAllBytes(CachedFile(name));
        data[^1] ^= 1;
        File.WriteAllBytes(CachedFile(name), data);
    }

    protected static AssetBundleManager.DownloadInfo Fetch(params string[] names)
    {
        AssetBundleManager.DownloadInfo? finished = null;
        Assert.True(Bundles.StartBundleListDownload(names, null, info => finished = info, null) > 0);
        Until(() => finished != null);
        return finished!;
    }
}
