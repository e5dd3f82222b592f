using System.Collections;
using System.Numerics;
using Lanelight.Client;

namespace Lanelight.Frame;

/// <summary>
/// Shows the screens of the menus. One full screen is current; a pushed one can go back to the one before it, up to ten
/// back. Overlays are added and removed beside it. Stands on "UI Root", whose children are the layers.
/// </summary>
public sealed partial class ScreenManager : Component
{
    public const float ACTIVE_HEIGHT_16_9 = 750;

    static readonly WeakComponent<ScreenManager> instance = new();

    readonly Dictionary<MenuScreenType, ScreenLayerState> screenMap = [];
    readonly Dictionary<DisplayLayerType, SceneObject?> displayLayersCache = [];
    readonly LimitedStack<Stop> uiScreenStack = new(10);

    /// <summary>Holds the tap cover from the end of one screen's exit to the boot of the next.</summary>
    readonly object betweenScreens = new();

    ScreenLayerState? currentUI;
    Switch? pending;

    /// <summary>Whether the current screen came before the tables that tell of lost answers. Once those are there, the answers are forgotten.</summary>
    bool lacksAnswers;

    bool isBootArgTaken;
    Camera? mainCamera;
    Camera? backCamera;

    /// <summary>The screens of the game, or others for a scene of its own. Of two with one type the first counts.</summary>
    public IReadOnlyList<ScreenLayerData> RegisterScreen { get; init; } = Catalogue.All;

    /// <summary>The manager of the scene that is open; a scene without menus has none.</summary>
    public static ScreenManager Instance => (instance.Target ??= Scene.Find("/UI Root")?.Get<ScreenManager>())!;

    public static bool IsExistInstance => instance.Target != null;

    /// <summary>For the next screen, which reads it with <see cref="ScreenLayer.HasBootArg"/> as it boots; then it is forgotten.</summary>
    public object? BootArgObject { get; set => (field, isBootArgTaken) = (value, false); }

    public MenuScreenType CurrentScreenType => currentUI?.Data.ScreenType ?? MenuScreenType.None;

    /// <summary>Whether the current screen has come and takes taps.</summary>
    public bool IsAtRest => pending == null && currentUI?.ScreenLayer?.ScreenLayerState == ScreenLayer.State.Playing && !IsTapDisabled;

    public Vector2 ScreenToWidgetRatio => ContentSize / new Vector2(Display.Width, Display.Height);

    public UIRoot UiRoot => Get<UIRoot>()!;

    /// <summary>Interface units per world unit.</summary>
    public float WidgetRatio => 1 / Object.Scale.X;

    public float UiRootScale => Object.Scale.X;

    public Vector2 ContentSize => new(Display.ManualWidth, Display.ActiveHeight);

    public float ContentScaleRatio => Display.ActiveHeight / ACTIVE_HEIGHT_16_9;

    /// <summary>
    /// Pushes the screen of this class. The set-up tells it what to show: it runs just before the screen boots, and on the way back
    /// once more if the screen has shown something else since.
    /// </summary>
    public void Open<T>(Action<T>? setUp = null, bool isWaitExitAnimation = false) where T : ScreenLayer, IMenuScreen =>
        Push(T.Record.ScreenType, isWaitExitAnimation, setUp == null ? null : screen => setUp((T)screen));

    /// <summary>Replaces the current screen; the way back stays as it is.</summary>
    public void ChangeUIScreen(MenuScreenType screenType, bool isWaitExitAnimation = true, bool isForward = true,
        bool nextScreenAnimationIsForward = true)
    {
        if (!IsCurrent(screenType) && Registered(screenType, "Not Register ScreenLayer;") is { } next)
            StartRoutine(changeUIScreen(new Switch(next, pending?.Remembered),
                isWaitExitAnimation, isForward, nextScreenAnimationIsForward));
    }

    /// <summary>Replaces the current screen, and remembers it for the way back.</summary>
    public void PushUIScreen(MenuScreenType screenType, bool isWaitExitAnimation = true) => Push(screenType, isWaitExitAnimation, null);

    /// <summary>Returns to the screen that was pushed last. Without one nothing happens.</summary>
    public void BackUIScreen(bool isWaitExitAnimation = true) => StartRoutine(popUIScreen(isWaitExitAnimation));

    /// <summary>Shows a screen beside the current one.</summary>
    public void AddScreen(MenuScreenType screenType)
    {
        if (Registered(screenType, "Not Register ScreenLayer;") is { } state && instantiateLayerScreen(state))
            StartRoutine(addScreen(state, isForward: true));
    }

    /// <summary>Builds a screen ahead of its showing, so that a step that shows several stays short.</summary>
    public void BuildScreen(MenuScreenType screenType)
    {
        if (screenMap.TryGetValue(screenType, out var state))
            instantiateLayerScreen(state);
    }

    public void RemoveScreen(MenuScreenType screenType)
    {
        if (Registered(screenType, "removeScreen:Not Register ScreenLayer;") is { } state)
            StartRoutine(exitScreen(state, isForward: true));
    }

