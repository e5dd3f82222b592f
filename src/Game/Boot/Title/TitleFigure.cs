using System.Collections;
using Lanelight.Content;

namespace Lanelight.Boot;

/// <summary>A band's singer, who comes onto the road soon after the first picture and sings there.</summary>
sealed class TitleFigure : Component
{
    const float HopHeight = 40, HopTime = 0.35f, Size = 0.82f, SecondsPerBeat = 0.6f;

    public required int Member { get; init; }

    public required float Delay { get; init; }

    /// <summary>Beats that this singer is ahead, so that the five keep time without doing the same.</summary>
    public required int Lead { get; init; }

    protected override void OnWake() => Get<Panel>()!.Alpha = 0;

    protected override void OnStart() => StartRoutine(Sing());

    IEnumerator Sing()
    {
        yield return Wait.Seconds(Delay);
        var art = TitleArt.LoadSinger(Member);
        while (!art.IsCompleted)
            yield return null;

        var figure = Group("Figure").Put(new SDFigure { Atlas = art.Result, HoldsInstrument = true });
        Object.AddChild(figure.At(0, HopHeight).Object.Sized(Size));
        Object.FadeTo(1, HopTime / 2, Ease.Linear);
        figure.Object.MoveTo(default, HopTime, Ease.BackOut);
        while (true)
        {
            figure.KeepTime(Time.RealTime / SecondsPerBeat + Lead, SecondsPerBeat);
            yield return null;
        }
    }
}
