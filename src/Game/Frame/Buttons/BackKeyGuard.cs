namespace Lanelight.Frame;

/// <summary>Decides whether the back key presses a button: only one that a finger could press there, and not twice at once.</summary>
public sealed class BackKeyGuard
{
    const double DoubleTapDuration = 0.25;

    double pressed = double.NegativeInfinity;

    /// <summary>The press is used up by the first who accepts it, so that what lies behind doesn't answer as well.</summary>
    public bool Accepts(VaskUIButton? target) =>
        BackKey.WentDown && SceneObjectUtility.IsForemostObject(target) && IsInView(target) && Take();

    /// <summary>For what has no button to go back: a finger must be able to touch it, or a part of it, at its middle.</summary>
    public bool AcceptsAt(SceneObject area) => BackKey.WentDown && Scene.ObjectAt(area) is { } front && front.IsBelow(area) && Take();

    bool Take()
    {
        if (Time.RealTime - pressed < DoubleTapDuration)
            return false;
        pressed = Time.RealTime;
        BackKey.Use();
        return true;
    }

    /// <summary>A header that has slid away still has its button.</summary>
    static bool IsInView(SceneObject target) =>
        Camera.Of(target.Layer)?.ToViewport(target.WorldPosition) is { X: >= 0 and <= 1, Y: >= 0 and <= 1 };
}
