using System.Collections;
using System.Numerics;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Story;

namespace Lanelight.Map;

/// <summary>Something that stands on an area's grid: its place there, its drawing order and its taps.</summary>
public abstract class MapObjectBase : Component, IMapObject
{
    /// <summary>Points within a cell, from its upper corner: where characters stand, and where furniture has its origin.</summary>
    public const float CELL_CENTER_X = 70, CELL_CENTER_Y = 70, CELL_RIGHT_X = 100, CELL_BOTTOM_Y = 100;

    const float TapScale = 1.125f;

    /// <summary>The collider's size while it is pressed, so that the object can't walk away from the finger.</summary>
    static readonly Vector2 PressedSize = new(5000);

    /// <summary>X along the columns, Z against the rows, Y above the ground.</summary>
    protected Vector3 calcPosition;
    protected MapGridData? gridData;
    protected IVaskSpriteRenderer? bodySpriteRenderer;

    GestureTrigger? buttonTrigger;
    BoxCollider? collider2D;
    Vector2 baseColliderSize;
    Camera? viewCamera;

    /// <summary>The child that takes the taps.</summary>
    public SceneObject? colliderObject { get; init; }

    /// <summary>What bounces at a tap; none for the whole object.</summary>
    public SceneObject? tapAnimObject { get; set; }

    /// <summary>For developers: the object can be dragged about.</summary>
    public bool isDebug_DragEnable { get; init; }

    public virtual MapObjectRoleType RoleType => MapObjectRoleType.None;

    public virtual Vector2 Size => bodySpriteRenderer?.PixcelSize ?? default;

    public QuestStatus QuestStatus => QuestStatus.None;

    public Action<IMapObject>? OnClick { get; set; }

    public IntVector2 CellPosition { get; private set; }

    public bool IsTapEvent => collider2D.Exists() && buttonTrigger?.Listens(GestureKind.Tap) == true;

    /// <summary>Whether it has a tap and nobody has switched that off.</summary>
    protected bool TakesTaps => IsTapEvent && collider2D!.IsLive && buttonTrigger!.IsLive;

    /// <summary>What is farther right or down on the plane is in front.</summary>
    protected int DrawOrder => DrawOrderAt(calcPosition);

    /// <summary>Calling it again changes nothing.</summary>
    public void AddTapTrigger(GestureTrigger origTrigger)
    {
        if (buttonTrigger != null || colliderObject == null)
            return;
        buttonTrigger = (colliderObject.Get<GestureTrigger>() ?? MapTaps.AddTrigger(colliderObject, origTrigger))
            .On(GestureKind.Tap, _ => onClickObject())
            .On(GestureKind.TouchStart, _ => onTouchStart())
            .On(GestureKind.TouchUp, _ => resetColliderSize());
    }

    public void SetEnableCollider(bool isEnabled)
    {
        collider2D?.Enabled = isEnabled;
        buttonTrigger?.Enabled = isEnabled;
    }

    protected override void OnStart()
    {
        if (isDebug_DragEnable)
            attachDragSettngs();
    }

    protected override void OnDisable() => resetColliderSize();

    protected static int DrawOrderAt(Vector3 calcPosition) => (int)(calcPosition.X - calcPosition.Z);

    /// <summary>As large as the object, standing on its foot point.</summary>
    protected void attachCollider2D() => attachCollider2D(0, Size.Y / 2, Size.X, Size.Y);

    protected void attachCollider2D(float x, float y, float width, float height)
    {
        collider2D = colliderObject?.Get<BoxCollider>() ?? colliderObject?.Put(new BoxCollider());
        collider2D?.Offset = new(x, y);
        baseColliderSize = new(width, height);
        resetColliderSize();
    }

    protected void detachCollider2D()
    {
        collider2D?.Remove();
        collider2D = null;
    }

    protected void setColliderZ(float z) => colliderObject?.Z = z;

    /// <summary>Shares its guard against double taps with all buttons.</summary>
    protected void onClickObject()
    {
        if (Time.RealTime - VaskUIButton.globalClickedTime is >= 0 and < VaskUIButton.InhibitDoubleTapDuration)
            return;
        VaskUIButton.globalClickedTime = Time.RealTime;
        ReportClick();
    }

    protected void ReportClick()
    {
        onClickAnimation();
        resetColliderSize();
        OnClick?.Invoke(this);
    }

    /// <summary>The object's z stays: it tells how much of its y is height.</summary>
    protected void viewToCalcPosition() => calcPosition = MapGridData.ToCalc(Object.Position);

    protected void updateViewPosition() => Object.Position = MapGridData.ToView(calcPosition);

    protected void updateCellPosition() => CellPosition = convertCalcToCellPosition(calcPosition);

    protected void adjustCellPosition() => adjustCellPosition(convertCalcToCellPosition(calcPosition));

    protected void adjustCellPosition(IntVector2 cell) => calcPosition = CenterOf(cell);

    protected Vector3 CenterOf(IntVector2 cell) => convertCellToCalcPosition(cell.x, cell.y, CELL_CENTER_X, CELL_CENTER_Y);

    /// <summary>Cuts towards zero: what lies less than a cell outside the upper edges counts as inside.</summary>
    protected IntVector2 convertCalcToCellPosition(Vector3 calcpos) => new(
        (int)((calcpos.X - gridData!.offset.X) / gridData.cellSize.X), (int)((gridData.offset.Y - calcpos.Z) / gridData.cellSize.Y));

    protected Vector3 convertCellToCalcPosition(int x, int y, float cellOffsetX, float cellOffsetY)
    {
        var cell = gridData!.Cell(x, y);
        if (cell == null)
            Log.Error($"MapGrid Out of Range!({x},{y})");
        return new(
            gridData.offset.X + x * gridData.cellSize.X + cellOffsetX,
            cell?.height ?? 0,
            gridData.offset.Y - (y * gridData.cellSize.Y + cellOffsetY));
    }

    void onClickAnimation() => MapTaps.Bounce(tapAnimObject ?? Object, TapScale);

    void onTouchStart()
    {
        collider2D?.Size = PressedSize;
        StartRoutine(ShrinkAfterTouch());
    }

    /// <summary>A trigger that is switched off under the finger never tells of its lifting.</summary>
    IEnumerator ShrinkAfterTouch()
    {
        yield return Wait.Until(static () => Touches.Now.Length == 0);
        resetColliderSize();
    }

    void resetColliderSize() => collider2D?.Size = baseColliderSize;

    void attachDragSettngs()
    {
        if (colliderObject == null)
            return;
        viewCamera = Camera.Of(Object.Layer);
        (colliderObject.Get<GestureTrigger>() ?? colliderObject.Put(new GestureTrigger()))
            .On(GestureKind.Drag, drag => onDragObject(drag.Delta))
            .On(GestureKind.TouchStart, _ => onClickAnimation());
        StartRoutine(updateDragColliderDepth());
    }

    void onDragObject(Vector2 deltaPosition) =>
        Object.Position += new Vector3(deltaPosition * ScreenManager.Instance.ScreenToWidgetRatio * (viewCamera?.Size ?? 1), 0);

    IEnumerator updateDragColliderDepth()
    {
        while (true)
        {
            setColliderZ(Object.Y / 2);
            yield return null;
        }
    }
}
