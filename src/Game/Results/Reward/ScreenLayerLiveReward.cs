/*
 * Runs the reward screen through its steps. Setup stores the record of the play, then
 * OnInitComponent fills in the totals, starts building the cells and starts the first clip. From
 * there clips and routines take turns: a clip calls a start method at its end, the routine fills
 * the gauges of its step and then starts the next clip, until the buttons appear. IsTapSkip is the
 * one skip request that all routines share. The lists of cells and gauges are filled over several
 * frames while the first clip is already running.
 */
using System.Collections;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Events;
using Lanelight.Play;
using Lanelight.Protocol;

namespace Lanelight.Results;

/// <summary>
/// What a play has earned, one step after the other: the player's rank, the cards' levels, the bands' ranks. A tap anywhere
/// completes the step that runs.
/// </summary>
public sealed partial class ScreenLayerLiveReward : ScreenLayer, IMenuScreen
{
    const float MEMBER_EXP_UP_DURATION = 0.5f, BAND_EXP_UP_DURATION = 0.5f;
    const string GaugeSound = "SE_RESULT_EXP_GAUGE";

    /// <summary>
    /// Filled by buildCells in deck order, which is also the order of the entrances.
    /// </summary>
    readonly List<LiveRewardDeckCardCell> cardCells = [];
    readonly List<BandRankExpGauge> bandRandExpGaugeList = [];
    /// <summary>
    /// Has no value until Setup, and is used without a check from OnInitComponent on.
    /// </summary>
    LiveResultTransferData liveResultTransferData = null!;
    RhythmGamePlayMode playMode;
    /// <summary>
    /// The next cell to let in; it moves on even when there is no such cell.
    /// </summary>
    int animationThumbIndex;
    bool isInitialized;

    /// <summary>
    /// The player's step clears it at its end. The cards' step leaves it set for the bands, and the
    /// bands' step clears it for good.
    /// </summary>
    public bool IsTapSkip { get; set; }

    static ScreenManager Screens => ScreenManager.Instance;

    /// <summary>To be called right after the push.</summary>
    public void Setup(LiveResultTransferData liveResultTransferData, RhythmGamePlayMode playMode) =>
        (this.liveResultTransferData, this.playMode) = (liveResultTransferData, playMode);

    public void OnClickSkip() => IsTapSkip = true;

    public void playPopRankSe() => SoundManager.Instance.PlaySEOneShot("SE_RESULT_SCORERANK");

    public void ActivateLiveBoost() => LbLabelLarge.Object.Active = liveResultTransferData.HasUsedLiveBoost;

    [CalledBy(ShowPlayerExp)]
    public void startPlayerRankUp() => StartRoutine(playerRankUp());

    [CalledBy(ShowMemberExp)]
    public void showMemberThumbnail()
    {
        // One sound for the whole row, with the first of the calls.
        if (animationThumbIndex == 0)
            SoundManager.Instance.PlaySEOneShot("SE_RESULT_MEMBER_THUMBNAIL");
        // The clip always calls five times. With 3 cells, the fourth and fifth calls find null and
        // do nothing.
        cardCells.ElementAtOrDefault(animationThumbIndex++)?.Show();
    }

    [CalledBy(ShowMemberExp)]
    public void startMemberExpUp() => StartRoutine(memberExpUp());

    [CalledBy(ShowBandExp)]
    public void startBandExpUp() => StartRoutine(bandExpUp());

