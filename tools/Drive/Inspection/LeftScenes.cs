using Lanelight.Engine;

namespace Lanelight.Drive;

/// <summary>Finds scenes that were left, and that something still keeps in memory.</summary>
sealed class LeftScenes
{
    readonly List<(string Name, WeakReference<SceneObject> Root)> roots = [];

    [Command("forgotten", "nothing keeps a scene in memory that was left")]
    public static void AreForgotten(Driver driver)
    {
        // The renderer remembers what it drew last.
        driver.Session.Loop.Draw();
        GC.Collect();
        if (driver.LeftScenes.StillAlive() is [_, ..] alive)
            throw new ScriptException($"Something keeps in memory what was destroyed: {string.Join(", ", alive)}");
    }

    public void NotePresentScene()
    {
        foreach (var root in Scene.Roots)
            roots.Add(($"{Scene.Name}/{root.Name}", new(root)));
    }

    string[] StillAlive() =>
        [.. roots.Where(known => known.Root.TryGetTarget(out var root) && !root.Exists()).Select(known => known.Name).Distinct()];
}
