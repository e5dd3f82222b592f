/*
 * Holds a player's area items and opened areas as plain records, each with an array wrapper and a
 * map wrapper keyed by uint.
 */
namespace Lanelight.Protocol;

/// <summary>An area item that a player owns.</summary>
[Message]
public sealed class UserAreaItem
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint areaItemId { get; set; }
    [Field(3)] public uint areaItemCategory { get; set; }
    [Field(4)] public uint level { get; set; }
}

[Message] public sealed class UserAreaItemList : ArrayMessage<UserAreaItem>;
[Message] public sealed class UserAreaItemMap : MapMessage<uint, UserAreaItem>;

/// <summary>An area that a player opened.</summary>
[Message]
public sealed class UserAreaStatus
{
    [Field(1)] public ulong userId { get; set; }
    /// <summary>
    /// No field says whether the area is open: the record's presence does, so a locked area simply
    /// has none.
    /// </summary>
    [Field(2)] public uint areaId { get; set; }
}

[Message] public sealed class UserAreaStatusList : ArrayMessage<UserAreaStatus>;
[Message] public sealed class UserAreaStatusMap : MapMessage<uint, UserAreaStatus>;
