/*
 * Declares the screen's parts and puts them together in one scene tree. Record hands Template to
 * the screen system; Template creates the screen, whose property initialisers build most parts,
 * and supplies the three required ones itself. The other halves of the class then only show, hide
 * and move these parts, so what is hidden here decides how the screen starts.
 */
using System.Numerics;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

partial class ScreenLayerMultiPlayResult
{
    /// <summary>
    /// Used with GatheredPlace when the drops come; until then the figures stand 268 apart, as
    /// Template builds the stage.
    /// </summary>
    const float GatheredSpacing = 160;

    /// <summary>The team's letter stands beside the gauge; the figures move to the left when the drops come.</summary>
    static readonly Vector2 TeamRankPlace = new(478, -138), GatheredPlace = new(-250, -300);

    /// <summary>From a member's plate to their stamp: beside the figure's head, where it covers no score.</summary>
    static readonly Vector3 StampOffset = new(100, -112, 0);

    public static ScreenLayerData Record => new(MenuScreenType.MultiPlayResult, DisplayLayerType.Layer_UI, Template)
    {
        StartAnimationType = ScreenInAnimType.AlphaIn,
        ExitAnimationType = ScreenOutAnimType.AlphaOut,
        DisplayHeader = HeaderDisplay.Hide,
    };

    /// <summary>
    /// Also carries the room: the screen's Room property reads it from here.
    /// </summary>
    public required ResultExchange Exchange { get; init; }
    public required MultiPlayResultSDCharaController SdCharacterController { get; init; }
    public required MultiPlayResultClearJudgement ClearJudgement { get; init; }

    public LiveResultDropItem DropItem { get; } = LiveResultDropItem.Template().Get<LiveResultDropItem>()!;
    public LiveBoostShow LiveBoost { get; } = LiveBoostShow.Template().Get<LiveBoostShow>()!;
    public LeaderPortrait SituationPortrait { get; } = LeaderPortrait.Template().Get<LeaderPortrait>()!;
    /// <summary>
    /// Stays hidden until ShowOwnScore activates it.
    /// </summary>
    public LiveResultScoreDetail MyResultDetail { get; } = LiveResultScoreDetail.Template().Hidden().Get<LiveResultScoreDetail>()!;
    /// <summary>
    /// Holds the portrait and the score sheet together, so OnClickResultDetail can fade both at
    /// once.
    /// </summary>
    public SceneObject MyResultDetailRoot { get; } = Group("Own").Add(new Panel());
    public MultiUserResultDetail ResultDetail { get; } = MultiUserResultDetail.Template().Hidden().Get<MultiUserResultDetail>()!;
    public VaskUIButton NextButton { get; } = ResultTemplates.NextButton();
    public SceneObject ScoreResultStampPutTransform { get; } = Group("ScoreStamps").Add(new Panel());
    /// <summary>
    /// onReceiveStamp picks this set for the drops and the next for the player's own sheet; the
    /// first view uses ScoreResultStampPutTransform instead.
    /// </summary>
    public StampAreas ItemDropStampAreas { get; } = StampAreas.Of(0.8f, (-480, 50, 160, 20), (-250, 50, 160, 20), (-20, 50, 160, 20));
    public StampAreas MyResultStampAreas { get; } = StampAreas.Of(0.6f, (-130, -296, 60, 8), (10, -296, 60, 8), (120, -296, 20, 8));

    /// <summary>
    /// Visible from the start. It goes when stateProcess begins the show, or when the connection is
    /// lost.
    /// </summary>
    public SceneObject MatchingWaitMessageObject { get; } = Plate("Waiting", 560, 170).Object.AddChildren(
        Label("Text", Type.Body, Word("result_waitForMembers")).Within(500).At(0, 36),
        LoadingLanes("Lanes", 1).At(0, -30));

    static SceneObject Template()
    {
        // Made first because the screen and ClearJudgement must share this one stage.
        var stage = MultiPlayResultSDCharaController.Stage(spacing: 268).At(0, -296);
        var screen = new ScreenLayerMultiPlayResult
        {
            Exchange = new() { Room = new() },
            SdCharacterController = stage,
            ClearJudgement = MultiPlayResultClearJudgement.Template(stage),
        };
        stage.Object.Sized(0.88f);
        // The same toggle that ShowOwnScore gives to the score sheet, so here it closes what was
        // opened there.
        screen.ResultDetail.CloseButton.Calls(screen.OnClickResultDetail);
        var root = Group("ComponentRoot",
            screen.ClearJudgement,
            OnFloor("Stage", stage, screen.NextButton),
            screen.DropItem,
            screen.LiveBoost,
            screen.MyResultDetailRoot.AddChildren(OnFloor("Leader", screen.SituationPortrait), screen.MyResultDetail),
            screen.ResultDetail,
            screen.MatchingWaitMessageObject,
            screen.ScoreResultStampPutTransform,
            OnFloor("Stamps", screen.ItemDropStampAreas, screen.MyResultStampAreas));
        // Room and Exchange are components too and join the tree here, ahead of the screen, whose
        // OnInitComponent already calls Exchange.Setup.
        return Group(nameof(ScreenLayerMultiPlayResult), root).Add(new Panel()).Add(screen.Room).Add(screen.Exchange).Add(screen);
    }
}
