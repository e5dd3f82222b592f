using System.Collections.Concurrent;
using Lanelight.Client;
using Lanelight.Map;
using Lanelight.Play;

namespace Lanelight.DevTools;

/// <summary>Puts the debug buttons into each scene that is loaded, and keeps the game's log for the debug window.</summary>
public sealed class DeveloperTools : Component
{
    /// <summary>Lines are written on any thread.</summary>
    readonly ConcurrentQueue<LogEntry> written = [];

    readonly WeakComponent<MapController> watchedMap = new();

    protected override void OnWake()
    {
        Scene.Keep(Object);
        Scene.Loaded += AddButtons;
        Log.Written += written.Enqueue;
    }

    protected override void OnDestroy()
    {
        Scene.Loaded -= AddButtons;
        Log.Written -= written.Enqueue;
    }

    protected override void OnUpdate()
    {
        while (written.TryDequeue(out var line))
            Debug.PrintLog(line.Level == LogLevel.Information ? $"{line}" : $"{line.Level}: {line}");
        if (MapController.Instance is not { } map || map == watchedMap.Target)
            return;
        watchedMap.Target = map;
        AddToMenus(MapDebugWindow.Template, nameof(MapDebugWindow)).Get<MapDebugWindow>()!.Initialize(map, map.Get<MapClock>()!);
    }

    static void AddButtons()
    {
        if (Scene.Find<InGameManager>() != null)
            WidgetUtil.InstantiateTemplate(RhythmGameDebugWindow.Template,
                Scene.Find("UI_Root/Layer_TopMost"), nameof(RhythmGameDebugWindow));
        else if (Scene.Find<ScreenManager>() != null)
            AddToMenus(DebugWindowButton.Template, nameof(DebugWindowButton));
    }

    /// <summary>In front of the screens and the header, behind the dialogs.</summary>
    static SceneObject AddToMenus(Func<SceneObject> template, string name)
    {
        var made = WidgetUtil.InstantiateTemplate(template, ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_Dialog), name);
        made.SiblingIndex = 0;
        return made;
    }
}
