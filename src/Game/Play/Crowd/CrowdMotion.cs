using static Lanelight.Play.PsylliumObject;

namespace Lanelight.Play;

/// <summary>
/// Lets the crowd's rows bounce with the beat, half a beat apart and as high as their sticks' movement asks for. The
/// middle of the crowd makes way for the lanes.
/// </summary>
public sealed class CrowdMotion : PlayPart
{
    /// <summary>The lanes begin to show two seconds into the intro.</summary>
    const float MakeWayDelay = 2, MakeWaySeconds = 1;

    float height;

    /// <summary>From back to front: how large a row's people are, and the objects that hold them and their sticks.</summary>
    public required (float Size, SceneObject[] Parts)[] Rows { get; init; }

    /// <summary>Panels of the people and sticks where the lanes come to lie.</summary>
    public required SceneObject[] Middle { get; init; }

    public override void IntroAnimation() => FadeMiddle(0, MakeWayDelay);

    public override void OutroAnimation() => FadeMiddle(1, 0);

    protected override void OnLateUpdate()
    {
        height = Between.At(height, InGameManager_.PsylliumManager?.MoveMode switch
        {
            PsylliumMoveMode.Jump => 16,
            PsylliumMoveMode.Cheer => 10,
            PsylliumMoveMode.Sway => 4,
            _ => 2,
        }, 0.1f);
        for (var row = 0; row < Rows.Length; row++)
        {
            var y = height * Rows[row].Size * MathF.Abs(MathF.Sin((InGameManager_.StageBeats + row * 0.5f) * MathF.PI));
            foreach (var part in Rows[row].Parts)
                part.Y = y;
        }
    }

    void FadeMiddle(float alpha, float delay)
    {
        foreach (var part in Middle)
            if (part.Exists())
                part.FadeTo(alpha, MakeWaySeconds, Ease.QuadInOut).After(delay);
    }
}
