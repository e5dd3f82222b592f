namespace Lanelight.Engine;

/// <summary>
/// A manager that exists once in the program. The first copy that wakes survives scene loads; any later one destroys
/// its own object.
/// </summary>
public abstract class SingletonComponent<T> : Component where T : SingletonComponent<T>
{
    static readonly WeakComponent<T> instance = new();

    /// <summary>The one copy. Before it stands in the scene there is none: who may come that early asks whether it exists.</summary>
    public static T Instance => (instance.Target ??= Scene.Find<T>())!;

    /// <summary>Derived managers call it first, and set themselves up only when they are the one that stays.</summary>
    protected internal override void OnWake() => DontDestroyOnLoad();

    protected bool DontDestroyOnLoad()
    {
        if (!CheckInstance())
            return false;
        Scene.Keep(Object);
        return true;
    }

    protected bool CheckInstance()
    {
        if ((instance.Target ??= (T)this) == this)
            return true;
        Object.Destroy();
        return false;
    }
}