    /// <summary>Shown again within a visit, it shows everything at once.</summary>
    protected override void OnInitComponent()
    {
        var record = liveResultTransferData;
        LbLabelLarge.Setup(record.LbUseCount, record.LbBonus);
        if (isInitialized)
        {
            // The clip restores rank, bands and buttons, but the cards have animators of their
            // own, which must be put to their end one by one.
            RewardAnimator.Start(ShowAll);
            cardCells.ForEach(static cell => cell.StopAnimation());
            return;
        }
        isInitialized = true;
        // For the event's points, which come next.
        if (record.ApiResponseUserStoryEventLiveClear != null)
            EventUtility.FetchReachedChapters(RhythmGameStartData.Instance.StoryEventId);
        PlayerRankController.Init(record);
        // Cards that gained nothing are left out, so that they don't lower the average below.
        var gains = record.ApiResponseUserSituationList?.entries?.Where(static card => card.addExp > 0).ToList() ?? [];
        // An average, as the label stands for each card: five gains of 120 show 600 / 5 = 120.
        // Without any gains the divisor is 1 and the label shows 0.
        CardExpTotal.SetNumber(gains.Sum(static card => card.addExp) / Math.Max(1, gains.Count));
        BandRankExpTotal.SetNumber(record.ApiResponseBandRankList?.entries?.Sum(static band => band.addExp) ?? 0);
        setupHeader();
        if (playMode == RhythmGamePlayMode.Multi)
            setupStamp();
        else
            OnceMoreRoot.Active = false;
        // Started before the clip, since the cells have to be there when ShowMemberExp lets them
        // in.
        StartRoutine(buildCells(DeckUtility.GetMainDeckCharacterSituationIdArray()));
        RewardAnimator.Start(ShowPlayerExp);
    }

    void setupHeader()
    {
        // Without a header on show there is nothing to dock, and the results go on without it.
        if (ScreenLayerResultHeader.Shown is not { } header)
            return;
        header.DockRankIcon();
        if (playMode != RhythmGamePlayMode.Multi)
            return;
        var total = liveResultTransferData.MultiPlayTotalScore;
        // The rank comes from the score of the whole room, not from this player's own.
        header.PlayRankIcon(MasterDataManager.Instance.GetMultiLiveClearRank(RhythmGameStartData.Instance, total), onlyLoop: true);
        header.SetRibbon(RhythmGamePlayMode.Multi);
    }

    /// <summary>One in each frame: they all stand before the entrance of the player's rank has ended.</summary>
    IEnumerator buildCells(uint[] deck)
    {
        // The query runs only when the second loop below reaches it, after the cards.
        var bands = MasterDataManager.Instance.GetMasterBandMap()!.entries!.Values
            .Where(static band => band.bandType == MasterBand.BANDTYPE_NORMAL).OrderBy(static band => band.seq);
        // Leaves out deck cards without a state from before the play, for which the lookup in
        // loadDeckMemberThumbnail would throw.
        foreach (var id in deck.Where(liveResultTransferData.BeforeDeckSituationMap.ContainsKey))
        {
            yield return null;
            loadDeckMemberThumbnail(id);
        }
        foreach (var band in bands)
        {
            yield return null;
            instantiateBandRankExpGauge(band.bandId, deck);
        }
    }

    void loadDeckMemberThumbnail(uint id)
    {
        var before = liveResultTransferData.BeforeDeckSituationMap[id];
        var cell = WidgetUtil.InstantiateTemplate(LiveRewardDeckCardCell.Template, Grid, $"cell{id}").Get<LiveRewardDeckCardCell>()!;
        cell.Setup(id, before.level, before.exp);
        // A card missing from the response gets no target but still joins the list, and the member
        // step waits for it like the others.
        if (liveResultTransferData.ApiResponseUserSituationList?.entries?.FirstOrDefault(card => card.situationId == id) is { } after)
            cell.SetAnimTargetLevelExp(after.level, after.exp, (int)after.addExp);
        cardCells.Add(cell);
        Grid.Reposition();
    }

    void instantiateBandRankExpGauge(uint bandId, uint[] deck)
    {
        var before = liveResultTransferData.BeforeBankRankMap?.Get(bandId);
        var gauge = WidgetUtil.InstantiateTemplate(BandRankExpGauge.Template, BandExpGaugeGrid, $"bandExpGauge{bandId}")
            .Get<BandRankExpGauge>()!;
        // A band without an earlier record starts at rank 1 with no experience.
        gauge.SetUp(bandId, before?.bandRank ?? 1, before?.exp ?? 0);
        gauge.SetupCharacterIcons(deck);
        // The callback queues a dialog instead of opening it; bandExpUp plays the queue once the
        // gauges are done.
        if (liveResultTransferData.ApiResponseBandRankList?.entries?.FirstOrDefault(band => band.bandId == bandId) is { } after)
            gauge.SetAnimTargetRankExp(after.bandRank, after.exp, (int)after.addExp, static cell => cell.EnqueueRankUpDialog());
        bandRandExpGaugeList.Add(gauge);
        BandExpGaugeGrid.Reposition();
    }

