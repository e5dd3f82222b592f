namespace Lanelight.Play;

/// <summary>A notice over the play that is shown by an animation, and is off until then and after its end.</summary>
public abstract class StackNoticeBase : Component
{
    public required Animator Animator { get; init; }

    public bool IsPlaying { get; private set; }

    public abstract void Play();

    /// <summary>The last frame of each notice's animation calls it.</summary>
    public void OnAnimationEnd()
    {
        Animator.Stop();
        (Animator.Enabled, IsPlaying, Object.Active) = (false, false, false);
    }

    protected override void OnWake() => OnAnimationEnd();

    protected void PlayState(string state)
    {
        (Object.Active, Animator.Enabled, IsPlaying) = (true, true, true);
        Animator.Play(state);
    }
}

/// <summary>A notice that plays the state which its template names.</summary>
public sealed class StackNoticePlayer : StackNoticeBase
{
    public required string PlayAnimationName { get; init; }

    public override void Play() => PlayState(PlayAnimationName);
}

public sealed class ScoreTargetNotice : StackNoticeBase
{
    public override void Play() => PlayState("ScoreTarget");
}

/// <summary>Tells whose skill begins and what it does, unless the player has turned such notices off.</summary>
public sealed class SkillNoticePlayer : StackNoticeBase
{
    const string SlideIn = "SkillNotice";

    /// <summary>In from the left, out after two seconds.</summary>
    public static AnimatorController Motion { get; } = new(new Clip(SlideIn, 2.35f)
        .Move("Band", (0, new(-380, 0)), (0.13f, default, Ease.QuadOut), (2.13f, default), (2.35f, new(-380, 0), Ease.QuadIn))
        .Call(2.35f, nameof(OnAnimationEnd)));

    /// <summary>The headline, the skill's name, and what it does with its level below.</summary>
    public required Label FirstLabel { get; init; }
    public required Label SecondLabel { get; init; }
    public required Label ThirdLabel { get; init; }

    /// <summary>The member's first name and face.</summary>
    public required Label NameLabel { get; init; }
    public required RoundImage Portrait { get; init; }

    public SituationSkillData? SkillData { get; set; }

    public override void Play()
    {
        if (RhythmGameStartData.Instance.IsShowSkillWindow >= 1)
            PlayState(SlideIn);
    }
}
