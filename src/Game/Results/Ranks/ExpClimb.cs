namespace Lanelight.Results;

/// <summary>Runs a gauge from one level and its experience to another, filling it once for every level on the way.</summary>
/// <param name="expOfLevel">The experience that it takes to leave a level; zero at the cap.</param>
public sealed class ExpClimb(GaugeController gauge, Func<uint, uint> expOfLevel)
{
    uint targetExp;
    float stepSeconds;
    Action? onLevelUp, onEnd;

    public SceneObject Gauge => gauge.Object;

    /// <summary>The level that shows now.</summary>
    public uint Level { get; private set; }

    public uint StartLevel { get; private set; }

    public uint TargetLevel { get; private set; }

    public bool IsCapped => expOfLevel(Level) == 0;

    /// <summary>The experience that the gauge still lacks for the next level.</summary>
    public long Rest => (long)(gauge.MaxValue - gauge.CurrentValue);

    /// <summary>Shows a level at rest, which is also the target until <see cref="Aim"/> names another.</summary>
    public void Begin(uint level, uint exp)
    {
        Level = level;
        Aim(level, exp);
        Show(exp);
    }

    public void Aim(uint level, uint exp) => (StartLevel, TargetLevel, targetExp) = (Level, Math.Max(level, Level), exp);

    /// <summary>Levels at the cap pass at once.</summary>
    public void Play(float secondsPerLevel, Action levelUp, Action? end = null)
    {
        (stepSeconds, onLevelUp, onEnd) = (secondsPerLevel, levelUp, end);
        Step();
    }

    /// <summary>Ends a running climb at its target, with one level-up for all the levels that were left.</summary>
    public void Skip()
    {
        if (!gauge.IsPlay)
            return;
        if (Level < TargetLevel)
        {
            Level = TargetLevel;
            onLevelUp?.Invoke();
        }
        gauge.SkipAnimation();
    }

    void Step() => gauge.Play(IsCapped || Level < TargetLevel ? gauge.MaxValue : targetExp, 0, IsCapped ? 0 : stepSeconds, EndStep);

    void EndStep()
    {
        if (Level == TargetLevel)
        {
            Show(targetExp);
            onEnd?.Invoke();
            return;
        }
        Level++;
        Show(0);
        onLevelUp?.Invoke();
        Step();
    }

    void Show(uint exp) => gauge.Init(0, IsCapped ? 1 : expOfLevel(Level), IsCapped ? 1 : exp);
}
