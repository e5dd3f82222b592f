/*
 * Shows a level and, when a practice raises it, arrows and the new level beside it, with the limit
 * last. The owner calls Show with the level before the practice and the one reached so far; Show
 * writes the texts, and LineUp then places the parts by their printed widths. If the second level
 * isn't higher, the arrows are hidden and its figure is emptied.
 */
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>A level in large figures, the higher one that it rises to, and the limit.</summary>
public sealed class LevelChange : Component
{
    readonly Label currentLevelLabel = Label("Current", Type.Page.Sized(54)).ToTheRight();
    readonly Label afterLevelLabel = Label("After", Type.Page.Sized(66).In(Palette.Pink));
    readonly Label limitLabel = Label("Limit", Type.Strong.In(Palette.Ink2)).ToTheRight();
    /// <summary>
    /// The float divisor gives alphas of 1/3, 2/3 and 1; whole-number division would give 0, 0 and
    /// 1.
    /// </summary>
    readonly SceneObject afterLevelArrow = Row(-3, [.. Enumerable.Range(1, 3).Select(i =>
        Picture($"Arrow{i}", "icon_font_triangle_pink", 20, 20).Tinted(Color.White.WithAlpha(i / 3f)).Object)]);

    /// <summary>From its place to the right, 300 wide at most; the caption stands above.</summary>
    public static LevelChange Template(Phrase caption)
    {
        var change = new LevelChange();
        return Group("Level",
            Label("Caption", Type.Strong.In(Palette.Ink2), caption.Text).ToTheRight().At(0, 46),
            change.currentLevelLabel,
            change.afterLevelArrow,
            change.afterLevelLabel,
            change.limitLabel).Put(change);
    }

    /// <summary>The higher level pops whenever it is a new one.</summary>
    public void Show(LevelProgress current, uint afterLevel)
    {
        var rises = afterLevel > current.Level;
        var after = rises ? $"{afterLevel}" : "";
        // Has to compare before the new text is written below, or no level would count as new.
        if (rises && after != afterLevelLabel.Text)
            afterLevelLabel.Object.PopFrom(1.2f, 0.25f).Named("Pop");
        (currentLevelLabel.Text, afterLevelLabel.Text, afterLevelArrow.Active) = ($"{current.Level}", after, rises);
        limitLabel.Text = Word("practice_ofLimit", current.Limit);
        LineUp(rises);
    }

    void LineUp(bool rises)
    {
        // With printed widths of 60 and 80, the arrows go to 96, the higher level is centred at
        // 172 and so starts at 132, and the limit stands at 222. Without a rise it stands at 70.
        var (end, width) = (currentLevelLabel.PrintedSize.X, afterLevelLabel.PrintedSize.X);
        if (rises)
        {
            afterLevelArrow.At(end + 36, 0).Jump();
            afterLevelLabel.At(end + 72 + width / 2, 4).Object.Jump();
            end += 72 + width;
        }
        limitLabel.At(end + 10, -12).Object.Jump();
    }
}
