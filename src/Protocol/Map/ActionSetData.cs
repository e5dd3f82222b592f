namespace Lanelight.Protocol;

/// <summary>On the screen, down is to the lower left and right to the lower right; up and left show a figure's back.</summary>
public enum CharacterDirection { None, Up, Down, Left, Right }

/// <summary>What one group of characters does in an area, as Studio compiles it. All times are ticks of the map clock.</summary>
[Message]
public sealed class ActionSetData
{
    [Field(1)] public uint areaId { get; set; }
    [Field(2)] public uint actionSetId { get; set; }
    /// <summary>Hour × 100 + minute, like <see cref="timeTo"/>: the map time that the first round takes. Nothing plays by them.</summary>
    [Field(3)] public int timeFrom { get; set; }
    [Field(4)] public int timeTo { get; set; }
    [Field(5)] public List<ActionSetDetail> details { get; set; } = [];

    /// <summary>Whether it has parts, and each can be played.</summary>
    public bool IsPlayable => details.Count > 0 && details.TrueForAll(detail => detail.IsPlayable);

    public static string AssetName(uint actionSetId) => $"ActionSet{actionSetId}";
}

/// <summary>One character's part in an action set.</summary>
[Message]
public sealed class ActionSetDetail
{
    /// <summary>What a tap on the character opens.</summary>
    public enum ReactionType { None, Scenario, Shop }

    public enum PlayType { Once, Loop }

    [Field(1)] public uint characterId { get; set; }
    /// <summary>Empty for the character's usual model.</summary>
    [Field(2)] public string characterResouceId { get; set; } = "";
    [Field(3)] public ReactionType reactionType { get; set; }
    /// <summary>The id of the scenario or of the shop.</summary>
    [Field(4)] public string reactionTypeBelongId { get; set; } = "";
    [Field(5)] public PlayType playType { get; set; }
    [Field(6)] public float totalTick { get; set; }
    [Field(7)] public List<ActionSetPath> actionPaths { get; set; } = [];
    [Field(8)] public List<ActionSetBalloon> balloons { get; set; } = [];
    [Field(9)] public List<ActionSetEmote> emotes { get; set; } = [];
    [Field(10)] public List<ActionSetAreaItem> syncAreaItems { get; set; } = [];

    /// <summary>Whether it has steps, they name only what it holds, and a loop of them takes time.</summary>
    public bool IsPlayable => actionPaths.Count > 0
        && (playType == PlayType.Once || actionPaths.Exists(path => path.durationTick > 0))
        && actionPaths.TrueForAll(path => path.balloonIndex < balloons.Count && path.emoteIndex < emotes.Count);
}

/// <summary>One step of a part. A negative index means none.</summary>
[Message]
public sealed class ActionSetPath
{
    public enum ActionType { Enter, Move, Stay, Exit, HideStay }

    [Field(1)] public ActionType type { get; set; }
    [Field(2)] public int column { get; set; }
    [Field(3)] public int row { get; set; }
    [Field(4)] public int waitActionSetId { get; set; }
    [Field(5)] public int waitCharacterId { get; set; }
    /// <summary>The step waits until that character's part in that action set has come to this step.</summary>
    [Field(6, Always = true)] public int waitPathIndex { get; set; } = -1;
    [Field(7)] public float oneCellMoveTick { get; set; }
    [Field(8)] public float durationTick { get; set; }
    /// <summary>Where the character looks; None keeps the facing.</summary>
    [Field(9)] public CharacterDirection direction { get; set; }
    /// <summary>Empty for standing or walking, as the facing asks.</summary>
    [Field(10)] public string motionName { get; set; } = "";
    /// <summary>The step's start within its part.</summary>
    [Field(11)] public float tickToPlayProgress { get; set; }
    /// <summary>The line of the script that the step comes from.</summary>
    [Field(12)] public int actionDataIndex { get; set; }
    [Field(13, Always = true)] public int balloonIndex { get; set; } = -1;
    [Field(14, Always = true)] public int emoteIndex { get; set; } = -1;
    [Field(15, Always = true)] public int areaItemIndex { get; set; } = -1;

    /// <summary>Where the character stands; a move goes from here to the next step's cell.</summary>
    public IntVector2 cellPosition => new(column, row);
}

[Message]
public sealed class ActionSetBalloon
{
    public enum BalloonEmoteType { None, Talk, Joy, Shy, DarkAura, Question, Sweat, Depressed }

    [Field(1)] public string message { get; set; } = "";
    [Field(2)] public BalloonEmoteType emoteType { get; set; }
    [Field(3)] public string voiceId { get; set; } = "";
    /// <summary>From the start of the step.</summary>
    [Field(4)] public float delayTick { get; set; }
    [Field(5)] public float showTick { get; set; }

    /// <summary>Whether both say the same at the same time, whatever mark they show.</summary>
    public bool IsSame(ActionSetBalloon other) => IsSame(other.message, other.voiceId, other.delayTick, other.showTick);

    public bool IsSame(string message, string voiceId, float delayTick, float showTick) =>
        (this.message, this.voiceId, this.delayTick, this.showTick) == (message, voiceId, delayTick, showTick);
}

[Message]
public sealed class ActionSetEmote
{
    public enum EmoteType { None, Talk, Joy, Shy, DarkAura, Heart, Balloon, Star, Onpu, Loud, Guiter, Drum, Question, Sweat, Depressed }

    /// <summary>Shown for <see cref="showTick"/>, or until another takes its place.</summary>
    public enum PlayType { Tick, Infinity }

    [Field(1)] public EmoteType emoteType { get; set; }
    [Field(2)] public PlayType playType { get; set; }
    /// <summary>From the start of the step.</summary>
    [Field(3)] public float delayTick { get; set; }
    [Field(4)] public float showTick { get; set; }

    /// <summary>Whether both show the same at the same time, however they are played.</summary>
    public bool IsSame(ActionSetEmote other) => IsSame(other.emoteType, other.delayTick, other.showTick);

    public bool IsSame(EmoteType emoteType, float delayTick, float showTick) =>
        (this.emoteType, this.delayTick, this.showTick) == (emoteType, delayTick, showTick);
}

/// <summary>An animation that the placed area item of a category plays along with a step.</summary>
[Message]
public sealed class ActionSetAreaItem
{
    [Field(1)] public int categoryId { get; set; }
    [Field(2)] public string animatonName { get; set; } = "";
    [Field(3)] public bool isLoop { get; set; }

    public bool IsSame(ActionSetAreaItem other) => IsSame(other.categoryId, other.animatonName, other.isLoop);

    public bool IsSame(int categoryId, string animatonName, bool isLoop) =>
        (this.categoryId, this.animatonName, this.isLoop) == (categoryId, animatonName, isLoop);
}
