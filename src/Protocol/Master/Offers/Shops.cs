namespace Lanelight.Protocol;

/// <summary>A shop on the area map.</summary>
[Message]
public sealed class MasterShop
{
    public const string SHOP_TYPE_AREAITEM = "area_item";
    public const string SHOP_TYPE_MUSIC = "music";

    [Field(1)] public uint shopId { get; set; }
    [Field(2)] public uint areaId { get; set; }
    [Field(3)] public string? shopName { get; set; }
    [Field(4)] public string? description { get; set; }
    [Field(5)] public string? shopType { get; set; }
}

[Message] public sealed class MasterShopList : ArrayMessage<MasterShop>;
[Message] public sealed class MasterShopMap : MapMessage<uint, MasterShop>;

/// <summary>An area item for sale.</summary>
[Message]
public sealed class MasterShoplist
{
    [Field(1)] public uint shopListId { get; set; }
    [Field(2)] public uint shopId { get; set; }
    [Field(3)] public string? shopCategory { get; set; }
    [Field(4)] public uint seq { get; set; }
    [Field(5)] public uint areaItemId { get; set; }
    /// <summary>Coins.</summary>
    [Field(6)] public uint amount { get; set; }
    /// <summary>What it takes besides the coins.</summary>
    [Field(7)] public PlayerResourceList? costs { get; set; }
    [Field(8)] public uint releaseMainStory { get; set; }
    [Field(9)] public uint releaseBandStory { get; set; }
}

[Message] public sealed class MasterShoplistList : ArrayMessage<MasterShoplist>;

[Message]
public sealed class MasterShoplistMap : MapMessage<uint, MasterShoplist>
{
    /// <summary>The first offer of an item in a shop.</summary>
    public MasterShoplist? Get(uint shopId, uint areaItemId) =>
        entries?.Values.FirstOrDefault(offer => offer?.shopId == shopId && offer.areaItemId == areaItemId);
}

/// <summary>A song for sale.</summary>
[Message]
public sealed class MasterMusicShop
{
    [Field(1)] public uint musicShopId { get; set; }
    [Field(2)] public uint shopId { get; set; }
    [Field(3)] public string? shopCategory { get; set; }
    [Field(4)] public uint seq { get; set; }
    [Field(5)] public uint musicId { get; set; }
    /// <summary>Coins.</summary>
    [Field(6)] public uint amount { get; set; }
    /// <summary>What it takes besides the coins.</summary>
    [Field(7)] public PlayerResourceList? costs { get; set; }
}

[Message] public sealed class MasterMusicShopList : ArrayMessage<MasterMusicShop>;

[Message]
public sealed class MasterMusicShopMap : MapMessage<uint, MasterMusicShop>
{
    /// <summary>The first offer of a song in a shop.</summary>
    public MasterMusicShop? Get(uint shopId, uint musicId) =>
        entries?.Values.FirstOrDefault(offer => offer?.shopId == shopId && offer.musicId == musicId);
}

/// <summary>Something that players get for seals.</summary>
[Message]
public sealed class MasterExchanges
{
    [Field(1)] public uint exchangesId { get; set; }
    [Field(2)] public string? exchangesCategory { get; set; }
    [Field(3, Always = true)] public uint seq { get; set; }
    [Field(4)] public string? resourceType { get; set; }
    [Field(5, Always = true)] public uint resourceId { get; set; }
    [Field(6, Always = true)] public uint quantity { get; set; }
    /// <summary>Seals.</summary>
    [Field(7, Always = true)] public uint amount { get; set; }
    [Field(8, Always = true)] public uint exchangeLimit { get; set; }
    /// <summary>"none", "weekly" or "monthly": when the limit starts anew.</summary>
    [Field(9)] public string? reset { get; set; }
    /// <summary>"new" marks it.</summary>
    [Field(10)] public string? badge { get; set; }
    /// <summary>Milliseconds since 1970; shown from the beginning, or for ever, without them.</summary>
    [Field(11)] public ulong? publishedAt { get; set; }
    [Field(12)] public ulong? closedAt { get; set; }
    [Field(13)] public string? caption { get; set; }
}

[Message] public sealed class MasterExchangesList : ArrayMessage<MasterExchanges>;
[Message] public sealed class MasterExchangesMap : MapMessage<uint, MasterExchanges>;
