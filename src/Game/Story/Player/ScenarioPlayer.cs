using System.Collections;
using Lanelight.Protocol;
using static Lanelight.Protocol.ScenarioSnippet;

namespace Lanelight.Story;

/// <summary>
/// Plays one story scene: give it the actors and a scene, have it build the first layout, then play. Every step is a routine of its
/// own. It starts together with the step before it, or when no step is running any more.
/// </summary>
public sealed partial class ScenarioPlayer : Component
{
    const float EndPause = 0.25f, MusicFade = 0.25f;

    /// <summary>The steps that have started and not yet finished.</summary>
    readonly Dictionary<ScenarioSnippet, SnippetParam> executeSnippets = [];

    Dictionary<int, EventCharacter> eventCharacters = [];
    Dictionary<string, EventCharacter> eventCharacterAllResources = [];
    Action? onFinishedScenraio;
    Routine? playRoutine;
    bool showCoverStillBgloaded = true;

    public delegate void OnChangeScenarioSceneHandler(string nextScenarioSceneId);

    /// <summary>Runs as each step starts, before <see cref="CurrentSequenceId"/> moves on.</summary>
    public event Action<ScenarioSnippet>? onChangeCurrentSnippet;

    /// <summary>Whoever owns the player attaches the scene that a choice leads to.</summary>
    public OnChangeScenarioSceneHandler? onChangeScenarioScene { get; set; }

    /// <summary>Whether more actors may still join the tables. While it says so, a step waits for an actor that it lacks.</summary>
    public Func<bool> IsLoadingModels { get; set; } = static () => true;

    public bool IsPlayVoice { get; set; }

    /// <summary>The name dialog checks the name, but doesn't store it.</summary>
    public bool isDemoMode { get; set; }

    public ScenarioSceneData? CurrentSceneData { get; private set; }

    /// <summary>The place in the scene's list of the first step that hasn't started.</summary>
    public int CurrentSequenceId { get; private set; }

    /// <summary>The step that is waiting to start, or has just started.</summary>
    public ScenarioSnippet? CurrentSnippet { get; private set; }

    public int FirstViewCount => CurrentSceneData?.firstLayout.Length ?? 0;

    public bool IsPlaying => playRoutine is { HasEnded: false };

    public QuestStatusData[]? haveQuests { get; private set; }

    ScenarioSceneData scenarioScene => CurrentSceneData ?? throw new InvalidOperationException("The scenario player has no scene");

    /// <summary>The tables stay their owner's, who fills them. A change of costume replaces an entry of the first.</summary>
    public void SetReferenceEventCharacter(Dictionary<int, EventCharacter> refEventCharacters,
        Dictionary<string, EventCharacter> refEventCharacterAllResources) =>
        (eventCharacters, eventCharacterAllResources) = (refEventCharacters, refEventCharacterAllResources);

    public void AttachSceneData(ScenarioSceneData sceneData)
    {
        CurrentSceneData = sceneData;
        init();
    }

    /// <summary>Back to the first step, with nothing running, both modes off and an empty back-log. The stage stays as it is.</summary>
    public void init()
    {
        Stop();
        foreach (var step in executeSnippets.Values)
            step.Handler?.Stop();
        executeSnippets.Clear();
        page?.Abandon();
        (CurrentSequenceId, CurrentSnippet, page) = (0, null, null);
        postColorAdjuster.Active(false);
        scenarioMenu.Init(onClickAutoMode, onClickSkipMode, onClickHideUI, onClickLog, onClickAllSkip);
        scenarioMenu.HideAtOnce();
        talkWindow.Init();
        talkLogWindow.Init();
        telopPlayer.Hide();
        choices.Hide();
    }

    /// <param name="showCoverStillBgloaded">Whether scenes open under black, which lifts when their first background is there.</param>
    public void SetConfig(bool showCoverStillBgloaded)
    {
        this.showCoverStillBgloaded = showCoverStillBgloaded;
        CoverForOpening();
    }

    public void SetDebugMode(bool enableDebugMode) => talkWindow.IsLocalDebug = enableDebugMode;

    public void SetHaveQuests(QuestStatusData[]? haveQuests) => this.haveQuests = haveQuests;

