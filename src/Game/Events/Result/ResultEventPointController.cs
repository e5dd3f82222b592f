/*
 * Fills the result sheet and plays its reveal. Setup must come first, since it stores the answer
 * in points, which the later steps read, and hides what is revealed later. Play then starts a clip
 * that calls the public steps in turn: the two bonus groups, the counting, and AnimationFinish,
 * which opens the notices and swaps the skip button for the next one. Skip runs the first three
 * steps itself and leaves the last to the clip, so the notices come on both paths.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Results;
using static Lanelight.Frame.ThumbnailBase;

namespace Lanelight.Events;

/// <summary>Builds up a live's event points, counts them, and announces the chapters and rewards that they reach.</summary>
public sealed partial class ResultEventPointController : Component
{
    const string PlayState = "ResultEventAnimation_play";
    const float CountTime = 0.5f;

    readonly CountSound countSound = new();
    UserStoryEventLiveClearResponse points = null!;
    uint gotEventBadges;
    /// <summary>
    /// Makes the counters jump to their ends and keeps a second press of the skip button from doing
    /// anything. Setup resets it.
    /// </summary>
    bool isSkip;

    static MasterDataManager Master => MasterDataManager.Instance;

    static uint EventId => RhythmGameStartData.Instance.StoryEventId;

    /// <summary>In whole percent.</summary>
    long memberBonuse => (long)points.memberBonusRate;

    /// <summary>Fills everything, with the counters as they were before the live.</summary>
    public void Setup(LiveResultTransferData data)
    {
        (points, isSkip) = (data.ApiResponseUserStoryEventLiveClear!, false);
        // The groups wait for the clip, the skip button for Play and the next button for
        // AnimationFinish.
        memberBonusGroup.Active = liveBoostGroup.Active = NextButton.Object.Active = SkipButton.Object.Active = false;
        logo.Load(AssetBundleNames.GetEventImageBundleName(Master.GetMasterEvent(EventId)?.assetBundleName ?? ""), "Logo");
        ShowScore(data);
        ShowMemberBonus();
        ShowBoosts(data.LbUseCount);

        var badge = Master.GetMasterEventItemByEventId(EventId);
        badgeIcon.ShowBadge(EventId);
        // Takes the first entry with the badge's id and type. Without a badge item or such an
        // entry the amount is 0.
        gotEventBadges = points.eventItems?.entries?.FirstOrDefault(item => item.resourceId == badge?.eventItemId
            && StringUtility.CompareStringToLower(item.resourceType, nameof(GameDefine.ResourceType.event_item)))?.quantity ?? 0;
        gotPointCounter.SetNumber(0);
        // The answer's total already includes this live: with 12,000 in total and 1,500 earned,
        // the counter starts at 10,500.
        totalPointCounter.SetNumber((long)points.eventPoint - points.point);
        badgeCounter.SetNumber(0);
        nextRewardContainer.Setup(EventId, points.eventPoint);
    }

    public void Play()
    {
        SkipButton.Object.Active = true;
        Get<Animator>()!.Start(PlayState);
    }

    /// <summary>Shows the end at once; the dialogs come as they would have.</summary>
    public void Skip()
    {
        if (isSkip)
            return;
        // Must be set before the steps below, because CountEventPointAnimation reads it.
        isSkip = true;
        // The jump to 0.99 passes the times of these three steps, so they are run here. Only
        // AnimationFinish is still ahead in the clip. A step that the clip has already run merely
        // sets its end state again.
        MemberBonuseActivate();
        LiveBoostBonuseActivate();
        CountEventPointAnimation();
        Get<Animator>()!.Play(PlayState, 0.99f);
    }

    [CalledBy(PlayState)]
    public void MemberBonuseActivate() => memberBonusGroup.Active = memberBonuse > 0;

    [CalledBy(PlayState)]
    public void LiveBoostBonuseActivate() => liveBoostGroup.Active = points.liveBoostUseCount != 0;

    [CalledBy(PlayState)]
    public void CountEventPointAnimation()
    {
        // Unless skipped, the sound is held from here until the first counter reports its end. The
        // three counters share CountTime, so one release serves them all.
        var mode = isSkip ? LabelNumber.TargetMode.Direct : LabelNumber.TargetMode.Leap;
        if (isSkip)
            countSound.Silence();
        else
            countSound.Hold();
        gotPointCounter.SetNumber(points.point, mode, CountTime, countSound.Release);
        totalPointCounter.SetNumber((long)points.eventPoint, mode, CountTime);
        badgeCounter.SetNumber(gotEventBadges, mode, CountTime);
    }

    [CalledBy(PlayState)]
    public void AnimationFinish()
    {
        EventUtility.NotifyUnlockEventStories(points.releasedUserStoryEventStories);
        EventUtility.NotifyEventPointRewards(points.pointRewards, EventId);
        if (points.isBadUser)
            Dialogs.Tell("dialog_eventResultBadUserAlert_title", "dialog_eventResultBadUserAlert_message", button: "dialog_button_close");
        (NextButton.Object.Active, SkipButton.Object.Active) = (true, false);
    }

    /// <summary>
    /// Stops a sound that is still held when the sheet is disabled in the middle of the count.
    /// </summary>
    protected override void OnDisable() => countSound.Silence();

    void ShowScore(LiveResultTransferData data)
    {
        var isTogether = RhythmGameStartData.Instance.PlayMode == RhythmGamePlayMode.Multi;
        // A multiplayer live shows the total of the group, any other the player's own score, or 0
        // without a record.
        var score = isTogether ? data.MultiPlayTotalScore : (long)(RhythmGameClearData.Instance.UserInGameRecord?.score ?? 0);
        scoreCaption.Text = Word(isTogether ? "word_totalScore" : "word_score");
        StringUtility.SetLabelNumberZeroFill(scoreLabel, $"{score}", 8, ColorUtility.StringColorType.Pink);
        (basePointLabel.Text, scoreBonusLabel.Text) = ($"{points.basePoint:#,##0}", $"+ {points.scoreBonus:#,##0}");
    }

    void ShowMemberBonus()
    {
        // The opposite of the test in MemberBonuseActivate, so the row has either this label or
        // the group.
        noMemberBonus.Object.Active = memberBonuse < 1;
        memberBonusRate.SetNumber(memberBonuse);
        // The rate applies to the base and the score bonus together: 20% of 1,000 + 250 gives 250.
        // A negative rate counts as 0.
        memberBonusLabel.Text = $"+ {Math.Max(0, memberBonuse) * ((long)points.basePoint + points.scoreBonus) / 100:#,##0}";
        var cards =
            from member in RhythmGameStartData.Instance.DeckUserSituationArray
            let card = member.UserSituationData
            let master = DeckUtility.GetMasterSituationData(card.situationId)
            where master != null
            where EventUtility.IsEventEffectCharacter(EventId, master.characterId)
                || EventUtility.IsEventEffectAttribute(EventId, card.situationId)
            select card;
        // Zip stops at the shorter side: two matching cards leave three slots empty, and cards
        // beyond the fifth are not shown.
        foreach (var (slot, card) in thumbnailSlots.Children.Zip(cards))
        {
            var thumbnail = ThumbnailFactory.Instantiate<CardThumbnail>(slot, $"Situation:{card.situationId}");
            thumbnail.IsShowRarity = false;
            thumbnail.ShowPlain(card, ThumbnailSizeType.S);
        }
    }

    void ShowBoosts(uint useCount)
    {
        (useCountLabel.Text, noBoost.Object.Active) = ($"{useCount}", points.liveBoostUseCount == 0);
        // The row holds percent and the label a multiple, so 500 is shown as 5. A missing row is
        // an error only if boosts were used, since otherwise the group stays hidden.
        if (Master.GetMasterStoryEventLiveBoostMap()?.Get(points.liveBoostUseCount) is { } row)
            multiplierLabel.Text = $"{(uint)Math.Max(0, row.percent / 100)}{Word("word_times")}";
        else if (points.liveBoostUseCount != 0)
            Log.Error($"MasterStoryEventLiveBoostMap not exist element. lb count = {points.liveBoostUseCount}");
    }
}
