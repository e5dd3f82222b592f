using System.Numerics;
using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Drive;

/// <summary>Finds where a finger must go to touch something, as a player would: only what can be seen and reached counts.</summary>
static class TouchTarget
{
    /// <summary>Waits until the target is there, stands still and would answer a touch; returns its screen point.</summary>
    public static Vector2 At(Driver driver, string target)
    {
        Vector2? point = null;
        driver.WaitUntil(() =>
        {
            var candidates = ScreenReader.Find(target).ToList();
            var before = point;
            point = candidates.FirstOrDefault(item => Obstacle(item) == null) is { } free ? Middle(free) : null;
            if (point == null)
                return candidates.Count == 0 ? $"There is no '{target}'" : Obstacle(candidates[0]);
            var isStill = before != null && Vector2.Distance(before.Value, point.Value) < 2;
            return isStill && !IsTooSoonAfterClick(point.Value) ? null : $"'{target}' doesn't stand still";
        });
        return point!.Value;
    }

    /// <summary>Says why a touch in an object's middle wouldn't reach it; null when it would.</summary>
    public static string? Obstacle(SceneObject item)
    {
        if (Middle(item) is not { } point || !IsInView(point))
            return $"'{item.Path}' lies outside the view";
        if (Scene.ObjectAt(point) is not { } hit)
            return $"Nothing can be touched at '{item.Path}' ({point.X:0}, {point.Y:0})";
        if (!TakesTouchFor(hit, item))
            return $"'{item.Path}' is covered by '{hit.Path}'";
        if (item.GetAbove<VaskUIButton>() is { Enabled: false })
            return $"'{item.Path}' is disabled";
        return item.GetAbove<AbstractDialog>() is { } dialog && ScreenReader.IsMoving(dialog)
            ? $"'{dialog.Object.Name}' still moves"
            : null;
    }

    /// <summary>The screen point of an object's middle; none for what no camera shows.</summary>
    public static Vector2? Middle(SceneObject item)
    {
        var (owner, box) = item.GetBelow<BoxCollider>() is { } collider
            ? (collider.Object, collider.Box)
            : item.GetBelow<Drawable>() is { } drawable ? (drawable.Object, drawable.Bounds) : (item, default);
        return Camera.Of(owner.Layer)?.ToScreen(owner.ToWorld(new Vector3(box.Center, 0))) is { } point ? new(point.X, point.Y) : null;
    }

    public static bool IsInView(Vector2 point) => new Box(0, 0, Display.Width, Display.Height).Contains(point);

    public static bool IsTooSoonAfterClick(Vector2 point) => Finger.IsTooSoonAt(point) ||
        Time.RealTime - VaskUIButton.globalClickedTime is >= 0 and < VaskUIButton.InhibitDoubleTapDuration;

    /// <summary>
    /// Whether a touch that hits one object counts for another. A button takes its touches itself; for anything else a part of the same
    /// screen may, such as its list.
    /// </summary>
    static bool TakesTouchFor(SceneObject hit, SceneObject item) => item.GetAbove<VaskUIButton>() is { } button
        ? hit.IsBelow(button.Object)
        : item.IsBelow(hit) || hit.IsBelow(ScreenReader.ScreenOf(item));
}
