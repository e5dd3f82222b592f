namespace Lanelight.Protocol;

/// <summary>The least scores of the clear ranks when a chart is played together.</summary>
[Message]
public sealed class MasterMultiLiveScore
{
    [Field(1)] public uint musicId { get; set; }
    [Field(2)] public string? musicDifficulty { get; set; }
    [Field(3)] public uint multiLiveDifficultyId { get; set; }
    [Field(4)] public uint scoreS { get; set; }
    [Field(5)] public uint scoreA { get; set; }
    [Field(6)] public uint scoreB { get; set; }
    [Field(7)] public uint scoreC { get; set; }
    /// <summary>By this, rooms of the week find their thresholds.</summary>
    [Field(8)] public string? multiLiveDifficultyType { get; set; }
}

[Message] public sealed class MasterMultiLiveScoreList : ArrayMessage<MasterMultiLiveScore>;

/// <summary>How strong a deck must be to enter a room.</summary>
[Message]
public sealed class MasterMultiLiveDifficulty
{
    public MasterMultiLiveDifficulty()
    {
    }

    /// <summary>A difficulty of the week among the everyday ones.</summary>
    public MasterMultiLiveDifficulty(MasterWeeklyMultiLiveDifficulty weeklyDifficulty)
    {
        id = weeklyDifficulty.id;
        difficulty = weeklyDifficulty.difficulty;
        requiredTotalParam = weeklyDifficulty.requiredTotalParam;
        bonusRate = weeklyDifficulty.bonusRate;
        seq = weeklyDifficulty.seq;
    }

    [Field(1)] public uint id { get; set; }
    [Field(2)] public string? difficulty { get; set; }
    [Field(3)] public uint requiredTotalParam { get; set; }
    [Field(4)] public float bonusRate { get; set; }
    [Field(5)] public uint seq { get; set; }
}

[Message] public sealed class MasterMultiLiveDifficultyList : ArrayMessage<MasterMultiLiveDifficulty>;
[Message] public sealed class MasterMultiLiveDifficultyMap : MapMessage<uint, MasterMultiLiveDifficulty>;

/// <summary>A difficulty that is open on one day of the week.</summary>
[Message]
public sealed class MasterWeeklyMultiLiveDifficulty
{
    [Field(1)] public uint id { get; set; }
    [Field(2)] public string? difficulty { get; set; }
    [Field(3)] public uint requiredTotalParam { get; set; }
    [Field(4)] public float bonusRate { get; set; }
    [Field(5)] public uint seq { get; set; }
    /// <summary>1 for Sunday to 7 for Saturday.</summary>
    [Field(6)] public uint dayOfWeek { get; set; }
    [Field(7)] public string? description { get; set; }
    [Field(8)] public string? resourceName { get; set; }
    [Field(9)] public string? multiLiveDifficultyType { get; set; }
}

[Message] public sealed class MasterWeeklyMultiLiveDifficultyList : ArrayMessage<MasterWeeklyMultiLiveDifficulty>;
[Message] public sealed class MasterWeeklyMultiLiveDifficultyMap : MapMessage<uint, MasterWeeklyMultiLiveDifficulty>;

/// <summary>A picture that players send each other in a room.</summary>
[Message]
public sealed class MasterStamp
{
    [Field(1)] public uint stampId { get; set; }
    [Field(2)] public uint seq { get; set; }
    /// <summary>With "_icon" added, the small picture.</summary>
    [Field(3)] public string? imageName { get; set; }
    /// <summary>"standard" or "rare".</summary>
    [Field(4)] public string? stampType { get; set; }
}

[Message] public sealed class MasterStampList : ArrayMessage<MasterStamp>;
[Message] public sealed class MasterStampMap : MapMessage<uint, MasterStamp>;
