namespace Lanelight.Content;

/// <summary>A manager that is made at its first use and then lasts, so that no scene or test has to bring it along.</summary>
public abstract class ContentManager<T> : SingletonComponent<T> where T : ContentManager<T>, new()
{
    /// <summary>Makes the manager at its first use. For the main thread only.</summary>
    public static new T Instance => Existing ?? Scene.Add(new SceneObject(typeof(T).Name)).Put(new T());

    /// <summary>None before the first use; for code that only looks on, or that runs while the program ends.</summary>
    public static T? Existing { get => field.Exists() ? field : null; private set; }

    protected override void OnWake()
    {
        if (Existing != null)
        {
            Remove();
            return;
        }
        Existing = (T)this;
        Scene.Keep(Object);
    }
}