    /// <summary>Plays from <see cref="CurrentSequenceId"/> on. The callback comes once, at the end or on a skip to it.</summary>
    public void Play(Action? onFinished)
    {
        onFinishedScenraio = onFinished;
        Stop();
        playRoutine = StartRoutine(play());
    }

    public void PlayAt(int restartSequenceId, Action? onFinished)
    {
        init();
        scenarioMenu.SetVisible(true);
        CurrentSequenceId = restartSequenceId;
        Play(onFinished);
    }

    /// <summary>No further step starts; those that run go on.</summary>
    public void Stop() => playRoutine?.Stop();

    /// <summary>Lets go of the scene and its pictures.</summary>
    public void Unload()
    {
        init();
        background.Clear();
        coverColorFader.Set(Color.Clear);
        (CurrentSceneData, onFinishedScenraio) = (null, null);
    }

    public void onSelectA() => Choose(fromTen: "11", fromTwenty: "21");

    public void onSelectB() => Choose(fromTen: "12", fromTwenty: "22");

    public void onClickQuestCell(QuestStatusData clickQuest) =>
        onChangeScenarioScene?.Invoke(clickQuest.currentStatus == QuestStatus.Complete ? "20" : "10");

    protected override void OnWake()
    {
        talkWindow.SetRefTalkLogWindow(talkLogWindow);
        telopPlayer.OnFinish = finishSnippet;
        choices.OnSelect = [onSelectA, onSelectB];
    }

    void Choose(string fromTen, string fromTwenty)
    {
        if (CurrentSceneData?.scenarioSceneId switch { "10" => fromTen, "20" => fromTwenty, _ => null } is { } next)
            onChangeScenarioScene?.Invoke(next);
    }

    IEnumerator play()
    {
        while (CurrentSequenceId < scenarioScene.snippets.Count)
        {
            var snippet = CurrentSnippet = scenarioScene.snippets[CurrentSequenceId];
            while (snippet.progressType == ProgressType.WaitFinished && executeSnippets.Count > 0)
                yield return null;

            var step = new SnippetParam();
            if (!executeSnippets.TryAdd(snippet, step))
                Log.Error($"ERROR snippet is already register!! sequenceId:{CurrentSequenceId}");
            onChangeCurrentSnippet?.Invoke(snippet);
            step.Handler = StartRoutine(Execute(snippet, step));
            CurrentSequenceId++;
        }
        while (executeSnippets.Count > 0)
            yield return null;
        yield return Wait.Seconds(EndPause);
        FinishScenario();
    }

    IEnumerator Execute(ScenarioSnippet snippet, SnippetParam step)
    {
        for (var waited = 0f; waited < snippet.delay && !scenarioMenu.IsSkipMode && !step.IsAborted; waited += Time.Delta)
            yield return null;
        if (EntranceOf(snippet) is { } entrance)
            foreach (var frame in waitCharacterLoaded(entrance.characterId, entrance.costumeType))
                yield return frame;
        Act(snippet, step);
    }

    /// <summary>A step that can't be carried out is reported and passed over, so that it never holds up the scene.</summary>
    void Act(ScenarioSnippet snippet, SnippetParam step)
    {
        try
        {
            HandlerOf(snippet.actionType)(snippet, Finish);
        }
        catch (Exception e)
        {
            Log.Error($"A step of the scene {scenarioScene.scenarioSceneId} failed", e);
            Finish();
        }

        // A fade or a dialog may report its end after the scene has been left or has begun anew.
        void Finish()
        {
            if (getSnippetParam(snippet) == step)
                finishSnippet(snippet);
        }
    }

    SnippetParam? getSnippetParam(ScenarioSnippet snippet) => executeSnippets.GetValueOrDefault(snippet);

    void finishSnippet(ScenarioSnippet snippet)
    {
        if (!executeSnippets.Remove(snippet))
            Log.Error("[finisheSnippet]ERROR snippet is not execute. ");
    }

    void FinishScenario()
    {
        if (skipQuestion.Exists())
            skipQuestion.Close();
        var finished = onFinishedScenraio;
        onFinishedScenraio = null;
        finished?.Invoke();
    }

    /// <summary>A step while it runs.</summary>
    sealed class SnippetParam
    {
        public Routine? Handler { get; set; }

        /// <summary>Set on motions that are still in their delay when the page ends.</summary>
        public bool IsAborted { get; set; }
    }
}
