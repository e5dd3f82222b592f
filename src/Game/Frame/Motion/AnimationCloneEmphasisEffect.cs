/*
 * Copies its own object, hangs the copy below it without this effect or its animator, and lets it
 * grow and fade over the same time until it is destroyed.
 */
namespace Lanelight.Frame;

/// <summary>Draws the eye to its object: a copy grows out of it and fades.</summary>
public sealed class AnimationCloneEmphasisEffect : Component
{
    const string CloneName = "Emphasis";

    public float FinalScaleX { get; init; } = 1.5f;

    public float FinalScaleY { get; init; } = 1.5f;

    /// <summary>Seconds.</summary>
    public float Duration { get; init; } = 1;

    /// <summary>How solid the copy is at first.</summary>
    public float DefaultAlpha { get; init; } = 0.8f;

    public Curve AlphaEaseType { get; init; } = Ease.Linear;

    public void EffectPlay()
    {
        var clone = Object.Copy();
        clone.Name = CloneName;
        // Played again during a fade, the object still carries the earlier copy, so the new one
        // contains it too and would show it twice.
        while (clone.Child(CloneName) is { } earlier)
            earlier.DestroyNow();
        clone.Get<AnimationCloneEmphasisEffect>()!.Remove();
        clone.Get<Animator>()?.Remove();
        clone.Position = default;
        Object.AddChild(clone);

        clone.ScaleTo(clone.Scale * new System.Numerics.Vector2(FinalScaleX, FinalScaleY), Duration);
        // The panel's alpha fades the whole copy, at the depth of the original's panel.
        if (clone.Get<Panel>() == null)
            clone.Add(new Panel { Depth = Panel.Of(Object)?.Depth ?? 0 });
        clone.Get<Panel>()!.Alpha = DefaultAlpha;
        clone.FadeTo(0, Duration, AlphaEaseType).Then(clone.Destroy);
    }
}
