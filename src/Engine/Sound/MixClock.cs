namespace Lanelight.Engine;

/// <summary>
/// Tells how much had been mixed at any moment. An output asks for each buffer late by a little more or less, but
/// never early: the straight line through its earliest requests is the even flow of sound.
/// All moments are seconds of the game's clock.
/// </summary>
sealed class MixClock
{
    const double Window = 0.25;

    /// <summary>From one window to the next, neither a crystal nor <see cref="Pace"/> loses so much.</summary>
    const double Gap = 0.006;

    /// <summary>How much faster or slower the line may run to get back to where it belongs.</summary>
    const double Bend = 0.02;

    /// <summary>What is further off doesn't come back by bending: the output stood still, or has just begun.</summary>
    const double Break = 0.1;

    /// <summary>So far the line runs on while no request comes; then time waits for the output.</summary>
    const double Reserve = 0.25;

    /// <summary>An output fills its own buffers in a burst when it begins; its pace shows only after that.</summary>
    const double Settling = 0.5;

    double ahead = double.NaN;
    double home;
    double settled;
    double best = double.NegativeInfinity;
    double bestBefore = double.NegativeInfinity;
    double windowEnd;
    double marked;
    double mixed;
    bool ranDry, hadGap;

    /// <summary>Seconds of sound that wait in the output when it asks for more. A request that is later comes after a gap.</summary>
    public double Queue { get; private set; } = double.PositiveInfinity;

    /// <summary>How often the output stood still for a moment. Requests that are merely late don't count.</summary>
    public int Gaps { get; private set; }

    /// <summary>Seconds by which the output has got ahead of the clock since it began, or has fallen behind.</summary>
    public double Drift => marked < settled ? 0 : ahead - home;

    /// <summary>Seconds of sound that the output had taken when it last asked for more.</summary>
    public double Taken => Volatile.Read(ref mixed);

    /// <summary>Another output takes over, with its own <see cref="Queue"/>.</summary>
    public void Begin(double queue)
    {
        (Queue, ranDry, hadGap, windowEnd) = (queue, false, false, 0);
        (best, bestBefore) = (double.NegativeInfinity, double.NegativeInfinity);
        Volatile.Write(ref ahead, double.NaN);
    }

    /// <summary>An output asks for its next buffer, after so many frames.</summary>
    public void Mark(double moment, long frames)
    {
        Volatile.Write(ref mixed, (double)frames / Mixer.SampleRate);
        var asked = mixed - moment;
        if (moment >= windowEnd)
            BeginWindow(moment, asked);
        best = Math.Max(best, asked);

        var goal = Math.Max(best, bestBefore);
        var off = goal - ahead;
        if (Math.Abs(off) < Break)
            Volatile.Write(ref ahead, ahead + Math.Clamp(off, Bend * (marked - moment), Bend * (moment - marked)));
        else
            (ahead, settled) = (goal, moment + Settling);
        if (moment < settled)
            home = ahead;
        else
            ranDry |= goal - asked > Queue;
        marked = moment;
    }

    void BeginWindow(double moment, double asked)
    {
        // The time that a gap has cost is still missing in the next window.
        hadGap = !hadGap && (ranDry || bestBefore - best > Gap);
        if (hadGap)
            Gaps++;
        ranDry = false;
        (bestBefore, best, windowEnd) = (best, asked, moment + Window);
    }

    /// <summary>Frames that had been mixed at a moment.</summary>
    public double FramesAt(double moment)
    {
        var seconds = moment + Volatile.Read(ref ahead);
        return double.IsNaN(seconds) ? 0 : Math.Min(seconds, Volatile.Read(ref mixed) + Reserve) * Mixer.SampleRate;
    }
}
