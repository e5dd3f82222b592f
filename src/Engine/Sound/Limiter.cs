namespace Lanelight.Engine;

/// <summary>
/// Keeps the sum of many sounds below full scale. A loud passage is turned down and comes back within a quarter of
/// a second; the little that stands out before that is bent instead of cut off. Anything quieter passes unchanged.
/// Sums that are added up elsewhere share full scale.
/// </summary>
sealed class Limiter
{
    const float Knee = 0.92f;
    const float BackPerFrame = 4f / Mixer.SampleRate;

    float gain = 1;

    /// <param name="block">Stereo frames.</param>
    /// <param name="share">How much of full scale is theirs.</param>
    public void Apply(Span<float> block, float share = 1)
    {
        var knee = Knee * share;
        var peak = 0f;
        foreach (var sample in block)
            peak = Math.Max(peak, Math.Abs(sample));
        var frames = block.Length / 2;
        var next = Math.Min(gain + BackPerFrame * frames, peak > knee ? knee / peak : 1);
        if (gain == 1 && next >= 1)
            return;

        next = Math.Min(next, 1);
        var step = (next - gain) / frames;
        for (var i = 0; i < block.Length; i += 2)
        {
            gain += step;
            block[i] = Bend(block[i] * gain, share);
            block[i + 1] = Bend(block[i + 1] * gain, share);
        }
        gain = next;
    }

    static float Bend(float sample, float share)
    {
        var over = Math.Abs(sample) / share - Knee;
        return over <= 0 ? sample : MathF.CopySign((Knee + (1 - Knee) * MathF.Tanh(over / (1 - Knee))) * share, sample);
    }
}
