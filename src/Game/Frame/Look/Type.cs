namespace Lanelight.Frame;

/// <summary>How words look. The named ones cover nearly all; <see cref="In"/> and <see cref="Sized"/> vary them.</summary>
public sealed record Type(float Size, Font Font, Color Color)
{
    /// <summary>The name of a page or of a large plate.</summary>
    public static readonly Type Page = new(30, Fonts.Heavy, Palette.Ink);

    /// <summary>The title of a window.</summary>
    public static readonly Type Heading = new(26, Fonts.Heavy, Palette.Ink);

    /// <summary>A title within a window, a number that counts.</summary>
    public static readonly Type Strong = new(20, Fonts.Heavy, Palette.Ink);

    public static readonly Type Body = new(22, Fonts.Medium, Palette.Ink);

    /// <summary>The words beside a control, rows of a list.</summary>
    public static readonly Type Row = new(20, Fonts.Medium, Palette.Ink);

    public static readonly Type Caption = new(16, Fonts.Medium, Palette.Ink2);

    public Type In(Color color) => this with { Color = color };

    public Type Sized(float size) => this with { Size = size };
}

/// <summary>The two weights of the game's typeface. They come with the program, since also its first message needs them.</summary>
public static class Fonts
{
    public static readonly Font Medium = Load("MPLUSRounded1c_500Medium");
    public static readonly Font Heavy = Load("MPLUSRounded1c_800ExtraBold");

    /// <summary>Reads them ahead of their first use; may be called beside the main thread.</summary>
    public static void Load() => _ = Heavy;

    static Font Load(string name)
    {
        using var stream = typeof(Fonts).Assembly.GetManifestResourceStream(name)!;
        var data = new byte[stream.Length];
        stream.ReadExactly(data);
        return new Font(name, data);
    }
}
