/*
 * Shows the room's target score on a small plate; ScreenLayerMultiPlayDeckSelect passes in the
 * score row of the difficulty now chosen, at the start and after each change of difficulty.
 */
using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>The score that the room has to reach together.</summary>
public sealed class MultiPlayMenuTopInfoController : Component
{
    readonly Label targetScoreLabelC = Label("Score", Type.Strong.Sized(20).In(Palette.Sun)).ToTheLeft().Within(116);

    public static MultiPlayMenuTopInfoController Template()
    {
        // The label is a field of the instance, so the instance exists before the picture that
        // takes the label in.
        var info = new MultiPlayMenuTopInfoController();
        return Picture("Target", "plate_dark", 280, 40).Object.AddChildren(
            Label("Name", Type.Strong.Sized(17).In(Palette.Paper), Word("multiPlay_deckSelect_target")).ToTheRight().At(-122, 0),
            info.targetScoreLabelC.At(122, 0)).Put(info);
    }

    /// <summary>A dash without a row.</summary>
    public void SetTargetScoreC(MasterMultiLiveScore? row) => targetScoreLabelC.Text = row == null ? "-" : $"{row.scoreC:N0}";
}
