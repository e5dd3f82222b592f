namespace Lanelight.Protocol;

/// <summary>A song that a player owns.</summary>
[Message]
public sealed class UserMusicInventory
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint musicId { get; set; }
    [Field(3)] public uint seq { get; set; }
}

[Message] public sealed class UserMusicInventoryList : ArrayMessage<UserMusicInventory>;

/// <summary>A player's best on one chart.</summary>
[Message]
public sealed class UserMusicScore
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint musicId { get; set; }
    [Field(3)] public string? musicDifficulty { get; set; }
    /// <summary>Absent until there is a score.</summary>
    [Field(4)] public uint? highScore { get; set; }
    [Field(5)] public uint maxCombo { get; set; }
    /// <summary>"not_cleared", "cleared" or "full_combo".</summary>
    [Field(7)] public string? clearStatus { get; set; }
}

[Message] public sealed class UserMusicScoreList : ArrayMessage<UserMusicScore>;

/// <summary>A goal of a song that a player reached.</summary>
[Message]
public sealed class UserMusicAchievement
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint musicId { get; set; }
    [Field(3)] public string? achievementType { get; set; }
}

[Message] public sealed class UserMusicAchievementList : ArrayMessage<UserMusicAchievement>;
