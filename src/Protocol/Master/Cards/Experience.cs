namespace Lanelight.Protocol;

/// <summary>The experience from the card level before to this one.</summary>
[Message]
public sealed class MasterSituationExpTable
{
    [Field(1)] public uint level { get; set; }
    [Field(2)] public uint exp { get; set; }
}

[Message] public sealed class MasterSituationExpTableList : ArrayMessage<MasterSituationExpTable>;
[Message] public sealed class MasterSituationExpTableMap : MapMessage<uint, MasterSituationExpTable>;

/// <summary>The skill experience from the skill level before to this one, for cards of one rarity.</summary>
[Message]
public sealed class MasterSituationSkillExpTable
{
    [Field(1)] public uint skillLevel { get; set; }
    [Field(2)] public uint skillExp { get; set; }
    [Field(3)] public uint rarity { get; set; }
}

[Message] public sealed class MasterSituationSkillExpTableList : ArrayMessage<MasterSituationSkillExpTable>;

/// <summary>The experience from the player rank before to this one, and the live boosts given on reaching it.</summary>
[Message]
public sealed class MasterPlayerExpTable
{
    [Field(1)] public uint rank { get; set; }
    [Field(2)] public uint exp { get; set; }
    [Field(3)] public uint recoverValue { get; set; }
}

[Message] public sealed class MasterPlayerExpTableList : ArrayMessage<MasterPlayerExpTable>;
[Message] public sealed class MasterPlayerExpTableMap : MapMessage<uint, MasterPlayerExpTable>;
