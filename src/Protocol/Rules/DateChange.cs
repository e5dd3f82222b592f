namespace Lanelight.Protocol;

/// <summary>The game's days. They begin at the hour of UTC that the constants name, and are counted since 1970 like its milliseconds.</summary>
public static class DateChange
{
    const ulong Hour = 60 * 60 * 1000, Day = 24 * Hour;

    public static ulong DayOf(this Constants constants, ulong time) => (time - Math.Min(time, constants.dateChangeHour * Hour)) / Day;

    public static ulong StartOf(this Constants constants, ulong day) => (day * Day) + (constants.dateChangeHour * Hour);
}
