using System.Numerics;
using Lanelight.Client;
using Lanelight.Home;

namespace Lanelight.Map;

/// <summary>An arrow to a neighbouring area. It shrinks away as home's buttons cover it, and so is never half hidden.</summary>
public sealed class MapObjectIconPlace : MapObjectIconBase, IMapObjectPlace
{
    /// <summary>Where the arrow points on the screen.</summary>
    public enum PlaceIconType { TopLeft, TopRight, BottomLeft, BottomRight }

    public required PlaceIconType iconType { get; init; }

    public required uint NextAreaId { get; init; }

    public Vector3 NextAreaCameraPosition { get; init; }

    public required SceneObject Sign { get; init; }

    public override MapObjectRoleType RoleType => MapObjectRoleType.Place;

    protected override (string Name, string Sprite) Picture => ($"{iconType}", $"way_{iconType}");

    protected override SceneObject Holder => Sign;

    public static MapObjectIconPlace Template(PlaceIconType iconType, uint nextAreaId, Vector3 nextAreaCameraPosition = default)
    {
        var sign = Group("Sign");
        return Group($"Way{nextAreaId}", sign).Put(new MapObjectIconPlace
        {
            iconType = iconType,
            NextAreaId = nextAreaId,
            NextAreaCameraPosition = nextAreaCameraPosition,
            Sign = sign,
        });
    }

    /// <summary>After the camera's step.</summary>
    protected override void OnLateUpdate()
    {
        if (MapController.Instance is not { } map)
            return;
        var (place, size) = OnScreen(map);
        Sign.Sized(ScreenLayerHome.ShareInSight(place, size));
    }
}

/// <summary>
/// The pin over a shop; it shows what is sold there. A tap on the shop itself does the same. Wherever the player looks, the pin stays
/// in the part of the view that home's buttons leave free; it is smaller while its shop is out of sight.
/// </summary>
public sealed class MapObjectIconShop : MapObjectIconBase, IMapObjectShop
{
    /// <summary>What is left in the next step of the pin's way around a button, and the least such way.</summary>
    const float SlipLeft = 0.75f, LeastSlip = 20;

    /// <summary>How small the pin gets, and how far from its place; in interface units.</summary>
    const float Least = 0.65f, NearBy = 120, FarAway = 300;

    /// <summary>In interface units from the middle of the view: the shop's place for a pin, and where the pin was free to stand.</summary>
    Vector2 lastPlace = new(float.NaN), lastClear = new(float.NaN);

    /// <summary>What is left of the pin's way to the other side of a button.</summary>
    Vector2 slip;

    public required uint ShopId { get; init; }

    /// <summary>The touch area of what is drawn there; none for a pin that stands alone.</summary>
    public SceneObject? Stall { get; init; }

    public required SceneObject Pin { get; init; }

    /// <summary>What the shop and its pin cover of the area.</summary>
    public Box Outline
    {
        get
        {
            var pin = Box.Around(default, Size);
            var stall = Stall?.Get<BoxCollider>()?.Box.Transformed(Matrix3x2.CreateTranslation(Stall.X, Stall.Y)) ?? pin;
            return pin.Joined(stall).Transformed(Matrix3x2.CreateTranslation(Object.X, Object.Y));
        }
    }

    public override MapObjectRoleType RoleType => MapObjectRoleType.Shop;

    protected override (string Name, string Sprite) Picture =>
        ("shop", MasterDataManager.Instance.GetMasterShop(ShopId)?.shopType == "music" ? "button_musicshop" : "button_shop_open");

    protected override SceneObject Holder => Pin;

    public static MapObjectIconShop Template(uint shopId, SceneObject? stall)
    {
        var pin = Group("Pin");
        return Group($"Shop{shopId}", stall == null ? [pin] : [pin, stall])
            .Put(new MapObjectIconShop { ShopId = shopId, Pin = pin, Stall = stall });
    }

    public override void AddTapTrigger(GestureTrigger origTrigger)
    {
        base.AddTapTrigger(origTrigger);
        foreach (var part in Stall?.GetAllBelow<BoxCollider>() ?? [])
            AddTapTrigger(part.Object, origTrigger);
    }

    /// <summary>After the camera's step.</summary>
    protected override void OnLateUpdate()
    {
        if (MapController.Instance is not { } map)
            return;
        var (place, size) = OnScreen(map);
        var away = Vector2.Distance(place, ScreenLayerHome.ClearPlace(place, size));
        var scale = Between.At(1, Least, Math.Clamp((away - NearBy) / (FarAway - NearBy), 0, 1));
        var clear = ScreenLayerHome.ClearPlace(place, size * scale);
        // When it comes out on another side of a button, it goes there in a few steps. Otherwise it never moves farther than its place.
        if (Vector2.Distance(clear, lastClear) > Vector2.Distance(place, lastPlace) + LeastSlip)
            slip += lastClear - clear;
        (lastPlace, lastClear, slip) = (place, clear, slip * SlipLeft);

        var shift = (clear + slip - place) * map.MapCamera.Pinch;
        Pin.At(shift.X, shift.Y).Sized(scale);
    }
}
