using System.Collections;

namespace Lanelight.Boot;

/// <summary>A member of a band who comes onto the road soon after the first picture.</summary>
sealed class TitleFigure : Component
{
    const float HopHeight = 40, HopTime = 0.35f;

    public required string Band { get; init; }

    public required float Delay { get; init; }

    public required Sprite Figure { get; init; }

    protected override void OnWake() => Get<Panel>()!.Alpha = 0;

    protected override void OnStart() => StartRoutine(Appear());

    IEnumerator Appear()
    {
        yield return Wait.Seconds(Delay);
        var art = TitleArt.LoadFigure(Band);
        while (!art.IsCompleted)
            yield return null;
        Figure.Atlas = art.Result;
        Object.FadeTo(1, HopTime / 2, Ease.Linear);
        Figure.Object.Y = HopHeight;
        Figure.Object.Jump();
        Figure.Object.MoveTo(default, HopTime, Ease.BackOut);
    }
}
