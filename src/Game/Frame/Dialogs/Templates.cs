namespace Lanelight.Frame;

/// <summary>The four sizes of windows.</summary>
public readonly record struct DialogSize(float Width, float Height)
{
    public static readonly DialogSize S = new(640, 320);
    public static readonly DialogSize M = new(640, 480);
    public static readonly DialogSize L = new(900, 600);
    public static readonly DialogSize XL = new(1180, 680);
}

partial class Templates
{
    const float TitleBand = 82, ButtonBand = 112;

    /// <summary>
    /// A window over a dimmed screen: the title in its band, the contents in the middle of what is left, the buttons
    /// in a row at the lower edge. The caller puts its dialog component on it.
    /// </summary>
    public static SceneObject Window(string name, DialogSize size, Label title, SceneObject contents, params ReadOnlySpan<SceneObject> buttons)
    {
        var (width, height) = size;
        var window = Picture("Window", "window", width, height);

        var band = Picture("Header", "window_header", width - 80, 48).At(0, height / 2 - 44);
        title.ToTheRight().Within(width - 80 - 28 - 150).At(28 - (width - 80) / 2, 2);
        band.Object.AddChild(title);

        var row = Row(24, buttons);
        row.Name = "Buttons";
        row.Y = ButtonBand - height / 2 - 47;
        contents.Y += (buttons.Length > 0 ? ButtonBand - TitleBand : -TitleBand) / 2;

        window.Object.AddChildren(band, contents, row);
        return Group(name, Fill("Background", Color.Black.WithAlpha(0.5f), 1500, 1500), window);
    }
}
