using System.Numerics;
using Lanelight.Content;
using Lanelight.Story;

namespace Lanelight.Map;

/// <summary>A sign that floats over an area and can be tapped. It builds its picture when it wakes.</summary>
public abstract class MapObjectIconBase : Component, IMapObject
{
    const float TapScale = 1.2f;

    /// <summary>Signs are drawn over the characters, so they are touched first too.</summary>
    const float ColliderZ = -5000;

    SceneObject? colliderObject;
    IVaskSpriteRenderer? bodySpriteRenderer;
    ColorFader? colorFader;
    AreaDataController? areaDataController;

    public abstract MapObjectRoleType RoleType { get; }

    public Vector2 Size => bodySpriteRenderer?.PixcelSize ?? default;

    public QuestStatus QuestStatus => QuestStatus.None;

    public Action<IMapObject>? OnClick { get; set; }

    public Vector3 WorldPosition => Object.WorldPosition;

    public virtual void AddTapTrigger(GestureTrigger origTrigger) => AddTapTrigger(colliderObject, origTrigger);

    public void AlphaIn(float duration) => Fade(ColorUtility.WHITE_ALPHA_1, duration);

    public void AlphaOut(float duration) => Fade(ColorUtility.WHITE_ALPHA_0, duration);

    /// <summary>The name of the picture's object, and of its sprite among the <see cref="MapSprites"/>.</summary>
    protected abstract (string Name, string Sprite) Picture { get; }

    /// <summary>What the picture hangs on.</summary>
    protected virtual SceneObject Holder => Object;

    /// <summary>Its place from the middle of the view, and how large it is there; in interface units.</summary>
    protected (Vector2 Place, Vector2 Size) OnScreen(MapController map)
    {
        var point = map.MapToUIPosition(Object.WorldPosition);
        return (new(point.X, point.Y), Size / map.MapCamera.Pinch);
    }

    protected void AddTapTrigger(SceneObject? touched, GestureTrigger origTrigger)
    {
        if (touched != null && touched.Get<GestureTrigger>() == null)
            MapTaps.AddTrigger(touched, origTrigger).On(GestureKind.Tap, _ => onClickObject());
    }

    protected override void OnWake()
    {
        areaDataController = Object.GetAbove<AreaDataController>();
        instantiateIconResource();
    }

    void instantiateIconResource()
    {
        var (name, sprite) = Picture;
        if (MapSprites.Atlas.Find(sprite) is not { } image)
        {
            Log.Error($"prefab is null:{name}");
            return;
        }
        colliderObject = WidgetUtil.InstantiateTemplate(() => MapObjectIconPlaceResource.Template(image), Holder, name);
        colliderObject.Z = ColliderZ;
        bodySpriteRenderer = colliderObject.Get<IMapObjectIconResource>()!.IBodySprite;
        colorFader = colliderObject.Get<ColorFader>();
        colliderObject.Add(new BoxCollider { Size = Size });
    }

    /// <summary>The area runs the fade, since the picture is off once it has faded out.</summary>
    void Fade(Color color, float duration)
    {
        if (colorFader == null)
            Object.Active = color.A > 0;
        else if (areaDataController is { IsLive: true })
            colorFader.Play(areaDataController, color, 0, duration);
        else
            colorFader.Set(color);
    }

    void onClickObject()
    {
        MapTaps.Bounce(colliderObject ?? Object, TapScale);
        OnClick?.Invoke(this);
    }
}

/// <summary>The picture of an icon, which bobs gently.</summary>
public sealed class MapObjectIconPlaceResource : Component, IMapObjectIconResource
{
    /// <summary>The map is seen from afar, so signs are larger than they are drawn.</summary>
    const float Enlargement = 1.25f;

    /// <summary>In front of the members' marks, which are sorted by their places.</summary>
    const int Order = 10_000;

    public required VaskSpriteRenderer BodySprite { get; init; }

    public IVaskSpriteRenderer IBodySprite => BodySprite;

    public static SceneObject Template(SpriteImage image)
    {
        var body = MapSprites.Sprite("Body", image, MapSprites.Middle, MapLayers.Icon);
        body.PixcelSize *= Enlargement;
        body.SortingOrder = Order;
        body.Object.Add(new PositionTweener { From = new(0, -6, 0), To = new(0, 6, 0), Loop = LoopMode.PingPong, Curve = Ease.QuadInOut });
        return new SceneObject("Picture", new MapObjectIconPlaceResource { BodySprite = body }, new ColorFader { ContainChildren = true })
            .AddChild(body);
    }
}
