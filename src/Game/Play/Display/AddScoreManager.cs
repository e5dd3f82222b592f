/*
 * The manager hands each nonzero score to the next label in a ring, and that label restarts its
 * own animation from playTime 0. From then on OnUpdate moves and fades it until three phases have
 * passed.
 */
using System.Text;

namespace Lanelight.Play;

/// <summary>Shows what each hit brought, in small figures that dash past the score. The oldest makes room for the next.</summary>
public sealed class AddScoreManager : PlayComponent
{
    int nextResource;

    public required AddScoreObject[] AddScoreObjectArray { get; init; }

    public void Play(int score)
    {
        if (score == 0)
            return;
        AddScoreObjectArray[nextResource].Play(score);
        nextResource = (nextResource + 1) % AddScoreObjectArray.Length;
    }
}

public sealed class AddScoreObject : Component
{
    const float PhaseSeconds = 0.14f;
    const float StartAside = 50, DashPerFrame = 8, DriftPerFrame = 1;

    readonly StringBuilder text = new(16);
    /// <summary>
    /// Infinity counts as past the last phase, so the label stays hidden until the first Play.
    /// </summary>
    float playTime = float.PositiveInfinity;
    float home;

    public required Label AddScoreLabel { get; init; }

    public void Play(int score)
    {
        AddScoreLabel.SetText(text.Clear().Append('+').Append(score));
        playTime = 0;
        Object.X = home - StartAside;
        Object.Jump();
    }

    protected override void OnWake()
    {
        // Kept because OnUpdate keeps shifting X; each Play starts again from this place.
        home = Object.X;
        AddScoreLabel.Alpha = 0;
    }

    /// <summary>Fades in and dashes, drifts, fades out.</summary>
    protected override void OnUpdate()
    {
        // Each phase lasts 0.14 s: at 0.07 s the alpha is 0.6, at 0.35 s it is down to 0.5.
        var phase = playTime / PhaseSeconds;
        if (phase >= 3)
        {
            AddScoreLabel.Alpha = 0;
            return;
        }
        AddScoreLabel.Alpha = phase < 1 ? 0.2f + 0.8f * phase : MathF.Min(1, 3 - phase);
        Object.X += phase < 1 ? DashPerFrame : DriftPerFrame;
        playTime += Time.Delta;
    }
}
