/*
 * Counts down on a dial with a number that steps once a second and a ring that shrinks with every
 * update. Init sets the limit, the callback and the first look; StartCountDown or ReStartCountDown
 * then fixes an absolute end time and starts the routine executeCountDown. The routine and
 * OnUpdate both work from that end time, so number and ring can't drift apart. When the time runs
 * out the routine shows 0, sets the state to Stop and calls the callback; Stop ends it early
 * without that call.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Content;

namespace Lanelight.MultiLive;

/// <summary>The dial that counts down the seconds left for a choice, in front of screens and dialogs. There is one at most.</summary>
public sealed class LimitedTimeController : Component
{
    public enum CountDownState { Stop, Processing }

    public enum RestTimeType { Normal, Warning }

    const long WARNING_REST_TIME = 10;
    const float restTimeNormalScale = 1.2f, resttimeWarningScale = 1.5f;

    /// <summary>The clock is always read a moment after a whole second, so that rounding can't show a number twice.</summary>
    const double Moment = 0.001;

    static readonly Color WarningColor = ColorUtility.GetColorWithHex(255, 50, 50, 255);
    static readonly WeakComponent<LimitedTimeController> instance = new();

    readonly Label restTimeLabel = Label("RestTime", Type.Heading.Sized(25).In(Palette.Paper));
    readonly ScaleTweener restTimeLabelScale = new() { Duration = 0.2f, Curve = Ease.BackOut, Enabled = false };
    readonly Sprite ring = Picture("Ring", "dial");
    Action? onFinishCountDownCallback;
    Routine? limitedTimeCoundDownCoroutine;
    RestTimeType currentRestTimeType;
    long limitedTime;
    double timerEndTime;

    public static LimitedTimeController? Instance => instance.Target;

    public CountDownState CurrentState { get; private set; }

    /// <summary>Makes it unless it exists.</summary>
    public static LimitedTimeController CreateInstance() => instance.Target ??= WidgetUtil.InstantiateTemplate(Template,
        ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_DialogTop), nameof(LimitedTimeController))
        .Get<LimitedTimeController>()!;

    public static void Destroy()
    {
        Instance?.Object.Destroy();
        instance.Target = null;
    }

    /// <param name="limitedTime">Seconds. The time is up as soon as less than a whole one is left.</param>
    public void Init(long limitedTime, Action? onFinish)
    {
        // Ends a running count before the callback is replaced, so the old routine can't call the
        // new one.
        Stop();
        (this.limitedTime, onFinishCountDownCallback) = (limitedTime, onFinish);
        setCurrentRestTimeType(limitedTime <= WARNING_REST_TIME ? RestTimeType.Warning : RestTimeType.Normal);
        (restTimeLabel.Text, ring.FillAmount) = ($"{limitedTime}", 1);
    }

    public void Show() => Object.Active = true;

    public void Hide() => Object.Active = false;

    /// <summary>Does nothing while it counts.</summary>
    public void StartCountDown()
    {
        if (CurrentState != CountDownState.Processing)
            ReStartCountDown();
    }

    public void ReStartCountDown(long limitedTime, Action? onFinish)
    {
        Init(limitedTime, onFinish);
        ReStartCountDown();
    }

    /// <summary>
    /// Counts the full limitedTime again with the callback from Init. With 30 the first number of
    /// the count is 29, and 0 comes after about 29 seconds; with 1 the loop has no turn and 0 comes
    /// straight away.
    /// </summary>
    public void ReStartCountDown()
    {
        Show();
        limitedTimeCoundDownCoroutine?.Stop();
        // Clears a warning left from the last count; executeCountDown sets it again with its first
        // number if that is 10 or less.
        setCurrentRestTimeType(RestTimeType.Normal);
        (CurrentState, timerEndTime) = (CountDownState.Processing, Time.RealTime + limitedTime - Moment);
        limitedTimeCoundDownCoroutine = StartRoutine(executeCountDown());
    }

    /// <summary>The last number stays until <see cref="Hide"/>.</summary>
    public void Stop()
    {
        limitedTimeCoundDownCoroutine?.Stop();
        CurrentState = CountDownState.Stop;
        restTimeLabelScale.Enabled = false;
        restTimeLabelScale.ResetToBeginning();
    }

    protected override void OnUpdate()
    {
        // The 1 taken off both sides makes the ring empty when the number reaches 0, not a second
        // later. Max keeps a limit of 1 from dividing by zero.
        if (CurrentState == CountDownState.Processing)
            ring.FillAmount = (float)Math.Clamp((timerEndTime - Time.RealTime - 1) / Math.Max(1, limitedTime - 1), 0, 1);
    }

    static SceneObject Template()
    {
        var timer = new LimitedTimeController();
        timer.ring.Fill = FillDirection.Radial;
        var dial = Group("Dial", Picture("Back", "dial_back"), timer.ring, timer.restTimeLabel.Object.Add(timer.restTimeLabelScale));
        var top = Group("Top", dial.At(60, -49)).Add(new CameraAnchor { Vertical = CameraAnchor.SideVertical.Top });
        return Group(nameof(LimitedTimeController), top).Add(timer);
    }

    IEnumerator executeCountDown()
    {
        // The rest is worked out from the clock on each turn, so a late wake-up doesn't add up
        // over the later numbers. The cast cuts off the fraction: 12.4 seconds left shows 12.
        while ((long)(timerEndTime - Time.RealTime) is var rest and > 0)
        {
            // Comes before the label is set, because the style decides the size of the tween and
            // whether a sound plays.
            if (rest <= WARNING_REST_TIME)
                setCurrentRestTimeType(RestTimeType.Warning);
            setRestTimeLabelWithAnimation(rest);
            yield return Wait.Seconds(1);
        }
        setRestTimeLabelWithAnimation(0);
        (CurrentState, ring.FillAmount) = (CountDownState.Stop, 0);
        // The state is already Stop here, so the callback may call StartCountDown for another
        // round.
        onFinishCountDownCallback?.Invoke();
    }

    void setRestTimeLabelWithAnimation(long rest)
    {
        restTimeLabel.Text = $"{rest}";
        restTimeLabelScale.Restart();
        if (currentRestTimeType == RestTimeType.Warning)
            SoundManager.Instance.PlaySEOneShot("SE_AREA_ITEM_INSTALLATION");
    }

    void setCurrentRestTimeType(RestTimeType type)
    {
        currentRestTimeType = type;
        (restTimeLabel.Color, ring.Color, restTimeLabelScale.To) = type == RestTimeType.Warning
            ? (WarningColor, WarningColor, new Vector2(resttimeWarningScale))
            : (Palette.Paper, Palette.Sun, new Vector2(restTimeNormalScale));
    }
}
