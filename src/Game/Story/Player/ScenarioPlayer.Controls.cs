using Lanelight.Protocol;

namespace Lanelight.Story;

/// <summary>The player's parts, and how it answers its menu and the back key.</summary>
public sealed partial class ScenarioPlayer
{
    readonly BackKeyGuard backKey = new();
    AbstractDialog? skipQuestion;

    /// <summary>The background and the actors; a shake of the screen moves it.</summary>
    public required SceneObject stage { get; init; }

    /// <summary>Where the owner puts the actors.</summary>
    public required SceneObject modelLayer { get; init; }

    public required ScenarioBackground background { get; init; }

    /// <summary>Tints the stage in a flashback.</summary>
    public required PostColorAdjuster postColorAdjuster { get; init; }

    /// <summary>Lies over the stage and below the words, so that a narrator can speak in the dark.</summary>
    public required ColorFader coverColorFader { get; init; }

    public required TalkWindow talkWindow { get; init; }

    public required TelopPlayer telopPlayer { get; init; }

    public required ScenarioChoices choices { get; init; }

    public required ScenarioMenu scenarioMenu { get; init; }

    public required TalkLogWindow talkLogWindow { get; init; }

    public static ScenarioPlayer Template()
    {
        var background = ScenarioBackground.Template();
        var models = Group("ModelLayer").Add(new Panel());
        var stage = Group("Stage", background, models);
        var flashback = Group("Flashback").Put(new PostColorAdjuster { SortingLayer = default, Enabled = false });
        var cover = Fill("Cover", Color.Clear, 1500, 1100).Object.Put(new ColorFader { DefaultColor = Color.Clear });
        var (talk, telop, choices) = (TalkWindow.StoryTemplate(), TelopPlayer.Template(), ScenarioChoices.Template());
        var (menu, log) = (ScenarioMenu.Template(), TalkLogWindow.Template());
        return Group("ScenarioPlayer",
            Group("Floor").Add(new BoxCollider { Size = new(1500, 1100) }),
            stage,
            Group("Effects", flashback, cover).Add(new Panel()),
            Group("FrontLayer", talk, telop, choices, menu, log)).Add(new Panel()).Put(new ScenarioPlayer
            {
                stage = stage,
                modelLayer = models,
                background = background,
                postColorAdjuster = flashback,
                coverColorFader = cover,
                talkWindow = talk,
                telopPlayer = telop,
                choices = choices,
                scenarioMenu = menu,
                talkLogWindow = log,
            });
    }

    /// <summary>The back key brings a hidden interface back, or else offers to skip to the end.</summary>
    protected override void OnUpdate()
    {
        if (!IsPlaying || talkLogWindow.Object.Active || !backKey.AcceptsAt(Object))
            return;
        if (scenarioMenu.IsHideUI)
            scenarioMenu.OnClickHideUI();
        else
            onClickAllSkip();
    }

    void onClickAutoMode()
    {
        talkWindow.SetAutoMode(scenarioMenu.IsAutoMode);
        telopPlayer.UpdateAuto();
        ShowInterface();
    }

    void onClickSkipMode()
    {
        talkWindow.SetSkipMode(scenarioMenu.IsSkipMode);
        telopPlayer.UpdateSkip();
        ShowInterface();
    }

    void onClickHideUI()
    {
        talkWindow.SetAutoMode(scenarioMenu.IsAutoMode);
        talkWindow.SetSkipMode(scenarioMenu.IsSkipMode);
        ShowInterface();
    }

    void ShowInterface()
    {
        talkWindow.SetVisible(!scenarioMenu.IsHideUI);
        scenarioMenu.SetVisible(!scenarioMenu.IsHideUI);
    }

    void onClickLog() => talkLogWindow.Open();

    void onClickAllSkip()
    {
        if (!IsPlaying)
            return;
        scenarioMenu.OnClickHideUI();
        skipQuestion = Dialogs.Ask("dialog_scenario_skipTitle", "dialog_scenario_skip", SkipToEnd, KeepReading,
            okButton: "dialog_scenario_skipTitle", layer: DisplayLayerType.Layer_DialogTop);
    }

    /// <summary>Auto and skip stay off, since they would turn a page that nobody could read behind the question.</summary>
    void KeepReading()
    {
        skipQuestion = null;
        if (scenarioMenu.IsHideUI)
            scenarioMenu.OnClickHideUI();
    }

    /// <summary>A question for the reader's name is never skipped.</summary>
    void SkipToEnd()
    {
        skipQuestion = null;
        Stop();
        if (existActionTypeAhead(ScenarioSnippet.ActionType.InputName))
            showInputNameDialog(executeAllSkip);
        else
            executeAllSkip();
    }

    bool existActionTypeAhead(ScenarioSnippet.ActionType actionType) =>
        scenarioScene.snippets.Skip(CurrentSequenceId).Any(snippet => snippet.actionType == actionType);

    void executeAllSkip()
    {
        telopPlayer.Hide();
        FinishScenario();
    }

    void TurnModesOff()
    {
        if (scenarioMenu.IsAutoMode)
            scenarioMenu.OnClickAutoMode();
        if (scenarioMenu.IsSkipMode)
            scenarioMenu.OnClickSkipMode();
    }
}
