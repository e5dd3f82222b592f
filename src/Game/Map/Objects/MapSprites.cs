using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Map;

/// <summary>The signs, marks and balloons that all areas share, and the making of a sprite in map units.</summary>
public static class MapSprites
{
    public static readonly Vector2 Middle = new(0.5f), Foot = new(0.5f, 0);

    static readonly PictureBook Book = new(ContentFolder.FileOf("builtin/town"));

    /// <summary>Is read at its first use, which may be beside the main thread.</summary>
    public static SpriteAtlas Atlas => Book.Atlas("Atlas/Map/MapSprites");

    /// <summary>A picture in its own size, on an object of its own.</summary>
    public static VaskSpriteRenderer Sprite(string name, SpriteImage? image, Vector2 pivot, SortingLayer layer) =>
        new SceneObject(name, new SpriteRenderer { Image = image, Pivot = pivot, UnitSize = 1, SortingLayer = layer })
            .Put(new VaskSpriteRenderer { PixcelSize = new(image?.Width ?? 0, image?.Height ?? 0) });
}
