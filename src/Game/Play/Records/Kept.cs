using Lanelight.Engine;

namespace Lanelight.Play;

/// <summary>The one instance of something that stays through all scenes; made when nobody has put one there.</summary>
static class Kept
{
    public static T Find<T>() where T : Component, new()
    {
        if (Holder<T>.Instance.Exists())
            return Holder<T>.Instance;
        if (Scene.Find<T>(withInactive: true) is { } found)
            return Holder<T>.Instance = found;

        var made = new T();
        Scene.Keep(Scene.Add(new SceneObject(typeof(T).Name, made)));
        return Holder<T>.Instance = made;
    }

    static class Holder<T> where T : Component
    {
        public static T? Instance;
    }
}
