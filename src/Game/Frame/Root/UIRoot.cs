using System.Numerics;

namespace Lanelight.Frame;

/// <summary>Keeps the interface 1334 units wide, whatever the window's size.</summary>
public sealed class UIRoot : Component
{
    /// <summary>It wakes before all below it, so it hears first of a new size: anchors find their places by its scale.</summary>
    protected override void OnWake()
    {
        Fit();
        Display.Resized += Fit;
    }

    protected override void OnDestroy() => Display.Resized -= Fit;

    void Fit() => Object.Scale = new Vector2(Display.UnitScale);
}
