namespace Lanelight.Protocol;

/// <summary>
/// A story scene as Studio compiles it from a play: the asset "Scenario" and its id. Texts and collections of a scene are
/// empty where there is nothing, never null.
/// </summary>
[Message]
public sealed class ScenarioSceneData
{
    [Field(1)] public string scenarioSceneId { get; set; } = "";
    [Field(2)] public StoryType storyType { get; set; }
    /// <summary>Every model that the scene uses, in the order of loading: those of the first layout come first.</summary>
    [Field(3)] public ScenarioCharacterResourceSet[] appearCharacters { get; set; } = [];
    [Field(4)] public ScenarioCharacterLayout[] firstLayout { get; set; } = [];
    /// <summary>A cue; empty leaves the music as it is.</summary>
    [Field(5)] public string firstBgm { get; set; } = "";
    [Field(6)] public string firstBackground { get; set; } = "";
    /// <summary>Empty: the bundle follows from the picture's name.</summary>
    [Field(7)] public string firstBackgroundBundleName { get; set; } = "";
    [Field(8)] public List<ScenarioSnippet> snippets { get; set; } = [];
    [Field(9)] public List<ScenarioSnippetTalk> talkData { get; set; } = [];
    [Field(10)] public List<ScenarioSnippetSelectable> selectableData { get; set; } = [];
    /// <summary>Payloads of layout steps and of motion steps.</summary>
    [Field(11)] public List<ScenarioSnippetCharacterLayout> layoutData { get; set; } = [];
    [Field(12)] public List<ScenarioSnippetSpecialEffect> specialEffectData { get; set; } = [];
    [Field(13)] public List<ScenarioSnippetSound> soundData { get; set; } = [];
    /// <summary>Further bundles to download before the scene plays.</summary>
    [Field(14)] public List<string> needBundleNames { get; set; } = [];

    /// <summary>The scenario id of a talk on the map.</summary>
    public static string IdOfActionSet(uint actionSetId) => $"actionset{actionSetId}";
}

public enum StoryType { Greetings, MoreTalk, GoOut, Special }

/// <summary>One step of a scene.</summary>
[Message]
public sealed class ScenarioSnippet
{
    public enum ActionType { None, Talk, CharacerLayout, InputName, CharacterMotion, Selectable, SpecialEffect, Sound }

    /// <summary>A step starts together with the one before it, or when no step is running any more.</summary>
    public enum ProgressType { Now, WaitFinished }

    [Field(1)] public ActionType actionType { get; set; }
    [Field(2)] public ProgressType progressType { get; set; }
    /// <summary>Index of the payload in the scene's list for this kind of step.</summary>
    [Field(3)] public int referenceIndex { get; set; }
    /// <summary>Seconds between the step's start and its action.</summary>
    [Field(4)] public float delay { get; set; }
}

/// <summary>A choice point. Its step never finishes: the scene goes on only by changing to another.</summary>
[Message]
public sealed class ScenarioSnippetSelectable
{
    public enum Type { Talk, QuestList }

    [Field(1)] public Type type { get; set; }
    [Field(2)] public string[] itemTitle { get; set; } = [];
}

[Message]
public sealed class ScenarioSnippetSpecialEffect
{
    /// <summary>"In" fades from the colour to the picture, "Out" from the picture to the colour.</summary>
    public enum EffectType
    {
        None, BlackIn, BlackOut, WhiteIn, WhiteOut, ShakeScreen, ShakeWindow, ChangeBackground, Telop, FlashbackIn, FlashbackOut,
        ChangeBackgroundStill,
    }

    [Field(1)] public EffectType effectType { get; set; }
    /// <summary>The background's bundle, or the caption's text.</summary>
    [Field(2)] public string stringVal { get; set; } = "";
    /// <summary>The background's picture.</summary>
    [Field(3)] public string stringValSub { get; set; } = "";
    /// <summary>Seconds of a fade or shake.</summary>
    [Field(4)] public float duration { get; set; }
}

/// <summary>Starts music, an effect, or both.</summary>
[Message]
public sealed class ScenarioSnippetSound
{
    public enum PlayMode { CrossFade, Stack }

    [Field(1)] public PlayMode playMode { get; set; }
    [Field(2)] public string bgm { get; set; } = "";
    [Field(3)] public string se { get; set; } = "";
    [Field(4)] public float volume { get; set; }
}
