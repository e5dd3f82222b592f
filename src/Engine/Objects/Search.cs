namespace Lanelight.Engine;

public static class Existence
{
    /// <summary>Whether it is there and not destroyed. Ask this of anything kept for later, never a test for null.</summary>
    public static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this SceneObject? item) =>
        item is { IsDestroyed: false };

    public static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Component? component) =>
        component is { IsGone: false } && (component.Owner == null || component.Owner.Exists());
}

partial class SceneObject
{
    /// <summary>The first component of this class, base class or interface on the object itself.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.IsGone)
                return found;
        return null;
    }

    public IEnumerable<T> GetAll<T>() where T : class => components.OfType<T>();

    /// <summary>The component on the object or the nearest above it, whether active or not.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var node = this; node != null; node = node.Parent)
            if (node.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The first component on the object or below it: parents before children, in child order.</summary>
    public T? GetBelow<T>(bool withInactive = false) where T : class
    {
        if (!withInactive && !active)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in children)
            if (child.GetBelow<T>(withInactive) is { } found)
                return found;
        return null;
    }

    public List<T> GetAllBelow<T>(bool withInactive = false) where T : class
    {
        List<T> found = [];
        Collect(found, withInactive);
        return found;
    }

    /// <summary>The direct child of this name.</summary>
    public SceneObject? Child(string childName)
    {
        foreach (var child in children)
            if (child.name == childName)
                return child;
        return null;
    }

    /// <summary>The object at a path of names below this one: "Window/Header/Title".</summary>
    public SceneObject? Find(string path)
    {
        var node = this;
        foreach (var part in path.Split('/'))
        {
            node = node.Child(part);
            if (node == null)
                return null;
        }
        return node;
    }

    /// <summary>Searches everything below: of each child first what lies below it, then the child itself.</summary>
    public SceneObject? FindDeepest(string childName) => FindDeepest(child => child.name == childName);

    public T? FindDeepest<T>(string childName) where T : class =>
        FindDeepest(child => child.name == childName && child.Get<T>() != null)?.Get<T>();

    SceneObject? FindDeepest(Func<SceneObject, bool> fits)
    {
        foreach (var child in children)
        {
            if (child.FindDeepest(fits) is { } below)
                return below;
            if (fits(child))
                return child;
        }
        return null;
    }

    internal void Collect<T>(List<T> found, bool withInactive) where T : class
    {
        if (!withInactive && !active)
            return;
        foreach (var component in components)
            if (component is T wanted)
                found.Add(wanted);
        foreach (var child in children)
            child.Collect(found, withInactive);
    }
}

static partial class Scene
{
    /// <summary>
    /// Finds an object by its path, active or not. With a leading slash the path starts at a root;
    /// without one the chain of names may start at any depth, roots first.
    /// </summary>
    public static SceneObject? Find(string path)
    {
        var names = path.TrimStart('/');
        foreach (var root in RootList)
            if (Follow(root, names) is { } found)
                return found;
        return path.StartsWith('/') ? null : FindBelow(RootList, names);
    }

    /// <summary>The first live component of this kind anywhere in the scene.</summary>
    public static T? Find<T>(bool withInactive = false) where T : class
    {
        foreach (var root in RootList)
            if (root.GetBelow<T>(withInactive) is { } found)
                return found;
        return null;
    }

    public static List<T> FindAll<T>(bool withInactive = false) where T : class
    {
        List<T> found = [];
        foreach (var root in RootList)
            root.Collect(found, withInactive);
        return found;
    }

    static SceneObject? Follow(SceneObject start, string names)
    {
        var slash = names.IndexOf('/');
        if (slash < 0)
            return start.Name == names ? start : null;
        return names.AsSpan(0, slash).SequenceEqual(start.Name) ? start.Find(names[(slash + 1)..]) : null;
    }

    static SceneObject? FindBelow(List<SceneObject> siblings, string names)
    {
        foreach (var node in siblings)
            foreach (var child in node.ChildrenList)
                if (Follow(child, names) is { } found)
                    return found;
        foreach (var node in siblings)
            if (FindBelow(node.ChildrenList, names) is { } found)
                return found;
        return null;
    }
}
