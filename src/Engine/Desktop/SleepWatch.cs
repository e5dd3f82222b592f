namespace Lanelight.Engine.Desktop;

/// <summary>Notices that the machine has slept: its calendar has gone on meanwhile, while the clock of the steps stood still.</summary>
sealed class SleepWatch
{
    /// <summary>In seconds. A calendar that is set right by less is no sleep.</summary>
    const double ShortestSleep = 10;

    double ahead = CalendarAhead;

    static double CalendarAhead => (DateTime.UtcNow - DateTime.UnixEpoch).TotalSeconds - WindowInput.Now;

    /// <summary>Whether it has, since it was asked last.</summary>
    public bool HasSlept()
    {
        var slept = CalendarAhead - ahead;
        ahead += slept;
        return slept > ShortestSleep;
    }
}
