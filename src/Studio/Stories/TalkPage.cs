using Lanelight.Protocol;
using Lanelight.Studio.Pictures;
using SkiaSharp;

namespace Lanelight.Studio.Stories;

/// <summary>Fits words into the talk window: two lines, in the window's own font.</summary>
public sealed class TalkPage(string fontFile)
{
    const float FontSize = 26, LineWidth = 1040;

    /// <summary>Stands for the player's name while a line is measured.</summary>
    const string LongName = "MMMMMMMMMM";

    readonly SKFont font = new(HouseFonts.Read(fontFile), FontSize) { LinearMetrics = true };

    /// <summary>Turns at most one blank into a line break: between sentences where that fits, else as late as possible.</summary>
    public string Fit(string text, Line line)
    {
        if (text.FirstOrDefault(letter => !font.ContainsGlyph(letter)) is not '\0' and var unknown)
            throw line.Wrong($"the talk window's font has no letter U+{(int)unknown:X4}");
        if (Fits(text))
            return text;

        var breaks = Enumerable.Range(1, text.Length - 1).Where(i => text[i] == ' ' && Fits(text[..i]) && Fits(text[(i + 1)..])).ToList();
        if (breaks is [])
            throw line.Wrong("this is too long for the talk window's two lines; make two pages of it");
        var at = breaks.LastOrDefault(i => text[i - 1] is '.' or '!' or '?', breaks[^1]);
        return $"{text[..at]}\n{text[(at + 1)..]}";
    }

    bool Fits(string words) => font.MeasureText(words.Replace(ScenarioSnippetTalk.UserName, LongName)) <= LineWidth;
}
