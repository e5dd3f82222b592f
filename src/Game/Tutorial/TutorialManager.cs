using System.Numerics;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Protocol.TutorialState;

namespace Lanelight.Tutorial;

/// <summary>
/// Knows where a new player stands on the tutorial's road. Screens ask for state and checkpoint, do their guided step and
/// move it on. The server keeps only the state, so an interrupted tutorial resumes at that state's first checkpoint.
/// </summary>
public sealed partial class TutorialManager : SingletonComponent<TutorialManager>
{
    public const string RESULT_CHECKPOINT_NAME = "result";
    const string Entry = "entry";

    static readonly (TutorialState State, string[] CheckPoints)[] Road =
    [
        (start, [Entry, "inputName"]),
        (live, [Entry, "confirm", "play", RESULT_CHECKPOINT_NAME]),
        (read_story_1, [Entry, "storyTop", "story", "confirm", "play"]),
        (area_talk, [Entry, "worldMap", "enterCafe", "play"]),
        (read_story_2, [Entry, "storyTop", "story", "confirm", "play", "slide", "guid"]),
        (end, [Entry]),
    ];

    Dictionary<string, TutorialStateElement> elemetMap = Chain(Road);
    TutorialStateElement? currentElement;
    TutorialHighlight? highLight;

    public TutorialState CurrentTutorialState => currentElement?.state ?? none;

    public string? CurrentCheckPointName => currentElement?.checkPointName;

    /// <summary>False also before the first initialisation and after an unknown status.</summary>
    public bool IsComplete => CurrentTutorialState == end;

    /// <summary>
    /// Whether this is the current step. A screen asks before it calls <see cref="Next"/>, so that opening it a second time
    /// doesn't move the tutorial past a step that the player hasn't done.
    /// </summary>
    public bool IsAt(TutorialState state, string checkPointName) =>
        CurrentTutorialState == state && CurrentCheckPointName == checkPointName;

    /// <summary>Whether it is at this checkpoint of either state in which a chapter is read from the story menus.</summary>
    public bool IsAtStoryStep(string checkPointName) => IsAt(read_story_1, checkPointName) || IsAt(read_story_2, checkPointName);

    /// <summary>Whether this step is the current one or lies behind it.</summary>
    public bool HasReached(TutorialState state, string checkPointName) => CurrentTutorialState > state || CurrentTutorialState == state
        && Road.Single(stage => stage.State == state).CheckPoints.SkipWhile(name => name != checkPointName).Contains(CurrentCheckPointName);

    /// <summary>Begins at the first checkpoint of the state that the server has named.</summary>
    public void Initialize(string? tutorialStatus)
    {
        skipCoroutine?.Stop();
        currentElement = null;
        elemetMap = Chain(tutorialStatus == nameof(end) ? Road[^1..] : Road);
        JumpEntryCheckPoint(tutorialStatus);
    }

    /// <summary>Forgets the position and the arrow: no element is current afterwards.</summary>
    public void Initialize()
    {
        DestoryUIHighlightArrow();
        (currentElement, elemetMap) = (null, Chain(Road));
    }

    /// <summary>By its exact name; anything else is <see cref="none"/>.</summary>
    public static TutorialState ConvertStringToTutorialState(string? status) =>
        Enum.GetValues<TutorialState>().FirstOrDefault(state => state.ToString() == status);

    public void JumpEntryCheckPoint(string? status) => JumpEntryCheckPoint(ConvertStringToTutorialState(status));

    public void JumpEntryCheckPoint(TutorialState state) => MoveTo(TutorialStateElement.KeyOf(state, Entry), "Jump");

    /// <summary>Completes it for this run only: the server hears nothing.</summary>
    public void CompleteForce() => JumpEntryCheckPoint(end);

    /// <summary>One checkpoint on, also into the next state. Returns whether it moved.</summary>
    public bool Next()
    {
        if (currentElement is not { nextKey: { Length: > 0 } key } || !MoveTo(key, nameof(Next)))
            return false;
        if (IsComplete)
            GameServiceInterface.SendAchievementWithScenarioId(GameDefine.ACHIEVE_KEY_TUTORIAL);
        return true;
    }

    public bool Prev() => currentElement is { prevKey: { Length: > 0 } key } && MoveTo(key, nameof(Prev));

    /// <summary>On to the first checkpoint of the next state.</summary>
    public void GoNextState()
    {
        var state = CurrentTutorialState;
        while (Next())
            if (CurrentTutorialState != state)
                return;
    }

    /// <summary>Points the one arrow at a place in the world. With a mask size, all but a hole of that size is greyed out.</summary>
    /// <param name="parent">None: above the dialogs.</param>
    /// <param name="angle">Where the arrow stands, in degrees clockwise from above the place.</param>
    public TutorialHighlight ShowUIHighlightArrow(Vector3 position, SceneObject? parent, int maskWidth, int maskHeight,
        float angle, float distance)
    {
        parent ??= TutorialHighlight.DefaultParent;
        if (!highLight.Exists())
            highLight = TutorialHighlight.Create(parent);
        highLight.Init(parent);
        highLight.SetArrow(position, angle, distance);
        if (maskWidth + maskHeight >= 1)
            highLight.HighLight(maskWidth, maskHeight);
        return highLight;
    }

    public void DestoryUIHighlightArrow()
    {
        if (highLight.Exists())
            highLight.Close();
        highLight = null;
    }

    bool MoveTo(string key, string operation)
    {
        if (!elemetMap.TryGetValue(key, out var element))
        {
            Log.Error($"[TutorialManager {operation}] not found {key}");
            return false;
        }
        currentElement = element;
        return true;
    }

    static Dictionary<string, TutorialStateElement> Chain((TutorialState State, string[] CheckPoints)[] road)
    {
        var steps = road.SelectMany(stage => stage.CheckPoints.Select(name => new TutorialStateElement(stage.State, name))).ToList();
        return steps.Select((step, i) => step with { nextKey = steps.ElementAtOrDefault(i + 1)?.Key ?? "" })
            .ToDictionary(step => step.Key);
    }
}
