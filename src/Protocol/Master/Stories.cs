namespace Lanelight.Protocol;

/// <summary>A chapter of the main story.</summary>
[Message]
public sealed class MasterMainStory
{
    [Field(1)] public uint mainStoryId { get; set; }
    /// <summary>Chapters follow each other without a gap.</summary>
    [Field(2)] public uint seq { get; set; }
    [Field(3)] public string? caption { get; set; }
    [Field(4)] public string? title { get; set; }
    [Field(5)] public string? synopsis { get; set; }
    [Field(6)] public string? scenarioId { get; set; }
    [Field(7)] public uint coverIllustId { get; set; }
    [Field(8)] public uint releasePlayerRank { get; set; }
    [Field(9)] public string? releaseConditions { get; set; }
    /// <summary>Milliseconds since 1970; until then the chapter doesn't exist for players.</summary>
    [Field(10)] public ulong publishedAt { get; set; }
    [Field(11)] public PlayerResource[]? rewards { get; set; }
    [Field(12)] public string? coverImage { get; set; }
    [Field(13)] public string? backgroundImage { get; set; }
}

[Message] public sealed class MasterMainStoryList : ArrayMessage<MasterMainStory>;
[Message] public sealed class MasterMainStoryMap : MapMessage<uint, MasterMainStory>;

/// <summary>A chapter of one band's story.</summary>
[Message]
public sealed class MasterBandStory
{
    [Field(1)] public uint bandStoryId { get; set; }
    [Field(2)] public uint bandId { get; set; }
    /// <summary>Chapters of a band follow each other without a gap.</summary>
    [Field(3)] public uint seq { get; set; }
    [Field(4)] public string? caption { get; set; }
    [Field(5)] public string? title { get; set; }
    [Field(6)] public string? synopsis { get; set; }
    [Field(7)] public string? scenarioId { get; set; }
    [Field(8)] public uint coverIllustId { get; set; }
    [Field(9)] public uint releasePlayerRank { get; set; }
    [Field(10)] public string? releaseConditions { get; set; }
    /// <summary>Milliseconds since 1970; until then the chapter doesn't exist for players.</summary>
    [Field(11)] public ulong publishedAt { get; set; }
    [Field(12)] public PlayerResource[]? rewards { get; set; }
    [Field(13)] public string? coverImage { get; set; }
    [Field(14)] public string? backgroundImage { get; set; }
}

[Message] public sealed class MasterBandStoryList : ArrayMessage<MasterBandStory>;
[Message] public sealed class MasterBandStoryMap : MapMessage<uint, MasterBandStory>;

/// <summary>A short talk after a live.</summary>
[Message]
public sealed class MasterAfterLiveTalk
{
    [Field(1)] public uint afterLiveTalkId { get; set; }
    [Field(3)] public string? scenarioId { get; set; }
    [Field(4)] public string? description { get; set; }
}

[Message] public sealed class MasterAfterLiveTalkList : ArrayMessage<MasterAfterLiveTalk>;
[Message] public sealed class MasterAfterLiveTalkMap : MapMessage<uint, MasterAfterLiveTalk>;

/// <summary>A comic of one panel, shown while content loads.</summary>
[Message]
public sealed class MasterSingleFrameCartoon
{
    [Field(1)] public uint singleFrameCartoonId { get; set; }
    [Field(2)] public string? title { get; set; }
    /// <summary>The picture's name inside the bundle of all comics.</summary>
    [Field(3)] public string? assetBundleName { get; set; }
}

[Message] public sealed class MasterSingleFrameCartoonList : ArrayMessage<MasterSingleFrameCartoon>;
