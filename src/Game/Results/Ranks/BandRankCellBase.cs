using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Frame.DialogManager;

namespace Lanelight.Results;

/// <summary>A band's logo, rank and experience, which it counts up rank by rank. Each screen gives it a template of its own.</summary>
public class BandRankCellBase : Component
{
    public enum State { None, Ready, GaugeAnimation, Finish }

    Action<BandRankCellBase>? onFinish;

    public required UITextureLoader IconLoader { get; init; }
    public required GaugeController RankExpGauge { get; init; }
    public required Label Rank { get; init; }

    /// <summary>How far the rank has come, in percent.</summary>
    public required LabelNumber GaugeRatio { get; init; }

    /// <summary>The experience gained.</summary>
    public required LabelNumber UpExp { get; init; }

    /// <summary>Holds the effect of the last rank-up.</summary>
    public required SceneObject AnimationPutPosition { get; init; }

    public MasterBand? Master { get; private set; }
    public uint BandId { get; private set; }
    public State CurrentState { get; private set; }

    protected int AddExp { get; private set; }

    protected ExpClimb Climb => field ??= new(RankExpGauge, expOfRank);

    public virtual void SetUp(uint bandId, uint rank, uint currentExp)
    {
        (BandId, Master, AddExp, onFinish) = (bandId, MasterDataManager.Instance.GetMasterBand(bandId), 0, null);
        UpExp.Object.Active = false;
        IconLoader.SetLoadOption(doCache: true, showIndicator: false, unloadAB: false, adjustTextureSize: false);
        IconLoader.Load(Master == null ? "" : AssetBundleNames.GetBandLogoBundleName(Master.resourceId), "logoL");
        RankExpGauge.GaugeSpriteName = UserGameDataUtility.GetBandGaugeSpriteName(bandId);
        RankExpGauge.OnUpdateView = onUpdateViewExpGauge;
        Climb.Begin(rank, currentExp);
        setupRank(rank);
        CurrentState = State.Ready;
    }

    /// <param name="onFinish">Called when the animation ends or is skipped.</param>
    /// <param name="newlyOpenedContents">The screen tells about these; the cell doesn't.</param>
    public virtual void SetAnimTargetRankExp(uint targetRank, uint targetExp, int addExp, Action<BandRankCellBase>? onFinish,
        NewlyOpenedContentList? newlyOpenedContents = null)
    {
        (AddExp, this.onFinish) = (addExp, onFinish);
        Climb.Aim(targetRank, targetExp);
        UpExp.SetNumber(0);
    }

    public virtual void PlayRankExpAnimation(float gaugeDuration, float numberDuration)
    {
        CurrentState = State.GaugeAnimation;
        UpExp.Object.Active = true;
        UpExp.SetNumber(AddExp, LabelNumber.TargetMode.Leap, numberDuration);
        Climb.Play(gaugeDuration / (Climb.TargetLevel - Climb.Level + 1), playLevelup, () =>
        {
            CurrentState = State.Finish;
            onFinish?.Invoke(this);
        });
    }

    public void SkipRankExpAnimation() => Climb.Skip();

    /// <summary>Only when the rank has risen. The dialog shows once somebody plays the queue.</summary>
    public void EnqueueRankUpDialog()
    {
        if (Climb.StartLevel >= Climb.TargetLevel)
            return;
        var dialog = (BandRankUpDialog)DialogManager.Instance.InstantiateConfirmCommonDialog(null, eDialogType.BandRankUpDialog)!;
        dialog.Init(Climb.StartLevel, Climb.TargetLevel, BandId);
        DialogQueueManager.Instance.Enqueue(dialog);
    }

    protected virtual void onUpdateViewExpGauge(GaugeController gauge) => updateExpLabel(gauge.CurrentRatio);

    protected virtual void updateExpLabel(float ratio)
    {
        if (Climb.IsCapped)
            GaugeRatio.ShowMax();
        else
            GaugeRatio.SetNumber((long)(ratio * 100));
    }

    protected virtual void setupRank(uint rank) => Rank.Text = $"{rank}";

    protected virtual void onPlayLevelUp() { }

    void playLevelup()
    {
        setupRank(Climb.Level);
        AnimationPutPosition.DestroyChildren();
        onPlayLevelUp();
    }

    /// <summary>Without the table no rank counts as the last.</summary>
    static uint expOfRank(uint rank)
    {
        if (MasterDataManager.Instance.GetMasterBandExpTableMap() is { } ranks)
            return ranks.Get(rank + 1)?.exp ?? 0;
        Log.Error("[isRankCap] MasterBandExpTableMap is null");
        return 1;
    }
}
