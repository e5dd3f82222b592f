using System.Collections;
using System.Numerics;

namespace Lanelight.Play;

/// <summary>Says that the song is cleared; the play is left when it has been said.</summary>
public sealed class RhythmGameClearAnimController : PlayComponent
{
    const string Cleared = "MusicGameClear";
    const float Delay = 0.2f;

    public required Animator Animator { get; init; }
    public required Image Back { get; init; }
    public required SceneObject Word { get; init; }

    /// <summary>The band of light comes from the left, the word widens.</summary>
    public static AnimatorController Motion { get; } = new(new Clip(Cleared, 3.2f)
        .Fade("Back", (0, 0), (0.2f, 1), (2.9f, 1), (3.2f, 0))
        .Move("Back", (0, new(-200, 0)), (0.2f, default, Ease.QuadOut))
        .Fade("Word", (0.1f, 0), (0.2f, 1), (2.9f, 1), (3.2f, 0))
        .Scale("Word", (0.1f, new Vector2(0.7f, 1)), (0.35f, Vector2.One, Ease.BackOut))
        .Call(3.2f, nameof(ClearAnimationFinished)));

    /// <summary>A full combo has the middle of the screen: below it, the word alone is enough.</summary>
    public void PlayAnimation(bool isFullCombo)
    {
        if (isFullCombo)
        {
            Back.Enabled = false;
            Word.Sized(0.55f).Y -= 150;
        }
        Object.Active = true;
        StartRoutine(PlayLater());
    }

    protected override void OnWake() => Object.Active = false;

    [CalledBy(Cleared)]
    void ClearAnimationFinished()
    {
        InGameManager_.ChangeGameState(GameState.GameClearAnimEnd);
        InGameManager_.OnGameClearAnimationFinished();
    }

    IEnumerator PlayLater()
    {
        yield return Wait.Seconds(Delay);
        Animator.Enabled = true;
    }
}

/// <summary>Celebrates a chart that was played in one combo, as long as the scene stays.</summary>
public sealed class RhythmGameFullComboAnimator : Component
{
    const string TextIn = "FullCombo_text_in";

    /// <summary>The word falls with a bounce.</summary>
    public static AnimatorController Motion { get; } = new(new Clip(TextIn, 2)
        .Fade("Back", (0, 0), (0.15f, 1))
        .Fade("Word", (0, 0), (0.1f, 1))
        .Move("Word", (0, new(0, 240)), (0.35f, new(0, 0), Ease.BackOut))
        .Scale("Star1", (0.35f, 0), (0.5f, 1, Ease.BackOut))
        .Scale("Star2", (0.43f, 0), (0.58f, 1, Ease.BackOut))
        .Scale("Star3", (0.51f, 0), (0.66f, 1, Ease.BackOut)));

    public void Play() => Object.Active = true;

    protected override void OnWake() => Object.Active = false;
}
