namespace Lanelight.Frame;

/// <summary>An overlay that stays for as long as anybody holds it. It leaves by itself; who comes too late gets it again.</summary>
public abstract class HeldScreenLayer(MenuScreenType screenType) : ScreenLayer
{
    readonly HashSet<object> holdingObjects = new(ReferenceEqualityComparer.Instance);
    bool isLeaving;

    public int HoldingObjectCount => holdingObjects.Count;

    /// <summary>Holding it twice is holding it once.</summary>
    public void Hold(object holdObject)
    {
        holdingObjects.Add(holdObject);
        isLeaving = false;
    }

    public void Release(object holdObject)
    {
        if (holdingObjects.Remove(holdObject) && holdingObjects.Count == 0)
            isLeaving = Object.Active;
    }

    public void ForceRelease()
    {
        holdingObjects.Clear();
        isLeaving = Object.Active;
    }

    /// <summary>It is never taken away before it has come.</summary>
    protected override void OnLateUpdate()
    {
        if (!isLeaving || ScreenLayerState != State.Playing)
            return;
        isLeaving = false;
        ScreenManager.Instance.RemoveScreen(screenType);
    }
}
