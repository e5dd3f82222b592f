namespace Lanelight.Engine.Deforming;

/// <summary>What a motion queue plays: a motion or an expression.</summary>
public interface IDeformMotion
{
    /// <summary>Seconds in which the motion takes over from whatever ran before it.</summary>
    float FadeIn { get; }

    bool HasEnded(float time);

    /// <summary>Writes the value that the motion wants for every parameter at this time.</summary>
    void Sample(DeformParameters parameters, float time, Span<float> pose);
}

/// <summary>Plays one motion after another. An interrupted one keeps moving while the next fades in, so that nothing stops dead.</summary>
public class MotionQueue
{
    readonly List<(int Number, IDeformMotion Motion, float Time)> entries = new(4);
    int started;

    /// <returns>The number of its entry.</returns>
    public int StartMotion(IDeformMotion motion)
    {
        entries.Add((started, motion, 0));
        return started++;
    }

    /// <summary>Whether the entry with this number has ended; true also for a number that was never handed out, such as -1.</summary>
    public bool IsFinished(int number)
    {
        foreach (var entry in entries)
            if (entry.Number == number)
                return false;
        return true;
    }

    /// <summary>Advances by one step and writes the parameters.</summary>
    /// <returns>Whether any motion ran.</returns>
    public virtual bool updateParam(DeformModel model)
    {
        if (entries.Count == 0)
            return false;

        var parameters = model.Parameters;
        Span<float> pose = stackalloc float[parameters.Values.Length];
        var covered = 0;
        for (var i = 0; i < entries.Count; i++)
        {
            var (_, motion, time) = entries[i] = entries[i] with { Time = entries[i].Time + Time.Delta };
            var hasEnded = motion.HasEnded(time);
            var weight = hasEnded || time >= motion.FadeIn ? 1 : Smooth.Step(time / motion.FadeIn);
            motion.Sample(parameters, time, pose);
            for (var index = 0; index < pose.Length; index++)
                parameters.Set(index, pose[index], weight);
            if (weight >= 1)
                covered = hasEnded && i == entries.Count - 1 ? i + 1 : i;
        }
        entries.RemoveRange(0, covered);
        return true;
    }
}
