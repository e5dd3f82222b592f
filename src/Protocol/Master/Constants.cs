namespace Lanelight.Protocol;

/// <summary>The numbers by which the server tunes the game.</summary>
[Message]
public sealed class Constants
{
    /// <summary>Where recovery over time stops.</summary>
    [Field(1)] public uint limitLiveBoost { get; set; }
    [Field(2)] public uint recoverLiveBoostMinute { get; set; }
    [Field(3)] public uint dateChangeHour { get; set; }
    /// <summary>How far bought or granted boosts may rise above the limit.</summary>
    [Field(4)] public uint limitLiveBoostStack { get; set; }
    [Field(7)] public uint presentExpiredDays { get; set; }
    /// <summary>Rewards are multiplied by these for one, two or three boosts.</summary>
    [Field(9)] public uint liveBoostBonus { get; set; }
    [Field(10)] public uint doubleLiveBoostBonus { get; set; }
    [Field(11)] public uint tripleLiveBoostBonus { get; set; }
}

/// <summary>A typed setting that holds for a time.</summary>
[Message]
public sealed class MasterCommonConfig
{
    [Field(1)] public uint commonConfigId { get; set; }
    /// <summary>The name of a <see cref="ConfigType"/> in small letters.</summary>
    [Field(2)] public string? commonConfigType { get; set; }
    [Field(3)] public string? value { get; set; }
    /// <summary>Milliseconds since 1970, as all points in time.</summary>
    [Field(4)] public ulong startAt { get; set; }
    [Field(5)] public ulong endAt { get; set; }

    public enum ConfigType { WEEKLY_MULTI_VALID_TERM }
}

[Message] public sealed class MasterCommonConfigList : ArrayMessage<MasterCommonConfig>;
[Message] public sealed class MasterCommonConfigMap : MapMessage<uint, MasterCommonConfig>;
