using System.Numerics;
using System.Text.RegularExpressions;
using Lanelight.Engine;

namespace Lanelight.Drive;

/// <summary>Where a finger must go to touch something, as a player would: only what can be seen and reached counts.</summary>
static partial class Aim
{
    /// <summary>The screen point of an object, by its path or by a text that it shows.</summary>
    public static Vector2 At(string target)
    {
        var found = Scene.Find(target) ?? ShownAs(target) ?? throw new ScriptException($"There is no '{target}'");
        if (!found.ActiveInScene)
            throw new ScriptException($"'{found.Path}' is switched off");

        var point = Middle(found);
        var hit = Scene.ObjectAt(point);
        if (hit == null)
            throw new ScriptException($"Nothing can be touched at '{found.Path}' ({point.X:0}, {point.Y:0})");
        if (!found.IsBelow(hit) && !hit.IsBelow(ScreenOf(found)))
            throw new ScriptException($"'{found.Path}' is covered by '{hit.Path}'");
        return point;
    }

    /// <summary>What belongs to the same screen or dialog may take the touch for it: a list, or an area behind a text.</summary>
    static SceneObject ScreenOf(SceneObject item)
    {
        while (item.Parent?.Parent?.Parent != null)
            item = item.Parent;
        return item;
    }

    static SceneObject? ShownAs(string text) => Scene.FindAll<Label>()
        .Where(label => label.IsLive && ColorCodes().Replace(label.Text, "") == text)
        .Select(label => label.Object)
        .FirstOrDefault();

    static Vector2 Middle(SceneObject item)
    {
        var box = item.GetBelow<BoxCollider>() is { } collider
            ? (collider.Object, collider.Box)
            : item.GetBelow<Drawable>() is { } drawable ? (drawable.Object, drawable.Bounds) : (item, default);
        var camera = Camera.Of(box.Item1.Layer) ?? throw new ScriptException($"No camera shows '{item.Path}'");
        var screen = camera.ToScreen(box.Item1.ToWorld(new Vector3(box.Item2.Center, 0)));
        return new Vector2(screen.X, screen.Y);
    }

    [GeneratedRegex(@"\[(-|[0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})\]")]
    private static partial Regex ColorCodes();
}
