using static Lanelight.Protocol.ScenarioCharacterLayout;

namespace Lanelight.Protocol;

/// <summary>A character who is on stage when a scene opens; an empty name changes nothing.</summary>
[Message]
public sealed class ScenarioCharacterLayout()
{
    /// <summary>Stage positions. "Over" is beyond the screen's edge; None is the centre where a position is needed.</summary>
    public enum Side { None, Left, LeftOver, LeftInside, Center, Right, RightOver, RightInside }

    public ScenarioCharacterLayout(Side side, int characterId) : this() => (this.side, this.characterId) = (side, characterId);

    public ScenarioCharacterLayout(Side side, int characterId, string costumeType, string motionName, string expressionName)
        : this(side, characterId) => (this.costumeType, this.motionName, this.expressionName) = (costumeType, motionName, expressionName);

    [Field(1)] public Side side { get; set; }
    [Field(2)] public int characterId { get; set; }
    [Field(3)] public string costumeType { get; set; } = "";
    [Field(4)] public string motionName { get; set; } = "";
    [Field(5)] public string expressionName { get; set; } = "";
}

/// <summary>Places, moves, shows or hides one character; an empty name changes nothing.</summary>
[Message]
public sealed class ScenarioSnippetCharacterLayout()
{
    /// <summary>Stand at sideFrom; move to sideTo; appear at sideFrom and move to sideTo; move to sideTo and fade out.</summary>
    public enum ActionType { None, Move, Apper, Hide }

    public enum MoveSpeedType { Normal, Fast, Slow }

    public ScenarioSnippetCharacterLayout(int characterId, ActionType type, Side sideFrom, Side sideTo, MoveSpeedType moveSpeedType)
        : this() =>
        (this.characterId, this.type, this.sideFrom, this.sideTo, this.moveSpeedType) =
        (characterId, type, sideFrom, sideTo, moveSpeedType);

    [Field(1)] public ActionType type { get; set; }
    [Field(2)] public Side sideFrom { get; set; }
    [Field(3)] public Side sideTo { get; set; }
    [Field(4)] public int characterId { get; set; }
    /// <summary>The resource key of the costume to wear from this step on.</summary>
    [Field(5)] public string costumeType { get; set; } = "";
    [Field(6)] public string motionName { get; set; } = "";
    [Field(7)] public string expressionName { get; set; } = "";
    [Field(8)] public MoveSpeedType moveSpeedType { get; set; }

    /// <summary>The move's duration in seconds.</summary>
    public float MoveSpeed => moveSpeedType switch { MoveSpeedType.Fast => 0.125f, MoveSpeedType.Slow => 0.5f, _ => 0.25f };
}

/// <summary>A model that a scene loads. The costume type is its resource key: the bundle's name below "deform/chara/".</summary>
[Message]
public sealed class ScenarioCharacterResourceSet()
{
    public ScenarioCharacterResourceSet(int characterId, string costumeType) : this() =>
        (this.characterId, this.costumeType) = (characterId, costumeType);

    [Field(1)] public int characterId { get; set; }
    [Field(2)] public string costumeType { get; set; } = "";

    public static string GetResourceKey(int characterId, string costumeType) => costumeType;

    public string GetResourceKey() => GetResourceKey(characterId, costumeType);

    /// <summary>The key to use when the costume type is empty.</summary>
    public string GetExceptionCostumeKey() => $"{characterId:D3}_casual";
}
