using System.Numerics;

namespace Lanelight.Engine;

/// <summary>A value at a moment of a clip, and the curve that leads to it from the one before; written as a tuple.</summary>
public readonly record struct Frame<T>(float Time, T Value, Curve? Curve = null)
{
    public static implicit operator Frame<T>((float Time, T Value) frame) => new(frame.Time, frame.Value);

    public static implicit operator Frame<T>((float Time, T Value, Curve Curve) frame) =>
        new(frame.Time, frame.Value, frame.Curve);
}

/// <summary>Finds the values between frames, which stand in the order of their time.</summary>
static class Frames
{
    public static T At<T>(Frame<T>[] frames, float time, Func<T, T, float, T> blend)
    {
        var next = 0;
        while (next < frames.Length && frames[next].Time <= time)
            next++;
        if (next == 0)
            return frames[0].Value;
        if (next == frames.Length)
            return frames[^1].Value;
        var (from, to) = (frames[next - 1], frames[next]);
        var share = (time - from.Time) / (to.Time - from.Time);
        return blend(from.Value, to.Value, to.Curve?.Invoke(share) ?? share);
    }

    public static float Between(Frame<float>[] frames, float time) => At(frames, time, Blend);

    public static Color Between(Frame<Color>[] frames, float time) => At(frames, time, Color.Blend);

    public static float Blend(float from, float to, float share) => from + (to - from) * share;

    /// <summary>The former value, for what can't be blended: it stays until the next one's time.</summary>
    public static T Former<T>(T from, T to, float share) => from;
}

/// <summary>
/// A state of an animator: what moves on the objects below it, and what is called when. Objects are named by their
/// path from the animator's; "" is its own. A clip of no length shows a pose.
/// <code>new Clip("Pop", 0.3f).Scale("", (0, 0), (0.2f, 1.1f, Ease.QuadOut), (0.3f, 1)).Call(0.3f, "OnPopped")</code>
/// </summary>
public sealed class Clip(string name, float seconds, bool loops = false)
{
    readonly List<Func<SceneObject, Action<float>?>> tracks = [];
    readonly List<ClipCall> calls = [];
    readonly List<(string Next, string? Flag)> nexts = [];

    public string Name => name;

    public float Seconds => seconds;

    public bool Loops => loops;

    internal IReadOnlyList<Func<SceneObject, Action<float>?>> Tracks => tracks;

    /// <summary>The clip's calls, in order of time.</summary>
    internal List<ClipCall> Calls => calls;

    internal List<(string Next, string? Flag)> Nexts => nexts;

    /// <summary>Adds frames for an object's place in its parent; z stays.</summary>
    public Clip Move(string path, params ReadOnlySpan<Frame<Vector2>> frames) => Add(path, frames, Vector2.Lerp,
        static item => place => item.Position = new Vector3(place, item.Z));

    public Clip Scale(string path, params ReadOnlySpan<Frame<Vector2>> frames) =>
        Add(path, frames, Vector2.Lerp, static item => scale => item.Scale = scale);

    public Clip Scale(string path, params ReadOnlySpan<Frame<float>> frames) =>
        Add(path, frames, Frames.Blend, static item => scale => item.Scale = new Vector2(scale));

    /// <summary>Adds frames for an object's rotation, in degrees counter-clockwise.</summary>
    public Clip Rotate(string path, params ReadOnlySpan<Frame<float>> frames) =>
        Add(path, frames, Frames.Blend, static item => angle => item.Rotation = angle);

    /// <summary>Adds frames for the alpha of an object's panel, or else of what the object itself shows.</summary>
    public Clip Fade(string path, params ReadOnlySpan<Frame<float>> frames) =>
        Add(path, frames, Frames.Blend, static item => alpha => item.Alpha = alpha);

    public Clip Tint(string path, params ReadOnlySpan<Frame<Color>> frames) =>
        Add(path, frames, Color.Blend, static item => color => item.Color = color);

    /// <summary>Adds frames that switch an object on and off.</summary>
    public Clip Show(string path, params ReadOnlySpan<Frame<bool>> frames) =>
        Add(path, frames, Frames.Former, static item => isOn => item.Active = isOn);

    /// <summary>Adds frames that give a component one name after the other.</summary>
    public Clip Run<T>(string path, Action<T, string> set, params ReadOnlySpan<Frame<string>> frames) where T : Component =>
        Add(path, frames, Frames.Former, item => item.Get<T>() is { } component ? name => set(component, name) : null);

    /// <summary>Adds a call of a method by its name, on whichever component of the animator's object has it.</summary>
    public Clip Call(float time, string method, object? argument = null)
    {
        var later = calls.FindIndex(other => other.Time > time);
        calls.Insert(later < 0 ? calls.Count : later, new ClipCall(time, method, argument));
        return this;
    }

    /// <summary>Says which state follows: at this one's end, or as soon as a flag of the animator is set.</summary>
    public Clip Then(string next, string? flag = null)
    {
        nexts.Add((next, flag));
        return this;
    }

    internal int RoundAt(double time) => loops && seconds > 0 ? (int)(time / seconds) : 0;

    /// <summary>The moment whose pose shows: a clip that doesn't loop stays at its end.</summary>
    internal double TimeInRound(double time) => loops && seconds > 0 ? time % seconds : Math.Min(time, seconds);

    Clip Add<T>(string path, ReadOnlySpan<Frame<T>> frames, Func<T, T, float, T> blend, Func<SceneObject, Action<T>?> setterOf)
    {
        var ordered = frames.ToArray();
        tracks.Add(root =>
        {
            var item = path.Length == 0 ? root : root.Find(path);
            if (item != null && setterOf(item) is { } set)
                return time => set(Frames.At(ordered, time, blend));
            Log.Error($"The clip '{name}' finds nothing to move at '{path}' below '{root.Path}'");
            return null;
        });
        return this;
    }
}
