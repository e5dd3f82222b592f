/*
 * Checks which bundles the downloader fetches, how it reports failures and what it accepts into
 * its cache. A test changes the entries in Listed, calls Publish to offer the new catalogue and
 * then Boot to have the client take it up. Boot is also needed after files in the cache were
 * changed by hand, before the client counts again what is missing. Fetch returns the finished
 * download with its result code and bundle names, while tests that need the steps in between start
 * the download themselves.
 */
using Lanelight.Client;
using Lanelight.Engine;
using static Lanelight.Content.AssetBundleManager;

namespace Lanelight.Game.Tests.Content;

public sealed class BundleDownloadTests : ContentTest
{
    static readonly string[] StartApp = ["StartApp"];

    [Fact]
    public void The_first_start_fetches_all_the_second_nothing_and_a_new_build_only_what_changed()
    {
        List<float> progress = [];
        DownloadInfo? finished = null;
        Assert.Equal(3, Bundles.StartCategoryDownload(StartApp, info => progress.Add(info.allProgress), info => finished = info, null));
        Until(() => finished != null);
        Assert.Equal((DownloadResultCode.Success, 3, false), (finished!.resultCode, finished.completedNumber, Bundles.IsDownloading));
        // The same progress may be reported several times, so only the distinct values are
        // compared.
        Assert.Equal([1 / 3f, 2 / 3f, 1], progress.Distinct());

        Boot();
        Assert.Equal(0, Bundles.InitCategoryDownloadInfo(StartApp));

        Build("b", shade: 99);
        Listed.Remove("c");
        Publish();
        Boot();
        // "a" is unchanged and "c" is no longer listed, so only the rebuilt "b" is fetched. The
        // next check shows that "c" can still be loaded.
        Assert.Equal(["b"], Fetch("a", "b", "c").bundles);
        Assert.NotNull(Bundles.LoadAssetBundle("c"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_set_counts_each_file_once_and_brings_dependencies_also_after_an_interruption()
    {
        // "voice" brings in "stock" as its dependency. The repeated name and the unknown one add
        // nothing, so two files remain, and the total size is the sum of these two.
        Assert.Equal(2, Bundles.InitBundleListDownloadInfo(["voice", "stock", "voice", "unknown"]));
        Assert.Equal(Listed["voice"].fileSize + Listed["stock"].fileSize, Bundles.TotalDownloadFileSize);

        Server.Order("fail GET assetbundle/stock 503");
        Assert.Equal(1, Fetch("voice").completedNumber);
        Boot();
        // "voice" itself has arrived, but it counts as missing while its dependency is. The new
        // fetch then brings only "stock".
        Assert.True(Bundles.CheckNeedsDownload("voice"));
        Assert.Equal(["stock"], Fetch("voice").bundles);
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("stall")]
    [InlineData("404")]
    [InlineData("503")]
    public void A_failed_file_waits_for_its_answer_and_leaves_nothing_behind(string how)
    {
        Server.Order($"fail GET assetbundle/b {how}");
        DownloadInfo? failed = null, finished = null;
        Bundles.StartCategoryDownload(StartApp, null, info => finished = info, info => failed = info);
        Until(() => Bundles.ExistsDownloadedBundleFile("a"));
        Until(() => failed != null, patience: 5);
        // Ten more steps without an answer must change nothing: "a" is complete, "b" has failed,
        // and the download neither finishes nor goes on by itself.
        Step(10);
        Assert.Equal((DownloadResultCode.DownloadError, 1, null), (failed!.resultCode, failed.completedNumber, finished));
        // The pattern also covers the ".part" file, so no partial download may remain either.
        Assert.Empty(Directory.EnumerateFiles(CacheFolder, Listed["b"].hash + "*"));

        // Building another set meanwhile, as the voice dialog does, leaves the running one alone.
        Bundles.InitCategoryDownloadInfo(["AdditionalVoice"]);
        // The download resumes once an action is set on the very object that was passed to the
        // failure callback.
        failed.errorAction = DownloadErrorAction.Retry;
        Until(() => finished != null);
        Assert.Equal((DownloadResultCode.Success, 3), (finished!.resultCode, finished.completedNumber));
    }

    /// <summary>
    /// Four bundles are cached, then "a" is deleted, "b" damaged and "stock" overwritten. Only the
    /// untouched "c" is not fetched again, and a leftover ".part" file doesn't hinder "a".
    /// </summary>
    [Fact]
    public void What_is_lost_or_damaged_in_the_cache_is_fetched_again()
    {
        Fetch("a", "b", "c", "stock");
        File.Delete(CachedFile("a"));
        Damage("b");
        File.WriteAllText(CachedFile("stock"), "cut");
        File.WriteAllText(CachedFile("a") + ".part", "left by a program that was killed");
        Boot();
        Assert.Equal(["a", "b", "stock"], Fetch("a", "b", "c", "stock").bundles);
        Assert.NotNull(Bundles.LoadAssetBundle("a")!.Load<Texture>("w9"));

        Boot();
        // Without a readable catalogue in the cache folder no cached file counts as present, so
        // all three bundles of StartApp are due again.
        File.WriteAllText(Path.Combine(CacheFolder, "AssetBundleInfo"), "no catalogue");
        Boot();
        Assert.Equal(3, Bundles.InitCategoryDownloadInfo(StartApp));
    }

    [Fact]
    public void A_body_that_is_not_the_listed_bundle_is_refused()
    {
        // Only the catalogue changes, by one bit of the checksum and by one byte of the size,
        // while the served bodies stay as they are. Either mismatch is enough to refuse the file.
        Listed["a"].crc ^= 1;
        Listed["b"].fileSize--;
        Publish();
        Boot();
        foreach (var name in new[] { "a", "b" })
            Assert.Equal((DownloadResultCode.DownloadError, true), (Fetch(name).resultCode, Bundles.CheckNeedsDownload(name)));
    }

    /// <summary>
    /// The hash becomes a file name in the cache folder. It must therefore hold no path, be neither
    /// empty nor "..", and not be the name under which the catalogue itself is stored there.
    /// </summary>
    [Theory]
    [InlineData("../escaped")]
    [InlineData("/tmp/escaped")]
    [InlineData("..")]
    [InlineData("AssetBundleInfo")]
    [InlineData("")]
    public void A_hash_that_is_no_plain_name_writes_nothing(string hash)
    {
        Listed["a"].hash = hash;
        Publish();
        Boot();
        Assert.Equal(DownloadResultCode.DownloadError, Fetch("a").resultCode);
        Assert.Empty(Directory.EnumerateFiles(App.DataFolder, "escaped*", SearchOption.AllDirectories));
        Assert.False(Bundles.ExistsDownloadedBundleFile("a"));
    }

    [Fact]
    public void A_full_disk_is_told_apart()
    {
        // On Linux, writing to /dev/full fails as if the disk had no space left. Where the device
        // doesn't exist, the test ends here.
        if (!File.Exists("/dev/full"))
            return;
        Directory.CreateDirectory(CacheFolder);
        // The download is written to the ".part" file first, so the link leads its bytes to the
        // full device.
        File.CreateSymbolicLink(CachedFile("a") + ".part", "/dev/full");
        Assert.Equal(DownloadResultCode.StorageError, Fetch("a").resultCode);
    }

    /// <summary>
    /// Here "200" stands for a successful status with an empty body, which must count as a failure
    /// like the other two.
    /// </summary>
    [Theory]
    [InlineData("cut")]
    [InlineData("500")]
    [InlineData("200")]
    public void A_catalogue_that_is_cut_refused_or_empty_is_a_failed_fetch(string how)
    {
        Server.Order($"fail GET assetbundle/AssetBundleInfo {how}");
        Assert.NotEqual(HttpResult.Status.Success, Boot().HttpStatus);
        Assert.False(Bundles.IsValid);
        // -1 means that the need is unknown, as opposed to 0, which means that nothing has to be
        // fetched.
        Assert.Equal(-1, Bundles.InitCategoryDownloadInfo(StartApp));
    }

    [Fact]
    public async Task A_cleared_cache_is_empty_and_fills_again()
    {
        Fetch("a");
        Assert.True(await Bundles.ClearCache());
        Assert.False(Directory.Exists(CacheFolder));
        Boot();
        Assert.Equal(DownloadResultCode.Success, Fetch("a").resultCode);
    }
}
