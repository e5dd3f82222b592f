using System.Numerics;

namespace Lanelight.Frame;

/// <summary>Keeps its object at a side, a corner or the middle of what a camera shows, whatever the window's shape.</summary>
public sealed class CameraAnchor : Component
{
    public enum SideHorizonal { Left, Center, Right, None }

    public enum SideVertical { Top, Center, Bottom, None }

    Vector2 pixelOffset;

    /// <summary>None keeps the place that the object has across.</summary>
    public SideHorizonal Horizonal { get; init; } = SideHorizonal.Center;

    public SideVertical Vertical { get; init; } = SideVertical.Center;

    /// <summary>None: the camera that shows the object.</summary>
    public Camera? RefCamera { get; init; }

    /// <summary>Shares of the view's width and height.</summary>
    public Vector2 RelativeOffset { get; init; }

    /// <summary>In interface units.</summary>
    public Vector2 PixelOffset
    {
        get => pixelOffset;
        set
        {
            pixelOffset = value;
            if (IsLive)
                Execute();
        }
    }

    /// <summary>Places the object now. It also happens at the start, and when the window changes its shape.</summary>
    public void Execute()
    {
        if ((RefCamera ?? Camera.Of(Object.Layer)) is not { } camera)
            return;
        var view = new Vector2(Display.Width, Display.Height);
        var point = view * (new Vector2(ShareAcross, ShareUp) + RelativeOffset) + pixelOffset * (view.X / Display.ManualWidth);
        var world = camera.ToWorld(point);
        var local = Object.Parent?.ToLocal(world) ?? world;
        Object.At(Horizonal == SideHorizonal.None ? Object.X : MathF.Round(local.X),
            Vertical == SideVertical.None ? Object.Y : MathF.Round(local.Y), Object.Z);
    }

    protected override void OnEnable()
    {
        Display.Resized += Execute;
        Execute();
    }

    protected override void OnDisable() => Display.Resized -= Execute;

    float ShareAcross => Horizonal switch { SideHorizonal.Left or SideHorizonal.None => 0, SideHorizonal.Right => 1, _ => 0.5f };

    float ShareUp => Vertical switch { SideVertical.Bottom or SideVertical.None => 0, SideVertical.Top => 1, _ => 0.5f };
}
