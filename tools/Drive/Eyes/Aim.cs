using System.Numerics;
using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Drive;

/// <summary>Where a finger must go to touch something, as a player would: only what can be seen and reached counts.</summary>
static class Aim
{
    /// <summary>Waits until the target is there, stands still and would answer a touch; returns its screen point.</summary>
    public static Vector2 At(Driver driver, string target)
    {
        Vector2? point = null;
        driver.WaitUntil(() =>
        {
            var candidates = Sight.Find(target).ToList();
            var before = point;
            point = candidates.FirstOrDefault(item => Obstacle(item) == null) is { } free ? Middle(free) : null;
            if (point == null)
                return candidates.Count == 0 ? $"There is no '{target}'" : Obstacle(candidates[0]);
            var isStill = before != null && Vector2.Distance(before.Value, point.Value) < 2;
            return isStill && !IsTooSoonAfterClick(point.Value) ? null : $"'{target}' doesn't stand still";
        });
        return point!.Value;
    }

    /// <summary>Why a touch in its middle wouldn't reach an object; null when it would.</summary>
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
        return item.GetAbove<AbstractDialog>() is { } dialog && Sight.IsMoving(dialog) ? $"'{dialog.Object.Name}' still moves" : null;
    }

    /// <summary>None for what no camera shows.</summary>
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

    /// <summary>A button takes its touches itself. For anything else a part of the same screen may, such as its list.</summary>
    static bool TakesTouchFor(SceneObject hit, SceneObject item) => item.GetAbove<VaskUIButton>() is { } button
        ? hit.IsBelow(button.Object)
        : item.IsBelow(hit) || hit.IsBelow(Sight.ScreenOf(item));
}
