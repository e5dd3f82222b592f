namespace Lanelight.Protocol;

/// <summary>Parameters of the status call, which sends no body.</summary>
public sealed class AppGetRequest
{
    public string? appVersion { get; set; }
}

/// <summary>What the server expects of the client, and which features are closed for maintenance.</summary>
[Message]
public sealed class AppGetResponse
{
    public const string CLIENT_STATUS_LATEST = "latest";
    public const string CLIENT_STATUS_STABLE = "stable";
    public const string CLIENT_STATUS_SNAPSHOT = "snapshot";
    public const string CLIENT_STATUS_OBSOLETE = "obsolete";

    [Field(1)] public string? clientVersion { get; set; }
    [Field(2)] public string? dataVersion { get; set; }
    /// <summary>Contains "beta" on a beta server.</summary>
    [Field(3)] public string? appStatus { get; set; }
    [Field(4)] public string? clientStatus { get; set; }
    [Field(5)] public string? schema { get; set; }
    /// <summary>A name of <see cref="GameDefine.AppStatus"/>, like <see cref="multiLive"/>.</summary>
    [Field(7)] public string? gacha { get; set; }
    [Field(8)] public string? multiLive { get; set; }
    [Field(10)] public string? masterDataVersion { get; set; }
}

/// <summary>The server's clock.</summary>
[Message]
public sealed class ServerSystem
{
    /// <summary>Milliseconds since 1970, UTC, like every time in a message.</summary>
    [Field(1)] public ulong serverDate { get; set; }
}

/// <summary>The catalogue of all content bundles by name, and the device's own record of those that it holds.</summary>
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
    /// <summary>Also the name of the downloaded file.</summary>
    [Field(2)] public string? hash { get; set; }
    [Field(3)] public string? version { get; set; }
    [Field(4)] public string? category { get; set; }
    [Field(5)] public uint crc { get; set; }
    [Field(6)] public string[]? dependencies { get; set; }
    /// <summary>In bytes.</summary>
    [Field(7)] public long fileSize { get; set; }

    public AssetBundleElement()
    {
    }

    public AssetBundleElement(AssetBundleElement element) => Copy(element);

    /// <summary>Takes over all that the other says; its dependencies are copied and may change afterwards.</summary>
    public void Copy(AssetBundleElement element)
    {
        bundleName = element.bundleName;
        hash = element.hash;
        version = element.version;
        category = element.category;
        crc = element.crc;
        fileSize = element.fileSize;
        dependencies = element.dependencies is { Length: > 0 } names ? [.. names] : null;
    }
}

/// <summary>Parameters of the notice call, which sends no body.</summary>
public sealed class NoticeListRequest;

[Message]
public sealed class NoticeListResponse
{
    [Field(1)] public NoticeDataResponse[]? noticeList { get; set; }
}

[Message]
public sealed class NoticeDataResponse
{
    [Field(1)] public uint noticeId { get; set; }
    /// <summary>"insideGame", "outsideGame" or "maintenance".</summary>
    [Field(2)] public string? type { get; set; }
    [Field(3)] public string? title { get; set; }
    [Field(4)] public string? contents { get; set; }
}
