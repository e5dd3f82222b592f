namespace Lanelight.Frame;

/// <summary>Plays and stops several animators by the names of their states.</summary>
public class AnimatorControllerBase : Component
{
    public required IReadOnlyList<Animator> Animators { get; init; }

    public void Play(string key, int index)
    {
        Animators[index].Enabled = true;
        Animators[index].Play(key);
    }

    public void Play(string key)
    {
        for (var i = 0; i < Animators.Count; i++)
            Play(key, i);
    }

    public void Stop(int index)
    {
        Animators[index].Stop();
        Animators[index].Enabled = false;
    }

    public void Stop()
    {
        for (var i = 0; i < Animators.Count; i++)
            Stop(i);
    }
}

/// <summary>Plays a state of an animator whenever it is switched on.</summary>
public sealed class SimpleAnimationStart : Component
{
    public required Animator Animator { get; init; }

    public required string AnimName { get; init; }

    /// <summary>The layer to play on; without it the first that has the state.</summary>
    public string? Layer { get; init; }

    /// <summary>The share of the state's length that is left out.</summary>
    public float NormalizeTime { get; init; }

    protected override void OnEnable() => Animator.Play(AnimName, NormalizeTime, Layer);
}