    IEnumerator playerRankUp()
    {
        yield return PlayerRankController.PlayAnimation(this);
        var (before, after) = (liveResultTransferData.BeforeRhythmGameUserGameData.rank, UserDataManager.Instance.UserInfo!.rank);
        // After a rank-up the cards' clip is handed over as a callback, so the notice comes first.
        // Just one of the two branches may start the clip, or the step would run twice.
        if (after > before)
            UserGameDataUtility.NotifyRankup(before, after, () => RewardAnimator.Start(ShowMemberExp));
        else
            RewardAnimator.Start(ShowMemberExp);
    }

    /// <summary>A skip stays requested, so that it completes the bands too.</summary>
    IEnumerator memberExpUp()
    {
        CardExpTotal.SetNumber(0, LabelNumber.TargetMode.Leap, MEMBER_EXP_UP_DURATION);
        cardCells.ForEach(static cell => cell.PlayLevelExpAnimation(MEMBER_EXP_UP_DURATION));
        // In each frame a skip is applied first, then the sounds, then the check for the end, so
        // that level-ups caused by the skip are still heard. A level-up replaces the gauge sound,
        // which otherwise comes in every third frame; frames with a level-up aren't counted.
        // Without cells the loop ends on its first pass.
        for (var frames = 0; ;)
        {
            if (IsTapSkip)
                cardCells.ForEach(static cell => cell.SkipLevelExpAnimation());
            if (cardCells.Exists(static cell => cell.CanPlayLevelUpSe))
                SoundManager.Instance.PlaySEOneShot("SE_RESULT_MEMBER_LEVELUP");
            else if (++frames % 3 == 0)
                SoundManager.Instance.PlaySEOneShot(GaugeSound);
            // Cleared for all cells together, so several level-ups in one frame make a single
            // sound and none is repeated in the next.
            cardCells.ForEach(static cell => cell.CanPlayLevelUpSe = false);
            if (cardCells.TrueForAll(static cell => cell.CurrentState == LiveRewardDeckCardCell.State.Finish))
                break;
            yield return null;
        }
        CardExpTotal.SetNumber(0);
        RewardAnimator.Start(ShowBandExp);
    }

    IEnumerator bandExpUp()
    {
        BandRankExpTotal.SetNumber(0, LabelNumber.TargetMode.Leap, BAND_EXP_UP_DURATION);
        bandRandExpGaugeList.ForEach(static gauge => gauge.PlayRankExpAnimation(BAND_EXP_UP_DURATION, BAND_EXP_UP_DURATION));
        var sound = StartRoutine(VaskAnimationUtility.PlayGaugeSE(BAND_EXP_UP_DURATION, GaugeSound, 3));
        // A skip still pending from the cards' step means that this loop isn't entered at all.
        while (!IsTapSkip && bandRandExpGaugeList.Exists(static gauge => gauge.CurrentState != BandRankCellBase.State.Finish))
            yield return null;

        sound.Stop();
        // Also runs after a normal end, so the gauges stand at their targets either way.
        bandRandExpGaugeList.ForEach(static gauge => gauge.SkipRankExpAnimation());
        BandRankExpTotal.SetNumber(0);
        // Comes before the look at the queue, so that whatever this adds to it is played along
        // with the bands' dialogs.
        UserGameDataUtility.NotifyUnlockNewlyContents(liveResultTransferData.UnlockContents);
        if (DialogQueueManager.Instance.QueueCount > 0)
            DialogQueueManager.Instance.Play();
        (IsTapSkip, SkipColliderObj.Active) = (false, false);
        // Last, after the skip area has been switched off, so the buttons can be tapped as soon as
        // they appear.
        RewardAnimator.Start(ShowNextButton);
    }
}
