namespace Lanelight.Protocol;

/// <summary>Parameters of the map call, which sends no body.</summary>
public sealed class UserAreaCharacterRequest;

/// <summary>All that stands on the area map now.</summary>
[Message]
public sealed class UserAreaCharacterResponse
{
    [Field(1)] public UserDestinations? userDestinations { get; set; }
    [Field(2)] public UserAreaMap? userAreaMap { get; set; }
}

[Message]
public sealed class UserDestinations
{
    [Field(1)] public uint areaId { get; set; }
    [Field(2)] public uint actionSetId { get; set; }
}

/// <summary>The areas by their ids.</summary>
[Message] public sealed class UserAreaMap : MapMessage<uint, UserAreaResponse>;

/// <summary>Changes to the map: an area replaces only what it brings.</summary>
[Message] public sealed class UserAreaList : ListMessage<UserAreaResponse>;

/// <summary>What stands in one area.</summary>
[Message]
public sealed class UserAreaResponse
{
    [Field(1)] public uint areaId { get; set; }
    [Field(2)] public UserActionSet[]? actionSets { get; set; }
    [Field(3)] public uint[]? areaItemIds { get; set; }
}

/// <summary>A talk that waits in an area.</summary>
[Message]
public sealed class UserActionSet
{
    public const string ACTION_SET_STATUS_UNREAD = "unread";
    public const string ACTION_SET_STATUS_ALREADY_READ = "already_read";

    [Field(1)] public uint actionSetId { get; set; }
    [Field(2)] public string? status { get; set; }
}

[Message] public sealed class PlayActionSetRequest;

/// <summary>What a talk has brought.</summary>
[Message]
public sealed class SuitePlayActionSetResponse : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public UserActionSet? userActionSet { get; set; }
    [Field(3)] public UserBandRankList? userBandRankList { get; set; }
    [Field(4)] public NewlyOpenedContentList? newlyOpenedContents { get; set; }
}

[Message]
public sealed class PlayActionSetResponse
{
    [Field(1)] public UserActionSet? userActionSet { get; set; }
    [Field(2)] public UserBandRankList? userBandRankList { get; set; }
    [Field(3)] public NewlyOpenedContentList? newlyOpenedContents { get; set; }
}

/// <summary>Places, buys or upgrades an area item.</summary>
[Message] public sealed class UserAreaItemRequest;

[Message] public sealed class UserAreaItemResponse;
