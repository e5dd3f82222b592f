/*
 * Shows the player's rank and lets it climb from the state before the play to the current user
 * data. Init fixes both ends of the climb and the total gained; PlayAnimation, a routine that the
 * screen waits for, then runs gauge, sound and total side by side and leaves all of them at their
 * final values. At each rank on the way the climb calls playRankUp, which renews the number, the
 * pop and the sparks. UserInfo must already hold the result of the play when Init runs.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Events;
using Lanelight.Protocol;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

/// <summary>The player's rank on the reward screen: a medal, and a gauge that runs through every rank gained.</summary>
public sealed class LiveRewardPlayerRankController : Component, ITemplate
{
    /// <summary>
    /// In seconds, for the whole climb and not for one rank.
    /// </summary>
    const float PLAYER_RANK_ANIMATION_DURATION = 1;
    const string RankUp = "player_rankup_exp";

    ExpClimb climb = null!;

    public required Label CurrentRankLabel { get; init; }
    public required GaugeController RankGauge { get; init; }

    /// <summary>The experience gained; it runs down to 0 as it flows into the gauge.</summary>
    public required LabelNumber RankExpTotal { get; init; }

    public required Label RestWord { get; init; }
    public required LabelNumber RankExpRest { get; init; }
    public required Animator RankUpAnimator { get; init; }
    public required SceneObject ParticleRoot { get; init; }

    /// <summary>
    /// Read anew at each use, so it is the state after the play, never a copy from before it.
    /// </summary>
    static UserGamedata Now => UserDataManager.Instance.UserInfo!;

    public static SceneObject Template()
    {
        // The medal swells to 1.18 and settles at 0.3 s, and the rank number goes with it as its
        // child. The call at the end then switches the animator off.
        var pop = TagPop(RankUp).Scale("Medal", (0, 1), (0.1f, 1.18f, Ease.QuadOut), (0.3f, 1, Ease.QuadInOut))
            .Call(0.3f, nameof(stopRankUpAnimation));
        var rank = new LiveRewardPlayerRankController
        {
            CurrentRankLabel = Label("Rank", Type.Page.Sized(62).In(Color.Blend(Palette.Paper, Palette.Sun, 0.55f))).Within(108).At(0, 15),
            RankGauge = Gauge("Gauge", 288, 14, "gauge_violet").At(0, -100),
            RankExpTotal = Gain("Total", Palette.Grape).At(-144, -126),
            RestWord = Label("RestWord", Type.Caption.Sized(15), Word("result_next")).ToTheLeft().At(82, -126),
            RankExpRest = Rest("Rest").At(144, -126),
            RankUpAnimator = new Animator { Controller = new AnimatorController(pop), Enabled = false },
            ParticleRoot = Group("Particles").At(0, 28),
        };
        rank.RankExpTotal.Label.ToTheRight();
        return Plate("PlayerRank", 344, 308).Object.AddChildren(
            Label("Caption", Type.Strong.Sized(19).In(Palette.Ink2), Word("result_playerRank")).ToTheRight().At(-144, 122),
            PlayPicture("Medal", "ResultAtlas", "medal", 0.96f).At(0, 10).Object.AddChild(rank.CurrentRankLabel),
            Tag("Tag", "result_rankUp").At(88, 78).Sized(0),
            rank.RankGauge,
            rank.RankExpTotal,
            rank.RestWord,
            rank.RankExpRest,
            rank.ParticleRoot).Add(rank).Add(rank.RankUpAnimator);
    }

    /// <summary>Shows the rank as it was before the play, and the experience gained.</summary>
    public void Init(LiveResultTransferData liveResultTransferData)
    {
        var before = liveResultTransferData.BeforeRhythmGameUserGameData;
        // A rank without a following row in the table needs 0, unlike a card's level, where a
        // missing row counts as 1.
        climb = new(RankGauge, static rank => MasterDataManager.Instance.GetMasterPlayerExpTableMap()?.Get(rank + 1)?.exp ?? 0);
        RankGauge.OnUpdateView = _ => ShowRest(climb, RestWord, RankExpRest);
        climb.Begin(before.rank, before.exp);
        // The target has to be known before PlayAnimation, which counts its segments from it.
        climb.Aim(Now.rank, Now.exp);
        CurrentRankLabel.Text = $"{before.rank}";
        RankExpTotal.SetNumber(UserGameDataUtility.CalculateExpDiff(before.rank, before.exp, Now.rank, Now.exp));
    }

    /// <summary>Takes a second, however many ranks there are, or ends at the screen's skip request and clears it.</summary>
    public IEnumerator PlayAnimation(ScreenLayerLiveReward screen)
    {
        // One segment for each rank gained, and one more if the gauge ends partly filled. From
        // rank 10 to rank 12 with 50 left over makes 3 segments of a third of a second; from 10 to
        // 11 with 0 left over makes 1. At the highest rank nothing is left to fill.
        var segments = climb.TargetLevel - climb.Level + (Now.exp > 0 && !UserGameDataUtility.IsPlayerRankMax(Now.rank) ? 1 : 0);
        Routine? sound = null;
        // Without a segment there is nothing to climb, and the division would give an endless
        // duration.
        if (segments > 0)
        {
            climb.Play(PLAYER_RANK_ANIMATION_DURATION / segments, playRankUp);
            sound = StartRoutine(VaskAnimationUtility.PlayGaugeSE(PLAYER_RANK_ANIMATION_DURATION, "SE_RESULT_EXP_GAUGE", 3));
        }
        RankExpTotal.SetNumber(0, LabelNumber.TargetMode.Leap, PLAYER_RANK_ANIMATION_DURATION);
        // Counts its own time instead of waiting for the climb, so the step also lasts its second
        // when the gauge doesn't move.
        for (var passed = Time.Delta; passed < PLAYER_RANK_ANIMATION_DURATION && !screen.IsTapSkip; passed += Time.Delta)
            yield return null;

        // Brings the climb to its target whether time ran out or a tap came, so the display never
        // stops short.
        climb.Skip();
        sound?.Stop();
        RankExpTotal.SetNumber(0);
        // Cleared so that a tap meant for the rank doesn't also skip the cards and bands that
        // follow.
        screen.IsTapSkip = false;
        ScreenManager.Instance.UpdateHeader();
    }

    /// <summary>
    /// Called by name from the pop clip. With four or more segments the next rank comes within 0.25
    /// s and starts the clip again before this call is due.
    /// </summary>
    public void stopRankUpAnimation() => RankUpAnimator.Enabled = false;

    void playRankUp()
    {
        CurrentRankLabel.Text = $"{climb.Level}";
        RankUpAnimator.Start(RankUp);
        ParticleRoot.DestroyChildren();
        WidgetUtil.InstantiateTemplate(PlayerRankUpDialog.Sparks, ParticleRoot, "RankUp");
    }
}
