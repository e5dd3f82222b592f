namespace Lanelight.Engine;

/// <summary>Numbers of points for <see cref="Canvas.Triangles"/>, three a triangle.</summary>
public static class Corners
{
    /// <summary>The vertex numbers of all parts, one part after another.</summary>
    public static int[] Of(int parts, Func<int, int[]> cornersOf)
    {
        List<int> corners = [];
        for (var part = 0; part < parts; part++)
            corners.AddRange(cornersOf(part));
        return [.. corners];
    }

    /// <summary>The vertex numbers of a grid whose points stand row after row.</summary>
    public static int[] Grid(int columns, int rows)
    {
        var corners = new List<int>((columns - 1) * (rows - 1) * 6);
        for (var i = 0; i < columns * (rows - 1); i++)
            if (i % columns < columns - 1)
                corners.AddRange(i, i + 1, i + columns, i + 1, i + columns + 1, i + columns);
        return [.. corners];
    }
}
