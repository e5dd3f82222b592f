namespace Lanelight.Protocol;

/// <summary>The body of a call whose parameters all stand in its address.</summary>
[Message] public sealed class EmptyRequest;

/// <summary>The answer of a call whose success alone matters.</summary>
[Message] public sealed class EmptyResponse;

/// <summary>The body of an answer that refuses a request.</summary>
[Message]
public sealed class ClientErrorResponse
{
    public const string ERROR_CODE_APPLICATION_UPDATE_REQUIRE = "application_update_required";
    public const string ERROR_CODE_DATA_UPDATE_REQUIRE = "assetbundle_update_required";
    public const string ERROR_CODE_MASTER_UPDATE_REQUIRE = "master_data_update_required";
    public const string ERROR_CODE_ACCOUNT_MOVED = "account_moved";
    public const string ERROR_CODE_UNKNOWN_ACCOUNT = "unknown_account";
    public const string ERROR_CODE_SAVED_DATA_DAMAGED = "saved_data_damaged";
    public const string ERROR_CODE_RESULT_PAID = "result_paid";

    /// <summary>The status of a call by an account that the server lost with damaged data.</summary>
    public const int STATUS_SAVED_DATA_DAMAGED = 424;

    [Field(1)] public uint httpStatus { get; set; }
    [Field(2)] public string? errorCode { get; set; }
    [Field(3)] public string? errorMessage { get; set; }
}

/// <summary>An amount of something won, given or paid; its type is a name of <see cref="GameDefine.ResourceType"/>.</summary>
[Message]
public sealed class PlayerResource
{
    [Field(1)] public uint resourceId { get; set; }
    [Field(2)] public string? resourceType { get; set; }
    [Field(3)] public uint quantity { get; set; }
    /// <summary>The part of the amount that live boosts added.</summary>
    [Field(4)] public uint lbBonus { get; set; }
}

[Message] public sealed class PlayerResourceList : ArrayMessage<PlayerResource>;

/// <summary>Something that an action unlocked; for the shop list, the id is that of the area item.</summary>
[Message]
public sealed class NewlyOpenedContent
{
    public const string MAIN_STORY = "main_story";
    public const string BAND_STORY = "band_story";
    public const string AREA = "area";
    public const string SHOP_LIST = "shop_list";

    [Field(1)] public string? contentType { get; set; }
    [Field(2)] public uint contentId { get; set; }
}

[Message] public sealed class NewlyOpenedContentList : ArrayMessage<NewlyOpenedContent>;
