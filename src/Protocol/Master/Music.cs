namespace Lanelight.Protocol;

/// <summary>A song.</summary>
[Message]
public sealed class MasterMusicGetResponse
{
    [Field(1)] public uint musicId { get; set; }
    [Field(2)] public string? musicTitle { get; set; }
    /// <summary>The cue of its music; with "_chorus" added, of its preview.</summary>
    [Field(3)] public string? bgmId { get; set; }
    /// <summary>Charts are named after it and the difficulty.</summary>
    [Field(4)] public string? bgmFile { get; set; }
    [Field(5)] public string? lyricist { get; set; }
    [Field(6)] public string? composer { get; set; }
    /// <summary>"Normal" or "Anime".</summary>
    [Field(7)] public string? tag { get; set; }
    [Field(8)] public string? description { get; set; }
    [Field(9)] public string? arranger { get; set; }
    [Field(11)] public uint bandId { get; set; }
    [Field(12)] public string? howToGet { get; set; }
    [Field(13)] public MasterMusicAchievement[]? achievements { get; set; }
    [Field(14)] public string? jacketImage { get; set; }
    [Field(15)] public uint seq { get; set; }
    /// <summary>Milliseconds since 1970; from then on it is offered to players who lack it.</summary>
    [Field(16)] public ulong publishedAt { get; set; }
    [Field(17)] public ulong closedAt { get; set; }
}

[Message] public sealed class MasterMusicListGetResponse : ArrayMessage<MasterMusicGetResponse>;

/// <summary>What a player wins for one goal of a song.</summary>
[Message]
public sealed class MasterMusicAchievement
{
    [Field(1)] public uint musicId { get; set; }
    /// <summary>"score_rank_c" to "_s", "combo_easy" to "_expert", "full_combo_easy" to "_expert".</summary>
    [Field(2)] public string? achievementType { get; set; }
    [Field(3)] public string? rewardType { get; set; }
    [Field(4)] public uint rewardId { get; set; }
    [Field(5)] public uint quantity { get; set; }
}

[Message] public sealed class MasterMusicAchievementList : ListMessage<MasterMusicAchievement>;

/// <summary>A song's chart at one difficulty.</summary>
[Message]
public sealed class MasterMusicDifficultyGetResponse
{
    [Field(1)] public uint musicId { get; set; }
    /// <summary>"easy", "normal", "hard" or "expert".</summary>
    [Field(2)] public string? difficulty { get; set; }
    [Field(3)] public uint playLevel { get; set; }
    /// <summary>Thresholds for lives together, by the id of the co-op difficulty.</summary>
    [Field(4)] public OrderedDictionary<uint, MasterMultiLiveScore>? multiLiveScoreMap { get; set; }
    [Field(5)] public uint notesQuantity { get; set; }
    /// <summary>The least score of each clear rank.</summary>
    [Field(6)] public uint scoreS { get; set; }
    [Field(7)] public uint scoreA { get; set; }
    [Field(8)] public uint scoreB { get; set; }
    [Field(9)] public uint scoreC { get; set; }
}

[Message] public sealed class MasterMusicDifficultyListGetResponse : ArrayMessage<MasterMusicDifficultyGetResponse>;
