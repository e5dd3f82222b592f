/*
 * Fades the title board in on waking, holds it, and fades it out once Play is called. With a
 * target score the title first slides out to the left and the target comes in from the right. Both
 * ways end in FadeAway, which reports the end to the game's state and switches the object off.
 */
using System.Collections;

namespace Lanelight.Play;

/// <summary>The title board: song, difficulty and who made it, and in a co-op play the score to reach.</summary>
public sealed class RhythmGameStartAnimation : PlayComponent
{
    const float OVER_DISTANCE_X = 50;
    /// <summary>
    /// Without a target Play takes 1 + 1 = 2 seconds; with one, 0.5 + 0.25 + 0.25 + 1.75 + 1 =
    /// 3.75.
    /// </summary>
    const float ComeSeconds = 0.3f, HoldSeconds = 1, FadeSeconds = 1;
    const float TitleSeconds = 0.5f, SlideSeconds = 0.25f, TargetSeconds = 1.75f;

    public required Panel Board { get; init; }
    public required Panel TitleComponent { get; init; }
    public required Panel ScoreTargetComponent { get; init; }
    public required Label TargetScoreLabel { get; init; }

    /// <summary>When it has faded, the play goes on.</summary>
    public void Play()
    {
        var start = RhythmGameStartData.Instance;
        // Zero stands for no target: another mode, missing target data or a score of 0 shows the
        // title alone.
        var target = start.PlayMode == RhythmGamePlayMode.Multi ? start.RhythmGameTargetData?.targetScore ?? 0 : 0;
        StartRoutine(target == 0 ? FadeAway(HoldSeconds) : ShowTarget(target));
    }

    protected override void OnWake()
    {
        (ScoreTargetComponent.Object.Active, Board.Alpha) = (false, 0);
        Board.Object.FadeTo(1, ComeSeconds, Ease.QuadOut);
    }

    IEnumerator ShowTarget(uint score)
    {
        TargetScoreLabel.Text = $"{score}";
        yield return Wait.Seconds(TitleSeconds);
        yield return Slide(TitleComponent, 0, -OVER_DISTANCE_X, 1, 0);
        TitleComponent.Object.Active = false;
        ScoreTargetComponent.Object.Active = true;
        yield return Slide(ScoreTargetComponent, OVER_DISTANCE_X, 0, 0, 1);
        yield return FadeAway(TargetSeconds);
    }

    static IEnumerator Slide(Panel part, float fromX, float toX, float fromAlpha, float toAlpha)
    {
        // Halfway, at 0.125 seconds, the title is at -25 with alpha 0.5. The loop ends short of
        // the goal, so the exact end values are set after it.
        for (var time = Time.Delta; time < SlideSeconds; time += Time.Delta)
        {
            part.Object.X = Between.At(fromX, toX, time / SlideSeconds);
            part.Alpha = Between.At(fromAlpha, toAlpha, time / SlideSeconds);
            yield return null;
        }
        (part.Object.X, part.Alpha) = (toX, toAlpha);
    }

    IEnumerator FadeAway(float hold)
    {
        yield return Wait.Seconds(hold);
        for (var time = Time.Delta; time < FadeSeconds; time += Time.Delta)
        {
            Board.Alpha = 1 - time / FadeSeconds;
            yield return null;
        }
        // Only here does the board announce its end; the object that runs this routine is switched
        // off after that.
        InGameManager_.ChangeGameState(GameState.OPFirstAnimEnd);
        Object.Active = false;
    }
}
