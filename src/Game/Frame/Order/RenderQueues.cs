namespace Lanelight.Frame;

/// <summary>
/// Draws particles, figures and other things that are no widgets right in front of a widget, wherever that stands.
/// </summary>
public sealed class cUIRenderQueue : Component
{
    const int UI_RENDER_Q_START = 2990;

    public Widget? RelatveWidget { get; init; }

    public int RenderQueueOffset { get; init; }

    /// <summary>Whether everything below the object is meant, too.</summary>
    public bool ContailChild { get; init; } = true;

    /// <summary>The place in the order of drawing: that of the widget and the offset.</summary>
    public int RenderQueue => Math.Max(UI_RENDER_Q_START, (RelatveWidget?.Queue ?? UI_RENDER_Q_START) + RenderQueueOffset);

    public void UpdateRenderQueue() => UpdateRenderQueue(Object);

    public void UpdateRenderQueue(SceneObject gObj)
    {
        if (gObj.Get<Drawable>() is { } drawable)
        {
            drawable.Queue = RenderQueue;
            drawable.DrawAfter(RelatveWidget, RenderQueueOffset);
        }
        if (!ContailChild)
            return;
        foreach (var child in gObj.Children)
            UpdateRenderQueue(child);
    }

    protected override void OnStart() => UpdateRenderQueue();
}

/// <summary>Gives what its object shows a fixed place in the order of drawing, or one relative to something else.</summary>
public sealed class RenderQueueSetter : Component
{
    public Drawable? RelativeRenderer { get; init; }

    public int RenderQueueOffset { get; init; }

    public bool ContailChild { get; init; } = true;

    public int DirectRenderQ { get; init; } = Drawable.DefaultQueue;

    protected override void OnLateUpdate() =>
        RenderQueues.Set(Object, ContailChild, RelativeRenderer.Exists() ? RelativeRenderer.Queue + RenderQueueOffset : DirectRenderQ);
}

/// <summary>Gives what its object shows, and nothing below it, a fixed place in the order of drawing.</summary>
public sealed class SetRenderQueue : Component
{
    public int RenderQueue { get; init; }

    public void UpdateRenderQueue() => UpdateRenderQueue(Object);

    public void UpdateRenderQueue(SceneObject gObj) => RenderQueues.Set(gObj, withChildren: false, RenderQueue);

    protected override void OnStart() => UpdateRenderQueue();
}

/// <summary>Gives many objects one place in the order of drawing.</summary>
public sealed class SharedRenderQSetter : Component
{
    public int RenderQueue { get; init; }

    public required IReadOnlyList<SceneObject> TargetObjects { get; init; }

    public bool IncludeChildren { get; init; }

    public bool InitializeOnAwake { get; init; }

    public bool InitializeOnStart { get; init; }

    public void Initialize()
    {
        foreach (var target in TargetObjects)
            RenderQueues.Set(target, IncludeChildren, RenderQueue);
    }

    protected override void OnWake()
    {
        if (InitializeOnAwake)
            Initialize();
    }

    protected override void OnStart()
    {
        if (InitializeOnStart)
            Initialize();
    }
}

static class RenderQueues
{
    public static void Set(SceneObject item, bool withChildren, int queue)
    {
        item.Get<Drawable>()?.Queue = queue;
        if (!withChildren)
            return;
        foreach (var child in item.Children)
            Set(child, withChildren, queue);
    }
}
