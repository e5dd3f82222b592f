namespace Lanelight.Client;

/// <summary>What a build says about itself.</summary>
public sealed record PlayerSettingConfig
{
    public string ClientMajorVersion { get; init; } = "0";
    public string ClientMinorVersion { get; init; } = "0";
    public string ClientBuildVersion { get; init; } = "0";
    public string ClientRevision { get; init; } = "0";

    /// <summary>Names a build that is no release; a release has none.</summary>
    public string Snapshot { get; init; } = "0";

    /// <summary>Shown on the title alone.</summary>
    public string ClientVersionSuffix { get; init; } = "";

    public string ClientDataMajorVersion { get; init; } = "0";
    public string ClientDataMinorVersion { get; init; } = "0";
    public string ClientDataBuildVersion { get; init; } = "0";
    public string ClientDataRevision { get; init; } = "0";

    /// <summary>By which stores know the program.</summary>
    public string BundleIdentifier { get; init; } = "";

    public static PlayerSettingConfig ReleaseAndroid { get; } = new()
    {
        ClientMajorVersion = "1",
        Snapshot = "",
        ClientVersionSuffix = "0",
        ClientRevision = "1",
        ClientDataMajorVersion = "1",
        BundleIdentifier = "app.lanelight",
    };
}
