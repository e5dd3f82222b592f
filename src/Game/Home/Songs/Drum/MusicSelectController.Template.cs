/*
 * Builds the drum's scene objects and connects its input. The field initialisers create the lists,
 * the large cell, the arrows and the two areas; Template hooks up gestures and clicks and puts all
 * of them under one root. The lists start without rows: Init starts Build, which adds them a frame
 * later, as many as the areas' heights call for.
 */
using static Lanelight.Frame.CameraAnchorSetting;
using static Lanelight.Frame.VaskScrollView;

namespace Lanelight.Home;

partial class MusicSelectController
{
    /// <summary>
    /// The innermost row is centred at 28 and reaches out to 70, half of CurrentHeight, so the
    /// second row begins where the large cell's room ends.
    /// </summary>
    const float RowsX = 22, RowHeight = 84, CurrentHeight = 140, HeaderRoom = 50;

    /// <summary>How far from the middle the innermost row of each list rests, hidden by the large cell.</summary>
    const float InnerRowY = (CurrentHeight - RowHeight) / 2;

    readonly VaskScrollView scrollViewUpper = RowList("UpperList"), scrollViewLower = RowList("LowerList");
    readonly MusicSelectCellCurrent currentMusicCell = MusicSelectCellCurrent.Template().Get<MusicSelectCellCurrent>()!;
    readonly VaskUIButton upperArrow = Arrow("UpperArrow", "thin_up"), lowerArrow = Arrow("LowerArrow", "thin_down");
    readonly GestureTrigger gestureTrigger = new();
    /// <summary>
    /// OnUpdate watches the upper area's height and fills the lists again when it has changed.
    /// </summary>
    readonly CameraAnchorSetting anchorSettingUpper = Area("UpperArea", eVerticalAnchorBaseType.Top);
    readonly CameraAnchorSetting anchorSettingLower = Area("LowerArea", eVerticalAnchorBaseType.Bottom);

    static SceneObject Template()
    {
        var drum = new MusicSelectController();
        // Both lists get each touch event, so one drag moves them together.
        foreach (var list in (VaskScrollView[])[drum.scrollViewUpper, drum.scrollViewLower])
            drum.gestureTrigger
                .On(GestureKind.TouchStart, list.OnTouchStartList)
                .On(GestureKind.Drag, list.OnDragList)
                .On(GestureKind.TouchUp, list.OnTouchUpList);
        // A tap goes to the drum alone, because OnTap turns both lists itself.
        drum.gestureTrigger.On(GestureKind.Tap, drum.OnTap);
        drum.currentMusicCell.Object.Name = "CurrentCell";

        var root = Group(nameof(MusicSelectController),
            drum.anchorSettingUpper,
            drum.anchorSettingLower,
            drum.scrollViewUpper,
            drum.scrollViewLower,
            drum.currentMusicCell,
            drum.upperArrow.Calls(drum.OnClickUpperArrow).At(300, 112),
            drum.lowerArrow.Calls(drum.OnClickLowerArrow).At(336, -112));
        // Fingers and wheel need a widget's place in the order of what is in front.
        return root.Add(new Image { Size = new(640, 1100) }).Add(new BoxCollider()).Add(drum.gestureTrigger).Add(drum);
    }

    /// <summary>The drum's own click is heard at the turn.</summary>
    static VaskUIButton Arrow(string name, string sign) => StepButton(name, sign).Sounds(ClickSEType.None);

    static VaskScrollView RowList(string name)
    {
        // Slant switches the innermost row off while it moves towards the other list. It must
        // still count in the grid, or the other rows could shift into its place.
        var grid = Group("Grid").Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = RowHeight, CountsInactive = true });
        // Only X is settled here; Y depends on the number of rows and is set in
        // createUpperListCell and createLowerListCell.
        return Group(name, grid).At(RowsX, 0).Put(new VaskScrollView
        {
            CellGrid = grid,
            LoopType = ListLoopType.Loop,
            SnapType = ListSnapType.Near,
            FixedNumberCell = true,
            ScrollMovementMin = 6,
            ScrollMovementMax = 24,
            ScrollFriction = 0.96f,
        });
    }

    /// <summary>An unseen widget from the large cell to the view's upper or lower edge.</summary>
    static CameraAnchorSetting Area(string name, eVerticalAnchorBaseType edge)
    {
        var area = Group(name).Put(new Image());
        var isUpper = edge == eVerticalAnchorBaseType.Top;
        // The areas leave out 70 on either side of the middle. A view 1000 high gives each 430,
        // for which AddRows makes 6 + 2 = 8 rows.
        return area.Object.Put(new CameraAnchorSetting
        {
            TargetWidget = area,
            AnchorBaseTop = isUpper ? edge : eVerticalAnchorBaseType.Center,
            AbsoluteTop = isUpper ? 0 : -(int)CurrentHeight / 2,
            AnchorBaseBottom = isUpper ? eVerticalAnchorBaseType.Center : edge,
            AbsoluteBottom = isUpper ? (int)CurrentHeight / 2 : 0,
        });
    }
}
