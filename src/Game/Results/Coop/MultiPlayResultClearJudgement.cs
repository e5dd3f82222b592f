/*
 * Counts up a team's score on a plate with a gauge of one coloured segment per member. Template
 * builds the plate, onInit shows zero and sets the rank marks, and Play starts the CountUp
 * routine. That routine works out where each segment ends, then waits for extendScoreGauge member
 * by member, and judges the clear rank only after the last one. The running sum in totalScore
 * links these steps, so Play should run once per instance.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.MultiLive;
using Lanelight.Play;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

/// <summary>The score of a co-op live: one member after the other adds theirs to the total and to a shared gauge.</summary>
public sealed class MultiPlayResultClearJudgement : ClearJudgementBase
{
    const float SCORE_GAUGE_EXTENTION_DURATION = 0.2f;
    const float GaugeWidth = 560, GaugeHeight = 18, GaugeLeft = -116, GaugeY = -22;

    /// <summary>
    /// The sum of the members whose segments are finished; the one still growing is added on top
    /// only for display.
    /// </summary>
    int totalScore;

    public required MultiPlayResultSDCharaController SdCharacterController { get; init; }

    /// <summary>By display index. Each reaches from the gauge's left end, and the earlier ones lie on top.</summary>
    public required Sprite[] GaugeSpriteList { get; init; }

    static RhythmGameStartData Song => RhythmGameStartData.Instance;

    static uint MaxScore => MultiPlayScoreGauge.GetScoreGaugeMaxValue(Song);

    /// <summary>It is clear until its screen fades it in.</summary>
    public static MultiPlayResultClearJudgement Template(MultiPlayResultSDCharaController stage)
    {
        var judgement = new MultiPlayResultClearJudgement
        {
            SdCharacterController = stage,
            GaugeSpriteList = [.. Enumerable.Range(1, RealTimeNetworkBase.MAX_PLAYERS).Select(Segment)],
            ScoreLabel = Digits("Score", 54).ToTheRight().At(-444, -14),
            ScoreGaugeRankRoot = Group("Marks").At(GaugeLeft, GaugeY),
            ScoreGaugeShineTweenAlpha = Shine(GaugeWidth, GaugeHeight).At(GaugeLeft + GaugeWidth / 2, GaugeY),
            StageLights = Lights(),
        };
        // The segments are added in reverse, so that a later, longer one lies beneath the earlier
        // ones and shows only its own share.
        var plate = Plate("Plate", 952, 124).At(-159, 198).Object.AddChildren(
            Label("Caption", Type.Strong.Sized(19).In(Palette.Ink2), Word("result_teamScore")).ToTheRight().At(-442, 34),
            judgement.ScoreLabel,
            Picture("Rail", "pill", GaugeWidth + 4, GaugeHeight + 4).Tinted(Palette.Line).At(GaugeLeft + GaugeWidth / 2, GaugeY),
            Group("Segments", [.. Enumerable.Reverse(judgement.GaugeSpriteList).Select(static part => part.Object)]).At(GaugeLeft, GaugeY),
            judgement.ScoreGaugeShineTweenAlpha,
            judgement.ScoreGaugeRankRoot);
        return Group("ClearJudgement", plate, OnFloor("Lights", judgement.StageLights)).Add(new Panel { Alpha = 0 }).Put(judgement);
    }

    public void Play(IReadOnlyList<MultiPlayResultUserInfo> members) => StartRoutine(CountUp(members));

    protected override void onInit()
    {
        ShowScore(0);
        // The marks use the same maximum and width as the segments, so both share one scale.
        // Without master scores there are no marks.
        if (MasterDataManager.Instance.GetMasterMultiLiveScore(Song) is { } least)
            PlaceRankMarks(least.scoreC, least.scoreB, least.scoreA, least.scoreS, MaxScore, GaugeWidth);
    }

    /// <summary>The display indexes may have gaps.</summary>
    IEnumerator CountUp(IReadOnlyList<MultiPlayResultUserInfo> members)
    {
        // An index without a member keeps a score of 0. A display index must be smaller than the
        // number of segments.
        var scoreArray = new int[GaugeSpriteList.Length];
        foreach (var member in members)
            scoreArray[member.DisplayIndex] = member.ResultData.Score;
        var widths = MultiPlayUtil.GetScoreGaugeWidthList(scoreArray, (int)MaxScore, GaugeWidth);

        foreach (var member in members.OrderBy(static member => member.DisplayIndex))
        {
            var index = member.DisplayIndex;
            SdCharacterController.PlayCountUpScore(index, scoreArray[index], member.IsFullCombo);
            // A member with 0 points still gets the character's count-up, but no segment, sound or
            // wait.
            if (scoreArray[index] > 0)
                yield return extendScoreGauge(index, scoreArray[index], index == 0 ? 0 : widths[index - 1], widths[index]);
        }
        playJudgementAnimation(MasterDataManager.Instance.GetMultiLiveClearRank(Song, (uint)totalScore));
    }

    /// <summary>It grows from where the last one ends, so that the bar moves with the number.</summary>
    IEnumerator extendScoreGauge(int displayOrder, int score, int fromWidth, int toWidth)
    {
        SoundManager.Instance.PlaySEOneShot($"SE_RESULT_GAUGE_{displayOrder + 1:D2}");
        var segment = GaugeSpriteList[displayOrder];
        segment.Object.Active = true;
        for (var time = 0f; time < SCORE_GAUGE_EXTENTION_DURATION; time += Time.Delta)
        {
            Show(time / SCORE_GAUGE_EXTENTION_DURATION);
            yield return null;
        }
        // The loop usually ends short of the full rate, so this sets the exact end.
        Show(1);
        // Added only after the last Show, which itself adds the score to the total; earlier, it
        // would count twice.
        totalScore += score;

        void Show(float rate)
        {
            // Never narrower than it is high. Moving the centre to half the width keeps the left
            // end at 0: from 140 to 280 at rate 0.5, the width is 210 and X is 105.
            segment.Width = MathF.Max(GaugeHeight, Between.At(fromWidth, toWidth, rate));
            segment.Object.X = segment.Width / 2;
            // A double holds any int score exactly, so that rate 1 gives the full score.
            ShowScore(totalScore + (int)(score * (double)rate));
        }
    }

    void ShowScore(int score) => StringUtility.SetLabelNumberZeroFill(ScoreLabel, $"{score}", 8, ColorUtility.StringColorType.Pink);

    static Sprite Segment(int player)
    {
        var segment = PlayPicture($"Segment{player}", "PlayAtlas", $"score_share_{player}").Hidden();
        segment.Height = GaugeHeight;
        return segment;
    }
}
