namespace Lanelight.Frame;

/// <summary>
/// The server's time, carried forward since it was last told, in milliseconds since 1970. All periods go by it, never by
/// the machine's calendar.
/// </summary>
public static class TimeUtility
{
    const ulong Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour;

    static ulong serverDate;
    static double toldAt;

    /// <summary>The game asks for it at each start, with each refresh of the header, and before what depends on it.</summary>
    public static void UpdateServerDate(ulong milliseconds) => (serverDate, toldAt) = (milliseconds, Time.RealTime);

    /// <summary>The server's time. Before the server has told it, the machine's time has to do.</summary>
    public static ulong GetNowTime() => serverDate == 0
        ? (ulong)DateTimeOffset.UtcNow.ToUnixTimeMilliseconds()
        : serverDate + (ulong)(Math.Max(0, Time.RealTime - toldAt) * 1000);

    public static ulong OffsetTime(ulong targetTime, ulong offsetSecond) => targetTime + offsetSecond * Second;

    /// <summary>Whether it is now between the two moments; both ends count.</summary>
    public static bool IsThePeriod(ulong dateFrom, ulong dateTo) => GetNowTime() is var now && dateFrom <= now && now <= dateTo;

    public static ulong DayToSeconds(uint day) => day * (Day / Second);

    /// <summary>The day of the week where the player lives.</summary>
    public static DayOfWeek GetNowDayOfWeek() => new DateTimeUtc(GetNowTime()).DateLocal.DayOfWeek;

    /// <summary>The day of the week where the player lives, from 1 for Sunday to 7 for Saturday.</summary>
    public static uint GetNowDayOfWeekAsUInt() => (uint)GetNowDayOfWeek() + 1;

    /// <summary>What is left, in its largest unit; a unit begins a little after its full length.</summary>
    public static string ConvertLeftTimeMaxUnit(ulong milliSec) => milliSec switch
    {
        >= Day + Minute + Second => $"{milliSec / Day}{Word("word_day")}",
        >= Hour + Minute + Second => $"{milliSec / Hour}{Word("word_hour")}",
        >= Minute + Second => $"{milliSec / Minute}{Word("word_minute")}",
        _ => $"0{Word("word_minute")}",
    };
}

/// <summary>A moment of the server as a date.</summary>
public readonly record struct DateTimeUtc(DateTime Date)
{
    public DateTimeUtc(ulong timeStamp) : this(DateTime.UnixEpoch.AddMilliseconds(timeStamp)) { }

    /// <summary>The first moment of a month.</summary>
    public DateTimeUtc(int year, int month) : this(new DateTime(year, month, 1, 0, 0, 0, DateTimeKind.Utc)) { }

    public DateTime DateLocal => Date.ToLocalTime();

    /// <summary>Day and time where the player lives, as the menus write them: "8 Aug 20:59".</summary>
    public string Text => DateLocal.ToString(Word("word_dateFormat_MMDDHHmm"), System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>The time of day where the player lives: "20:59".</summary>
    public string TimeOfDay => DateLocal.ToString(Word("word_dateFormat_HHmm"), System.Globalization.CultureInfo.InvariantCulture);

    public static DateTime toDateTime(ulong unixTime) => new DateTimeUtc(unixTime).Date;
}

/// <summary>A time of day.</summary>
public readonly record struct TimeHourMinute(int hour, int minute);

/// <summary>The frame's clock, whatever pace the game's time has.</summary>
public static class RealTime
{
    /// <summary>Seconds since the start, whatever pace the game's time has.</summary>
    public static float time => (float)Time.RealTime;

    public static float deltaTime => Time.UnscaledDelta;
}

/// <summary>Writes the time that is left until a moment.</summary>
public sealed class TimeLeftSetter : Component
{
    public required Label LabelTimeLeft { get; init; }

    public void Setup(ulong timeTo)
    {
        var now = TimeUtility.GetNowTime();
        LabelTimeLeft.Text = $"{Word("word_remain")}  {TimeUtility.ConvertLeftTimeMaxUnit(timeTo > now ? timeTo - now : 0)}";
    }
}
