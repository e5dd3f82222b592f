using System.Numerics;

namespace Lanelight.Engine;

static partial class Scene
{
    /// <summary>
    /// What a finger at this point of the screen touches: of the colliders there, the one that is drawn in front.
    /// Where nothing drawn decides, the smaller z is in front. Null when the touch meets nothing.
    /// </summary>
    /// <param name="ignored">It, and all below it, lets the touch through.</param>
    public static SceneObject? ObjectAt(Vector2 screenPoint, SceneObject? ignored = null)
    {
        for (var i = Camera.All.Count - 1; i >= 0; i--)
            if (Front(Camera.All[i], screenPoint, ignored) is { } hit)
                return hit.Object;
        return null;
    }

    /// <summary>What a finger would touch at an object's place: the object itself, unless something covers it.</summary>
    public static SceneObject? ObjectAt(SceneObject item, SceneObject? ignored = null)
    {
        var place = Camera.Of(item.Layer)?.ToScreen(item.WorldPosition);
        return place is { } point ? ObjectAt(new Vector2(point.X, point.Y), ignored) : null;
    }

    static BoxCollider? Front(Camera camera, Vector2 screenPoint, SceneObject? ignored)
    {
        var world = camera.ToWorld(screenPoint);
        var point = new Vector2(world.X, world.Y);
        BoxCollider? front = null;
        TouchKey frontKey = default;
        foreach (var collider in BoxCollider.Live)
        {
            if (!collider.Exists() || !camera.Draws(collider.Object.Layer) || !collider.Contains(point) ||
                IsClippedAway(collider, point) || LetsThrough(collider) || (ignored != null && collider.Object.IsBelow(ignored)))
                continue;
            var key = TouchKey.Of(collider);
            if (front == null || key.CompareTo(frontKey) > 0)
                (front, frontKey) = (collider, key);
        }
        return front;
    }

    static bool IsClippedAway(BoxCollider collider, Vector2 world)
    {
        for (SceneObject? item = collider.Object; item != null; item = item.Parent)
            if (item.Get<Panel>() is { IsLive: true, Clips: true } panel)
            {
                var local = item.ToLocal(new Vector3(world, 0));
                if (!panel.FinalClip.Contains(new Vector2(local.X, local.Y)))
                    return true;
            }
        return false;
    }

    /// <summary>A collider that serves only gestures, which are switched off, would swallow touches for nobody.</summary>
    static bool LetsThrough(BoxCollider collider)
    {
        if (collider.Get<GestureTrigger>() is not { Enabled: false })
            return false;
        foreach (var component in collider.Object.ComponentList)
            if (component is ITouchable and not GestureTrigger)
                return false;
        return true;
    }

    /// <summary>Sorts colliders from back to front.</summary>
    readonly record struct TouchKey(ulong Major, ulong Minor, float Z, int Node) : IComparable<TouchKey>
    {
        public static TouchKey Of(BoxCollider collider)
        {
            var widget = BackmostWidget(collider.Object);
            var (major, minor) = widget == null
                ? FrontKey(default, 0, Drawable.DefaultQueue, PanelIndexOf(collider), 0)
                : FrontKey(widget, PanelIndexOf(widget));
            return new TouchKey(major, minor, collider.Object.WorldZ, collider.Object.NodeIndex);
        }

        public int CompareTo(TouchKey other)
        {
            var result = Major.CompareTo(other.Major);
            if (result == 0)
                result = Minor.CompareTo(other.Minor);
            if (result == 0)
                result = other.Z.CompareTo(Z);
            return result == 0 ? Node.CompareTo(other.Node) : result;
        }
    }

    /// <summary>
    /// The widget that tells how far in front a collider is: its own, or the backmost below it, so that a container
    /// never covers what it holds.
    /// </summary>
    static Widget? BackmostWidget(SceneObject item)
    {
        if (item.Get<Widget>() is { } own)
            return own;
        Widget? backmost = null;
        foreach (var child in item.ChildrenList)
        {
            if (!child.Active || child.Get<Panel>() != null)
                continue;
            var below = BackmostWidget(child);
            if (below != null && (backmost == null || below.Depth < backmost.Depth))
                backmost = below;
        }
        return backmost;
    }
}
