using System.Numerics;
using Lanelight.Content;
using Lanelight.Story;

namespace Lanelight.Map;

public enum MapObjectRoleType { None, Place, Shop, Character, ItemCrafter, AreaItem }

/// <summary>Anything in an area that may be tapped.</summary>
public interface IMapObject
{
    /// <summary>As it is drawn, in map units.</summary>
    Vector2 Size { get; }

    QuestStatus QuestStatus { get; }

    MapObjectRoleType RoleType { get; }

    Action<IMapObject>? OnClick { get; set; }

    /// <summary>Makes it tappable. Drags and pinches that start on it go to the receivers of <paramref name="origTrigger"/>.</summary>
    void AddTapTrigger(GestureTrigger origTrigger);
}

/// <summary>A way to another area.</summary>
public interface IMapObjectPlace
{
    uint NextAreaId { get; }

    /// <summary>Zero for the area's default.</summary>
    Vector3 NextAreaCameraPosition { get; }

    Vector3 WorldPosition { get; }

    Vector2 Size { get; }
}

public interface IMapObjectShop : IMapObject
{
    uint ShopId { get; }
}

public interface IMapObjectAreaItem : IMapObject
{
    uint AreaItemId { get; }
}

/// <summary>The picture of an icon.</summary>
public interface IMapObjectIconResource
{
    IVaskSpriteRenderer IBodySprite { get; }
}
