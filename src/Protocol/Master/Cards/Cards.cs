namespace Lanelight.Protocol;

/// <summary>A member card.</summary>
[Message]
public sealed class MasterCharacterSituation
{
    [Field(1)] public uint situationId { get; set; }
    [Field(2)] public uint characterId { get; set; }
    [Field(3)] public uint rarity { get; set; }
    [Field(4)] public string? gachaText { get; set; }
    /// <summary>"happy", "cool", "powerful" or "pure".</summary>
    [Field(5)] public string? attribute { get; set; }
    [Field(6)] public uint leaderSkillId { get; set; }
    [Field(7)] public uint situationSkillId { get; set; }
    /// <summary>By level, from 1 to the highest that the card can reach.</summary>
    [Field(8)] public OrderedDictionary<uint, MasterSituationParameter>? parameterMap { get; set; }
    /// <summary>The card's title, shown before the character's name.</summary>
    [Field(10)] public string? prefix { get; set; }
    /// <summary>Until the special training is done.</summary>
    [Field(11)] public uint levelLimit { get; set; }
    [Field(12)] public string? resourceSetName { get; set; }
    [Field(13)] public string? sdResourceName { get; set; }
    [Field(14)] public MasterEpisodeList? episodes { get; set; }
    [Field(15)] public MasterTraining? training { get; set; }
    [Field(16)] public uint costumeId { get; set; }
}

[Message] public sealed class MasterCharacterSituationList : ArrayMessage<MasterCharacterSituation>;
[Message] public sealed class MasterCharacterSituationMap : MapMessage<uint, MasterCharacterSituation>;

/// <summary>What a card is worth at one level.</summary>
[Message]
public sealed class MasterSituationParameter
{
    [Field(1)] public uint situationId { get; set; }
    [Field(2)] public uint level { get; set; }
    [Field(3)] public uint performance { get; set; }
    [Field(4)] public uint technique { get; set; }
    [Field(5)] public uint visual { get; set; }
}

/// <summary>What surplus cards of one rarity are worth.</summary>
[Message]
public sealed class MasterCharacterRarity
{
    [Field(1)] public uint rarity { get; set; }
    [Field(2, Always = true)] public uint seal { get; set; }
    /// <summary>Skill experience that such a card gives to another one.</summary>
    [Field(3, Always = true)] public uint defaultSkillExp { get; set; }
    /// <summary>Skill experience that such a card gives to another copy of itself.</summary>
    [Field(4, Always = true)] public uint sameSituationSkillExp { get; set; }
}

[Message] public sealed class MasterCharacterRarityList : ArrayMessage<MasterCharacterRarity>;
[Message] public sealed class MasterCharacterRarityMap : MapMessage<uint, MasterCharacterRarity>;

/// <summary>The special training of a card: what it costs, and what it adds.</summary>
[Message]
public sealed class MasterTraining
{
    [Field(1)] public uint situationId { get; set; }
    [Field(2)] public uint trainingCostumeId { get; set; }
    [Field(3)] public uint trainingLevelLimit { get; set; }
    [Field(4)] public uint trainingPerformance { get; set; }
    [Field(5)] public uint trainingTechnique { get; set; }
    [Field(6)] public uint trainingVisual { get; set; }
    [Field(7)] public PlayerResourceList? costs { get; set; }
}

[Message] public sealed class MasterTrainingList : ArrayMessage<MasterTraining>;

/// <summary>A short story of a card. The first reading strengthens the card.</summary>
[Message]
public sealed class MasterEpisode
{
    [Field(1)] public uint episodeId { get; set; }
    /// <summary>"standard" or "memorial".</summary>
    [Field(2)] public string? episodeType { get; set; }
    [Field(3)] public uint situationId { get; set; }
    [Field(4)] public string? scenarioId { get; set; }
    [Field(5)] public uint appendPerformance { get; set; }
    [Field(6)] public uint appendTechnique { get; set; }
    [Field(7)] public uint appendVisual { get; set; }
    [Field(8)] public uint releaseLevel { get; set; }
    [Field(9)] public PlayerResourceList? costs { get; set; }
    [Field(10)] public PlayerResourceList? rewards { get; set; }
    [Field(11)] public string? title { get; set; }
}

[Message] public sealed class MasterEpisodeList : ArrayMessage<MasterEpisode>;
[Message] public sealed class MasterEpisodeMap : MapMessage<uint, MasterEpisode>;
