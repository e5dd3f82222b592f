/*
 * Carries what unlocking and reading stories sends and brings back. The answers for main and band
 * stories have the same layout and differ only in the type of their story list. For episodes,
 * unlocking returns the episode, and reading returns rewards as well. Apart from ReadResponse, the
 * answers implement IUpdatesResources, through which shared code reaches the changed player data.
 */
namespace Lanelight.Protocol;

/// <summary>What reading a chapter of the main story has brought.</summary>
[Message]
public sealed class SuiteUserMainStoryResponse : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public UserMainStoryList? userMainStoryList { get; set; }
    [Field(3)] public PlayerResourceList? rewards { get; set; }
    [Field(4)] public NewlyOpenedContentList? newlyOpenedContents { get; set; }
}

/// <summary>What reading a chapter of a band's story has brought.</summary>
[Message]
public sealed class SuiteUserBandStoryResponse : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public UserBandStoryList? userBandStoryList { get; set; }
    [Field(3)] public PlayerResourceList? rewards { get; set; }
    [Field(4)] public NewlyOpenedContentList? newlyOpenedContents { get; set; }
}

/// <summary>Unlocks an episode of a member card.</summary>
[Message] public sealed class UnlockUserEpisodeRequest;

/// <summary>
/// Has the same fields and numbers as UnlockUserEpisode, yet the types are unrelated: a change to
/// one doesn't reach the other.
/// </summary>
[Message]
public sealed class SuitePostUserEpisodeResponse : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public UserEpisode? userEpisode { get; set; }
}

/// <summary>Reports an episode of a member card as read.</summary>
[Message] public sealed class ReadUserEpisodeRequest;

[Message]
public sealed class SuitePutUserEpisodeResponse : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public UserEpisode? userEpisode { get; set; }
    [Field(3)] public PlayerResourceList? rewards { get; set; }
}

[Message]
public sealed class UnlockUserEpisode : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public UserEpisode? userEpisode { get; set; }
}

/// <summary>
/// Matches SuitePutUserEpisodeResponse field by field, so a change to the layout concerns both.
/// </summary>
[Message]
public sealed class ReadUserEpisode : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public UserEpisode? userEpisode { get; set; }
    [Field(3)] public PlayerResourceList? rewards { get; set; }
}

/// <summary>
/// Without updateResources the other fields move up by one: userEpisode is 1 and rewards 2, against
/// 2 and 3 in ReadUserEpisode, so neither can be decoded as the other.
/// </summary>
[Message]
public sealed class ReadResponse
{
    [Field(1)] public UserEpisode? userEpisode { get; set; }
    [Field(2)] public PlayerResourceList? rewards { get; set; }
}
