using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Drive;

/// <summary>Keeps where a roamer is, and which screens and dialogs it has come by.</summary>
sealed class Sightings
{
    readonly SortedSet<string> screens = [], dialogs = [];
    string scene = "";
    int songs;

    /// <summary>The scene, its current screen and the dialogs that are open.</summary>
    public string Place { get; private set; } = "";

    /// <summary>Whether the place has changed since the last look.</summary>
    public bool Look()
    {
        var open = ScreenReader.OpenDialogs.Select(dialog => dialog.GetType().Name).ToArray();
        var screen = ScreenManager.Instance.Exists() ? ScreenManager.Instance.CurrentScreenType : MenuScreenType.None;
        var place = string.Join(' ', [screen == MenuScreenType.None ? Scene.Name : $"{screen}", .. open]);
        if (place == Place)
            return false;
        dialogs.UnionWith(open);
        screens.UnionWith(Scene.FindAll<ScreenLayer>().Select(layer => layer.GetType().Name));
        songs += Scene.Name != scene && Scene.Name == SceneNames.RhythmGame ? 1 : 0;
        (Place, scene) = (place, Scene.Name);
        return true;
    }

    public override string ToString() =>
        $"Seen: {string.Join(' ', screens.Concat(dialogs))}\nReached {screens.Count} screens, {dialogs.Count} dialogs, {songs} songs";
}