    /// <summary>A layer that is missing at the first call stays so.</summary>
    public SceneObject? GetLayerObject(DisplayLayerType layerType)
    {
        if (!displayLayersCache.TryGetValue(layerType, out var layer))
            displayLayersCache[layerType] = layer = Scene.Find($"/UI Root/{layerType}");
        return layer;
    }

    /// <summary>The component of a screen that has been shown before.</summary>
    public T? GetLayerComponent<T>(MenuScreenType screenType) where T : ScreenLayer
    {
        if (Registered(screenType, "not found ") is not { } state)
            return null;
        if (state.ScreenLayer is T screen)
            return screen;
        Log.Error($"not found Component {screenType}");
        return null;
    }

    public bool IsRegistered(MenuScreenType screenType) => screenMap.ContainsKey(screenType);

    public bool IsActiveScreen(MenuScreenType screenType) =>
        screenMap.TryGetValue(screenType, out var state) && state.RefInstance is { Active: true };

    public bool IsInstantiatedScreen(MenuScreenType screenType) =>
        screenMap.TryGetValue(screenType, out var state) && state.RefInstance.Exists();

    /// <summary>Where a step back would lead; None at the end of the way.</summary>
    public MenuScreenType GetPrevScreenType() => uiScreenStack.Peek()?.Screen.Data.ScreenType ?? MenuScreenType.None;

    /// <summary>For when the menus end without an exit: the current screen keeps what it would keep when it is left.</summary>
    public void KeepChoice()
    {
        if (currentUI?.ScreenLayer is { ScreenLayerState: ScreenLayer.State.Playing } screen)
            screen.KeepChoice();
    }

    public void ClearScreenStack() => uiScreenStack.Clear();

    public Camera? GetCamera() => mainCamera ??= Object.Child("Camera")?.Get<Camera>();

    public Camera? GetBackCamera() => backCamera ??= Object.Child("UICameraBack")?.Get<Camera>();

    protected override void OnWake()
    {
        foreach (var record in RegisterScreen)
            screenMap.TryAdd(record.ScreenType, new ScreenLayerState(record));
        CoverCollider.Active = false;
    }

    /// <summary>What a push remembers: during another switch, what that one would have left to go back to.</summary>
    Stop? WayBack => pending?.Remembered ?? pending?.Return
        ?? (pending != null ? new(pending.Next, pending.SetUp) : currentUI != null ? new(currentUI, currentUI.SetUp) : null);

    void Push(MenuScreenType screenType, bool waits, Action<ScreenLayer>? setUp)
    {
        if (!IsCurrent(screenType) && Registered(screenType, "Not Register ScreenLayer;") is { } next)
            StartRoutine(pushUIScreen(next, waits, setUp));
    }

    IEnumerator pushUIScreen(ScreenLayerState next, bool waits, Action<ScreenLayer>? setUp) =>
        changeUIScreen(new Switch(next, WayBack) { SetUp = setUp }, waits, isForward: true, nextIsForward: true);

    /// <summary>The step back as a routine, for who has to wait for it. During a push it returns to the screen that is leaving.</summary>
    public IEnumerator popUIScreen(bool waits)
    {
        if ((pending?.Remembered ?? uiScreenStack.Pop()) is not { } earlier)
            yield break;
        // The switch goes on when the routine that waits for it ends with its screen.
        var back = StartRoutine(changeUIScreen(new Switch(earlier.Screen, null) { Return = earlier, SetUp = earlier.SetUp },
            waits, isForward: false, nextIsForward: false));
        yield return Wait.Until(() => back.HasEnded);
    }

    /// <summary>A switch that a later one overtakes while it waits shows nothing.</summary>
    IEnumerator changeUIScreen(Switch own, bool waits, bool isForward, bool nextIsForward)
    {
        pending = own;
        TakeBootArg();
        // Built while the other one leaves, it comes without a hitch.
        var isMade = instantiateLayerScreen(own.Next);
        if (currentUI != null)
        {
            var exit = StartRoutine(exitScreen(currentUI, isForward));
            if (waits)
                yield return exit;
        }
        if (APIManager.Instance is { IsBehind: true })
            yield return CatchUp();
        if (pending != own)
            yield break;

        if (own.Remembered != null && own.Remembered.Screen != own.Next)
            uiScreenStack.Push(own.Remembered);
        (currentUI, own.Remembered) = (own.Next, null);
        while (own.Next.IsLeaving && pending == own)
            yield return null;
        if (pending != own)
            yield break;

        (pending, lacksAnswers) = (null, APIManager.Instance is { HasLostChanges: true });
        var showing = isMade ? StartRoutine(addScreen(own.Next, nextIsForward, own)) : null;
        ReleaseTapClaim(betweenScreens);
        yield return showing;
    }

    /// <summary>
    /// For changes that are made above a screen: if an answer was lost there, it leaves and comes back with what the server has really
    /// done. Otherwise the player would see the old state, and pay for the same again. What has no way back, such as a co-op room, stays.
    /// </summary>
    public void ShowWhatWasLost()
    {
        if (pending == null && (lacksAnswers || APIManager.Instance.HasLostChanges)
            && currentUI is { Data.DisplayHeaderBackButton: not HeaderBackButtonDisplay.Hide } screen)
            StartRoutine(changeUIScreen(new Switch(screen, null) { SetUp = screen.SetUp }, waits: true, isForward: true, nextIsForward: true));
    }

