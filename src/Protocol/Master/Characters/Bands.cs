/*
 * Holds bands and the steps of experience by which their rank grows, as plain data without logic;
 * the wrappers carry entries in sequence or under a uint key.
 */
namespace Lanelight.Protocol;

/// <summary>A band and its five members.</summary>
[Message]
public sealed class MasterBand
{
    public const string BANDTYPE_NORMAL = "normal";
    public const string BANDTYPE_IRREGULAR = "irregular";

    [Field(1)] public uint bandId { get; set; }
    [Field(2)] public string? bandName { get; set; }
    [Field(3)] public uint resourceId { get; set; }
    [Field(4)] public string? color { get; set; }
    /// <summary>
    /// Completes the five together with member1 to member4, so a walk over those four alone misses
    /// one.
    /// </summary>
    [Field(5)] public uint leader { get; set; }
    [Field(6)] public uint member1 { get; set; }
    [Field(7)] public uint member2 { get; set; }
    [Field(8)] public uint member3 { get; set; }
    [Field(9)] public uint member4 { get; set; }
    [Field(10)] public uint seq { get; set; }
    /// <summary>Only normal bands have a rank.</summary>
    [Field(11)] public string? bandType { get; set; }
    [Field(12)] public string? introductions { get; set; }
}

[Message] public sealed class MasterBandList : ListMessage<MasterBand>;
[Message] public sealed class MasterBandMap : MapMessage<uint, MasterBand>;

/// <summary>The experience from the rank before to this one.</summary>
[Message]
public sealed class MasterBandExpTable
{
    [Field(1)] public uint level { get; set; }
    /// <summary>
    /// A step, not a running total: with 100 at level 2 and 150 at level 3, going from level 1 to 3
    /// takes 250.
    /// </summary>
    [Field(2)] public uint exp { get; set; }
}

[Message] public sealed class MasterBandExpTableList : ArrayMessage<MasterBandExpTable>;
[Message] public sealed class MasterBandExpTableMap : MapMessage<uint, MasterBandExpTable>;
