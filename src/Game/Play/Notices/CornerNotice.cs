namespace Lanelight.Play;

/// <summary>A few words in the upper right corner, for as long as it takes to read them. They lie over the fever's gauge.</summary>
public sealed class CornerNotice : Component
{
    const float Seconds = 4, Growth = 0.15f;
    const float Right = 28, Top = -30, Inset = 22;

    readonly Sprite plate = Picture("Plate", "pill", 0, 0).Tinted(Palette.Night.WithAlpha(0.94f));
    readonly Label words = Label("Words", new Type(19, Fonts.Heavy, Palette.Paper)).AsWritten().Within(430, 2);
    float left;

    /// <summary>It grows out of its place.</summary>
    public static CornerNotice Template()
    {
        var notice = new CornerNotice();
        return Group("CornerNotice", notice.plate, notice.words).Sized(0).Add(new Panel { Depth = 3 }).Put(notice);
    }

    /// <summary>The latest words take the place of earlier ones.</summary>
    public void Tell(string text)
    {
        words.Text = text;
        var size = words.PrintedSize;
        plate.Size = new(size.X + 2 * Inset, size.Y + Inset);
        words.At(Right - plate.Width / 2, Top - plate.Height / 2);
        plate.At(words.Object.X, words.Object.Y);
        if (left <= 0)
            Object.ScaleTo(1, Growth, Ease.Linear);
        left = Seconds;
    }

    protected override void OnUpdate()
    {
        if (left > 0 && (left -= Time.Delta) <= 0)
            Object.ScaleTo(0, Growth, Ease.Linear);
    }
}
