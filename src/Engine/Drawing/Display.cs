using System.Numerics;

namespace Lanelight.Engine;

/// <summary>
/// The part of the window that the game fills, between 4:3 and 16:9; other shapes get bars.
/// Screen points are its pixels, from the bottom left corner. The interface is always 1334 units wide.
/// </summary>
public static class Display
{
    public const float ManualWidth = 1334;

    /// <summary>How far pictures with a pixel for each unit are enlarged at most: enough for a screen of 1366 × 768.</summary>
    internal const float SmallEnlargement = 1.03f;

    const float Widest = ManualWidth / 750;
    const float Narrowest = 4f / 3;

    public static float Width { get; private set; } = ManualWidth;

    public static float Height { get; private set; } = 750;

    /// <summary>The interface's height in units: 750 at 16:9, 1000 at 4:3.</summary>
    public static float ActiveHeight => ManualWidth * Height / Width;

    /// <summary>World units that one interface unit has below the interface's root: a camera of size 1 shows it whole.</summary>
    public static float UnitScale => 2 / ActiveHeight;

    public static float Aspect => Width / Height;

    /// <summary>Whether the view has hardly more pixels than the interface has units.</summary>
    internal static bool IsSmall => Width <= ManualWidth * SmallEnlargement;

    /// <summary>Whether the view's height has hardly more pixels than the interface has units at 16:9.</summary>
    internal static bool IsLow => Height <= ManualWidth / Widest * SmallEnlargement;

    /// <summary>The view's top left corner in the window, in pixels.</summary>
    public static Vector2 Corner { get; private set; }

    public static event Action? Resized;

    internal static void Resize(int windowWidth, int windowHeight)
    {
        var shape = windowWidth / (float)Math.Max(1, windowHeight);
        var width = shape > Widest ? MathF.Round(windowHeight * Widest) : windowWidth;
        var height = shape < Narrowest ? MathF.Round(windowWidth / Narrowest) : windowHeight;
        Corner = new Vector2(MathF.Round((windowWidth - width) / 2), MathF.Round((windowHeight - height) / 2));
        if ((width, height) == (Width, Height))
            return;
        (Width, Height) = (Math.Max(1, width), Math.Max(1, height));
        Guard.Raise(Resized, "as the window changed its size");
    }

    internal static void Reset()
    {
        (Width, Height, Corner, Resized) = (ManualWidth, 750, default, null);
    }
}
