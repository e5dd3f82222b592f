using Lanelight.Protocol;

namespace Lanelight.Server.Content;

/// <summary>The catalogue of bundles as a build has left it.</summary>
sealed class BuiltCatalogue
{
    readonly DateTime built;

    BuiltCatalogue(string file)
    {
        built = File.GetLastWriteTimeUtc(file);
        Bytes = File.ReadAllBytes(file);
        Info = new QovSerializer().Deserialize<AssetBundleInfo>(Bytes);
    }

    /// <summary>As games fetch it.</summary>
    public byte[] Bytes { get; }

    public AssetBundleInfo Info { get; }

    /// <summary>The known one, unless the content has been built again since it was read.</summary>
    public static BuiltCatalogue Latest(string contentFolder, BuiltCatalogue? known)
    {
        var file = Path.Combine(contentFolder, "catalogue.bin");
        return known?.built == File.GetLastWriteTimeUtc(file) ? known : new(file);
    }
}
