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
    /// <summary>
    /// A window over a dimmed screen: the title in its band, the contents in the middle of what is left, the buttons
    /// in a row at the lower edge. The caller puts its dialog component on it.
    /// </summary>
    public static SceneObject Window(string name, DialogSize size, Label title, SceneObject contents, params SceneObject[] buttons)
    {
        var window = Picture("Window", "window", size.Width, size.Height);
        var band = Picture("Header", "window_header", size.Width - 80, 48);
        band.Object.AddChild(title).Add(new DialogHeader { BaseSprite = window, HeaderImageSprite = band, TextLabel = title });

        // The row hangs 65 above the lower edge of the window; windows that shrink lift it.
        var row = Group("Buttons", Row(24, buttons).At(0, 65 - size.Height / 2));
        contents.Y += buttons.Length > 0 ? 14 : -41;

        window.Object.Add(new Panel()).Add(new BoxCollider()).AddChildren(band, contents, row);
        var dimming = Fill("Background", Color.Black.WithAlpha(0.5f), 1500, 1500);
        dimming.Object.Add(new BoxCollider());
        return Group(name, dimming, window).Add(new Panel());
    }
}
