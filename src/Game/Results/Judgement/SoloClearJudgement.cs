/*
 * Counts a solo live's score into a gauge and leads over to the verdict. Template builds the plate
 * and hands its parts to the component. onInit sets the digits and the gauge to zero and places
 * the rank marks, so it has to run before Play. Play starts a routine that fills the gauge, counts
 * the digits and starts the base class's verdict for Rank. Song, score and maximum are read from
 * the shared play data at every access, so that data must not change while the routine runs.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Play;
using Lanelight.Tutorial;
using static Lanelight.Protocol.GameDefine;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

/// <summary>The score of a solo live, counted into a gauge with the marks of the ranks.</summary>
public sealed class SoloClearJudgement : ClearJudgementBase, ITemplate
{
    const float SCORE_GAUGE_EXPAND_DURATION = 0.5f;
    /// <summary>
    /// The width is 472 - 64 = 408, so the gauge runs from x -204 to 204; the caption, the digits
    /// and the marks start from these edges.
    /// </summary>
    const float GaugeWidth = SheetWidth - 64, GaugeHeight = 20;

    public required GaugeController ScoreGaugeController { get; init; }

    /// <summary>The rank of the last play; always C in the tutorial.</summary>
    public static LiveClearRank Rank => TutorialManager.Instance.IsComplete
        ? MasterDataManager.Instance.GetLiveClearRank(Song.MusicId, Song.Difficulty, (uint)Score)
        : LiveClearRank.C;

    static RhythmGameStartData Song => RhythmGameStartData.Instance;

    static int Score => RhythmGameClearData.Instance.UserInGameRecord?.score ?? 0;

    /// <summary>
    /// Both the marks and the fill are measured against this value, which keeps them on one scale.
    /// </summary>
    static uint MaxScore => (uint)SinglePlayScoreGauge.GetScoreGaugeMaxValue(Song.MusicId, Song.Difficulty);

    public static SceneObject Template()
    {
        var judgement = new SoloClearJudgement
        {
            ScoreLabel = Digits("Score", 58).ToTheLeft().At(GaugeWidth / 2, 42),
            ScoreGaugeController = Gauge("Gauge", GaugeWidth, GaugeHeight).At(0, -52),
            ScoreGaugeRankRoot = Group("Marks").At(-GaugeWidth / 2, -52),
            ScoreGaugeShineTweenAlpha = Shine(GaugeWidth, GaugeHeight).At(0, -52),
            StageLights = Lights(),
        };
        judgement.ScoreGaugeController.GaugeSprite.Image = PlayArt.Atlas("Atlas/Play/PlayAtlas")["score_meter_s"];
        var plate = Plate("Plate", SheetWidth, 176).At(SheetX, 183).Object.AddChildren(
            Label("Caption", Type.Strong.Sized(19).In(Palette.Ink2), Word("result_score")).ToTheRight().At(-GaugeWidth / 2, 54),
            judgement.ScoreLabel,
            judgement.ScoreGaugeController,
            judgement.ScoreGaugeShineTweenAlpha,
            judgement.ScoreGaugeRankRoot);
        return Group("ClearJudgement", plate, OnFloor("Lights", judgement.StageLights)).Add(new Panel()).Add(judgement);
    }

    /// <summary>The gauge fills and the score counts up while the verdict plays.</summary>
    public void Play() => StartRoutine(play());

    protected override void onInit()
    {
        ShowScore(0);
        ScoreGaugeController.SetEmpty();
        // Without the chart's thresholds the marks are missing and an error is logged, but the
        // score can still be counted.
        if (MasterMusicUtil.GetMusicDifficulty(Song.MusicId, Song.Difficulty) is { } chart)
            PlaceRankMarks(chart.scoreC, chart.scoreB, chart.scoreA, chart.scoreS, MaxScore, ScoreGaugeController.GaugeWidth);
        else
            Log.Error($"<init error> musicId : {Song.MusicId}, difficulty : {Song.Difficulty}");
    }

    /// <summary>Beside the members, where the drops come next.</summary>
    protected override void PlaceVerdict(SceneObject band)
    {
        // The clip is given in the band's own units, which are scaled by 1.2, so the plate's half
        // width is divided: -236 / 1.2 is about -196.7. The left clip edge thus meets the plate's
        // left edge, and 750 is half of the ribbon's 1500.
        const float Size = 1.2f, Left = -SheetWidth / 2 / Size, Right = 750;
        band.At(SheetX, 320).Sized(Size);
        var panel = band.Child("Band")!.Get<Panel>()!;
        (panel.Clips, panel.ClipCenter, panel.ClipSize) =
            (true, new((Left + Right) / 2, 0), new(Right - Left, SuccessBandController.Height));
    }

    IEnumerator play()
    {
        ScoreGaugeController.Setup(Score, (int)MaxScore, SCORE_GAUGE_EXPAND_DURATION);
        yield return null;
        if (Score > 0)
        {
            ScoreGaugeController.PlayAnimation();
            // The digits take as long as the gauge is set up to take. The cast drops fractions:
            // half of 1,234,567 shows as 617,283, and a share of 1 gives the exact score.
            Object.Animate(0, 1, SCORE_GAUGE_EXPAND_DURATION, share => ShowScore((int)(Score * (double)share)), Ease.Linear);
        }
        // Starts without waiting for the count, and also for a score of zero, where the count is
        // left out.
        playJudgementAnimation(Rank);
    }

    void ShowScore(int score) => StringUtility.SetLabelNumberZeroFill(ScoreLabel, $"{score}", 7, ColorUtility.StringColorType.Pink);
}
