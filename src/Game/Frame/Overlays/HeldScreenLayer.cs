namespace Lanelight.Frame;

/// <summary>An overlay that stays for as long as anybody holds it. It leaves by itself; who comes too late gets it again.</summary>
public abstract class HeldScreenLayer(MenuScreenType screenType) : ScreenLayer
{
    readonly Holders holdingObjects = new();

    public int HoldingObjectCount => holdingObjects.Count;

    /// <summary>Holds the overlay for an object; holding it twice is holding it once.</summary>
    public void Hold(object holdObject) => holdingObjects.Add(holdObject);

    public void Release(object holdObject) => holdingObjects.Remove(holdObject);

    public void ForceRelease() => holdingObjects.Clear();

    /// <summary>It is never taken away before it has come.</summary>
    protected override void OnLateUpdate()
    {
        if (ScreenLayerState == State.Playing && holdingObjects.Count == 0)
            ScreenManager.Instance.RemoveScreen(screenType);
    }
}