    /// <summary>After an answer was lost, the next screen shows what the server has really done; on a new day, what that has brought.</summary>
    public IEnumerator CatchUp()
    {
        var wait = new object();
        DisableTapScreen(wait);
        ShowNetworkIndicatorScreen(wait);
        yield return APIManager.Instance.CatchUp();
        ReleaseNetworkIndicatorScreen(wait);
        ReleaseTapClaim(wait);
        if (!APIManager.Instance.IsBehind && IsActiveScreen(MenuScreenType.Header))
            UpdateHeader();
    }

    /// <summary>An argument belongs to the first switch after it was set; that of an overtaken switch goes to nobody.</summary>
    void TakeBootArg()
    {
        if (isBootArgTaken)
            BootArgObject = null;
        isBootArgTaken = true;
    }

    /// <param name="change">The switch that leads to it; none for what is shown beside the current screen.</param>
    IEnumerator addScreen(ScreenLayerState state, bool isForward, Switch? change = null)
    {
        // One that is leaving is shown again when it has left.
        while (state.IsLeaving)
            yield return null;
        if (state.RefInstance!.Active || state.ScreenLayer is not { } screen)
            yield break;

        state.RefInstance.Active = true;
        if (change != null && change.SetUp != state.SetUp)
            (state.SetUp = change.SetUp)?.Invoke(screen);
        yield return screen.OnScreenLayerBoot(state.Data);
        if (screen.ScreenLayerState != ScreenLayer.State.Booting)
            yield break;
        if (state == currentUI)
            BootArgObject = null;
        if (!isForward)
            screen.ReverseStartAnimationType();
        setDisplayHeader(state.Data);
        setDisplayHeaderInformation(state.Data);
        screen.OnScreenLayerInitComponent();
        screen.OnScreenLayerStart();
    }

    IEnumerator exitScreen(ScreenLayerState state, bool isForward)
    {
        if (state.RefInstance is not { Active: true } || state.ScreenLayer is not { } screen)
            yield break;
        if (state.IsLeaving)
        {
            while (state.IsLeaving)
                yield return null;
            yield break;
        }

        state.IsLeaving = true;
        if (!isForward)
            screen.ReverseExitAnimationType();
        yield return screen.OnScreenLayerExitStart();
        if (pending != null && state == currentUI)
            DisableTapScreen(betweenScreens);
        screen.OnScreenLayerExit();
        state.RefInstance.Active = false;
        state.IsLeaving = false;
    }

    /// <summary>True when it stands, be it from an earlier showing.</summary>
    bool instantiateLayerScreen(ScreenLayerState state)
    {
        if (state.RefInstance.Exists())
            return state.ScreenLayer != null;
        if (GetLayerObject(state.Data.DisplayLayer) is not { } layer)
        {
            Log.Error($"Not Found Layer;{state.Data.DisplayLayer}");
            return false;
        }
        // It is switched on, and so wakes, only when it is shown.
        var made = state.Data.ScreenTemplate();
        made.Active = false;
        made.SetLayerBelow(layer.Layer);
        made.SetParent(layer);
        state.RefInstance = made;
        state.ScreenLayer = made.Get<ScreenLayer>();
        if (state.ScreenLayer == null)
            Log.Error($"Not Found ScreenLayer;{made.Name}");
        return state.ScreenLayer != null;
    }

    bool IsCurrent(MenuScreenType screenType)
    {
        if (currentUI?.Data.ScreenType != screenType)
            return false;
        Log.Error("ChangeUIScreen Same Screen not change.");
        return true;
    }

    ScreenLayerState? Registered(MenuScreenType screenType, string complaint)
    {
        if (screenMap.TryGetValue(screenType, out var state))
            return state;
        Log.Error(complaint + screenType);
        return null;
    }

    /// <summary>A switch whose screen hasn't begun to boot, and the screen that it is to put on the back stack.</summary>
    sealed class Switch(ScreenLayerState next, Stop? remembered)
    {
        public ScreenLayerState Next => next;
        public Stop? Remembered { get; set; } = remembered;

        /// <summary>Where a step back leads; none for a step forward.</summary>
        public Stop? Return { get; init; }

        /// <summary>Tells the next screen what to show.</summary>
        public Action<ScreenLayer>? SetUp { get; init; }
    }

    /// <summary>A screen on the way back, and what told it what to show.</summary>
    sealed record Stop(ScreenLayerState Screen, Action<ScreenLayer>? SetUp);

    /// <summary>A registered screen, and its object once it has been shown.</summary>
    sealed class ScreenLayerState(ScreenLayerData data)
    {
        public ScreenLayerData Data => data;
        public SceneObject? RefInstance { get; set; }
        public ScreenLayer? ScreenLayer { get; set; }
        public bool IsLeaving { get; set; }

        /// <summary>What told the screen last what to show.</summary>
        public Action<ScreenLayer>? SetUp { get; set; }
    }
}
