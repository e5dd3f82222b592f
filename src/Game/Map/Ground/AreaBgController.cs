namespace Lanelight.Map;

public enum DailyTimeZone { Morning, DayTime, Evening, Night }

/// <summary>A part of an area that looks different at each time of the day.</summary>
public interface IDailyTimeZoneChanger
{
    DailyTimeZone CurrentDailyTimeZone { get; }

    /// <summary>Shows the zone at once.</summary>
    void SetupTimeZone(DailyTimeZone dailyTimeZone);

    /// <summary>Fades over to the zone.</summary>
    void ChangeTimeZone(DailyTimeZone dailyTimeZone);
}

/// <summary>The ground of an area, with a container for each time zone that it has a look for.</summary>
public sealed class AreaBgController : Component, IDailyTimeZoneChanger
{
    public static readonly Color activeColor = Color.White, deactiveColor = Color.White.WithAlpha(0);

    const float FadeSeconds = 1;

    public required Dictionary<DailyTimeZone, ColorFader> bgContainers { get; init; }

    public DailyTimeZone CurrentDailyTimeZone { get; private set; }

    public void SetupTimeZone(DailyTimeZone dailyTimeZone)
    {
        CurrentDailyTimeZone = dailyTimeZone;
        foreach (var container in bgContainers.Values)
            container.Object.Active = false;
        bgContainers.GetValueOrDefault(dailyTimeZone)?.Set(activeColor);
    }

    /// <summary>For a zone without a container, the ground stays as it is.</summary>
    public void ChangeTimeZone(DailyTimeZone dailyTimeZone)
    {
        if (dailyTimeZone == CurrentDailyTimeZone || !bgContainers.TryGetValue(dailyTimeZone, out var next))
            return;
        bgContainers.GetValueOrDefault(CurrentDailyTimeZone)?.Play(deactiveColor, 0, FadeSeconds);
        CurrentDailyTimeZone = dailyTimeZone;
        next.Set(deactiveColor);
        next.Play(activeColor, 0, FadeSeconds);
    }
}
