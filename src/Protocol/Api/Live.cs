namespace Lanelight.Protocol;

/// <summary>Announces a live that is about to start.</summary>
[Message]
public sealed class UserMusicPreProcessRequest
{
    /// <summary>A room's live type in small letters; "free_live" alone.</summary>
    [Field(1)] public string? liveType { get; set; }
    /// <summary>The story event that is open, or 0.</summary>
    [Field(2)] public uint eventId { get; set; }
    [Field(3)] public uint liveBoostUseCount { get; set; }
    [Field(4)] public string? roomId { get; set; }
}

/// <summary>The outcome of a live played alone.</summary>
[Message]
public sealed class MusicClearRequest
{
    [Field(1)] public string? musicDifficulty { get; set; }
    /// <summary>A name of <see cref="GameDefine.LiveClearRank"/> in small letters.</summary>
    [Field(2)] public string? clearRank { get; set; }
    [Field(3, Always = true)] public uint score { get; set; }
    [Field(4, Always = true)] public uint combo { get; set; }
    /// <summary>A name of <see cref="GameDefine.ClearStatus"/>.</summary>
    [Field(6)] public string? clearStatus { get; set; }
    [Field(7)] public uint eventId { get; set; }
    [Field(8, Always = true)] public uint perfectCount { get; set; }
    [Field(9, Always = true)] public uint greatCount { get; set; }
    [Field(10, Always = true)] public uint goodCount { get; set; }
    [Field(11, Always = true)] public uint badCount { get; set; }
    [Field(12, Always = true)] public uint missCount { get; set; }
}

/// <summary>What a live played alone has brought.</summary>
[Message]
public sealed class SuiteUserMusic : IUpdatesResources, ILiveRewards
{
    /// <summary>The tables of the player that the action changed; each replaces the one held, whole.</summary>
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public PlayerResourceList? drops { get; set; }
    [Field(3)] public NewlyOpenedContentList? newlyOpenedContents { get; set; }
    [Field(4)] public UserBandRankList? userBandRankList { get; set; }
    [Field(5)] public UserSituationList? userSituationList { get; set; }
    [Field(6)] public UserMusicAchievementList? userAchievements { get; set; }
    [Field(7)] public PlayerResourceList? achievementRewards { get; set; }
    /// <summary>By how much the live boosts multiplied the rewards.</summary>
    [Field(8)] public uint lbBonus { get; set; }
    /// <summary>Null when the live counted for no event.</summary>
    [Field(9)] public UserStoryEventLiveClearResponse? storyEventResponse { get; set; }
    [Field(10)] public uint lbUseCount { get; set; }
}

/// <summary>A co-op room as the server keeps it for one live.</summary>
[Message]
public sealed class MultiRoom
{
    [Field(1)] public string? roomId { get; set; }
    /// <summary>Which live of the room it is.</summary>
    [Field(2)] public uint seq { get; set; }
    [Field(3)] public string? liveType { get; set; }
    [Field(4)] public uint musicId { get; set; }
    [Field(5)] public uint multiDifficulty { get; set; }
    /// <summary>The player who sends it; the members are the others.</summary>
    [Field(6)] public ulong? master { get; set; }
    [Field(7)] public ulong? member1 { get; set; }
    [Field(8)] public ulong? member2 { get; set; }
    [Field(9)] public ulong? member3 { get; set; }
    [Field(10)] public ulong? member4 { get; set; }
}

/// <summary>The outcome of a co-op live as one player reports it.</summary>
[Message]
public sealed class UserMultiRoomRequest
{
    [Field(1)] public string? roomId { get; set; }
    [Field(2, Always = true)] public uint seq { get; set; }
    [Field(3)] public string? liveType { get; set; }
    [Field(4, Always = true)] public uint musicId { get; set; }
    [Field(5, Always = true)] public uint multiDifficulty { get; set; }
    /// <summary>The player's own rank; <see cref="multiClearRank"/> is the room's.</summary>
    [Field(6)] public string? clearRank { get; set; }
    [Field(7, Always = true)] public uint score { get; set; }
    [Field(8)] public string? musicDifficulty { get; set; }
    [Field(9, Always = true)] public uint combo { get; set; }
    [Field(10)] public string? multiClearRank { get; set; }
    [Field(11, Always = true)] public uint multiScore { get; set; }
    [Field(13)] public string? clearStatus { get; set; }
    [Field(14)] public uint eventId { get; set; }
    [Field(15, Always = true)] public uint perfectCount { get; set; }
    [Field(16, Always = true)] public uint greatCount { get; set; }
    [Field(17, Always = true)] public uint goodCount { get; set; }
    [Field(18, Always = true)] public uint badCount { get; set; }
    [Field(19, Always = true)] public uint missCount { get; set; }
}

/// <summary>What a co-op live has brought; the members are those of <see cref="SuiteUserMusic"/>.</summary>
[Message]
public sealed class SuiteUserMultiRoom : IUpdatesResources, ILiveRewards
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public PlayerResourceList? drops { get; set; }
    [Field(3)] public NewlyOpenedContentList? newlyOpenedContents { get; set; }
    [Field(4)] public UserBandRankList? userBandRankList { get; set; }
    [Field(5)] public UserSituationList? userSituationList { get; set; }
    [Field(6)] public UserMusicAchievementList? userAchievements { get; set; }
    [Field(7)] public PlayerResourceList? achievementRewards { get; set; }
    [Field(8)] public uint lbBonus { get; set; }
    [Field(9)] public UserStoryEventLiveClearResponse? storyEventResponse { get; set; }
    [Field(10)] public uint lbUseCount { get; set; }
}

/// <summary>Buys live boosts: 3 or 10.</summary>
[Message]
public sealed class Recover
{
    [Field(1)] public uint recoverValue { get; set; }
}

[Message]
public sealed class SuiteLiveClearPostResponse
{
    [Field(1)] public uint changedExp { get; set; }
    [Field(2)] public uint changedCoin { get; set; }
}

[Message]
public sealed class UserDropResource
{
    [Field(1)] public uint resourceId { get; set; }
    [Field(2)] public string? resourceType { get; set; }
    [Field(3)] public uint quantity { get; set; }
}

[Message] public sealed class UserDropResourceList : ArrayMessage<UserDropResource>;

/// <summary>What a live has paid; the answers to a solo and to a co-op result say it alike.</summary>
public interface ILiveRewards
{
    PlayerResourceList? drops { get; set; }
    NewlyOpenedContentList? newlyOpenedContents { get; set; }
    UserBandRankList? userBandRankList { get; set; }
    UserSituationList? userSituationList { get; set; }
    UserMusicAchievementList? userAchievements { get; set; }
    PlayerResourceList? achievementRewards { get; set; }
    UserStoryEventLiveClearResponse? storyEventResponse { get; set; }
    uint lbBonus { get; set; }
    uint lbUseCount { get; set; }
}
