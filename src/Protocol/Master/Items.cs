namespace Lanelight.Protocol;

/// <summary>A material that players hold in numbers: won in lives, spent on training and episodes.</summary>
[Message]
public sealed class MasterItem
{
    [Field(1)] public uint itemId { get; set; }
    [Field(2)] public string? itemName { get; set; }
    /// <summary>Its picture is "material" and this number in three digits.</summary>
    [Field(3)] public uint resourceId { get; set; }
    [Field(4)] public string? description { get; set; }
}

[Message] public sealed class MasterItemList : ListMessage<MasterItem>;
[Message] public sealed class MasterItemMap : MapMessage<uint, MasterItem>;

/// <summary>A ticket that gives a card experience or skill experience.</summary>
[Message]
public sealed class MasterPracticeTicket
{
    [Field(1)] public uint practiceTicketId { get; set; }
    [Field(2)] public string? name { get; set; }
    [Field(3)] public string? description { get; set; }
    [Field(4)] public uint resourceId { get; set; }
    [Field(5)] public uint exp { get; set; }
    /// <summary>"practice" or "skill_practice".</summary>
    [Field(6)] public string? ticketType { get; set; }
}

[Message] public sealed class MasterPracticeTicketList : ArrayMessage<MasterPracticeTicket>;
[Message] public sealed class MasterPracticeTicketMap : MapMessage<uint, MasterPracticeTicket>;

/// <summary>A title that players earn and wear.</summary>
[Message]
public sealed class MasterDegree
{
    [Field(1)] public uint degreeId { get; set; }
    /// <summary>Differs for every title: lists are kept by it.</summary>
    [Field(2)] public uint seq { get; set; }
    [Field(3)] public string? imageName { get; set; }
    [Field(4)] public string? description { get; set; }
    [Field(5)] public string? degreeName { get; set; }
}

[Message] public sealed class MasterDegreeList : ArrayMessage<MasterDegree>;
[Message] public sealed class MasterDegreeMap : MapMessage<uint, MasterDegree>;
