namespace Lanelight.Studio.Stories;

/// <summary>One scene as it is written: the heading "== id place [music]" and the lines up to the next heading.</summary>
public sealed record Script(Line Heading, List<Line> Lines)
{
    public string Id => Heading.Words[1];

    /// <summary>The scenes of a file. Only a whole line can be a remark, so that speech may hold any punctuation.</summary>
    public static List<Script> Parse(string file, string text)
    {
        var scripts = new List<Script>();
        var lines = text.Split('\n').Select((raw, i) => new Line(file, i + 1, raw.Trim()));
        foreach (var line in lines.Where(line => line.Text is not ("" or [';', ..])))
        {
            if (line.Name == "==")
                scripts.Add(line.Words.Length is 3 or 4 ? new(line, []) : throw line.Wrong("a heading is: == id place [music]"));
            else if (scripts.Count > 0)
                scripts[^1].Lines.Add(line);
            else
                throw line.Wrong("a play begins with a heading: == id place [music]");
        }
        return scripts;
    }
}
