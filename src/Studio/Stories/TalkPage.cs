using Lanelight.Protocol;
using SkiaSharp;

namespace Lanelight.Studio.Stories;

/// <summary>Fits words into the talk window: two lines, in the window's own font.</summary>
static class TalkPage
{
    const float FontSize = 26, LineWidth = 1040;

    /// <summary>Stands for the player's name while a line is measured.</summary>
    const string LongName = "MMMMMMMMMM";

    static readonly SKFont Font = new(SKTypeface.FromFile("assets/fonts/MPLUSRounded1c_500Medium.ttf"), FontSize) { LinearMetrics = true };

    /// <summary>The text with at most one blank turned into a line break: between sentences where that fits, else as late as possible.</summary>
    public static string Fit(string text, Line line)
    {
        lock (Font)
        {
            if (text.FirstOrDefault(letter => !Font.ContainsGlyph(letter)) is not '\0' and var unknown)
                throw line.Wrong($"the talk window's font has no letter U+{(int)unknown:X4}");
            if (Fits(text))
                return text;

            var breaks = Enumerable.Range(1, text.Length - 1).Where(i => text[i] == ' ' && Fits(text[..i]) && Fits(text[(i + 1)..])).ToList();
            if (breaks is [])
                throw line.Wrong("this is too long for the talk window's two lines; make two pages of it");
            var at = breaks.LastOrDefault(i => text[i - 1] is '.' or '!' or '?', breaks[^1]);
            return $"{text[..at]}\n{text[(at + 1)..]}";
        }
    }

    static bool Fits(string words) => Font.MeasureText(words.Replace(ScenarioSnippetTalk.UserName, LongName)) <= LineWidth;
}
