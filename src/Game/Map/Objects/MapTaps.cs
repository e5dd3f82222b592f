using System.Numerics;

namespace Lanelight.Map;

/// <summary>What map objects and icons do alike about a tap.</summary>
static class MapTaps
{
    const float BounceSeconds = 0.2f;

    /// <summary>A new trigger that also scrolls and zooms the map, as the screen's own does.</summary>
    public static GestureTrigger AddTrigger(SceneObject colliderObject, GestureTrigger origTrigger)
    {
        var trigger = colliderObject.Put(new GestureTrigger());
        foreach (var receiver in origTrigger.Receivers.Where(receiver => receiver.Kind is GestureKind.Drag or GestureKind.Pinch))
            trigger.Add(receiver);
        return trigger;
    }

    /// <summary>Shows the object larger at once, and lets it shrink back.</summary>
    public static void Bounce(SceneObject target, float scale)
    {
        var tween = target.Get<ScaleTweener>() ?? target.Put(new ScaleTweener());
        (tween.From, tween.To, tween.Duration) = (new Vector2(scale), Vector2.One, BounceSeconds);
        tween.Restart();
    }
}
