using System.Numerics;

namespace Lanelight.Engine;

public enum LoopMode { None, Loop, PingPong }

/// <summary>
/// A change of an object over time. It begins with the next step, from what it finds then, and rests while its object
/// is off. Its end is always reported, also when it is replaced or stopped; only a destroyed object takes it along.
/// </summary>
public sealed class Tween
{
    static readonly List<Tween> Running = [];

    readonly SceneObject target;
    readonly float seconds;
    readonly Curve curve;
    readonly Func<Action<float>> begin;
    Action<float>? show;
    Action? onEnd;
    LoopMode loop;
    string name = "";
    double passed;
    bool isUnscaled;
    bool isStopped;

    /// <summary>Begin is called when it starts to move; what it returns shows the state at a share of the way.</summary>
    internal Tween(SceneObject target, float seconds, Curve? curve, Func<Action<float>> begin)
    {
        (this.target, this.seconds, this.curve, this.begin) = (target, seconds, curve ?? Ease.ExpoOut, begin);
        Running.Add(this);
    }

    public bool HasEnded { get; private set; }

    /// <summary>Whether the tween has reached its end value, and wasn't stopped or replaced on the way.</summary>
    public bool HasArrived { get; private set; }

    public Tween After(float delay)
    {
        passed = -delay;
        return this;
    }

    public Tween Repeat(LoopMode mode)
    {
        loop = mode;
        return this;
    }

    /// <summary>Lets the tween run in real time, whatever the game's time does.</summary>
    public Tween Unscaled()
    {
        isUnscaled = true;
        return this;
    }

    /// <summary>Names the tween. An object has one tween of a name, so this one replaces the other.</summary>
    public Tween Named(string newName)
    {
        target.StopTween(newName);
        name = newName;
        return this;
    }

    /// <summary>Adds a call that is made once, when the tween ends in whichever way.</summary>
    public Tween Then(Action callback)
    {
        onEnd += callback;
        return this;
    }

    /// <summary>Stops the tween where it is. Its end is reported in the next step.</summary>
    public void Stop() => isStopped = true;

    internal static void StopAll(SceneObject target, string? name)
    {
        foreach (var tween in Running)
            if (tween.target == target && (name == null || tween.name == name))
                tween.Stop();
    }

    internal static void StepAll()
    {
        var count = Running.Count;
        for (var i = 0; i < count; i++)
            Running[i].Step();
        Running.RemoveAll(static tween => tween.HasEnded);
    }

    internal static void Reset() => Running.Clear();

    void Step()
    {
        if (!target.Exists())
            HasEnded = true;
        else if (isStopped)
            End();
        else if (target.ActiveInScene)
            Move();
    }

    void Move()
    {
        passed += isUnscaled ? Time.UnscaledDelta : Time.Delta;
        if (passed < 0)
            return;
        try
        {
            show ??= begin();
            HasArrived = seconds <= 0 || (loop == LoopMode.None && passed >= seconds - 1e-6);
            show(HasArrived ? 1 : curve(ShareOfTime));
        }
        catch (Exception e)
        {
            Log.Error($"A tween of '{target.Path}' failed", e);
            HasArrived = true;
        }
        if (HasArrived)
            End();
    }

    float ShareOfTime
    {
        get
        {
            var rounds = passed / seconds;
            var whole = Math.Floor(rounds);
            var share = (float)(rounds - whole);
            return loop == LoopMode.PingPong && whole % 2 == 1 ? 1 - share : share;
        }
    }

    void End()
    {
        HasEnded = true;
        Guard.Call(onEnd, target, "at the end of a tween");
    }
}

partial class SceneObject
{
    /// <summary>Moves the object to a place in its parent.</summary>
    public Tween MoveTo(Vector3 end, float seconds, Curve? curve = null) => new(this, seconds, curve, () =>
    {
        var start = Position;
        return share => Position = Between.At(start, end, share);
    });

    public Tween ScaleTo(Vector2 end, float seconds, Curve? curve = null) => new(this, seconds, curve, () =>
    {
        var start = Scale;
        return share => Scale = Between.At(start, end, share);
    });

    public Tween ScaleTo(float end, float seconds, Curve? curve = null) => ScaleTo(new Vector2(end), seconds, curve);

    /// <summary>Gives the object this scale at once and lets it spring to its own size, a little beyond it first.</summary>
    public Tween PopFrom(float scale, float seconds) => Sized(scale).ScaleTo(1, seconds, Ease.BackOut);

    /// <summary>Fades the object's panel with all that this holds, or else what the object itself shows.</summary>
    public Tween FadeTo(float end, float seconds, Curve? curve = null) => new(this, seconds, curve, () =>
    {
        var start = Alpha;
        return share => Alpha = start + (end - start) * share;
    });

    public Tween ColorTo(Color end, float seconds, Curve? curve = null) => new(this, seconds, curve, () =>
    {
        var start = Color;
        return share => Color = Color.Blend(start, end, share);
    });

    /// <summary>Shakes the object around its place, ever less, by so many units at first.</summary>
    public Tween Shake(Vector2 amount, float seconds) => new(this, seconds, Ease.Linear, () =>
    {
        var home = Position;
        return share => Position = home + (1 - share) *
            new Vector3(amount.X * (Random.Shared.NextSingle() * 2 - 1), amount.Y * (Random.Shared.NextSingle() * 2 - 1), 0);
    });

    /// <summary>Changes a number from one value to another; the last call brings exactly the end value.</summary>
    public Tween Animate(float from, float to, float seconds, Action<float> step, Curve? curve = null) =>
        new(this, seconds, curve, () => share => step(share == 1 ? to : from + (to - from) * share));

    public void StopTween(string tweenName) => Tween.StopAll(this, tweenName);

    public void StopTweens() => Tween.StopAll(this, null);

    /// <summary>The alpha of the object's panel, or else of what it shows itself.</summary>
    internal float Alpha
    {
        get => Get<Panel>()?.Alpha ?? Get<Drawable>()?.Alpha ?? 1;
        set
        {
            if (Get<Panel>() is { } panel)
                panel.Alpha = value;
            else if (Get<Drawable>() is { } drawable)
                drawable.Alpha = value;
        }
    }

    internal Color Color
    {
        get => Get<Drawable>()?.Color ?? Color.White;
        set
        {
            if (Get<Drawable>() is { } drawable)
                drawable.Color = value;
        }
    }
}
