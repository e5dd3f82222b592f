namespace Lanelight.Protocol;

/// <summary>An area of the town that the bands walk about in.</summary>
[Message]
public sealed class MasterArea
{
    [Field(1)] public uint areaId { get; set; }
    [Field(2)] public string? areaType { get; set; }
    [Field(3)] public string? areaName { get; set; }
    [Field(4)] public string? description { get; set; }

    /// <summary>The place in the main story of the chapter whose reading opens it; 0 for an area that is open from the start.</summary>
    public uint OpeningChapter() => areaType?.Split("main_story_") is ["", var seq] && uint.TryParse(seq, out var chapter) ? chapter : 0;
}

[Message] public sealed class MasterAreaList : ListMessage<MasterArea>;
[Message] public sealed class MasterAreaMap : MapMessage<uint, MasterArea>;

/// <summary>A place in an area where one item can stand.</summary>
[Message]
public sealed class MasterAreaItemSpawn
{
    /// <summary>The place's code, by which items name it.</summary>
    [Field(1)] public string? spawnPoint { get; set; }
    [Field(2)] public string? spawnName { get; set; }
    [Field(3)] public uint seq { get; set; }
    [Field(4)] public uint areaId { get; set; }
}

[Message] public sealed class MasterAreaItemSpawnList : ListMessage<MasterAreaItemSpawn>;
[Message] public sealed class MasterAreaItemSpawnMap : MapMessage<string, MasterAreaItemSpawn>;

/// <summary>One level of an item that stands in an area and strengthens cards.</summary>
[Message]
public sealed class MasterAreaItem
{
    public const string VALUE_TYPE_REAL_VALUE = "real_value";
    public const string VALUE_TYPE_RATE = "rate";

    [Field(1)] public uint areaItemId { get; set; }
    /// <summary>All levels of one item share it.</summary>
    [Field(2)] public uint categoryId { get; set; }
    [Field(3)] public uint level { get; set; }
    [Field(4)] public string? areaItemName { get; set; }
    [Field(5)] public uint areaId { get; set; }
    [Field(6)] public string? spawnPoint { get; set; }
    [Field(7)] public uint life { get; set; }
    /// <summary>Added to a card's parameters, or a percentage, as the value type says.</summary>
    [Field(8)] public float performance { get; set; }
    [Field(9)] public float technique { get; set; }
    [Field(10)] public float visual { get; set; }
    [Field(11)] public string? valueType { get; set; }
    /// <summary>Reaches the cards of these attributes whose characters play in the target bands.</summary>
    [Field(12)] public string[]? targetAttributes { get; set; }
    [Field(13)] public uint resourceId { get; set; }
    [Field(14)] public string? description { get; set; }
    /// <summary>Who talks about it once it stands there.</summary>
    [Field(15)] public uint[]? characterIds { get; set; }
    [Field(16)] public uint[]? targetBandIds { get; set; }
    [Field(17)] public string? flavorText { get; set; }
}

[Message] public sealed class MasterAreaItemList : ListMessage<MasterAreaItem>;
[Message] public sealed class MasterAreaItemMap : MapMessage<uint, MasterAreaItem>;

/// <summary>A small scene on the map: one character busy with something, or a conversation.</summary>
[Message]
public sealed class MasterActionSet
{
    public const string TYPE_NORMAL = "normal";
    public const string TYPE_AREAITEM = "area_item";

    [Field(1)] public uint actionSetId { get; set; }
    [Field(2)] public uint areaId { get; set; }
    [Field(3)] public uint[]? characterIds { get; set; }
    [Field(4)] public string? actionSetType { get; set; }
    /// <summary>The item that the scene belongs to, when it is of that type.</summary>
    [Field(5)] public uint areaItemId { get; set; }
}

[Message] public sealed class MasterActionSetList : ListMessage<MasterActionSet>;
[Message] public sealed class MasterActionSetMap : MapMessage<uint, MasterActionSet>;
