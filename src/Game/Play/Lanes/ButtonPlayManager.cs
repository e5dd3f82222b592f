using System.Collections;
using System.Numerics;

namespace Lanelight.Play;

/// <summary>The seven lanes: fits them to the screen, tells which one a touch is meant for, and fades them in and out.</summary>
public sealed class ButtonPlayManager : PlayComponent
{
    const float FadeSeconds = 1;
    const float FadeDelay = 2.5f;

    /// <summary>In shares of the way from the launcher to the buttons.</summary>
    const float FaintUntil = 0.08f, FadeIn = 0.1f;

    readonly List<GamePlayButton> playButtonList = [];
    float launcherHeight;
    float buttonHeight;

    /// <summary>Half the width of the screen that the lanes were fitted to, in world units.</summary>
    float fittedWidth;

    /// <summary>The floor with its lines.</summary>
    public required Panel RhythmGameLines { get; init; }

    public required SpriteRenderer JudgeLineSprite { get; init; }

    /// <summary>Everything that shrinks with a narrow screen but has no part in the play itself.</summary>
    public required SceneObject Floor { get; init; }

    public PauseButton? PauseButton { get; private set; }

    /// <summary>How large notes are, by the player's choice and the screen.</summary>
    public float NoteSettingScale { get; private set; } = 1;

    public void ExecAwakeStart()
    {
        playButtonList.AddRange(Object.GetAllBelow<GamePlayButton>(withInactive: true).OrderBy(button => button.ButtonType_));
        PauseButton = Object.GetBelow<PauseButton>(withInactive: true);
    }

    /// <summary>A screen narrower than 16:9 shrinks the lanes towards its middle.</summary>
    public void ExecAwakeEnd()
    {
        var launcher = InGameManager_.NoteManager_.NotesLauncher_;
        fittedWidth = InGameManager_.GetScreenSize().X;
        Display.Resized += KeepWidth;
        var rate = MathF.Min(1, fittedWidth / BMSDefine.BaseScreenWidth);
        NoteSettingScale = rate * RhythmGameStartData.Instance.NoteSize / 100f;
        launcher.Object.Position *= rate;
        Floor.Scale = new Vector2(rate);
        foreach (var button in playButtonList)
        {
            button.Object.Position *= rate;
            button.Object.Scale = new Vector2(NoteSettingScale);
        }

        (launcherHeight, buttonHeight) = (launcher.Object.Y, playButtonList[0].Object.Y);
        var start = launcher.Object.Position;
        InGameManager_.NoteStartPosList = [.. playButtonList.Select(button =>
            Between.At(start, button.Object.Position with { Z = start.Z }, launcher.LaunchDistanceRate))];
    }

    public GamePlayButton? GetGirlButton(ButtonType type) => type.IsLane() ? playButtonList[(int)type] : null;

    /// <summary>The size of what lies at this height of the lanes: nothing at the launcher, full at the buttons.</summary>
    public float SizeAt(float y) => ShareAt(y) * NoteSettingScale;

    /// <summary>What lies on the lanes fades in where they do.</summary>
    public float VisibilityAt(float y) => Math.Clamp((ShareAt(y) - FaintUntil) / FadeIn, 0, 1);

    /// <summary>In world units, between a lane's button and a touch.</summary>
    public float DistanceSquared(GamePlayButton button, Vector2 inputPos)
    {
        var point = InGameManager_.GameCamera_.ToWorld(inputPos);
        return Vector2.DistanceSquared(button.ShowPos_, new Vector2(point.X, point.Y));
    }

    /// <summary>
    /// The button that a finger on the glass is meant for: the nearest lane, unless it has nothing to judge now and one of its
    /// neighbours has.
    /// </summary>
    public ButtonBase? GetButton(Vector2 inputPos)
    {
        if (PauseButton is { } pause && pause.IsHit(inputPos))
            return pause;

        var nearest = Nearest(inputPos);
        if (nearest == null || HasNote(nearest))
            return nearest;
        var second = Nearest(inputPos, nearest);
        if (second == null || HasNote(second))
            return second ?? nearest;
        var isOutermost = nearest == playButtonList[0] || nearest == playButtonList[^1];
        var third = isOutermost ? null : Nearest(inputPos, nearest, second);
        return third != null && HasNote(third) ? third : nearest;
    }

    public void FadeInLineUI() => StartRoutine(Fade(0, 1, FadeDelay));

    public void FadeOutLineUI() => StartRoutine(Fade(1, 0, 0));

    protected override void OnDestroy() => Display.Resized -= KeepWidth;

    /// <summary>
    /// Lanes and notes keep their places for the whole play. When the window changes its shape, the camera shows the same width of
    /// them, so they look as if they had been fitted anew.
    /// </summary>
    void KeepWidth() => InGameManager_.GameCamera_.Size = fittedWidth / Display.Aspect;

    float ShareAt(float y) => MathF.Abs(launcherHeight - y) / MathF.Abs(launcherHeight - buttonHeight);

    /// <summary>None when the touch is far from all of them.</summary>
    public GamePlayButton? Nearest(Vector2 inputPos, GamePlayButton? but = null, GamePlayButton? andBut = null)
    {
        GamePlayButton? nearest = null;
        var least = BMSDefine.CollisionSquared;
        foreach (var button in playButtonList)
        {
            var distance = button == but || button == andBut ? float.PositiveInfinity : DistanceSquared(button, inputPos);
            if (distance < least)
                (nearest, least) = (button, distance);
        }
        return nearest;
    }

    bool HasNote(GamePlayButton button) => InGameManager_.NoteManager_.GetMoveEndTimeNearestZeroNote(button.ButtonType_) != null;

    IEnumerator Fade(float from, float to, float delay)
    {
        yield return Wait.Seconds(delay);
        for (var time = 0f; time < FadeSeconds; time += Time.Delta)
        {
            Show(from + (to - from) * time / FadeSeconds);
            yield return null;
        }
        Show(to);
    }

    void Show(float alpha) => RhythmGameLines.Alpha = JudgeLineSprite.Alpha = alpha;
}
