/*
 * Lays the members' columns side by side on a sheet, with a title and a close button. Init runs as
 * a routine and fills cellList, placing each member by DisplayIndex and asking the caller for
 * their record; DestoryCell takes the cells away again. The owner binds the close button, and the
 * back key calls that same handler.
 */
using System.Collections;
using System.Numerics;
using Lanelight.MultiLive;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

/// <summary>All members' results side by side. While it shows, nothing behind it can be touched.</summary>
public sealed class MultiUserResultDetail : Component, ITemplate
{
    /// <summary>
    /// Cells are 234 wide, so 12 remains between them. Indexes 0 to 4 stand at -492 to 492, and the
    /// outer edges, at 609, stay within the sheet's half width of 635.
    /// </summary>
    const float CellStep = 246;

    readonly List<MultiUserCellResultDetail> cellList = [];
    readonly Label headerLabel = Label("Title", Type.Heading.Sized(24)).Within(1180).At(0, 238);
    readonly SceneObject userCellPrefabRoot = Group("Cells").At(0, -24);

    public VaskUIButton CloseButton { get; } = Button("Close", Look.Quiet, Word("dialog_button_close"), 220, 64)
        .Sounds(ClickSEType.Cancel).At(525, -325);

    public static SceneObject Template()
    {
        var detail = new MultiUserResultDetail();
        var sheet = Plate("Sheet", 1270, 548).Object.AddChildren(detail.headerLabel, detail.userCellPrefabRoot).Add(new Panel());
        var entrance = new Clip("enter", 0.3f).Enter("Sheet", new Vector2(0, -6), new Vector2(0, -24));
        return Group("MemberScores",
            Group("Blocker").Add(new BoxCollider { Size = new(1500, 1100) }),
            sheet,
            OnFloor("Floor", detail.CloseButton))
            .Add(new Panel()).Add(new Animator { Controller = new AnimatorController(entrance) }).Add(detail);
    }

    /// <summary>Makes one cell in each frame. A place without a member, or without their record, stays empty.</summary>
    public IEnumerator Init(
        IReadOnlyList<MultiPlayResultUserInfo> members, Func<MultiPlayResultUserInfo, LocalMatchingDataMember?> recordOf)
    {
        headerLabel.Text = $"{RhythmGameStartData.Instance.MusicTitle}  {Word("multiPlay_result_membersScore")}";
        for (var index = 0; index < RealTimeNetworkBase.MAX_PLAYERS; index++)
        {
            yield return null;
            var cell = WidgetUtil.InstantiateTemplate(MultiUserCellResultDetail.Template, userCellPrefabRoot, $"UserCell{index}")
                .At((index - 2) * CellStep, 0).Get<MultiUserCellResultDetail>()!;
            // Listed before it is filled, so DestoryCell also finds empty cells and those of an
            // Init that was cut short.
            cellList.Add(cell);
            // The cell starts out empty, so the continue below needs no clean-up; Setup enables it
            // again.
            cell.SetEnable(false);
            if (members.FirstOrDefault(member => member.DisplayIndex == index) is not { } member || recordOf(member) is not { } record)
                continue;
            cell.Setup(record, index);
            cell.SetCellInfo(member);
        }
    }

    public void DestoryCell()
    {
        cellList.ForEach(static cell => cell.Object.Destroy());
        // Without this a second call would destroy the same cells again.
        cellList.Clear();
    }

    protected override void OnUpdate()
    {
        // The key counts only while the close button is foremost, so it does not close the sheet
        // from under something that covers it.
        if (BackKey.WentDown && SceneObjectUtility.IsForemostObject(CloseButton))
            CloseButton.OnClickEvent?.Invoke();
    }
}
