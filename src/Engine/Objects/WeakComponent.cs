namespace Lanelight.Engine;

/// <summary>
/// How a static field or a lasting manager refers to a component that ends with its scene. An ordinary reference would keep that
/// whole scene in memory, with its pictures.
/// </summary>
public sealed class WeakComponent<T> where T : Component
{
    readonly WeakReference<T?> reference = new(null);

    /// <summary>The component; none once it is destroyed.</summary>
    public T? Target
    {
        get => reference.TryGetTarget(out var component) && component.Exists() ? component : null;
        set => reference.SetTarget(value);
    }
}
