namespace Lanelight.Engine;

/// <summary>A scene that is being built while the present one still runs.</summary>
sealed class ComingScene(string name, Func<IEnumerable<SceneObject?>> build)
{
    readonly List<SceneObject> roots = [];
    IEnumerator<SceneObject?>? parts;

    public string Name => name;

    public IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>Builds as much as belongs into one frame, and tells whether that was the last of it.</summary>
    public bool BuildOn()
    {
        parts ??= build().GetEnumerator();
        while (parts.MoveNext())
        {
            if (parts.Current is not { } root)
                return false;
            roots.Add(root);
        }
        return true;
    }
}
