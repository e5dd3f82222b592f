/*
 * Checks the catalogue of a folder of bundles: which ones it lists, their categories and
 * dependencies, and how hashes and version follow a change. Write makes a bundle with one text
 * asset, and Listed writes the catalogue and reads it back.
 */
using Lanelight.Engine.Formats;
using Lanelight.Protocol;

namespace Lanelight.Studio.Tests;

public sealed class CatalogueTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lanelight-catalogue-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_changed_bundle_changes_its_own_hash_and_the_version_and_nothing_else()
    {
        Write("builtin/menu", "picture", "shipped");
        Write("thumb/common", "coin", "gold");
        Write("sound/voice/scenario/mainstory1", Bundle.DependenciesAsset, "thumb/common\n");
        var before = Listed();
        // Three bundles are written but two listed: builtin/menu is left out. The voice comes
        // first although it was written last.
        Assert.Equal(["AdditionalVoice", "StartApp"], before.bundles!.Values.Select(bundle => bundle.category));
        Assert.Equal(["thumb/common"], before.bundles.GetAt(0).Value.dependencies!);
        // Listing again must give the same version, even with the first catalogue now lying in the
        // folder.
        Assert.Equal(before.version, Listed().version);

        Write("thumb/common", "coin", "silver");
        var after = Listed();
        Assert.NotEqual(before.version, after.version);
        // The voice depends on the changed bundle, yet its own hash has to stay.
        Assert.Equal(["thumb/common"], after.bundles!.Keys.Where(name => after.bundles[name].hash != before.bundles[name].hash));
    }

    void Write(string bundle, string asset, string text)
    {
        var file = Path.Combine(folder, bundle + ".bundle");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        Bundle.Write(file, [new BundleAsset(asset, AssetType.Text, System.Text.Encoding.UTF8.GetBytes(text))]);
    }

    AssetBundleInfo Listed()
    {
        Catalogue.Write(folder);
        return new QovSerializer().Deserialize<AssetBundleInfo>(File.ReadAllBytes(Path.Combine(folder, "catalogue.bin")));
    }
}
