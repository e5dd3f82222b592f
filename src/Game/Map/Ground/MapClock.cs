namespace Lanelight.Map;

/// <summary>The map's time of day, in map seconds since midnight. It runs from 07:00 to 22:59 in 96 s, then starts over.</summary>
public sealed class MapClock : Component
{
    public const int DAILY_START_HOUR = 7, DAILY_START_MINUTE = 0, DAILY_END_HOUR = 22, DAILY_END_MINUTE = 59;
    public const float DAILY_START_TIME = DAILY_START_HOUR * 3600 + DAILY_START_MINUTE * 60;
    public const float DAILY_END_TIME = DAILY_END_HOUR * 3600 + DAILY_END_MINUTE * 60;

    /// <summary>Map seconds in a tick, the unit in which action sets are timed.</summary>
    public const float TICK_UNIT = 300;

    public delegate void ClockEventHandler(int mapClockHour, int mapClockMinute);

    readonly Dictionary<int, ClockEventHandler> events = [];
    float timeSpeed = 600;
    float timeScale;
    double currentTime, beforeTime;
    int beforeHour;
    Action? hourlyEvent;

    /// <summary>The last minute of the day whose handlers have had their turn.</summary>
    int firedMinute;

    public float ClockTime { get; private set; }

    public int Hour => MinuteOfDay / 60;

    public int Minute => MinuteOfDay % 60;

    /// <summary>The map seconds that this frame's step has added; 0 while the clock stands.</summary>
    public float ProgressTime { get; private set; }

    /// <summary>0 stops the clock, 1 runs it. The time for which it stood is not counted.</summary>
    public float TimeScale
    {
        get => timeScale;
        set
        {
            if (value > 0 && timeScale <= 0)
                ResetInternalProgress();
            timeScale = value;
            calcProgressTime();
        }
    }

    /// <summary>Map seconds in a real second.</summary>
    public float TimeSpeed
    {
        get => timeSpeed;
        set
        {
            timeSpeed = value;
            calcProgressTime();
        }
    }

    int MinuteOfDay => (int)ClockTime / 60;

    public static float TickToTime(float tick) => tick * TICK_UNIT;

    public static float TimeToTick(float time) => time / TICK_UNIT;

    /// <summary>Forgets all minute handlers. The callback runs whenever the hour changes.</summary>
    public void Init(float initTime, Action? hourlyEvent)
    {
        events.Clear();
        ResetInternalProgress();
        SetTime(initTime);
        this.hourlyEvent = hourlyEvent;
    }

    /// <summary>A jump fires no minute handlers.</summary>
    public void SetTime(float time)
    {
        ClockTime = time;
        firedMinute = MinuteOfDay;
    }

    public void SetTime(int hour, int minute) => SetTime(hour * 3600 + minute * 60);

    /// <summary>The handler runs each time that the clock enters this minute, until it is removed.</summary>
    public void AddTimeEvent(int hour, int minute, ClockEventHandler timeEventCallBack)
    {
        var key = generateEventKey(hour, minute);
        events[key] = events.GetValueOrDefault(key) + timeEventCallBack;
    }

    public void RemoveTimeEvent(int hour, int minute, ClockEventHandler timeEventCallBack)
    {
        var key = generateEventKey(hour, minute);
        if (events.GetValueOrDefault(key) - timeEventCallBack is { } others)
            events[key] = others;
        else
            events.Remove(key);
    }

    public void StopClock() => timeScale = 0;

    public void StartClock(float timeScale) => this.timeScale = timeScale;

    /// <summary>The real time up to now adds nothing to the clock.</summary>
    public void ResetInternalProgress() => currentTime = beforeTime = Time.RealTime;

    protected override void OnEnable() => ResetInternalProgress();

    /// <summary>Only steps count. While the whole game stood still, as in a computer's sleep, no talk went on either.</summary>
    protected override void OnUpdate()
    {
        (beforeTime, currentTime) = (currentTime, currentTime + Time.UnscaledDelta);
        calcProgressTime();
        ClockTime += ProgressTime;
        if (ClockTime > DAILY_END_TIME)
            BeginNextDay();
        if (beforeHour != Hour)
        {
            beforeHour = Hour;
            hourlyEvent?.Invoke();
        }
        while (firedMinute < MinuteOfDay)
        {
            var (hour, minute) = Math.DivRem(++firedMinute, 60);
            events.GetValueOrDefault(generateEventKey(hour, minute))?.Invoke(hour, minute);
        }
    }

    static int generateEventKey(int hour, int minute) => hour * 100 + minute;

    /// <summary>Keeps the overshoot. Only the minute that it lands in is fired.</summary>
    void BeginNextDay()
    {
        ClockTime = DAILY_START_TIME + (ClockTime - DAILY_END_TIME) % (DAILY_END_TIME - DAILY_START_TIME);
        firedMinute = MinuteOfDay - 1;
    }

    void calcProgressTime() => ProgressTime = (float)((currentTime - beforeTime) * timeSpeed * timeScale);
}
