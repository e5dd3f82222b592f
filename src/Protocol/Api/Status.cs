namespace Lanelight.Protocol;

/// <summary>The catalogue of all content bundles, and the device's own record of those that it holds.</summary>
[Message]
public sealed class AssetBundleInfo
{
    [Field(1)] public string? version { get; set; }
    [Field(2)] public OrderedDictionary<string, AssetBundleElement>? bundles { get; set; } = [];
}

[Message]
public sealed class AssetBundleElement
{
    [Field(1)] public string? bundleName { get; set; }
    [Field(2)] public string? hash { get; set; }
    [Field(3)] public string? version { get; set; }
    [Field(4)] public string? category { get; set; }
    [Field(5)] public uint crc { get; set; }
    [Field(6)] public string[]? dependencies { get; set; }
    [Field(7)] public long fileSize { get; set; }
}
