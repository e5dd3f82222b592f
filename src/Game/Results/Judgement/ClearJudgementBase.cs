using System.Collections;
using System.Numerics;
using Lanelight.Content;
using Lanelight.Play;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Results;

/// <summary>Base of the blocks that judge a score on a result screen: it plays the verdict for a rank and reports it.</summary>
public abstract class ClearJudgementBase : Component
{
    Action? onFinishJudgementCallback, onPlayGreatSuccessCallback, onPlaySuccessCallback, onPlayFailedCallback;

    public required Label ScoreLabel { get; init; }

    /// <summary>Lies at the gauge's left end.</summary>
    public required SceneObject ScoreGaugeRankRoot { get; init; }

    public required AlphaTweener ScoreGaugeShineTweenAlpha { get; init; }

    /// <summary>The lamps at the stage's edge, which shine in all colours.</summary>
    public required EffectStageLightManager StageLights { get; init; }

    /// <param name="onFinishJudgement">Called when the verdict's band has gone; one of the others when it comes.</param>
    public void Init(Action onFinishJudgement, Action? onPlayGreatSuccess, Action? onPlaySuccess, Action? onPlayFailed)
    {
        (onFinishJudgementCallback, onPlayGreatSuccessCallback, onPlaySuccessCallback, onPlayFailedCallback) =
            (onFinishJudgement, onPlayGreatSuccess, onPlaySuccess, onPlayFailed);
        ScoreGaugeShineTweenAlpha.Object.Active = false;
        StartRoutine(playStageEffectRainbow());
        onInit();
    }

    protected virtual void onInit() { }

    protected virtual void onPlayGreatSuccess() { }

    protected virtual void onPlaySuccess() { }

    protected virtual void onPlayFailed() { }

    /// <summary>The verdict's band crosses the whole lower edge, unless it is put elsewhere here.</summary>
    protected virtual void PlaceVerdict(SceneObject band) { }

    protected void playJudgementAnimation(LiveClearRank clearRank)
    {
        var layer = ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_Dialog);
        var band = WidgetUtil.InstantiateTemplate(SuccessBandController.Template, layer, "SuccesBand");
        PlaceVerdict(band);
        band.Get<SuccessBandController>()!.OnEnd = onFinishJudgementCallback;
        var hasFailed = clearRank == LiveClearRank.D;
        SoundManager.Instance.PlaySEOneShot(hasFailed ? "SE_RESULT_FAILED" : "SE_RESULT_SUCCESS");
        band.Get<Animator>()!.SetTrigger(hasFailed ? SuccessBandController.Failed : SuccessBandController.Success);
        if (!hasFailed)
            shineGauge();

        var (own, callback) = clearRank switch
        {
            LiveClearRank.S => (onPlayGreatSuccess, onPlayGreatSuccessCallback),
            LiveClearRank.D => (onPlayFailed, onPlayFailedCallback),
            _ => ((Action)onPlaySuccess, onPlaySuccessCallback),
        };
        own();
        callback?.Invoke();
        ScreenLayerResultHeader.Shown?.PlayRankIcon(clearRank, onlyLoop: false);
    }

    /// <summary>Puts the marks of the four ranks along a gauge.</summary>
    protected void PlaceRankMarks(uint scoreC, uint scoreB, uint scoreA, uint scoreS, uint maxScore, float gaugeWidth)
    {
        (LiveClearRank, uint)[] marks =
            [(LiveClearRank.C, scoreC), (LiveClearRank.B, scoreB), (LiveClearRank.A, scoreA), (LiveClearRank.S, scoreS)];
        foreach (var (rank, score) in marks)
            ScoreGaugeRank.InstantiateScoreGaugeRank(rank, score, maxScore, gaugeWidth, ScoreGaugeRankRoot);
    }

    /// <summary>A white glow over a gauge of this size.</summary>
    protected static AlphaTweener Shine(float width, float height) => Picture("Shine", "pill", width + 8, height + 8).Object
        .Put(new AlphaTweener { From = 0, To = 0.8f, Duration = 0.25f, Delay = 0.1f, Enabled = false });

    /// <summary>A row of lamps along the lower edge.</summary>
    protected static EffectStageLightManager Lights()
    {
        var lights = StageTemplates.BottomLights([.. Enumerable.Range(-6, 13).Select(static i => new Vector2(i * 104, -372))]);
        lights.Get<Panel>()!.StartingQueue = 0;
        return lights;
    }

    void shineGauge()
    {
        var shine = ScoreGaugeShineTweenAlpha;
        shine.Object.Active = true;
        shine.OnFinish = () =>
        {
            shine.OnFinish = null;
            shine.PlayReverse();
        };
        shine.PlayForward();
    }

    IEnumerator playStageEffectRainbow()
    {
        yield return Wait.Until(() => StageLights.IsInitialized);
        StageLights.PlayFeverTime();
    }
}
