/*
 * Shows the town's state in a panel that a button at the edge opens, with a smaller panel for the
 * speed of the clock. Template builds both and wires their buttons; Initialize must then hand over
 * the map's controller and clock before Grid or Clock is pressed. OnUpdate counts frames at every
 * step but writes the text only while the panel is open. A new speed goes from the settings panel
 * through OnTimeSpeedChanged to the map's clock, and the panel takes the clock's speed back
 * whenever Clock is pressed.
 */
using System.Numerics;
using Lanelight.Client;
using Lanelight.Map;
using static Lanelight.Client.APICoreParam;
using static Lanelight.DevTools.DebugParts;

namespace Lanelight.DevTools;

/// <summary>Floats over the town: its clock and camera, the frame rate and the account, and a few switches. It can be dragged.</summary>
public sealed class MapDebugWindow : Component
{
    const float FpsInterval = 0.5f;

    readonly Label label = Lines("Status", 330, 13, 14).At(-165, 160);
    readonly MapDebugClockSettings clockSettings = MapDebugClockSettings.Template().At(0, -226).Hidden();
    SceneObject content = null!;
    MapController mapController = null!;
    MapClock mapClock = null!;
    int frameCount, fps;
    double prevTime;

    public static SceneObject Template()
    {
        var window = new MapDebugWindow();
        window.content = Picture("Content", "plate_dark", 370, 360).Object.AddChildren(
                window.label,
                Row(8, Key("Grid", window.OnShowGrid, 160), Key("Clock", window.OnShowClockSettings, 160)).At(0, -92),
                Row(8, Key("Title", OnClickTitle, 160), Key("Reset player", OnClickInit, 160)).At(0, -144),
                window.clockSettings)
            .Add(new BoxCollider()).Add(new GestureTrigger().On(GestureKind.Drag, window.OnDragWindow)).At(-360, 40).Hidden();
        // The component sits on the outer group and not on the content, so hiding the content
        // stops neither the frame count nor the button that brings it back.
        return Group("", EdgeButton("MAP", 30, window.OnCloseButtonTap), window.content).Add(window);
    }

    public void Initialize(MapController mapController, MapClock mapClock)
    {
        (this.mapController, this.mapClock) = (mapController, mapClock);
        // Assigned and not added, so a second call leaves no earlier clock attached.
        clockSettings.OnTimeSpeedChanged = speed => mapClock.TimeSpeed = speed;
    }

    public static void OnClickTitle() => Scene.Load(SceneNames.Title);

    /// <summary>The server forgets all that the player has done. A failure leads to the title as well, by its dialog.</summary>
    public static void OnClickInit() =>
        new DebugUserPostAPI().Send(_ => OnClickTitle(), AfterErrorDetectionType.RetryCancel, AfterInterruptionType.Restart);

    public void OnCloseButtonTap() => content.Active = !content.Active;

    /// <summary>
    /// The gesture is measured on the screen and the panel in widget units, hence the ratio;
    /// without it the panel would not keep up with the pointer.
    /// </summary>
    public void OnDragWindow(Gesture gesture) =>
        content.Position += new Vector3(gesture.Delta * ScreenManager.Instance.ScreenToWidgetRatio, 0);

    /// <summary>Each area has a grid of its own, and starts without it.</summary>
    public void OnShowGrid()
    {
        // Without a current area the else branch is taken, and its null check makes the press do
        // nothing.
        var area = mapController.CurrentAreaDataController;
        if (area is { ShowsGrid: true })
            area.DestroyGridObjectForDebug();
        else
            area?.CreateGridObjectForDebug();
    }

    public void OnShowClockSettings()
    {
        clockSettings.Object.Active = !clockSettings.Object.Active;
        // Takes over the clock's present speed, so that the next step of +10 or -10 starts from it
        // and not from an older value.
        clockSettings.Init(mapClock.TimeSpeed);
    }

    protected override void OnUpdate()
    {
        frameCount++;
        // Frames over the time that really passed, not over the nominal half second: 31 frames in
        // 0.52 s give 59, as the fraction is cut off. Count and time start again together.
        if (Time.RealTime - prevTime is >= FpsInterval and var elapsed)
            (fps, frameCount, prevTime) = ((int)(frameCount / elapsed), 0, Time.RealTime);
        // Until Initialize has run there is no map to read, so the text waits for it.
        if (content.Active && mapController.Exists())
            label.Text = Status(mapController.MapCamera) + AccountStatus();
    }

    /// <summary>
    /// The pattern #.## drops needless zeros: 3.50 shows as 3.5, and 0 shows as nothing at all.
    /// </summary>
    string Status(MapCamera camera) => $"TIME({(int)mapClock.TimeSpeed}):{mapClock.Hour:D2}:{mapClock.Minute:D2}\nFPS:{fps}\n"
        + $"scroll:{camera.ScrollPosition.X:#.##},{camera.ScrollPosition.Y:#.##}\npinch:{camera.Pinch}\n";

    /// <summary>
    /// Without account data this part is left out, and the status of the town still shows.
    /// </summary>
    static string AccountStatus() => UserAccountManager.Instance.LoadAccountData() is not { } account ? ""
        : $"userId = {account.userId}\nuserName = {account.userName}\n\n"
            + $"lastUpdateServerTime\n {new DateTimeUtc(MasterDataManager.Instance.GetServerSystem()?.serverDate ?? 0).DateLocal}\n"
            + $"CurrentTime\n {new DateTimeUtc(TimeUtility.GetNowTime()).DateLocal}\n";
}

/// <summary>Four buttons that change how fast the town's clock runs.</summary>
public sealed class MapDebugClockSettings : Component
{
    const float Fastest = 1_000_000;

    readonly Label timeSpeedLabel = Label("Speed", Type.Strong.In(Palette.Paper)).Within(80);
    float timeSpeed;

    public Action<float>? OnTimeSpeedChanged { get; set; }

    public static MapDebugClockSettings Template()
    {
        var panel = new MapDebugClockSettings();
        // The pattern writes the sign for both directions, so the same number labels the key and
        // is added to the speed: +10, -100.
        SceneObject By(int step) => Key($"{step:+0;-0}", () => panel.Change(step), 66);
        return Picture("ClockSettings", "plate_dark", 400, 76).Object
            .AddChild(Row(6, By(-100), By(-10), panel.timeSpeedLabel, By(10), By(100))).Put(panel);
    }

    /// <summary>
    /// Sets the value and its label without calling OnTimeSpeedChanged, so the window can show the
    /// clock's speed without sending it back.
    /// </summary>
    public void Init(float speed) => (timeSpeed, timeSpeedLabel.Text) = (speed, $"{(int)speed}");

    void Change(float by)
    {
        // Keeps the speed from 0 to Fastest: 5 with -10 gives 0, and 999,950 with +100 gives
        // 1,000,000. Init stores the result first, so the listener gets the limited value and not
        // the raw sum.
        Init(Math.Clamp(timeSpeed + by, 0, Fastest));
        OnTimeSpeedChanged?.Invoke(timeSpeed);
    }
}
