/*
 * Template builds the numbers 3, 2 and 1, all unseen, with a disabled animator whose one clip
 * moves them. Play shows the object and starts the clip, which calls back by method name: OnBeat
 * as each number begins, and OnFinish at the end, which hides everything and hands over to the
 * game manager.
 */
using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>Three beats to find the lanes again, then the song goes on.</summary>
public sealed class ContinueCountDown : PlayComponent
{
    const string CountDown = "ContinueCountDownAnimation";
    const int Beats = 3;

    public required Animator countDownAnimator { get; init; }

    public static ContinueCountDown Template()
    {
        var animator = new Animator { Controller = new AnimatorController(Motion()), Enabled = false };
        var numbers = Group("CountDown");
        // The group names 0 to 2 are the paths by which the clip finds them; group 0 holds the 3.
        for (var i = 0; i < Beats; i++)
            numbers.AddChild(Group($"{i}",
                PlayTemplates.Text("Number", $"{Beats - i}", 220, Fonts.Heavy, Palette.Paper, Display.ManualWidth / 2, 300)
                    .Outlined(Palette.Violet, 9))
                    .Add(new Panel { Depth = 14, Alpha = 0 }));
        return numbers.Add(animator).Put(new ContinueCountDown { countDownAnimator = animator });
    }

    public void Play()
    {
        Object.Active = countDownAnimator.Enabled = true;
        countDownAnimator.Play(CountDown);
    }

    protected override void OnWake() => Object.Active = false;

    static Clip Motion()
    {
        var clip = new Clip(CountDown, Beats);
        // Group 1 fades in from 1 to 1.1, holds until 1.8 and is gone at 2, just as group 2
        // begins.
        for (var i = 0; i < Beats; i++)
            clip.Fade($"{i}", (i, 0), (i + 0.1f, 1), (i + 0.8f, 1), (i + 1, 0))
                .Scale($"{i}", (i, new Vector2(1.6f)), (i + 0.25f, Vector2.One, Ease.BackOut))
                .Call(i, nameof(OnBeat));
        return clip.Call(Beats, nameof(OnFinish));
    }

    [CalledBy(CountDown)]
    void OnBeat() => SoundManager.Instance.PlaySEOneShot("SE_RHYTHM_COUNT");

    [CalledBy(CountDown)]
    void OnFinish()
    {
        Object.Active = false;
        InGameManager_.StartGameFromContinue();
    }
}
