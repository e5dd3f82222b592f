namespace Lanelight.Protocol;

/// <summary>Gifts for coming back, day by day.</summary>
[Message]
public sealed class MasterLoginBonus
{
    public const string TYPE_NORMAL = "normal";
    public const string TYPE_EVENT = "event";

    [Field(1)] public uint loginBonusId { get; set; }
    [Field(2)] public string? loginBonusType { get; set; }
    [Field(3)] public string? caption { get; set; }
    [Field(4)] public string? assetBundleName { get; set; }
    [Field(5)] public ulong publishedAt { get; set; }
    [Field(6)] public ulong closedAt { get; set; }
    [Field(7)] public MasterLoginBonusDetail[]? details { get; set; }
}

[Message] public sealed class MasterLoginBonusList : ArrayMessage<MasterLoginBonus>;
[Message] public sealed class MasterLoginBonusMap : MapMessage<uint, MasterLoginBonus>;

/// <summary>The gift of one day.</summary>
[Message]
public sealed class MasterLoginBonusDetail
{
    [Field(1)] public uint loginBonusId { get; set; }
    /// <summary>From 1.</summary>
    [Field(2)] public uint days { get; set; }
    [Field(3)] public string? resourceType { get; set; }
    [Field(4)] public uint resourceId { get; set; }
    [Field(5)] public uint quantity { get; set; }
    [Field(6)] public string? voiceId { get; set; }
}

/// <summary>A banner on the home screen.</summary>
[Message]
public sealed class MasterHomeBanner
{
    [Field(1)] public uint homeBannerId { get; set; }
    [Field(2)] public uint seq { get; set; }
    [Field(3)] public string? assetBundleName { get; set; }
    [Field(4)] public ulong publishedAt { get; set; }
    [Field(5)] public ulong closedAt { get; set; }
    /// <summary>The name of a <see cref="TransitionMethod"/>, in any case.</summary>
    [Field(6)] public string? transitionMethod { get; set; }
    [Field(7)] public string? url { get; set; }
    [Field(8)] public uint releaseRankFrom { get; set; }
    [Field(9)] public uint releaseRankTo { get; set; }
    /// <summary>The event that it opens.</summary>
    [Field(10)] public uint transitionId { get; set; }
    /// <summary>Days after the tutorial for which a new player sees it.</summary>
    [Field(11)] public uint? rookieAt { get; set; }
    [Field(12)] public string? homeBannerType { get; set; }

    public enum TransitionMethod { LINK, GACHA, EVENT }
}

[Message] public sealed class MasterHomeBannerList : ListMessage<MasterHomeBanner>;
[Message] public sealed class MasterHomeBannerMap : MapMessage<uint, MasterHomeBanner>;
