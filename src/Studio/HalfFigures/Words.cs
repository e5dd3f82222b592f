namespace Lanelight.Studio.HalfFigures;

/// <summary>The words of a line, taken one after another.</summary>
sealed class Words(Line line)
{
    int next;

    public Line Line => line;

    public bool HasMore => next < line.Words.Length;

    public string Peek => line.Words[next];

    public string Next(string expected) => HasMore ? line.Words[next++] : throw line.Wrong($"the line ends where {expected} is expected");

    /// <summary>Whether this word comes next; it is taken if it does.</summary>
    public bool Take(string word)
    {
        var isNext = HasMore && Peek == word;
        next += isNext ? 1 : 0;
        return isNext;
    }

    public void End()
    {
        if (HasMore)
            throw line.Wrong($"'{Peek}' is not expected here");
    }
}

/// <summary>A question mark in a name stands for both sides, L and R, as the viewer sees them.</summary>
static class Sides
{
    public static readonly string[] Names = ["L", "R"];

    /// <summary>
    /// Each run of lines with a question mark comes first for the left side (-1), then for the right (1), so that the layers of one
    /// arm stay together. Other lines count as right.
    /// </summary>
    public static IEnumerable<(Line Line, int Side)> Expand(IEnumerable<Line> lines)
    {
        var right = new List<(Line, int)>();
        foreach (var line in lines)
        {
            if (line.Text.Contains('?'))
            {
                yield return (For("L", line), -1);
                right.Add((For("R", line), 1));
                continue;
            }
            foreach (var held in right)
                yield return held;
            right.Clear();
            yield return (line, 1);
        }
        foreach (var held in right)
            yield return held;
    }

    /// <summary>One name, or both that it stands for.</summary>
    public static IEnumerable<string> Of(string name) => Names.Select(side => name.Replace("?", side)).Distinct();

    static Line For(string side, Line line)
    {
        var copy = new Line(line.File, line.Number, line.Text.Replace("?", side));
        copy.Inner.AddRange(line.Inner.Select(inner => For(side, inner)));
        return copy;
    }
}
