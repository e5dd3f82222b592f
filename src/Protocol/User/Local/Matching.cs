namespace Lanelight.Protocol;

/// <summary>The room in which a live together began; it outlasts a lost connection.</summary>
[Message]
public sealed class MatchingData
{
    [Field(1)] public string? roomId { get; set; }
    /// <summary>By user id in decimal digits.</summary>
    [Field(2)] public OrderedDictionary<string, LocalMatchingDataMember>? members { get; set; }
    [Field(3)] public uint liveSequenceCount { get; set; }
    [Field(4)] public uint liveDifficultyId { get; set; }
    [Field(5)] public string? matchingMode { get; set; }
    [Field(6)] public string? liveType { get; set; }
}

/// <summary>One of the players in that room.</summary>
[Message]
public sealed class LocalMatchingDataMember
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public string? userName { get; set; }
    [Field(3)] public uint leaderSituationId { get; set; }
    [Field(4)] public uint leaderSituationLevel { get; set; }
    [Field(5)] public string? leaderSpecialTrainingStatus { get; set; }
    [Field(6)] public string? leaderIllustStatus { get; set; }
    [Field(7)] public string? musicDifficulty { get; set; }
    [Field(8)] public string? sdResourceName { get; set; }
    [Field(9)] public uint displayIndex { get; set; }
    [Field(10)] public uint leaderSituationSkillLevel { get; set; }
}
