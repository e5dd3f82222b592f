namespace Lanelight.Engine.Deforming;

/// <summary>Curves of parameters over time. Those that it doesn't name stand at rest, so it undoes whatever it interrupts.</summary>
public sealed class DeformMotion(float duration, MotionCurve[] curves) : IDeformMotion
{
    public float Duration => duration;

    public float FadeIn => 0.3f;

    public bool Loops { get; set; }

    public bool HasEnded(float time) => !Loops && time >= duration;

    public void Sample(DeformParameters parameters, float time, Span<float> pose)
    {
        var kinds = parameters.Kinds;
        for (var i = 0; i < pose.Length; i++)
            pose[i] = kinds[i].Rest;
        time = Loops ? time % duration : time;
        foreach (var curve in curves)
            if (parameters.IndexOf(curve.Parameter) is >= 0 and var index)
                pose[index] = curve.At(time, kinds[index]);
    }

    public byte[] ToBytes() => Packing.Write(writer =>
    {
        writer.Write(duration);
        writer.Write(curves, curve =>
        {
            writer.Write(curve.Parameter);
            writer.Write(curve.Times, writer.Write);
            writer.Write(curve.Values, writer.Write);
        });
    });

    /// <exception cref="InvalidDataException">The bytes are no motion.</exception>
    public static DeformMotion FromBytes(byte[] data) => Packing.Read(data, "motion", static reader => new DeformMotion(
        reader.ReadSingle(), reader.ReadArray(static from => new MotionCurve(from.ReadString(), from.ReadFloats(), from.ReadFloats()))));
}

/// <summary>Two keys or more, at rising times. The curve runs smoothly through them and never overshoots one.</summary>
public sealed record MotionCurve(string Parameter, float[] Times, float[] Values)
{
    /// <summary>Stands in a key for the parameter's value at rest in the model that plays the motion.</summary>
    public const float Rest = float.NaN;

    internal float At(float time, RigParameter kind)
    {
        var next = 1;
        while (next < Times.Length - 1 && Times[next] < time)
            next++;
        var span = Times[next] - Times[next - 1];
        var t = Math.Clamp((time - Times[next - 1]) / span, 0, 1);
        var (from, to) = (ValueOf(next - 1, kind), ValueOf(next, kind));
        if (kind.IsStepped)
            return t < 0.5f ? from : to;
        var (leaving, arriving) = (SlopeAt(next - 1, kind) * span, SlopeAt(next, kind) * span);
        return Between.At(from, to, Smooth.Step(t)) + t * (1 - t) * (leaving * (1 - t) - arriving * t);
    }

    float ValueOf(int key, RigParameter kind) => float.IsNaN(Values[key]) ? kind.Rest : Values[key];

    /// <summary>
    /// The curve's slope at a key: the harmonic mean of the slopes to either side; level at the ends and where the curve turns round.
    /// </summary>
    float SlopeAt(int key, RigParameter kind)
    {
        if (key == 0 || key == Times.Length - 1)
            return 0;
        var before = (ValueOf(key, kind) - ValueOf(key - 1, kind)) / (Times[key] - Times[key - 1]);
        var after = (ValueOf(key + 1, kind) - ValueOf(key, kind)) / (Times[key + 1] - Times[key]);
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }
}
