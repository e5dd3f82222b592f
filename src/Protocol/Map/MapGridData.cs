using System.Numerics;

namespace Lanelight.Protocol;

/// <summary>A cell of an area's grid: its column and its row.</summary>
public readonly record struct IntVector2(int x, int y)
{
    public static IntVector2 operator +(IntVector2 a, IntVector2 b) => new(a.x + b.x, a.y + b.y);

    public static IntVector2 operator -(IntVector2 a, IntVector2 b) => new(a.x - b.x, a.y - b.y);
}

/// <summary>
/// The walking grid of an area. It lies on a plane that is seen at 2:1: columns run to the lower right of the screen, rows to
/// the lower left. A calc position has x along the columns, z against the rows, and y as the height above the plane.
/// </summary>
public sealed class MapGridData
{
    /// <summary>The side of a cell on the plane; on the screen it is twice as wide, and this high.</summary>
    public const float CellSide = 100;

    /// <summary>How many columns and rows there are.</summary>
    public required IntVector2 cellRange { get; init; }

    public Vector2 cellSize { get; init; } = new(CellSide);

    /// <summary>The plane position of the top corner of cell 0, 0.</summary>
    public Vector2 offset { get; init; }

    public required MapCellRow[] rows { get; init; }

    /// <summary>Where a calc position is drawn in its area. Height lifts it on the screen, and brings it forward in depth.</summary>
    public static Vector3 ToView(Vector3 calc) => new(calc.X + calc.Z, (calc.Z - calc.X) / 2 + calc.Y, -calc.Y);

    /// <summary>The inverse of <see cref="ToView"/>.</summary>
    public static Vector3 ToCalc(Vector3 view)
    {
        var onPlane = view.Y + view.Z;
        return new(view.X / 2 - onPlane, -view.Z, view.X / 2 + onPlane);
    }

    /// <summary>None outside the grid.</summary>
    public MapCell? Cell(int column, int row) =>
        (uint)row < rows.Length && (uint)column < rows[row].columns.Length ? rows[row].columns[column] : null;
}

public sealed record MapCellRow(MapCell[] columns);

/// <param name="height">How far whatever stands on the cell is lifted.</param>
public sealed record MapCell(float height);
