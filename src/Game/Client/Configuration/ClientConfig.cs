using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>What the client knows of itself and of its servers: versions, addresses, and what the server last said.</summary>
public static class ClientConfig
{
    /// <summary>Master data of a version that contains this changes all the time.</summary>
    public const string VERSION_SNAPSHOT = "SNAPSHOT";

    public const string SUPPORT_MAIL_ADDRESS = "support@lanelight.app";

    public static NamedServer Server { get; set; } = new(new("http://127.0.0.1:5050/"));

    /// <summary>Everything online lies below it.</summary>
    public static Uri ServerAddress
    {
        get => Server.Address;
        set => Server = new(value);
    }

    /// <summary>The publisher's portal: the game's own server, unless the setting names an https address.</summary>
    public static Uri PortalAddress =>
        Uri.TryCreate(Environment.GetEnvironmentVariable("LANELIGHT_PORTAL"), UriKind.Absolute, out var named)
            && named.Scheme == Uri.UriSchemeHttps
            ? named
            : ServerAddress;

    public static string ApiUrlBase => $"{ServerAddress}api/";

    public static string AssetBundleUrlBase => $"{ServerAddress}assetbundle/";

    public static string WEB_ROOT_DOMAIN => $"{ServerAddress}webview";

    /// <summary>{0} is <see cref="ClientVersionNoSnapShot"/>.</summary>
    public static string GENERAL_MAINTENANCE_URL => WEB_ROOT_DOMAIN + "/maintenance/{0}.html";
    public static string PINPOINT_MAINTENANCE_GACHA_URL => WEB_ROOT_DOMAIN + "/maintenance/gacha.html";
    public static string PINPOINT_MAINTENANCE_MULTI_LIVE_URL => WEB_ROOT_DOMAIN + "/maintenance/multiplay.html";
    public static string NEWS_URL => WEB_ROOT_DOMAIN + "/information/";
    public static string FAQ_URL => WEB_ROOT_DOMAIN + "/faq/";

    /// <summary>{0} is the gacha's id, below that of the event.</summary>
    public static string GACHA_PICKUP_URL => WEB_ROOT_DOMAIN + "/gacha/{0}/pickup.html";
    public static string EVENT_PICKUP_URL => WEB_ROOT_DOMAIN + "/event/{0}/pickup.html";
    public static string WEEKLY_ROOM_INFO_URL => WEB_ROOT_DOMAIN + "/multilive/weekly/index.html";

    /// <summary>No store offers the game on a desktop: a page tells how to get the newest version.</summary>
    public static string STORE_PAGE_URL => WEB_ROOT_DOMAIN + "/update/";

    /// <summary>None until the server has answered since the title was last shown.</summary>
    public static AppGetResponse? CurrentAppStatus { get; set; }

    /// <summary>Whether the player wants the voices that aren't part of the first download.</summary>
    public static bool IsAdditionalVoiceDL { get; set; }

    public static string ClientVersion => $"{ClientVersionNoSnapShot}{Snapshot}";

    /// <summary>Players of one short version can play together.</summary>
    public static string ClientVersionShort => $"{Build.ClientMajorVersion}.{Build.ClientMinorVersion}{Snapshot}";

    public static string ClientVersionNoSnapShot => $"{Build.ClientMajorVersion}.{Build.ClientMinorVersion}.{Build.ClientBuildVersion}";

    public static string TitleClientVersion => $"{ClientVersion}.{Build.ClientVersionSuffix}-{Build.ClientRevision}";

    public static string AssetBundleDataVersion =>
        $"{Build.ClientDataMajorVersion}.{Build.ClientDataMinorVersion}." +
        $"{Build.ClientDataBuildVersion}.{Build.ClientDataRevision}{Snapshot}";

    public static PlayerSettingConfig Build { get; set; } = PlayerSettingConfig.ReleaseAndroid;

    static string Snapshot => Build.Snapshot.Length > 0 ? "-" + Build.Snapshot : "";
}
