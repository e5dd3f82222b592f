using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Lanelight.Frame;

/// <summary>What screens ask of single objects: places, layers, waits, parts by name.</summary>
public static class SceneObjectUtility
{
    /// <summary>Sets an object's place in its parent; z stays.</summary>
    public static void SetPosition(SceneObject target, float x, float y) => target.At(x, y, target.Z);

    public static void SetScale(SceneObject target, float scaleX, float scaleY) => target.Scale = new Vector2(scaleX, scaleY);

    public static void ChangeLayer(SceneObject targetObject, string layerName, bool containChildren) =>
        ChangeLayer(targetObject, RenderLayer.Named(layerName), containChildren);

    public static void ChangeLayer(SceneObject targetObject, RenderLayer layer, bool containChildren)
    {
        if (containChildren)
            targetObject.SetLayerBelow(layer);
        else
            targetObject.Layer = layer;
    }

    /// <summary>All places up to the root added up, whatever is scaled or turned on the way.</summary>
    public static Vector3 GetLocalPositionIncludeHierarchy(SceneObject convertTrans)
    {
        var sum = Vector3.Zero;
        for (var node = convertTrans; node != null; node = node.Parent)
            sum += node.Position;
        return sum;
    }

    /// <summary>As if the widget stood around its place.</summary>
    public static Vector3 GetRandomPositionInUIWidget(Widget targetWidget) =>
        new((Random.Shared.NextSingle() - 0.5f) * targetWidget.Width, (Random.Shared.NextSingle() - 0.5f) * targetWidget.Height, 0);

    /// <summary>A wait for a routine, in game time.</summary>
    public static Wait WaitForSeconds(float durationSecond) => Wait.Seconds(durationSecond);

    public static Wait WaitForAnimation(Animator animator) => Wait.While(() => animator.IsPlaying);

    /// <summary>Waits for the end of the state that plays on one layer.</summary>
    public static Wait WaitForAnimation(Animator animator, int animationLayer) =>
        Wait.Until(() => animator.NormalizedTime(animationLayer) >= 1);

    public static float FrameToSeconds(int frame) => frame / (float)Time.StepsPerSecond;

    public static void ChangeLabelEffect(Label label, TextEffect effect, Color fontColor, Color effectColor, float effectDistance) =>
        (label.Effect, label.Color, label.EffectColor, label.EffectDistance) = (effect, fontColor, effectColor, effectDistance);

    /// <summary>Whether a finger at the button's place would press it, and nothing that covers it.</summary>
    public static bool IsForemostObject([NotNullWhen(true)] VaskUIButton? button) =>
        button.Exists() && button.Object.Active && button.Enabled && Scene.ObjectAt(button) == button.Object;

    public static void RemoveComponent<T>(SceneObject targetObject) where T : Component => targetObject.Get<T>()?.Remove();

    /// <summary>Of each child first what lies below it, then the child itself.</summary>
    public static T? FindChild<T>(string objName, SceneObject parent) where T : class => parent.FindDeepest<T>(objName);
}

public static class SceneObjectExtensions
{
    /// <summary>Whether an object and all above it are on.</summary>
    public static bool GetActive(this SceneObject target) => target.ActiveInScene;
}
