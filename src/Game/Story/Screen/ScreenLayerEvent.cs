using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Story;

/// <summary>Somebody on the map whose talk the scenario screen plays.</summary>
public interface IKickCharacter
{
    uint ActionSetId { get; }

    string HaveScenarioId { get; }

    QuestStatusData[]? HaveQuests { get; }

    /// <summary>Back to the state before the tap.</summary>
    void ReleaseSelect();
}

/// <summary>The map, which sleeps while a talk's background hides it.</summary>
public interface IScenarioReferrer
{
    void SetActive(bool isActive);

    void OnReturnFromEventScreen();
}

/// <summary>
/// The full screen that plays one story scene, and downloads what that needs. Call <see cref="Push"/>, then in the same frame
/// <see cref="SetScenario"/> or <see cref="SetKickCharacter"/>, and after that set the properties.
/// </summary>
public sealed partial class ScreenLayerEvent : ScreenLayer, IMenuScreen
{
    const int VisitsBetweenCleanUps = 3, LargeCast = 5;

    static int execTimeCount;

    readonly ScenarioCast cast;

    /// <summary>What was asked for, and what is being played: the next scene may be set while the last one still leaves.</summary>
    Visit? ordered, visit;

    ScreenLayerEvent(ScenarioPlayer player)
    {
        (ScenarioPlayer, cast) = (player, new(player.modelLayer, set =>
            ValidCostume == ValidCostumeType.EquipCostume ? CostumeUtility.GetEquipDeformBundleName((uint)set.characterId) : null));
        player.SetReferenceEventCharacter(cast.Characters, cast.AllResources);
        (player.IsLoadingModels, player.onChangeScenarioScene) = (() => cast.IsLoading, onChangeScenarioScene);
        player.FirstBgShown += showBgFinished;
    }

    /// <summary>Whose choice the actors' clothes are: the scene's, or the player's where the player has made one.</summary>
    public enum ValidCostumeType { ScenarioPlayer, EquipCostume }

    public static ScreenLayerData Record => new(MenuScreenType.Event, DisplayLayerType.Layer_Event, Template)
    {
        StartAnimationType = ScreenInAnimType.AlphaIn,
        ExitAnimationType = ScreenOutAnimType.AlphaOut,
        DisplayHeader = HeaderDisplay.HideWithAnimation,
    };

    public ScenarioPlayer ScenarioPlayer { get; }

    public IReadOnlyDictionary<int, EventCharacter> EventCharacters => cast.Characters;

    public IReadOnlyDictionary<string, EventCharacter> EventCharacterAllResources => cast.AllResources;

    /// <summary>Where to go at the end; None goes back.</summary>
    public MenuScreenType NextScreen { get; set; }

    /// <summary>Runs when the scene has been played or skipped, before the screen is left. Not when it couldn't be loaded.</summary>
    public Action? OnFinishScenario { private get; set; }

    public ValidCostumeType ValidCostume { get; set; }

    static ScreenManager Screens => ScreenManager.Instance;

    /// <param name="scenarioBundleName">Empty: the scene ships with the program.</param>
    /// <param name="voiceBundleName">Empty: it plays without voices.</param>
    /// <param name="onExiting">Runs when the screen starts to leave.</param>
    /// <param name="onExited">Runs when it has left and freed its content.</param>
    public void SetScenario(string scenarioBundleName, string scenarioId, string voiceBundleName,
        Action? onExiting = null, Action? onExited = null)
    {
        ordered = new(scenarioBundleName, scenarioId, voiceBundleName, onExiting, onExited);
        (NextScreen, OnFinishScenario, ValidCostume) = (MenuScreenType.None, null, ValidCostumeType.ScenarioPlayer);
    }

    /// <summary>A talk on the map. It has voices when the player takes all voices, or has these already.</summary>
    public void SetKickCharacter(IKickCharacter mapChara, IScenarioReferrer? refObj, Action? onExiting, Action? onExited)
    {
        var voices = AssetBundleNames.GetActionSetVoiceBundleName(mapChara.ActionSetId);
        var isVoiced = ClientConfig.IsAdditionalVoiceDL || AssetBundleManager.Instance.ExistsDownloadedBundleFile(voices);
        var bundle = AssetBundleNames.GetActionSetScenarioBundleName(mapChara.ActionSetId);
        SetScenario(bundle, mapChara.HaveScenarioId, isVoiced ? voices : "", onExiting, onExited);
        ordered = ordered! with { KickCharacter = mapChara, Referer = refObj };
    }

    /// <summary>Leaves as at the end of a scene, but without <see cref="OnFinishScenario"/>.</summary>
    public void OnBackButtonClick() => endScreen();

    public void OnGetReward() => endScreen();

    public void showBgFinished() => visit?.Referer?.SetActive(false);

    protected override void OnInitComponent()
    {
        (visit, ordered, App.StaysAwake) = (ordered, null, true);
        Screens.SetupModelLayerMode();
        ScenarioPlayer.Unload();
        ScenarioPlayer.CoverForOpening();
        ScenarioPlayer.IsPlayVoice = visit is { VoiceBundleName.Length: > 0 };
        ScenarioPlayer.SetHaveQuests(visit?.KickCharacter?.HaveQuests);
        loadRoutine = StartRoutine(load());
    }

    protected override void OnExiting()
    {
        App.StaysAwake = false;
        StopLoading();
        ScenarioPlayer.Stop();
        SoundManager.Instance.StopVoice();
        foreach (var actor in cast.Characters.Values.Where(actor => actor.IsOnStage))
            actor.Leave(VaskDeformModel.FADE_OPACITY_TIME, 0, null);
        visit?.Referer?.SetActive(true);
        visit?.Referer?.OnReturnFromEventScreen();
        visit?.OnExiting?.Invoke();
    }

    protected override void OnExit()
    {
        Screens.RevertModelLayerMode();
        UnloadSounds();
        var actors = cast.Characters.Count;
        ScenarioPlayer.Unload();
        cast.Clear();
        scenarioScenes.Clear();
        CleanUpMemory(actors);

        var ended = visit;
        visit = null;
        ended?.KickCharacter?.ReleaseSelect();
        ended?.OnExited?.Invoke();
    }

    static SceneObject Template()
    {
        var player = ScenarioPlayer.Template();
        return Group(nameof(ScreenLayerEvent), player).Add(new Panel()).Add(new ScreenLayerEvent(player));
    }

    /// <summary>Motions and packed pictures go with the collection, which runs beside the game.</summary>
    static void CleanUpMemory(int actors)
    {
        if (actors < LargeCast && ++execTimeCount < VisitsBetweenCleanUps)
            return;
        execTimeCount = 0;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    void onFinishedScenario()
    {
        OnFinishScenario?.Invoke();
        endScreen();
    }

    /// <summary>Does nothing when a callback has led elsewhere already.</summary>
    void endScreen()
    {
        if (ScreenLayerState != State.Playing)
            return;
        if (NextScreen == MenuScreenType.None)
            Screens.BackUIScreen(isWaitExitAnimation: false);
        else
            Screens.ChangeUIScreen(NextScreen, isWaitExitAnimation: false);
    }

    sealed record Visit(string BundleName, string ScenarioId, string VoiceBundleName, Action? OnExiting, Action? OnExited)
    {
        public IKickCharacter? KickCharacter { get; init; }

        public IScenarioReferrer? Referer { get; init; }
    }
}
