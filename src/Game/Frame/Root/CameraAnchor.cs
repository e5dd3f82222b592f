using System.Numerics;

namespace Lanelight.Frame;

/// <summary>Keeps its object at a side, a corner or the middle of what a camera shows, whatever the window's shape.</summary>
public sealed class CameraAnchor : Component
{
    public enum SideHorizonal { Left, Center, Right, None }

    public enum SideVertical { Top, Center, Bottom, None }

    bool isAwake;

    /// <summary>None keeps the place that the object has across.</summary>
    public SideHorizonal Horizonal { get; init; } = SideHorizonal.Center;

    public SideVertical Vertical { get; init; } = SideVertical.Center;

    /// <summary>The camera to stand by; without it the one that shows the object.</summary>
    public Camera? RefCamera { get; init; }

    /// <summary>The component switches itself off as soon as the object has its place. Otherwise it follows a camera that moves.</summary>
    public bool RunOnlyOnce { get; init; } = true;

    /// <summary>Shares of the view's width and height.</summary>
    public Vector2 RelativeOffset { get; init; }

    /// <summary>In interface units. A new value counts at once.</summary>
    public Vector2 PixelOffset
    {
        get;
        set
        {
            field = value;
            if (isAwake)
                Execute();
        }
    }

    /// <summary>Places the object now. It also happens when the window changes its shape.</summary>
    public void Execute()
    {
        if ((RefCamera ?? Camera.Of(Object.Layer)) is not { } camera)
            return;
        var view = new Vector2(Display.Width, Display.Height);
        var point = view * (new Vector2(ShareAcross, ShareUp) + RelativeOffset) + PixelOffset * (view.X / Display.ManualWidth);
        var world = camera.ToWorld(point);
        var local = Object.Parent?.ToLocal(world) ?? world;
        Object.At(Horizonal == SideHorizonal.None ? Object.X : MathF.Round(local.X),
            Vertical == SideVertical.None ? Object.Y : MathF.Round(local.Y), Object.Z);
    }

    protected override void OnWake()
    {
        isAwake = true;
        Display.Resized += Execute;
    }

    protected override void OnEnable() => Execute();

    protected override void OnUpdate()
    {
        Execute();
        if (RunOnlyOnce)
            Enabled = false;
    }

    protected override void OnDestroy() => Display.Resized -= Execute;

    float ShareAcross => Horizonal switch { SideHorizonal.Left or SideHorizonal.None => 0, SideHorizonal.Right => 1, _ => 0.5f };

    float ShareUp => Vertical switch { SideVertical.Bottom or SideVertical.None => 0, SideVertical.Top => 1, _ => 0.5f };
}
