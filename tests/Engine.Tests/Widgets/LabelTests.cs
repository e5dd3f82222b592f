/*
 * Checks how TextLayout breaks and colours text and how Label sizes itself to it, using a font
 * embedded in the test assembly. Expected widths mostly come from laying out a shorter text with
 * WidthOf instead of from fixed numbers. Lines turns a layout back into text with a bar between
 * lines, so that breaks can be compared as strings. The label tests read sizes right after setting
 * properties, with no Step in between.
 */
using System.Text;

namespace Lanelight.Engine.Tests;

public class LabelTests : EngineTest
{
    /// <summary>
    /// At this size two lines come out 50 high and three 75, which the label tests rely on.
    /// </summary>
    const float Size = 20;

    internal static readonly Font Font = Load();

    static Font Load()
    {
        using var stream = typeof(LabelTests).Assembly.GetManifestResourceStream("font.ttf")!;
        var bytes = new byte[stream.Length];
        // A plain Read may return fewer bytes than asked for; ReadExactly fills the array or
        // throws.
        stream.ReadExactly(bytes);
        return new Font("test", bytes);
    }

    /// <summary>
    /// A width of 0 sets no limit, so a text without line breaks of its own stays on one line.
    /// </summary>
    static float WidthOf(string text)
    {
        TextLayout layout = new();
        layout.Arrange(text, Font, Size, 0, 0, 0);
        return layout.Width;
    }

    static string Lines(string text, float width, int most = 0)
    {
        TextLayout layout = new();
        layout.Arrange(text, Font, Size, 0, width, most);
        // There is a builder even for a line without letters, so the empty line after a final line
        // break shows as a trailing bar: "one|two|".
        var lines = new StringBuilder[layout.LineWidths.Count];
        for (var i = 0; i < lines.Length; i++)
            lines[i] = new StringBuilder();
        foreach (var letter in layout.Letters)
            lines[letter.Line].Append(new Rune(letter.Codepoint));
        Assert.True(width == 0 || layout.Width <= width + 0.1f);
        return string.Join('|', lines.Select(line => line.ToString().TrimEnd()));
    }

    /// <summary>
    /// The room is that of "twothree" plus 1. "twothreefour" fits on no line and is cut; behind "a"
    /// it moves to a new line first.
    /// </summary>
    [Theory]
    [InlineData("one two three", "one two|three")]
    [InlineData("one\ntwo\n", "one|two|")]
    [InlineData("one twothree", "one|twothree")]
    [InlineData("twothreefour", "twothree|four")]
    [InlineData("a twothreefour", "a|twothree|four")]
    [InlineData("[FF0000]one two[-] three", "one two|three")]
    [InlineData("", "")]
    public void Lines_break_between_words_and_only_too_long_words_within(string text, string lines) =>
        Assert.Equal(lines, Lines(text, WidthOf("twothree") + 1));

    [Fact]
    public void Ideographs_break_anywhere_and_lines_beyond_the_last_are_left_out()
    {
        Assert.Equal("花火の|夜", Lines("花火の夜", Size * 3 + 1));
        Assert.Equal("one|two", Lines("one two three four", WidthOf("three") - 1, most: 2));
    }

    [Fact]
    public void Colours_run_to_their_end_and_other_brackets_are_text()
    {
        TextLayout layout = new();
        // Colours nest: the first [-] goes back from green to red, the second from red to white.
        // [x] is no colour, so its three characters are laid out as letters.
        layout.Arrange("a[FF0000]b[00FF0080]c[-]d[-]e[x]", Font, Size, 0, 0, 0);
        var shown = layout.Letters.ToArray().Select(letter => ((char)letter.Codepoint, layout.ColorOf(letter)));
        var (red, green) = (new Color(1, 0, 0), Color.FromBytes(0, 255, 0, 128));
        Assert.Equal([('a', Color.White), ('b', red), ('c', green), ('d', red), ('e', Color.White),
            ('[', Color.White), ('x', Color.White), (']', Color.White)], shown);
    }

    [Fact]
    public void A_text_gets_smaller_until_it_fits()
    {
        var label = new Label { Font = Font, FontSize = Size, Width = 100, Height = 30, Text = "A title that is far too long" };
        Assert.InRange(label.PrintedSize.X, 90, 100.5f);
        // The shorter text must be back at full size, so the shrinking for the title before it may
        // not stick.
        label.Text = "Short";
        Assert.Equal(WidthOf("Short"), label.PrintedSize.X, 1f);

        (label.Height, label.Text) = (60, "A text that needs more than its two lines of room here");
        Assert.True(label.PrintedSize.X <= 100.5f && label.PrintedSize.Y <= 66);
    }

    /// <summary>
    /// Filling lines greedily would give "one two three|four". The expected widest line, "three
    /// four", shows that the break moves forward to even the lines out, without adding a third one.
    /// </summary>
    [Theory]
    [InlineData("one two three four", "one two three", "three four")]
    [InlineData("fourteenthirteen a", "fourteenthirteen", "fourteenthirteen")]
    [InlineData("one two\nthree", "one two three", "one two")]
    public void Centred_lines_come_out_about_equally_long(string text, string room, string longest)
    {
        var label = new Label { Font = Font, FontSize = Size, Overflow = Overflow.ResizeHeight, Width = WidthOf(room) + 1, Text = text };
        Assert.Equal((WidthOf(longest), 50), (label.PrintedSize.X, label.PrintedSize.Y));
    }

    [Fact]
    public void It_can_take_its_texts_size_at_once()
    {
        var label = new Label { Font = Font, FontSize = Size, Overflow = Overflow.Resize, Text = "one\nthree" };
        Assert.Equal((MathF.Ceiling(WidthOf("three")), 50f), (label.Width, label.Height));
        (label.Overflow, label.Width, label.Text) = (Overflow.ResizeHeight, WidthOf("three") + 1, "one two three");
        Assert.Equal(75, label.Height);
    }

    [Fact]
    public void A_copy_is_laid_out_for_itself()
    {
        var label = new Label { Font = Font, Text = "one", Overflow = Overflow.Resize };
        var copy = new SceneObject("label", label).Copy().Get<Label>()!;
        // Taken before the copy's text changes, to show afterwards that the first label has kept
        // its own layout.
        var width = label.Width;
        copy.Text = "another text";
        Assert.True(copy.Width > width);
        Assert.Equal(width, label.PrintedSize.X, 1f);
    }

    [Fact]
    public void A_letter_that_the_font_lacks_is_reported_once_and_takes_its_room()
    {
        var label = new Label { Font = Font, Text = "\u2d30\u2d30" };
        Assert.True(label.PrintedSize.X > 0);
        Assert.Single(Errors);

        var written = new Label { Font = Font, Text = "\u2d31", ShowsBrackets = true };
        Assert.True(written.PrintedSize.X > 0);
        Assert.Single(Errors);
    }
}
