using System.Collections;
using System.Numerics;
using Lanelight.Client;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Events;

/// <summary>The header's live boosts. It counts their recovery forward on the server's clock; a tap opens the offers.</summary>
public sealed class StaminaView : Component, IStaminaView, ITemplate
{
    const string MAX_ANIMATION_NAME = "live_boost_shine", STOP_ANIMATION_NAME = "live_boost_shine_stop";

    /// <summary>The stored record with what has come back since; null before the first set-up.</summary>
    UserLiveBoost? counted;
    Routine? countdown;

    public required Label CurrentStaminaLabel { get; init; }
    public required Label LimitStaminaLabel { get; init; }
    public required Label RestTimeLabel { get; init; }
    public required GaugeController StaminaGauge { get; init; }
    public required Animator GaugeAnimator { get; init; }
    public required Panel MaskPanel { get; init; }

    public int CurrentStamina => (int)(counted?.liveBoost ?? 0);

    /// <summary>What the header's gauge shows; 0 without a header.</summary>
    public static uint Shown =>
        (uint)(ScreenManager.Instance.GetLayerComponent<ScreenLayerHeader>(MenuScreenType.Header)?.CurrentStamina ?? 0);

    static Constants Constants => MasterDataManager.Instance?.GetConstants() ?? new();

    public static SceneObject Template()
    {
        var white = Type.Strong.In(Palette.Paper);
        var view = new StaminaView
        {
            CurrentStaminaLabel = Label("Amount", white, "0").ToTheLeft().Within(34).At(7, 4),
            LimitStaminaLabel = Label("Limit", white).ToTheRight().Within(42).At(12, 4),
            RestTimeLabel = Label("RestTime", white.Sized(13)).Within(56),
            StaminaGauge = Gauge("Gauge", 72, 5, "gauge_blue").At(14, -12),
            MaskPanel = Group("Mask", Picture("Shine", "glow", 36, 16)).At(14, -12)
                .Put(new Panel { Clips = true, ClipSize = new Vector2(72, 5) }),
            GaugeAnimator = new Animator { Controller = new AnimatorController(Rest(), Shine()) },
        };
        view.StaminaGauge.Get<Sprite>()!.Alpha = 0.3f;
        var chip = Picture("StaminaView", "plate_dark", 128, 40).Object.AddChildren(
            Picture("Icon", "icon_boost").Object.At(-44, 0).Sized(0.78f),
            Picture("More", "badge", 20, 20).Object.AddChild(Picture("Plus", "thin_plus", 18, 18)).At(-56, -13),
            view.CurrentStaminaLabel,
            view.LimitStaminaLabel,
            view.StaminaGauge,
            view.MaskPanel,
            Picture("Time", "pill", 64, 18).Tinted(Palette.Violet).Object.AddChild(view.RestTimeLabel).At(14, -29).Hidden());
        chip.Add(new BoxCollider()).Put(new VaskUIButton { ClickSE = ClickSEType.Decide1 }).Calls(view.OnClick);
        return chip.Add(view.GaugeAnimator).Add(view);
    }

    /// <summary>
    /// Fetches the player's boosts and shows them in the header. The callback gets the amount, and doesn't come after a
    /// failure.
    /// </summary>
    public static void Refresh(Action<uint> then) => VaskAPIExecutor.Instance.Execute(new GetUserLiveBoostAPI(), request =>
    {
        if (!request.Succeeded(out var boosts))
            return;
        ScreenManager.Instance.UpdateHeader();
        then(boosts.liveBoost);
    });

    /// <summary>Asks for the server's time, then counts on from the stored record as it is by then.</summary>
    public void Setup()
    {
        if (UserDataManager.Instance.LiveBoost == null)
            return;
        VaskAPIExecutor.Instance.Execute(new GetServerSystemAPI(), request =>
        {
            if (!request.Succeeded())
                return;
            counted = UserDataManager.Instance.LiveBoost;
            countdown?.Stop();
            // On the manager's object, so that it goes on while the header is hidden.
            countdown = ScreenManager.Instance.StartRoutine(CountDown());
        }, afterInterruptionType: AfterInterruptionType.Restart);
    }

    public void SetMaskPanelDepth(int depth) => MaskPanel.Depth = depth;

    protected override void OnWake() => LimitStaminaLabel.Text = Word("word_liveBoost_limitFormat", Constants.limitLiveBoost);

    protected override void OnEnable()
    {
        if (counted != null)
            updateStamina(counted.liveBoost);
    }

    static Clip Rest() => new Clip(STOP_ANIMATION_NAME, 0.1f)
        .Move("Mask/Shine", (0, new Vector2(-56, 0)))
        .Scale("Icon", (0, 0.78f));

    static Clip Shine() => new Clip(MAX_ANIMATION_NAME, 2.4f, loops: true)
        .Move("Mask/Shine", (0, new Vector2(-56, 0)), (0.8f, new Vector2(56, 0), Ease.QuadInOut))
        .Scale("Icon", (0, 0.78f), (0.2f, 0.92f, Ease.QuadOut), (0.6f, 0.78f, Ease.QuadInOut));

    IEnumerator CountDown()
    {
        RestTimeLabel.Object.Parent!.Active = true;
        while (this.Exists())
        {
            var now = TimeUtility.GetNowTime();
            counted = counted!.RecoveredUntil(now, Constants);
            updateStamina(counted.liveBoost);
            if (counted.recoverAt is not { } next)
                break;
            var seconds = (next - now) / 1000;
            RestTimeLabel.Text = $"{seconds / 60:D2}:{seconds % 60:D2}";
            yield return Wait.Seconds(1);
        }
        RestTimeLabel.Text = Word("word_liveBoost_recoveryTimeNone");
    }

    void updateStamina(uint amount)
    {
        var limit = Constants.limitLiveBoost;
        StaminaGauge.Init(GaugeType.Normal, 0, limit, Math.Min(amount, limit));
        CurrentStaminaLabel.Text = $"{Math.Min(amount, Constants.BoostCapacity())}";
        var state = amount < limit ? STOP_ANIMATION_NAME : MAX_ANIMATION_NAME;
        if (GaugeAnimator.CurrentClip()?.Name != state)
            GaugeAnimator.Play(state);
    }

    /// <summary>Like the menu button beside it, the gauge doesn't answer while a screen has switched the header's buttons off.</summary>
    void OnClick()
    {
        if (counted != null && TutorialManager.Instance.IsComplete && Object.GetAbove<ScreenLayerHeader>()!.HeaderMenuButton.Enabled)
            Refresh(_ => Dialogs.Show<StarShopDialog>());
    }
}
