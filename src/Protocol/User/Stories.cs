namespace Lanelight.Protocol;

/// <summary>A chapter of any story, as the menus show it.</summary>
[Message]
public sealed class UserStory
{
    public const string STATUS_ALREADY_READ = "already_read";
    public const string STATUS_UNREAD = "unread";

    /// <summary>Never sent: the menus mark the next chapter with it.</summary>
    public const string STATUS_LOCK = "lock";

    public const string STORY_TYPE_MAIN = "main";
    public const string STORY_TYPE_BAND = "band";
    public const string STORY_TYPE_EVENT = "event";

    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public string? storyType { get; set; }
    [Field(3)] public uint storyId { get; set; }
    [Field(4)] public string? status { get; set; }
}

[Message] public sealed class UserStoryList : ArrayMessage<UserStory>;

/// <summary>An open chapter of the main story; the newest comes first.</summary>
[Message]
public sealed class UserMainStory
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint storyId { get; set; }
    [Field(3)] public string? status { get; set; }
}

[Message] public sealed class UserMainStoryList : ArrayMessage<UserMainStory>;

/// <summary>An open chapter of a band's story; the newest comes first.</summary>
[Message]
public sealed class UserBandStory
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint bandStoryId { get; set; }
    [Field(3)] public uint bandId { get; set; }
    [Field(4)] public string? status { get; set; }
}

[Message] public sealed class UserBandStoryList : ArrayMessage<UserBandStory>;

/// <summary>An episode that a player unlocked.</summary>
[Message]
public sealed class UserEpisode
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint episodeId { get; set; }
    /// <summary>"unread" or "already_read".</summary>
    [Field(3)] public string? episodeStatus { get; set; }
}

[Message] public sealed class UserEpisodeList : ArrayMessage<UserEpisode>;
[Message] public sealed class UserEpisodeMap : MapMessage<uint, UserEpisode>;

/// <summary>A talk that may follow a live.</summary>
[Message]
public sealed class UserAfterLiveTalk
{
    [Field(1)] public uint afterLiveTalkId { get; set; }
    [Field(2)] public string? afterLiveTalkType { get; set; }
}

[Message] public sealed class UserAfterLiveTalkList : ArrayMessage<UserAfterLiveTalk>;

/// <summary>Talks by how the live went: "failure", "success" or "great_success".</summary>
[Message]
public sealed class UserAfterLiveTalkListMap : MapMessage<string, UserAfterLiveTalkList>;
