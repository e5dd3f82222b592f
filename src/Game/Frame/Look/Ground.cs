using System.Numerics;

namespace Lanelight.Frame;

/// <summary>Keeps a picture of 16:9 as large as the view, whatever the window's shape.</summary>
public sealed class FillsView : Component
{
    protected override void OnEnable()
    {
        Display.Resized += Fit;
        Fit();
    }

    protected override void OnDisable() => Display.Resized -= Fit;

    void Fit() => Get<Widget>()!.Size = new Vector2(Display.ManualWidth / ScreenManager.ACTIVE_HEIGHT_16_9, 1) * Display.ActiveHeight;
}

partial class Templates
{
    /// <summary>A picture behind everything on a page.</summary>
    public static Image Ground(string name, Texture? texture)
    {
        var ground = New(name).Put(new Image { Texture = texture });
        ground.Object.Add(new FillsView());
        return ground;
    }
}
