using System.Numerics;
using Lanelight.Content;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Map;

/// <summary>
/// The overlay on which a talk's gains fly to their gauges. It takes no touches, and removes itself when the last chip has
/// landed and the bands' panel has closed.
/// </summary>
public sealed class ScreenLayerAreaReward : ScreenLayer, IMenuScreen
{
    const float EmitSeconds = 0.1f, RowHeight = 100;
    const int Rows = 5;

    readonly Queue<EmitRewardData> emitQueue = new();
    readonly SceneObject emitParent = Group("Chips");
    int queueCounter, completeCounter, pathPointLine;
    float emitTimer;

    public static ScreenLayerData Record { get; } = new(MenuScreenType.AreaReward, DisplayLayerType.Layer_Header, Template)
    {
        EnableTapScreenAnimation = true,
    };

    public AreaBankRankController BandRankContoller { get; } = AreaBankRankController.Template();

    static ScreenManager Screens => ScreenManager.Instance;

    static bool IsOverHome => Screens.CurrentScreenType == MenuScreenType.Home;

    static ScreenLayerHeader? Header => Screens.GetLayerComponent<ScreenLayerHeader>(MenuScreenType.Header);

    /// <param name="emitPoint">Where the chips pop out, in interface units from the middle of the view.</param>
    public void Setup(Vector3 emitPoint, IEnumerable<RewardData> rewards)
    {
        BandRankContoller.Initialize(RemoveWhenDone);
        foreach (var reward in rewards)
        {
            queueCounter++;
            emitQueue.Enqueue(new(emitPoint, reward));
        }
        SoundManager.Instance.PlaySEOneShot("SE_EXP_GET");
    }

    static SceneObject Template()
    {
        var screen = new ScreenLayerAreaReward();
        var leftEdge = Group("LeftEdge", screen.BandRankContoller).At(-Display.ManualWidth / 2, 0);
        return Group("AreaReward", Group("Contents", leftEdge, screen.emitParent)).Add(new Panel()).Add(screen);
    }

    protected override void OnExit() => (queueCounter, completeCounter, pathPointLine) = (0, 0, 0);

    protected override void OnUpdate()
    {
        FadeWithHome();
        if (!emitParent.ActiveInScene || (emitTimer += Time.Delta) < EmitSeconds)
            return;
        emitTimer = 0;
        if (emitQueue.TryDequeue(out var next))
            Launch(next);
    }

    /// <summary>
    /// The player may open the next talk or another screen before the gains have landed; there they are neither seen nor heard.
    /// </summary>
    void FadeWithHome()
    {
        var panel = Get<Panel>()!;
        panel.Alpha = Between.At(panel.Alpha, IsOverHome ? 1 : 0, 0.2f);
    }

    /// <summary>Chips turn on five rows in turn, each somewhere along its row. Later ones lie in front.</summary>
    void Launch(EmitRewardData emit)
    {
        var size = Screens.ContentSize;
        var turn = new Vector3(size.X * 0.28f * (Random.Shared.NextSingle() * 2 - 1), size.Y / 2 - 120 - RowHeight * pathPointLine, 0);
        var chip = WidgetUtil.InstantiateTemplate(AreaRewardChip.Template, emitParent, "item").Get<AreaRewardChip>()!;
        chip.SetItemInfo(emit.rewardData);
        chip.Play(emit.point, turn, () => LandingPoint(emit.rewardData), onFinishRewardChip);
        pathPointLine = (pathPointLine + 1) % Rows;
    }

    Vector3 LandingPoint(RewardData reward)
    {
        var gauge = reward.itemType switch
        {
            ResourceType.band_exp => BandRankContoller.GetGaugeTransform((uint)reward.itemId),
            ResourceType.coin or ResourceType.item or ResourceType.rank_exp => Header?.RankTransform,
            _ => null,
        };
        return gauge == null ? new(0, Screens.ContentSize.Y / 2 - 50, 0) : emitParent.ToLocal(gauge.WorldPosition);
    }

    void onFinishRewardChip(AreaRewardChip chip)
    {
        if (chip.Reward.itemType == ResourceType.band_exp)
        {
            BandRankContoller.PlayExpUp((uint)chip.Reward.itemId);
            PlayLanding("SE_RESULT_MEMBER_THUMBNAIL");
        }
        else if (chip.Reward.itemType == ResourceType.rank_exp)
        {
            Header?.PlayRankExpAnimation();
            PlayLanding("SE_RESULT_SCORERANK");
        }
        chip.Destroy(rewardChipDestroyFinished);
    }

    static void PlayLanding(string cue)
    {
        if (IsOverHome)
            SoundManager.Instance.PlaySEOneShot(cue);
    }

    void rewardChipDestroyFinished()
    {
        completeCounter++;
        RemoveWhenDone();
    }

    void RemoveWhenDone()
    {
        if (completeCounter >= queueCounter && BandRankContoller.CurrentState == AreaBankRankController.State.Close)
            Screens.RemoveScreen(MenuScreenType.AreaReward);
    }

    sealed record EmitRewardData(Vector3 point, RewardData rewardData);
}
