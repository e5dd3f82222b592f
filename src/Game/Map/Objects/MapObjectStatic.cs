/*
 * Stands scenery on the map and swaps its picture with the time of day. The template hangs the
 * views under a view controller; waking fills that controller's table and takes the daytime's
 * sprite. Each later change of zone goes to the controller first, and then the sprite, the
 * position and the drawing order are renewed from the view it has chosen. A place is the same
 * scenery with a touch area and the area it leads to.
 */
using System.Numerics;

namespace Lanelight.Map;

/// <summary>Scenery. It stands where its template is put, and has a view for each time of day that it looks different in.</summary>
public class MapObjectStatic : MapObjectBase, IDailyTimeZoneChanger
{
    public required MapObjectViewController viewController { get; init; }

    /// <summary>Added to the drawing order.</summary>
    public int depthOffset { get; init; }

    /// <summary>
    /// The zone last asked for, which need not be the one on show: without a view for it, setup
    /// falls back to the daytime's and a change keeps the old view.
    /// </summary>
    public DailyTimeZone CurrentDailyTimeZone { get; private set; }

    /// <param name="views">Made by <see cref="MapObjectViewController.View"/>; the one for the daytime is needed.</param>
    public static MapObjectStatic Template(string name, int depthOffset, params SceneObject[] views)
    {
        var view = MapObjectViewController.Template(views);
        return new SceneObject(name).AddChild(view).Put(new MapObjectStatic { viewController = view, depthOffset = depthOffset });
    }

    public void SetupTimeZone(DailyTimeZone dailyTimeZone)
    {
        CurrentDailyTimeZone = dailyTimeZone;
        viewController.SetupTimeZone(dailyTimeZone);
        TakeView();
    }

    public void ChangeTimeZone(DailyTimeZone dailyTimeZone)
    {
        // The zone already asked for starts no second fade.
        if (dailyTimeZone == CurrentDailyTimeZone)
            return;
        CurrentDailyTimeZone = dailyTimeZone;
        viewController.ChangeTimeZone(dailyTimeZone);
        TakeView();
    }

    protected override void OnWake()
    {
        tapAnimObject = viewController;
        // Fills the table of views; before this CurrentSprite is null.
        viewController.SetUp();
        bodySpriteRenderer = viewController.CurrentSprite;
    }

    protected override void OnStart()
    {
        base.OnStart();
        viewToCalcPosition();
        updateDepth();
    }

    /// <summary>
    /// Call it after the controller has switched. The drawing order reaches the current view's
    /// sprites alone, so a new view has to be given it again.
    /// </summary>
    void TakeView()
    {
        bodySpriteRenderer = viewController.CurrentSprite;
        viewToCalcPosition();
        updateDepth();
    }

    void updateDepth() => viewController.SetDrawOrder(depthOffset + DrawOrder);
}

/// <summary>Scenery that leads to another area when it is tapped.</summary>
public sealed class MapObjectPlace : MapObjectStatic, IMapObjectPlace
{
    public required uint NextAreaId { get; init; }

    public Vector3 NextAreaCameraPosition { get; init; }

    public Vector3 WorldPosition => Object.WorldPosition;

    public override MapObjectRoleType RoleType => MapObjectRoleType.Place;

    public static MapObjectPlace Template(
        string name, uint nextAreaId, Vector3 nextAreaCameraPosition, int depthOffset, params SceneObject[] views)
    {
        var (view, collider) = (MapObjectViewController.Template(views), new SceneObject("Collider").At(0, 0, -1));
        return new SceneObject(name).AddChildren(view, collider).Put(new MapObjectPlace
        {
            viewController = view,
            colliderObject = collider,
            depthOffset = depthOffset,
            NextAreaId = nextAreaId,
            NextAreaCameraPosition = nextAreaCameraPosition,
        });
    }

    protected override void OnWake()
    {
        // The base takes the body sprite first, so it is set when the touch area is attached.
        base.OnWake();
        attachCollider2D();
    }
}
