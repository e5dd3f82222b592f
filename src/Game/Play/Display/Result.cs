namespace Lanelight.Play;

/// <summary>Says how the last notes were hit, in a word that pops up and is gone after a second.</summary>
public sealed class Result : PlayComponent
{
    const string NormalResult = "GameJudge";

    /// <summary>The letters are drawn 54 high and shown 46.</summary>
    const float Size = 46 / 54f;

    static readonly string[] Names = ["judge_miss", "judge_bad", "judge_good", "judge_great", "judge_perfect"];

    public required Sprite Sprite { get; init; }
    public required Animator Animator { get; init; }

    public static AnimatorController Motion { get; } = new(
        new Clip("Hidden", 0).Fade("", (0, 0)),
        new Clip(NormalResult, 1)
            .Scale("", (0, 1.25f * Size), (0.08f, Size, Ease.QuadOut))
            .Fade("", (0, 1), (0.9f, 1), (1, 0)));

    public void Show(in OneFrameTotalData total)
    {
        if (total.adjustedResult_ == NoteResultType.None)
            return;
        Sprite.ImageName = Names[(int)total.adjustedResult_];
        Animator.Play(NormalResult);
    }
}
