namespace Lanelight.Protocol;

/// <summary>What lives pay. Studio builds these tables for the server alone.</summary>
[Message]
public sealed class LivePayTables
{
    [Field(1)] public LivePay[]? rewards { get; set; }
    [Field(2)] public LiveDrop[]? drops { get; set; }
    [Field(3)] public UserAfterLiveTalk[]? talks { get; set; }
}

/// <summary>What a live of one difficulty and clear rank pays without boosts.</summary>
[Message]
public sealed class LivePay
{
    [Field(1)] public string? difficulty { get; set; }
    /// <summary>"s" to "d".</summary>
    [Field(2)] public string? clearRank { get; set; }
    [Field(3)] public uint playerExp { get; set; }
    /// <summary>For each card of the deck.</summary>
    [Field(4)] public uint cardExp { get; set; }
    /// <summary>For a band, for each of its members in the deck.</summary>
    [Field(5)] public uint bandExp { get; set; }
    [Field(6)] public uint coins { get; set; }
    [Field(7)] public uint eventPoints { get; set; }
    /// <summary>How many drops are drawn.</summary>
    [Field(8)] public uint boxes { get; set; }
}

/// <summary>Something that a live may drop, with its weight in the draw at each difficulty.</summary>
[Message]
public sealed class LiveDrop
{
    [Field(1)] public string? resourceType { get; set; }
    [Field(2)] public uint resourceId { get; set; }
    [Field(3)] public uint quantity { get; set; }
    /// <summary>When set, the weight counts once for each card of this attribute in the deck.</summary>
    [Field(4)] public string? attribute { get; set; }
    /// <summary>When set, the weight counts once for each member of this band in the deck.</summary>
    [Field(5)] public uint bandId { get; set; }
    [Field(6)] public uint easy { get; set; }
    [Field(7)] public uint normal { get; set; }
    [Field(8)] public uint hard { get; set; }
    [Field(9)] public uint expert { get; set; }
}
