using System.Collections;
using System.Numerics;

namespace Lanelight.Play;

/// <summary>
/// Moves the stage as a whole: it comes near as the play begins and draws back at the clear. Its speakers pump with
/// the outer lanes, and a fever changes its picture and its lights.
/// </summary>
public sealed class InGameStageManager : PlayPart
{
    internal const float DEFAULT_SCALE = 0.92f;
    const float ZOOM_OUT_SCALE = 0.7f;
    const float IntroSeconds = 3, OutroSeconds = 4, BrightenSeconds = 0.75f;

    static readonly Vector2 ZOOM_OUT_POSITON = new(0, 111), DEFAULT_POSITON = default;
    static readonly Color darkColor = new(0.5f, 0.5f, 0.5f);

    Vector2 calcPosition = ZOOM_OUT_POSITON;
    float calcScale = ZOOM_OUT_SCALE;
    Shake shakeX, shakeY;

    public required SceneObject TrsRoot { get; init; }
    public required BgManager BgManager { get; init; }
    public required ParticleSystem PaperShower { get; init; }

    /// <summary>The left speaker is the first, the right one the second.</summary>
    public required AnimatorControllerBase SpeakerController { get; init; }

    /// <summary>None in the light mode.</summary>
    public EffectStageLightManager? StageBottomLight { get; set; }

    public void Initialize()
    {
        InGameManager_.FeverTimeManager.RegisterCallbackFeverTimeCommandChanged(onFeverCommandChanged);
        InGameManager_.OnJudgeNote += onJudgeNote;
        BgManager.ChangeBgTextureNormal();
        BgManager.ColorChanger.Set(darkColor);
    }

    /// <summary>The shower is turned on and off once.</summary>
    public override IEnumerator Rehearse()
    {
        PaperShower.Play();
        yield return null;
        PaperShower.Stop();
        PaperShower.Clear();
        PaperShower.Object.Active = false;
    }

    public override void IntroAnimation()
    {
        BgManager.ColorChanger.Play(Color.White, 0, BrightenSeconds);
        moveStage(DEFAULT_POSITON, DEFAULT_SCALE, IntroSeconds);
    }

    public override void OutroAnimation() => moveStage(ZOOM_OUT_POSITON, ZOOM_OUT_SCALE, OutroSeconds);

    /// <summary>Shakes the stage sideways, by so many degrees of a swing in each frame. A shake that still runs gets longer.</summary>
    public void ShakeX(float radius, float speed, float duration) => shakeX.Extend(radius, speed, duration);

    public void ShakeY(float radius, float speed, float duration) => shakeY.Extend(radius, speed, duration);

    protected override void OnUpdate()
    {
        TrsRoot.Position = new Vector3(calcPosition + new Vector2(shakeX.Advance(), shakeY.Advance()), 0);
        TrsRoot.Scale = new Vector2(calcScale);
    }

    void moveStage(Vector2 position, float scale, float seconds)
    {
        var (basePosition, baseScale) = (calcPosition, calcScale);
        Object.Animate(0, 1, seconds, share =>
        {
            calcPosition = Between.At(basePosition, position, share);
            calcScale = Between.At(baseScale, scale, share);
        }, Ease.QuadInOut).Named("moveStage");
    }

    void onJudgeNote(ButtonType lane, JudgeNoteType type, NoteResultType result, bool isSync)
    {
        var state = type switch
        {
            JudgeNoteType.LongMiss => "idle",
            _ when result == NoteResultType.Miss => null,
            JudgeNoteType.Normal or JudgeNoteType.Slide or JudgeNoteType.LongEnd => "speaker_normal",
            JudgeNoteType.Flick or JudgeNoteType.LongEndFlick => "speaker_exciting",
            JudgeNoteType.LongFront => "speaker_continuous",
            _ => null,
        };
        if (state != null && (int)lane is 0 or BMSDefine.GameButtonCount - 1)
            SpeakerController.Play(state, lane == 0 ? 0 : 1);
    }

    void onFeverCommandChanged(GameCommandType command, FeverTimeState before, FeverTimeState after)
    {
        switch (command, after)
        {
            case (GameCommandType.FeverReady, _):
                StageBottomLight?.PlayFeverChance();
                break;
            case (GameCommandType.FeverStart, FeverTimeState.FeverLevel_1):
                BgManager.ChangeBgTextureFever();
                PaperShower.Object.Active = true;
                PaperShower.Clear();
                PaperShower.Play();
                StageBottomLight?.PlayFeverTime();
                break;
            case (GameCommandType.FeverStart, FeverTimeState.FeverTimeFailed) or (GameCommandType.FeverEnd, _):
                PaperShower.Stop();
                StageBottomLight?.PlayNormal();
                break;
        }
    }

    /// <summary>The shake of one axis. Its phase carries over to the next shake.</summary>
    struct Shake
    {
        float radius, speed, degree, secondsLeft;

        public void Extend(float newRadius, float newSpeed, float duration) =>
            (radius, speed, secondsLeft) = (newRadius, newSpeed, MathF.Max(0, secondsLeft) + duration);

        /// <summary>The offset in this frame; the last one stays.</summary>
        public float Advance()
        {
            if (secondsLeft > 0)
                (degree, secondsLeft) = (degree + speed, secondsLeft - Time.Delta);
            return radius * MathF.Sin(float.DegreesToRadians(degree));
        }
    }
}
