using System.Numerics;

namespace Lanelight.Frame;

/// <summary>Keeps a picture of 16:9 as large as the view, whatever the window's shape.</summary>
public sealed class FillsView : Component
{
    /// <summary>
    /// How far right of the picture's middle, at 16:9, its focus lies: that point keeps its place while the picture grows.
    /// </summary>
    public float Focus { get; set { field = value; Fit(); } }

    protected override void OnEnable()
    {
        Display.Resized += Fit;
        Fit();
    }

    protected override void OnDisable() => Display.Resized -= Fit;

    void Fit()
    {
        var growth = Display.ActiveHeight / ScreenManager.ACTIVE_HEIGHT_16_9;
        Get<Widget>()!.Size = new Vector2(Display.ManualWidth, ScreenManager.ACTIVE_HEIGHT_16_9) * growth;
        if (Focus != 0)
            Object.At(Focus * (1 - growth), 0);
    }
}

partial class Templates
{
    /// <summary>A picture behind everything on a page.</summary>
    public static Image Ground(string name, Texture? texture)
    {
        var ground = New(name).Put(new Image { Texture = texture, IsOpaque = true });
        ground.Object.Add(new FillsView());
        return ground;
    }
}
