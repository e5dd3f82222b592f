using System.IO.Enumeration;

namespace Lanelight.Studio.Pictures;

/// <summary>
/// How the drawings of a folder stretch, in design units. A row of stretch.txt: the drawing's name (with stars), the
/// corners that keep their size (left, top, right, bottom), and how far the drawing reaches over its widget's edges.
/// </summary>
public sealed record Stretch(string Name, int[] Borders, int[] Beyond)
{
    public static IEnumerable<Stretch> Read(string file)
    {
        foreach (var row in Row.Read(file))
        {
            var numbers = row.Cells[1..]
                .Select(c => int.TryParse(c, out var n) ? n : throw row.Fault($"'{c}' is no whole number"))
                .ToArray();
            yield return numbers.Length switch
            {
                4 => new Stretch(row.Cells[0], numbers, new int[4]),
                8 => new Stretch(row.Cells[0], numbers[..4], numbers[4..]),
                _ => throw row.Fault("expected: name, four borders, and perhaps four widths that reach over the edges"),
            };
        }
    }

    public bool Fits(string name) => FileSystemName.MatchesSimpleExpression(Name, name, ignoreCase: false);
}
