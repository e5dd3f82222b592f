using System.Numerics;
using Lanelight.Client;

namespace Lanelight.Map;

/// <summary>An arrow to a neighbouring area.</summary>
public sealed class MapObjectIconPlace : MapObjectIconBase, IMapObjectPlace
{
    /// <summary>Where the arrow points on the screen.</summary>
    public enum PlaceIconType { TopLeft, TopRight, BottomLeft, BottomRight }

    public required PlaceIconType iconType { get; init; }

    public required uint NextAreaId { get; init; }

    public Vector3 NextAreaCameraPosition { get; init; }

    public override MapObjectRoleType RoleType => MapObjectRoleType.Place;

    protected override (string Name, string Sprite) Picture => ($"{iconType}", $"way_{iconType}");

    public static MapObjectIconPlace Template(PlaceIconType iconType, uint nextAreaId, Vector3 nextAreaCameraPosition = default) =>
        new SceneObject($"Way{nextAreaId}").Put(new MapObjectIconPlace
        {
            iconType = iconType,
            NextAreaId = nextAreaId,
            NextAreaCameraPosition = nextAreaCameraPosition,
        });
}

/// <summary>The pin over a shop; it shows what is sold there.</summary>
public sealed class MapObjectIconShop : MapObjectIconBase, IMapObjectShop
{
    public required uint ShopId { get; init; }

    public override MapObjectRoleType RoleType => MapObjectRoleType.Shop;

    protected override (string Name, string Sprite) Picture =>
        ("shop", MasterDataManager.Instance.GetMasterShop(ShopId)?.shopType == "music" ? "button_musicshop" : "button_shop_open");

    public static MapObjectIconShop Template(uint shopId) =>
        new SceneObject($"Shop{shopId}").Put(new MapObjectIconShop { ShopId = shopId });
}
