/*
 * Carries what the gacha, the area item shop and the music shop ask and answer. Each shop has two
 * forms of answer: a plain one with the offers directly in it, and a Suite one that nests them as
 * a list message beside updateResources. The classes hold no logic; a reader decides from the
 * status of an offer what can be done with it.
 */
namespace Lanelight.Protocol;

/// <summary>Draws from a gacha.</summary>
[Message]
public sealed class UserGachaRequest
{
    [Field(1)] public uint gachaId { get; set; }
    /// <summary>
    /// The number is 4 although only 1 comes before it; closing the gap would change the encoded
    /// message.
    /// </summary>
    [Field(4)] public uint paymentMethodId { get; set; }
}

[Message]
public sealed class SuiteUserGachaResponse : IUpdatesResources
{
    [Field(2)] public UserGachaResponseList? gachaResults { get; set; }
    /// <summary>
    /// Stands under 4 here but under 1 in the shops' Suite answers, so shared code has to go
    /// through IUpdatesResources, not the number.
    /// </summary>
    [Field(4)] public SuiteUserGetResponse? updateResources { get; set; }
}

/// <summary>The drawn cards in the order in which they are shown.</summary>
[Message] public sealed class UserGachaResponseList : ArrayMessage<UserGachaResponse>;

[Message]
public sealed class UserGachaResponse
{
    [Field(1)] public uint situationId { get; set; }
    /// <summary>
    /// Stays false when the field is absent, so a card counts as new only if the message says so.
    /// </summary>
    [Field(2)] public bool isFirstGet { get; set; }
}

[Message]
public sealed class UserShoplistRequest
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint shopId { get; set; }
}

/// <summary>The offers of a shop for area items.</summary>
[Message]
public sealed class UserShoplistResponse
{
    [Field(1)] public List<UserShoplist>? entries { get; set; }
    [Field(2)] public UserGamedata? userGamedata { get; set; }
    [Field(3)] public NewlyOpenedContent[]? newlyOpenedContents { get; set; }
}

[Message]
public sealed class UserShoplist
{
    /// <summary>
    /// Since whatever is neither of the first two counts as sold out, a null or unknown status
    /// closes the offer instead of failing.
    /// </summary>
    public const string STATUS_PURCHASE = "purchase", STATUS_UPGRADE = "upgrade", STATUS_SOLD_OUT = "sold_out";

    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint shopId { get; set; }
    [Field(3)] public uint areaItemId { get; set; }
    [Field(4)] public uint areaItemCategory { get; set; }
    [Field(5)] public uint areaItemLevel { get; set; }
    /// <summary>"purchase", "upgrade", or else sold out.</summary>
    [Field(6)] public string? status { get; set; }
    [Field(7)] public string? shopCategory { get; set; }
    [Field(8)] public uint seq { get; set; }
    [Field(9)] public uint amount { get; set; }
    /// <summary>The offer, which has its price in the master data.</summary>
    [Field(10)] public uint shopListId { get; set; }
}

/// <summary>
/// Wraps the offers in a message of their own, so that SuiteUserShoplistResponse can hold them in
/// one field.
/// </summary>
[Message] public sealed class UserShoplistList : ListMessage<UserShoplist>;

[Message]
public sealed class SuiteUserShoplistResponse : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public UserShoplistList? userShopList { get; set; }
    /// <summary>
    /// A bare array, unlike the NewlyOpenedContentList of the story answers, which adds a level of
    /// nesting; the two are encoded differently.
    /// </summary>
    [Field(3)] public NewlyOpenedContent[]? newlyOpenedContents { get; set; }
}

/// <summary>A song on offer; "purchase", or else sold out.</summary>
[Message]
public sealed class UserMusicShop
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint musicShopId { get; set; }
    [Field(3)] public uint shopId { get; set; }
    [Field(4)] public string? shopCategory { get; set; }
    [Field(5)] public uint musicId { get; set; }
    /// <summary>
    /// Shares its words with the constants of UserShoplist, but "upgrade" has no meaning of its own
    /// here.
    /// </summary>
    [Field(6)] public string? status { get; set; }
    [Field(7)] public uint seq { get; set; }
}

[Message] public sealed class UserMusicShopList : ListMessage<UserMusicShop>;

/// <summary>The offers of the music shop.</summary>
[Message] public sealed class UserMusicShopResponse : ListMessage<UserMusicShop>;

[Message]
public sealed class SuiteUserMusicShopResponse : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public UserMusicShopList? userMusicShopList { get; set; }
}
