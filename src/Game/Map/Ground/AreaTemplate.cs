using System.Numerics;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>Builds the objects of an area from its layout and its pictures.</summary>
sealed class AreaTemplate(AreaData area, SpriteAtlas ground, SpriteAtlas pieces)
{
    static readonly Vector2 UpperLeft = new(0, 1);

    /// <summary>From the middle of a cell to the point where members and things stand, in cells along both axes.</summary>
    const float StandingPoint = MapObjectBase.CELL_CENTER_X / MapGridData.CellSide - 0.5f;

    /// <summary>All times of the day show the same pictures, each in its own light.</summary>
    readonly Lighting[] lights =
    [
        new(DailyTimeZone.DayTime, Color.White),
        new(DailyTimeZone.Evening, Color.FromHex(area.eveningLight)),
        new(DailyTimeZone.Night, Color.FromHex(area.nightLight)),
    ];

    public SceneObject Build()
    {
        var background = Background();
        var controller = new AreaDataController
        {
            mapGridData = area.Grid(),
            scrollMax = area.size.ToVector(),
            defaultPosition = area.camera.ToVector(),
            bgController = background,
            StaticObjectParent = Group("StaticObjects", [.. area.scenery.Select(Scenery)]),
            DynamicObjectParent = Group("DynamicObjects"),
            areaItemObjectParent = Group("AreaItems", [.. area.spawns.Select(SpawnPoint)]),
            iconAreaObjectsParent = Group("Icon", [.. area.shops.Select(Shop), .. area.exits.Select(Exit)]),
        };
        return Group("Area",
            background,
            Group("Pers", controller.StaticObjectParent, controller.areaItemObjectParent, controller.DynamicObjectParent),
            controller.iconAreaObjectsParent)
        .Add(new ResourceContainer { UseResources = [(AreaData.GroundAsset, ground), (AreaData.PiecesAsset, pieces)] })
        .Add(controller);
    }

    AreaBgController Background()
    {
        var views = Views(ground.Images, UpperLeft, MapLayers.BG);
        var containers = lights.Zip(views).ToDictionary(each => each.First.Zone, each => each.Second.Get<ColorFader>()!);
        return Group("BackGround", views).Put(new AreaBgController { bgContainers = containers });
    }

    SceneObject Scenery(AreaObject piece) =>
        Placed(MapObjectStatic.Template(piece.name, 0, Views([pieces[piece.name]], MapSprites.Middle, MapLayers.Object)), piece);

    /// <summary>Only the thing is lifted, so that it is sorted by the cell below it.</summary>
    SceneObject SpawnPoint(AreaObject spawn)
    {
        var point = MapObjectAreaItem.Template(spawn.name);
        point.instantiateParent.Y = spawn.height;
        return Placed(point, new() { column = spawn.column + StandingPoint, row = spawn.row + StandingPoint });
    }

    SceneObject Shop(AreaObject shop) => Placed(MapObjectIconShop.Template(shop.id, Stall(shop)), shop);

    /// <summary>Covers the piece of scenery nearest to a shop's sign. Like that piece, it lies between the members around it.</summary>
    SceneObject? Stall(AreaObject shop)
    {
        var piece = area.scenery.MinBy(piece => Vector2.DistanceSquared(new(piece.column, piece.row), new(shop.column, shop.row)));
        if (piece == null || pieces.Find(piece.name) is not { } picture)
            return null;
        var (place, drawn) = (area.PlaceOf(piece), picture.Content);
        var middle = drawn.Center - new Vector2(picture.Width, picture.Height) / 2;
        // Beside the goods on top, whoever stands behind it is seen, and is meant.
        var (stall, goods) = (Part("Stall", 0, 0.6f, 1), Part("Goods", 0.6f, 1, 0.55f));
        stall.AddChild(goods);
        stall.Position = place with { Z = MapObjectCharacter.ColliderZ(MapGridData.ToCalc(place)) } - area.PlaceOf(shop);
        return stall;

        SceneObject Part(string name, float bottom, float top, float width) => new(name, new BoxCollider
        {
            Offset = middle + new Vector2(0, ((bottom + top) / 2 - 0.5f) * drawn.Height),
            Size = new(drawn.Width * width, drawn.Height * (top - bottom)),
        });
    }

    SceneObject Exit(AreaObject exit) =>
        Placed(MapObjectIconPlace.Template(Enum.Parse<MapObjectIconPlace.PlaceIconType>(exit.name), exit.id), exit);

    SceneObject Placed(SceneObject item, AreaObject at)
    {
        item.Position = area.PlaceOf(at);
        return item;
    }

    SceneObject[] Views(IReadOnlyCollection<SpriteImage?> images, Vector2 pivot, SortingLayer layer) =>
        Array.ConvertAll(lights, each => MapObjectViewController.View(each.Zone, [.. images.Select(image =>
        {
            var sprite = MapSprites.Sprite("Picture", image, pivot, layer);
            sprite.MultiplicationColor = each.Light;
            return sprite.Object;
        })]));

    sealed record Lighting(DailyTimeZone Zone, Color Light);
}
