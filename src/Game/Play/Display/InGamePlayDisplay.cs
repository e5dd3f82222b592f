using System.Numerics;

namespace Lanelight.Play;

/// <summary>What stands around the lanes. It is hidden under the title board, and its sides slide in before the music.</summary>
public sealed class InGamePlayDisplay : PlayComponent
{
    const float SlideDelay = 2.5f;
    const float SlideSeconds = 0.5f;

    /// <summary>How far beyond the screen's edges the sides wait.</summary>
    const float Aside = 700;

    public required Panel Panel_ { get; init; }

    /// <summary>Holds the combo and the judgement.</summary>
    public required Panel Words { get; init; }
    public required Score Score_ { get; init; }
    public required IPower IPower_ { get; init; }
    public required Combo Combo_ { get; init; }
    public required Result Result_ { get; init; }
    public required SceneObject CenterLeftAnchor { get; init; }
    public required SceneObject CenterRightAnchor { get; init; }

    public void ExecAwakeStart()
    {
        CenterLeftAnchor.Position = new Vector3(-Aside, 0, 0);
        CenterRightAnchor.Position = new Vector3(Aside, 0, 0);
        Combo_.Hide();
        Score_.AwakeStart();
    }

    public void ExecAwakeEnd() => Score_.AwakeEnd();

    public void IntroAnimation()
    {
        foreach (var side in (ReadOnlySpan<SceneObject>)[CenterLeftAnchor, CenterRightAnchor])
            side.MoveTo(default, SlideSeconds, Ease.QuadOut).After(SlideDelay);
    }

    public void ChangeUIAlpha(float alpha) => Panel_.Alpha = Words.Alpha = alpha;
}
