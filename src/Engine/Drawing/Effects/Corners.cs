namespace Lanelight.Engine;

/// <summary>Numbers of points for <see cref="Canvas.Triangles"/>, three a triangle.</summary>
public static class Corners
{
    /// <summary>Those of each part, one after another.</summary>
    public static int[] Of(int parts, Func<int, int[]> cornersOf)
    {
        List<int> corners = [];
        for (var part = 0; part < parts; part++)
            corners.AddRange(cornersOf(part));
        return [.. corners];
    }
}
