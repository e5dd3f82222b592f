/*
 * Starts a move or a scaling on a scene object and hands both to one private method, which adds
 * the delay, the loop mode and the callback and returns the tween.
 */
using System.Numerics;

namespace Lanelight.Frame;

/// <summary>Moves and scales objects within their parent, and tells when it is done.</summary>
public static class TweenUtil
{
    public static Tween MoveTo(SceneObject target, Vector3 position, float duration, float delay = 0,
        Curve? easeType = null, LoopMode loopType = LoopMode.None, Action? onComplete = null) =>
        Start(target.MoveTo(position, duration, easeType), delay, loopType, onComplete);

    public static Tween ScaleTo(SceneObject target, Vector2 targetScale, float duration, float delay = 0,
        Curve? easeType = null, LoopMode loopType = LoopMode.None, Action? onComplete = null) =>
        Start(target.ScaleTo(targetScale, duration, easeType), delay, loopType, onComplete);

    /// <summary>
    /// The lambda lets onComplete be null: the tween then ends without calling anybody.
    /// </summary>
    static Tween Start(Tween tween, float delay, LoopMode loopType, Action? onComplete) =>
        tween.After(delay).Repeat(loopType).Then(() => onComplete?.Invoke());
}
