namespace Lanelight.Protocol;

/// <summary>One page of the talk window.</summary>
[Message]
public sealed class ScenarioSnippetTalk
{
    /// <summary>Stands in a body for the player's name.</summary>
    public const string UserName = "{{userName}}";

    public enum Tension { Normal }

    /// <summary>The speakers' mouths move with the letters, move with the voice, or stay shut.</summary>
    public enum LipSyncMode { Text, Voice, Close }

    /// <summary>What the motions' timing counts: visible letters, or seconds since the page started.</summary>
    public enum MotionChangeFactor { Text, PlayTime }

    /// <summary>At least one; the first is named in the window. Character 0 is the narrator or somebody without a model.</summary>
    [Field(1)] public ScenarioSnippetTalkCharacter[] talkCharacters { get; set; } = [];
    /// <summary>Empty: the first name of the first speaker.</summary>
    [Field(2)] public string windowDisplayName { get; set; } = "";
    /// <summary>Already broken into the window's lines, so that no word jumps while the letters appear.</summary>
    [Field(3)] public string body { get; set; } = "";
    [Field(4)] public Tension tention { get; set; }
    [Field(5)] public LipSyncMode lipSyncMode { get; set; }
    [Field(6)] public MotionChangeFactor motionChangeFactor { get; set; }
    /// <summary>In the order in which they fire.</summary>
    [Field(7)] public ScenarioSnippetTalkMotion[] motions { get; set; } = [];
    [Field(8)] public ScenarioSnippetTalkVoice[] voices { get; set; } = [];
    [Field(9)] public float speed { get; set; }
    [Field(10)] public int fontSize { get; set; }
    [Field(11)] public bool whenFinishCloseWindow { get; set; }
}

[Message]
public sealed class ScenarioSnippetTalkCharacter()
{
    public ScenarioSnippetTalkCharacter(int characterId) : this() => this.characterId = characterId;

    [Field(1)] public int characterId { get; set; }
}

/// <summary>A change of motion, expression or both during a page; an empty name changes nothing.</summary>
[Message]
public sealed class ScenarioSnippetTalkMotion()
{
    public ScenarioSnippetTalkMotion(int characterId, string motionName, string expressionName, float timingSyncValue) : this() =>
        (this.characterId, this.motionName, this.expressionName, this.timingSyncValue) =
        (characterId, motionName, expressionName, timingSyncValue);

    [Field(1)] public int characterId { get; set; }
    [Field(2)] public string motionName { get; set; } = "";
    [Field(3)] public string expressionName { get; set; } = "";
    /// <summary>0 fires when the page starts.</summary>
    [Field(4)] public float timingSyncValue { get; set; }
}

[Message]
public sealed class ScenarioSnippetTalkVoice()
{
    public ScenarioSnippetTalkVoice(int characterId, string voiceId, float volume) : this() =>
        (this.characterId, this.voiceId, this.volume) = (characterId, voiceId, volume);

    /// <summary>The character whose model speaks; 0 is a voice from off stage.</summary>
    [Field(1)] public int characterId { get; set; }
    [Field(2)] public string voiceId { get; set; } = "";
    [Field(3)] public float volume { get; set; }
}
