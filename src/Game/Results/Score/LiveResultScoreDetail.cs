/*
 * Drives the score sheet from one animation clip. Once SetupForSolo or SetupForMulti has stored
 * the data, PlayShow starts the clip, which calls the countUp methods at set times and offers the
 * achievements at its end. The next button goes through OnClickNext, which shows achievements not
 * yet seen and only then lets the sheet go on. Both ways share hasShownAchievements, so the dialog
 * opens by itself no more than once.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Home;
using Lanelight.Play;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

/// <summary>The frame of the player's score sheet: its entrance starts the counts, then opens the new achievements.</summary>
public sealed class LiveResultScoreDetail : Component, ITemplate
{
    const string ShowSolo = "live_result_show_solo", ShowMulti = "live_result_show_multi";

    LiveResultTransferData? liveResultTransferData;
    bool hasShownAchievements;

    public required LiveResultMyScore MyScoreComponent { get; init; }
    public required Animator Animator { get; init; }

    public static SceneObject Template()
    {
        var sheet = LiveResultMyScore.Sheet();
        var detail = new LiveResultScoreDetail
        {
            MyScoreComponent = sheet,
            Animator = new Animator { Controller = new AnimatorController(Entrance(ShowSolo), Entrance(ShowMulti)), Enabled = false },
        };
        // Wired to this class and not to the sheet's own handler, so that unseen achievements come
        // before the reward screen.
        sheet.NextButton.Calls(detail.OnClickNext);
        return Group("LiveResultMyScore", sheet, OnFloor("Floor", sheet.NextButton)).Add(detail).Add(detail.Animator);
    }

    public void SetupForSolo(LiveResultTransferData record)
    {
        MyScoreComponent.SetHighScore(record.BeforeHighScore);
        SetupForMulti(record);
    }

    public void SetupForMulti(LiveResultTransferData record)
    {
        liveResultTransferData = record;
        MyScoreComponent.Setup(record);
    }

    public void PlayShow() => Animator.Start(RhythmGameStartData.Instance.PlayMode == RhythmGamePlayMode.Single ? ShowSolo : ShowMulti);

    /// <summary>What the button for all members' scores does, in co-op.</summary>
    public void RegisterOnClickShowAllScoreEvent(Action callback) => MyScoreComponent.OnClickShowAllScoreEvent = callback;

    /// <summary>Opens by itself only while nothing lies over the sheet, such as the song's goals or the others' scores.</summary>
    [CalledBy(ShowSolo, ShowMulti)]
    public void OfferAchievementDialog()
    {
        // If something lies over the button, hasShownAchievements stays unset and OnClickNext
        // makes up for it.
        if (SceneObjectUtility.IsForemostObject(MyScoreComponent.NextButton))
            ShowAchievementDialog();
    }

    /// <summary>Once, and only when the play has reached new ones.</summary>
    public void ShowAchievementDialog()
    {
        if (!HasAchievementsToShow)
            return;
        hasShownAchievements = true;
        Dialogs.Show<MusicAchievementDialog>().Init(RhythmGameStartData.Instance.MusicId, isAutoResult: true,
            liveResultTransferData!.ApiResponseUserAchievementList, liveResultTransferData.ApiResponseUserAchievementRewards);
    }

    /// <summary>
    /// Entrance calls this and its siblings below by name, at fixed times in the clip.
    /// </summary>
    public void countUpScore() => MyScoreComponent.CountUpScore();

    public void countUpPerfect() => MyScoreComponent.CountUpPerfect();

    public void countUpGreat() => MyScoreComponent.CountUpGreat();

    public void countUpGood() => MyScoreComponent.CountUpGood();

    public void countUpBad() => MyScoreComponent.CountUpBad();

    public void countUpMiss() => MyScoreComponent.CountUpMiss();

    public void countUpCombo() => MyScoreComponent.CountUpCombo();

    /// <summary>
    /// The pattern asks for at least one entry; missing data, a missing list and an empty one all
    /// give false.
    /// </summary>
    bool HasAchievementsToShow => !hasShownAchievements && liveResultTransferData?.ApiResponseUserAchievementList?.entries is [_, ..];

    /// <summary>Who hurries on, or was looking at something else, is still told what they have won. Then it goes on by itself.</summary>
    void OnClickNext()
    {
        if (HasAchievementsToShow)
        {
            ShowAchievementDialog();
            StartRoutine(GoOnAfterDialogs());
        }
        else
            MyScoreComponent.OnClickNextButton();
    }

    IEnumerator GoOnAfterDialogs()
    {
        // Waits a frame before the first test, so that the dialog can come up; tested at once, the
        // button might still count as foremost and the sheet would move on beneath the dialog.
        do
            yield return null;
        while (!SceneObjectUtility.IsForemostObject(MyScoreComponent.NextButton));
        MyScoreComponent.OnClickNextButton();
    }

    /// <summary>
    /// The next button shows at 0.9 seconds, but the achievements are offered at 2.6. A tap at 1.0
    /// therefore opens the dialog from OnClickNext, and the call at 2.6 opens nothing more. The
    /// first count starts at 0.25, so the data must be in place before PlayShow.
    /// </summary>
    static Clip Entrance(string state) => new Clip(state, 2.6f)
        .Enter("Sheet", new Vector2(SheetX, 6), new Vector2(160, 0))
        .Show("Floor/Parts/Next", (0, false), (0.9f, true))
        .Call(0.25f, nameof(countUpScore))
        .Call(0.4f, nameof(countUpPerfect))
        .Call(0.48f, nameof(countUpGreat))
        .Call(0.56f, nameof(countUpGood))
        .Call(0.64f, nameof(countUpBad))
        .Call(0.72f, nameof(countUpMiss))
        .Call(0.85f, nameof(countUpCombo))
        .Call(2.6f, nameof(OfferAchievementDialog));
}
