namespace Lanelight.Engine;

/// <summary>
/// The one clock. Sixty steps a second, and a step always counts 1/60 s; what is read here is the moment of the
/// step that runs, also while missed steps are made up for.
/// </summary>
public static class Time
{
    public const int StepsPerSecond = 60;
    public const float FixedDelta = 0.02f;
    const double StepSeconds = 1.0 / StepsPerSecond;

    static double fixedMoment;
    static double scaledMoment;
    static double skipped;

    /// <summary>The speed of game time as a factor of real time.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Seconds of game time that this step counts.</summary>
    public static float Delta => (float)(StepSeconds * Scale);

    public static float UnscaledDelta => (float)StepSeconds;

    /// <summary>Seconds since the start that don't follow <see cref="Scale"/>.</summary>
    public static double RealTime => Frame * StepSeconds + skipped;

    /// <summary>Number of the present step.</summary>
    public static long Frame { get; private set; }

    /// <summary>Time that passed without steps: the machine slept, or stood still for longer than can be made up for.</summary>
    internal static void Skip(double seconds) => skipped += seconds;

    internal static void Advance()
    {
        Frame++;
        scaledMoment += Delta;
    }

    /// <summary>True as often as a fixed step is due at this moment.</summary>
    internal static bool TakeFixedStep()
    {
        if (fixedMoment + FixedDelta > scaledMoment + 1e-6)
            return false;
        fixedMoment += FixedDelta;
        return true;
    }

    internal static void Reset() => (Frame, skipped, fixedMoment, scaledMoment, Scale) = (0, 0, 0, 0, 1);
}
