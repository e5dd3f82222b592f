namespace Lanelight.Play;

/// <summary>The stage's beat clock. It keeps what a pass overshoots, so that its beats never drift off the music.</summary>
public sealed class InGameStageCommandManager : PlayPart
{
    double waitSeconds2beat;
    double waitSeconds4beat;

    /// <summary>Raised on every second beat, from the first pass on.</summary>
    public event Action? OnBpm2Beat;

    /// <summary>Raised on every beat.</summary>
    public event Action? OnBpm4Beat;

    public override void ExecUpdate(float deltaTime)
    {
        if (IsDue(ref waitSeconds2beat, deltaTime, beats: 2))
            OnBpm2Beat?.Invoke();
        if (IsDue(ref waitSeconds4beat, deltaTime, beats: 1))
            OnBpm4Beat?.Invoke();
    }

    /// <summary>A new tempo counts from the next beat on.</summary>
    bool IsDue(ref double wait, float deltaTime, int beats)
    {
        wait -= deltaTime;
        if (wait > 0)
            return false;
        wait += 60.0 * beats / InGameManager_.NoteManager_.CurrentBpm;
        return true;
    }
}
