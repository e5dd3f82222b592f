using System.Numerics;

namespace Lanelight.Frame;

/// <summary>Keeps the interface 1334 units wide, whatever the window's size.</summary>
public sealed class UIRoot : Component
{
    protected override void OnWake() => Fit();

    protected override void OnEnable() => Display.Resized += Fit;

    protected override void OnDisable() => Display.Resized -= Fit;

    void Fit() => Object.Scale = new Vector2(Display.UnitScale);
}
