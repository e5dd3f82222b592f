namespace Lanelight.Frame;

partial class ScreenManager
{
    readonly Holders disableTapCommandObjects = new();

    /// <summary>Lies over everything and takes all touches while somebody holds it.</summary>
    public required SceneObject CoverCollider { get; init; }

    public bool IsTapDisabled => CoverCollider.Active;

    /// <summary>Holds off all taps until the same owner lets go, or is destroyed.</summary>
    public void DisableTapScreen(object commandObject)
    {
        disableTapCommandObjects.Add(commandObject);
        CoverCollider.Active = true;
    }

    /// <summary>Taps come through when the last owner has let go, or when one who never held them asks for it.</summary>
    public void EnableTapScreen(object commandObject)
    {
        if (disableTapCommandObjects.Remove(commandObject) && disableTapCommandObjects.Count > 0)
            return;
        CoverCollider.Active = false;
    }

    public void EnableTapScreenForce()
    {
        disableTapCommandObjects.Clear();
        CoverCollider.Active = false;
    }

    /// <summary>Gives up a claim if there is one, and never lifts the cover for other holders.</summary>
    internal void ReleaseTapClaim(object commandObject)
    {
        if (disableTapCommandObjects.Remove(commandObject) && disableTapCommandObjects.Count == 0)
            CoverCollider.Active = false;
    }

    protected override void OnLateUpdate()
    {
        if (IsTapDisabled && disableTapCommandObjects.Count == 0)
            CoverCollider.Active = false;
    }
}
