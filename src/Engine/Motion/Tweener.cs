using System.Numerics;

namespace Lanelight.Engine;

/// <summary>
/// A change that a template carries ready to be played, forwards and back. It moves while it is enabled and switches
/// itself off at its end; switched off on the way it stays where it is.
/// </summary>
public abstract class Tweener : Component
{
    /// <summary>Sums of steps come out a little short.</summary>
    const float Close = 1e-4f;

    bool isReverse;
    double wait;

    public float Duration { get; set; } = 1;

    /// <summary>Seconds that each play waits before it begins.</summary>
    public float Delay { get; set; }

    public Curve Curve { get; set; } = Ease.Linear;

    public LoopMode Loop { get; set; }

    /// <summary>Called when a play has come to its end, in either direction.</summary>
    public Action? OnFinish { get; set; }

    /// <summary>How far the change has run: 0 shows the first value, 1 the last.</summary>
    public float Share { get; private set; }

    /// <summary>Plays on from the present value to the last.</summary>
    public void PlayForward() => Play(reverse: false);

    public void PlayReverse() => Play(reverse: true);

    /// <summary>Shows the first value at once.</summary>
    public void ResetToBeginning()
    {
        (Share, isReverse, wait) = (0, false, Delay);
        Show(Curve(0));
    }

    /// <summary>Plays forward from the first value, or shows the last one at once.</summary>
    public void Restart(bool skipToEnd = false)
    {
        (Share, isReverse, wait, Enabled) = (skipToEnd ? 1 : 0, false, Delay, !skipToEnd);
        Show(Curve(Share));
    }

    /// <summary>Shows the object at a share of the way.</summary>
    protected abstract void Show(float share);

    protected internal override void OnWake() => wait = Delay;

    /// <summary>Nobody sees the object as it was before the first value.</summary>
    protected internal override void OnStart() => Show(Curve(Share));

    protected internal override void OnUpdate()
    {
        if (wait > Close)
        {
            wait -= Time.Delta;
            return;
        }

        var step = Duration <= 0 ? 1 : Time.Delta / Duration;
        Share += isReverse ? -step : step;
        var isOver = isReverse ? Share < Close : Share > 1 - Close;
        if (isOver)
            Turn();
        Show(Curve(Share));
        if (isOver && Loop == LoopMode.None)
        {
            Enabled = false;
            OnFinish?.Invoke();
        }
    }

    void Turn()
    {
        Share = isReverse ? 0 : 1;
        if (Loop == LoopMode.PingPong)
            isReverse = !isReverse;
        else if (Loop == LoopMode.Loop)
            Share = 1 - Share;
    }

    void Play(bool reverse)
    {
        (isReverse, wait) = (reverse, Delay);
        Enabled = true;
    }
}

public sealed class PositionTweener : Tweener
{
    public Vector3 From { get; set; }

    public Vector3 To { get; set; }

    protected override void Show(float share) => Object.Position = Between.At(From, To, share);
}

public sealed class ScaleTweener : Tweener
{
    public Vector2 From { get; set; } = Vector2.One;

    public Vector2 To { get; set; } = Vector2.One;

    protected override void Show(float share) => Object.Scale = Between.At(From, To, share);
}

/// <summary>Fades its object's panel, or else what the object itself shows.</summary>
public sealed class AlphaTweener : Tweener
{
    public float From { get; set; } = 1;

    public float To { get; set; } = 1;

    protected override void Show(float share) => Object.Alpha = From + (To - From) * share;
}
