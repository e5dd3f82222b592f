namespace Lanelight.Engine.Deforming;

/// <summary>Blinks every 2.5 to 6 seconds, one time in six twice.</summary>
public sealed class EyeBlink(Random random)
{
    public const string LeftEye = "EYE_L_OPEN", RightEye = "EYE_R_OPEN";
    const float Closing = 0.06f, Closed = 0.04f, Opening = 0.1f;

    /// <summary>Seconds since the blink began; negative while waiting for it. The first comes sooner.</summary>
    float time = -0.5f - 3 * random.NextSingle();
    bool isSecond;

    /// <summary>Advances by one step and writes both eyes as the openness, from 1 to 0 and back, times these values.</summary>
    public void Update(DeformModel model, float left, float right)
    {
        time += Time.Delta;
        if (time >= Closing + Closed + Opening)
        {
            isSecond = !isSecond && random.Next(6) == 0;
            time = isSecond ? -0.08f : -2.5f - 3.5f * random.NextSingle();
        }
        var openness = 1 - Smooth.Step(time / Closing) + Smooth.Step((time - Closing - Closed) / Opening);
        model.Parameters.Set(LeftEye, openness * left);
        model.Parameters.Set(RightEye, openness * right);
    }
}
