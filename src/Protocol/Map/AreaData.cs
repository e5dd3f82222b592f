using System.Numerics;

namespace Lanelight.Protocol;

/// <summary>
/// An area of the town as Studio compiles it. Its points are measured from the upper left of its ground's picture, with y
/// downwards; that corner is the origin of the area's object.
/// </summary>
[Message]
public sealed class AreaData
{
    /// <summary>The other assets in an area's bundle: the ground in tiles, and the atlas of the scenery.</summary>
    public const string GroundAsset = "ground", PiecesAsset = "pieces";

    [Field(1)] public AreaPoint size { get; set; } = new();
    /// <summary>The top corner of cell 0, 0.</summary>
    [Field(2)] public AreaPoint corner { get; set; } = new();
    [Field(3)] public AreaPoint camera { get; set; } = new();
    /// <summary>Colours as RRGGBB, by which the pictures are multiplied at these times of the day.</summary>
    [Field(4)] public string eveningLight { get; set; } = "";
    [Field(5)] public string nightLight { get; set; } = "";
    [Field(6)] public int columns { get; set; }
    /// <summary>Of all cells, row after row.</summary>
    [Field(7)] public float[] heights { get; set; } = [];
    /// <summary>Named by their pictures.</summary>
    [Field(8)] public List<AreaObject> scenery { get; set; } = [];
    /// <summary>Named by their spawn points.</summary>
    [Field(9)] public List<AreaObject> spawns { get; set; } = [];
    [Field(10)] public List<AreaObject> shops { get; set; } = [];
    /// <summary>Named by the direction of their arrows.</summary>
    [Field(11)] public List<AreaObject> exits { get; set; } = [];

    public static string BundleOf(uint areaId) => $"map/area{areaId:D5}";

    public static string AssetOf(uint areaId) => $"Area{areaId:D5}";

    public MapGridData Grid()
    {
        var top = MapGridData.ToCalc(new(corner.x, -corner.y, 0));
        return new()
        {
            cellRange = new(columns, heights.Length / columns),
            offset = new(top.X, top.Z),
            rows = [.. heights.Select(height => new MapCell(height)).Chunk(columns).Select(cells => new MapCellRow(cells))],
        };
    }

    /// <summary>Where something is drawn in the area's object, with y upwards.</summary>
    public Vector3 PlaceOf(AreaObject placed)
    {
        var onPlane = new Vector3(placed.column + 0.5f, 0, -placed.row - 0.5f) * MapGridData.CellSide;
        return new Vector3(corner.x, -corner.y, 0) + MapGridData.ToView(onPlane with { Y = placed.height });
    }
}

[Message]
public sealed class AreaPoint
{
    [Field(1)] public float x { get; set; }
    [Field(2)] public float y { get; set; }

    public Vector2 ToVector() => new(x, y);
}

/// <summary>Something that stands in an area. Whole columns and rows are the middles of cells.</summary>
[Message]
public sealed class AreaObject
{
    [Field(1)] public string name { get; set; } = "";
    /// <summary>The shop, or the area that an exit leads to.</summary>
    [Field(2)] public uint id { get; set; }
    [Field(3)] public float column { get; set; }
    [Field(4)] public float row { get; set; }
    [Field(5)] public float height { get; set; }
}
