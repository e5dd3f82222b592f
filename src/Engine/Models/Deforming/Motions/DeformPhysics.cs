namespace Lanelight.Engine.Deforming;

/// <summary>
/// Adds slow noise to a parameter, so that nobody ever stands quite still. It holds each value for a share of the period.
/// </summary>
public sealed record Drift(string Parameter, float Amplitude, float Seconds, float Hold = 0);

/// <summary>A mass that follows the weighted sum of its inputs; how far it lags behind is added to a parameter.</summary>
public sealed record Spring(string Parameter, float Hertz, float Damping, SpringInput[] Inputs);

public sealed record SpringInput(string Parameter, float Weight);

/// <summary>What moves by itself in one model: drifts first, then springs, each in its order.</summary>
public sealed class DeformPhysics(Drift[] drifts, Spring[] springs, int seed = 0)
{
    readonly (float Position, float Speed)[] masses = new (float, float)[springs.Length];
    double time;
    bool hasBegun;

    /// <summary>Advances by one step and adds to the parameters, which are to be restored before the next.</summary>
    public void Update(DeformModel model)
    {
        var parameters = model.Parameters;
        time += Time.Delta;
        for (var i = 0; i < drifts.Length; i++)
            parameters.Set(drifts[i].Parameter, parameters[drifts[i].Parameter] + drifts[i].Amplitude * Noise(i));
        for (var i = 0; i < springs.Length; i++)
            Swing(springs[i], ref masses[i], parameters);
        hasBegun = true;
    }

    public byte[] ToBytes() => Packing.Write(writer =>
    {
        writer.Write(drifts, drift =>
        {
            writer.Write(drift.Parameter);
            writer.WriteAll(drift.Amplitude, drift.Seconds, drift.Hold);
        });
        writer.Write(springs, spring =>
        {
            writer.Write(spring.Parameter);
            writer.WriteAll(spring.Hertz, spring.Damping);
            writer.Write(spring.Inputs, input =>
            {
                writer.Write(input.Parameter);
                writer.Write(input.Weight);
            });
        });
    });

    /// <summary>Models with different seeds drift differently.</summary>
    /// <exception cref="InvalidDataException">The bytes are no physics.</exception>
    public static DeformPhysics FromBytes(byte[] data, int seed) => Packing.Read(data, "physics", reader => new DeformPhysics(
        reader.ReadArray(static from => new Drift(from.ReadString(), from.ReadSingle(), from.ReadSingle(), from.ReadSingle())),
        reader.ReadArray(static from => new Spring(from.ReadString(), from.ReadSingle(), from.ReadSingle(),
            from.ReadArray(static input => new SpringInput(input.ReadString(), input.ReadSingle())))),
        seed));

    void Swing(Spring spring, ref (float Position, float Speed) mass, DeformParameters parameters)
    {
        var target = 0f;
        foreach (var input in spring.Inputs)
            target += parameters[input.Parameter] * input.Weight;
        if (!hasBegun)
            mass.Position = target;

        // An implicit step: it stays calm however stiff the spring or long the frame.
        var (omega, step) = (MathF.Tau * spring.Hertz, Time.Delta);
        var pull = omega * omega * step;
        mass.Speed = (mass.Speed + pull * (target - mass.Position)) / (1 + 2 * spring.Damping * omega * step + pull * step);
        mass.Position += mass.Speed * step;
        parameters.Set(spring.Parameter, parameters[spring.Parameter] + mass.Position - target);
    }

    /// <summary>Smooth noise from -1 to 1 for one drift.</summary>
    float Noise(int index)
    {
        var drift = drifts[index];
        var place = time / drift.Seconds + 1 + Scatter(index, -1);
        var cell = (int)place;
        var share = ((float)(place - cell) - drift.Hold) / (1 - drift.Hold);
        return Between.At(Scatter(index, cell), Scatter(index, cell + 1), Smooth.Step(share));
    }

    float Scatter(int index, int cell)
    {
        var bits = unchecked((uint)(seed * 31 + index) * 0x9E3779B1 + (uint)cell * 0x85EBCA77);
        bits = unchecked((bits ^ bits >> 15) * 0x2C1B3C6D);
        bits = unchecked((bits ^ bits >> 12) * 0x297A2D39);
        return (bits >> 8) / (float)(1 << 23) - 1;
    }
}
