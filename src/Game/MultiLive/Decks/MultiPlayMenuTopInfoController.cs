using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>The score that the room has to reach together.</summary>
public sealed class MultiPlayMenuTopInfoController : Component
{
    readonly Label targetScoreLabelC = Label("Score", Type.Heading).ToTheRight().Within(180);

    /// <summary>It runs from its place to the right, 180 wide.</summary>
    public static MultiPlayMenuTopInfoController Template()
    {
        var info = new MultiPlayMenuTopInfoController();
        return Group("Target",
            Label("Name", Type.Strong.Sized(15).In(Palette.Ink2), Word("multiPlay_deckSelect_target")).ToTheRight().At(0, 18),
            info.targetScoreLabelC.At(0, -10)).Put(info);
    }

    /// <summary>A dash without a row.</summary>
    public void SetTargetScoreC(MasterMultiLiveScore? row) => targetScoreLabelC.Text = row == null ? "-" : $"{row.scoreC}";
}
