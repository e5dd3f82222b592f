/*
 * Fills the score sheet and runs its counts. Setup has to come first, because the counts and both
 * badge tests read the record it stores. Each CountUp method starts a routine of its own, so
 * counts can overlap; they go through Count, which shares one CountSound, and the score and the
 * combo then go on to their badges. The end of the combo's count, or a tap on next, also passes a
 * better clear status to the header.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Events;
using Lanelight.Home;
using Lanelight.Play;
using static Lanelight.Frame.ColorUtility;

namespace Lanelight.Results;

/// <summary>The player's score sheet: it counts its numbers up, and marks a new record and a full combo.</summary>
public sealed partial class LiveResultMyScore : Component
{
    const int ScoreDigits = Protocol.GameDefine.PERSONAL_SCORE_MAX_DIGIT, JUDGE_MAX_DIGIT = Protocol.GameDefine.JUDGE_MAX_DIGIT;
    const string COUNT_UP_FINISH_ANIMATION_NAME = "result_label_scale";
    const string HI_SCORE_ANIMAITON_NAME = "live_result_show_hiscore", FULL_COMBO_ANIMATION_NAME = "live_result_show_fullcombo";

    readonly CountSound countSound = new();
    LiveResultTransferData liveResultTransferData = null!;
    InGameRecord inGameRecord = null!;

    public Action? OnClickShowAllScoreEvent { private get; set; }

    /// <summary>
    /// An equal score is no record: 500000 against 500000 gives false. In co-op it is false
    /// whatever the score.
    /// </summary>
    public bool IsHiScore => IsSolo && inGameRecord.score > liveResultTransferData.BeforeHighScore;

    /// <summary>
    /// RequestOfPlay makes the same comparison for the server, so the two have to stay alike.
    /// </summary>
    public bool IsFullCombo => inGameRecord.maxCombo == inGameRecord.maxNoteCount;

    static RhythmGameStartData Song => RhythmGameStartData.Instance;

    static bool IsSolo => Song.PlayMode == RhythmGamePlayMode.Single;

    public void Setup(LiveResultTransferData record) =>
        (liveResultTransferData, inGameRecord) = (record, RhythmGameClearData.Instance.UserInGameRecord!);

    public void SetHighScore(uint value) =>
        StringUtility.SetLabelNumberZeroFill(MyBestScore, $"{value}", ScoreDigits, StringColorType.Pink);

    public void CountUpScore() => StartRoutine(CountScore());

    public void CountUpPerfect() => StartRoutine(Count(PerfectCount, inGameRecord.perfectCount));

    public void CountUpGreat() => StartRoutine(Count(GreatCount, inGameRecord.greatCount));

    public void CountUpGood() => StartRoutine(Count(GoodCount, inGameRecord.goodCount));

    public void CountUpBad() => StartRoutine(Count(BadCount, inGameRecord.badCount));

    public void CountUpMiss() => StartRoutine(Count(MissCount, inGameRecord.missCount));

    public void CountUpCombo() => StartRoutine(CountCombo());

    /// <summary>The header gets its new mark also when the count is cut short.</summary>
    public void OnClickNextButton()
    {
        PlayNewClearStatus();
        ScreenManager.Instance.Open<ScreenLayerLiveReward>(screen => screen.Setup(liveResultTransferData, Song.PlayMode));
    }

    public void OnClickAchievementFeeButton() =>
        Dialogs.Show<MusicAchievementDialog>().Init(Song.MusicId, isAutoResult: false, null, null);

    public void OnClickAllMemberScore() => OnClickShowAllScoreEvent?.Invoke();

    protected override void OnWake()
    {
        StringUtility.SetLabelNumberZeroFill(MyScore, "0", ScoreDigits, StringColorType.Pink);
        foreach (var count in (Label[])[PerfectCount, GreatCount, GoodCount, BadCount, MissCount, MaxCombo])
            StringUtility.SetLabelNumberZeroFill(count, "0", JUDGE_MAX_DIGIT, StringColorType.Black);
        // Solo lifts the score by 20, further above the best score's row, which co-op hides.
        MyScoreComponent.Y = IsSolo ? 20 : 0;
        (HighScoreComponent.Active, MemberDetailButton.Object.Active) = (IsSolo, !IsSolo);
        // Alone it stands in the middle; in co-op it goes to -106, opposite the members' button at
        // 106.
        AchievementButton.Object.X = IsSolo ? 0 : -MemberDetailButton.Object.X;
    }

    /// <summary>
    /// A count that is cut off does not reach its Release, so the loop has to be stopped here.
    /// </summary>
    protected override void OnDisable() => countSound.Silence();

    IEnumerator CountScore()
    {
        yield return Count(MyScore, inGameRecord.score, ScoreDigits, StringColorType.Pink);
        if (!IsHiScore)
            yield break;
        // The pop started by Count is still running; the badge waits for its end.
        yield return Wait.Seconds(PopSeconds);
        SoundManager.Instance.PlaySEOneShot("SE_RESULT_HIGHSCORE");
        HighScoreAnimator.Object.Active = true;
        WidgetUtil.InstantiateTemplate(PlayerRankUpDialog.Sparks, HighScoreParticleRoot, "effect_result_rankup");
    }

    IEnumerator CountCombo()
    {
        yield return Count(MaxCombo, inGameRecord.maxCombo);
        PlayNewClearStatus();
        yield return Wait.Seconds(PopSeconds);
        FullComboAnimator.Object.Active = IsFullCombo;
    }

    IEnumerator Count(Label label, int value, int digits = JUDGE_MAX_DIGIT, StringColorType color = StringColorType.Black)
    {
        // Each Hold needs its Release. While the score and the perfects count together the counter
        // is 2, and the first to end leaves 1, so the loop plays on.
        countSound.Hold();
        yield return VaskAnimationUtility.CountUpLabel(label, value, digits, color);
        countSound.Release();
        // The label has to come from Counted, whose animator holds this clip.
        label.Get<Animator>()!.Start(COUNT_UP_FINISH_ANIMATION_NAME);
    }

    void PlayNewClearStatus()
    {
        var status = MusicUtility.GetPlayClearStatus(Song.MusicId, MusicUtility.ConvertStringToDifficulty(Song.Difficulty));
        // Only a step up is shown; an equal status leaves the header's mark alone. Without a
        // header nothing happens.
        if (status > liveResultTransferData.BeforeClearStatus)
            ScreenLayerResultHeader.Shown?.PlayClearStatus(status);
    }
}
