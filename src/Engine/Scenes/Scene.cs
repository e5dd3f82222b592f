namespace Lanelight.Engine;

/// <summary>
/// The one scene that is shown: its objects, their life and the steps that they take.
/// Everything here belongs to the main thread.
/// </summary>
public static partial class Scene
{
    static readonly Dictionary<string, Func<IEnumerable<SceneObject>>> Registry = [];
    static readonly List<SceneObject> Survivors = [];
    static readonly List<SceneObject> Buried = [];
    static readonly Queue<Component> Starting = [];
    static StepList updates = new(StepKind.Update);
    static StepList lateUpdates = new(StepKind.LateUpdate);
    static StepList fixedUpdates = new(StepKind.FixedUpdate);
    static string? next;

    /// <summary>The active scene's name.</summary>
    public static string Name { get; private set; } = "";

    public static ChildList Roots => new(RootList);

    internal static List<SceneObject> RootList { get; } = [];

    internal static Routines Routines { get; private set; } = new();

    /// <summary>Raised when a scene has been built and its objects have woken.</summary>
    public static event Action? Loaded;

    /// <summary>Makes a scene known: the method builds its root objects afresh each time.</summary>
    public static void Register(string name, Func<IEnumerable<SceneObject>> build) => Registry[name] = build;

    /// <summary>Leaves the present scene at the end of this frame: all its objects go, but those that survive.</summary>
    public static void Load(string name)
    {
        if (!Registry.ContainsKey(name))
            Log.Error($"There is no scene '{name}'; the present one stays");
        else
            next = name;
    }

    /// <summary>Puts a tree at the scene's root. All of it has woken when the call returns.</summary>
    public static SceneObject Add(SceneObject root)
    {
        root.SetParent(null);
        return root;
    }

    /// <summary>Builds a template's tree below a parent, at the origin, under the given name.</summary>
    public static SceneObject Make(Func<SceneObject> template, SceneObject? parent = null, string? name = null)
    {
        var made = template();
        made.Position = default;
        made.Scale = System.Numerics.Vector2.One;
        if (name != null)
            made.Name = name;
        made.SetParent(parent);
        return made;
    }

    /// <summary>The object, and all below it, stays when the next scene is loaded.</summary>
    public static void Keep(SceneObject root)
    {
        if (!Survivors.Contains(root))
            Survivors.Add(root);
    }

    public static bool IsKept(SceneObject root) => Survivors.Contains(root);

    /// <summary>Ends everything, survivors too, and forgets the registered scenes: the next game starts clean.</summary>
    public static void Reset()
    {
        foreach (var root in RootList.ToArray())
            root.DestroyNow();
        BuryTheDestroyed();
        Survivors.Clear();
        Registry.Clear();
        Starting.Clear();
        (updates, lateUpdates, fixedUpdates) =
            (new StepList(StepKind.Update), new StepList(StepKind.LateUpdate), new StepList(StepKind.FixedUpdate));
        Routines = new Routines();
        Tween.Reset();
        (next, Name, Loaded) = (null, "", null);
        OrderChanged();
    }

    /// <summary>One logic step, from the touches up to a moment to what is ready to be drawn.</summary>
    internal static void Step(double touchesUntil = double.PositiveInfinity)
    {
        RememberPlaces();
        while (Time.TakeFixedStep())
            fixedUpdates.Run();
        StartTheNew();
        Input.Step(touchesUntil);
        StartTheNew();
        Tween.StepAll();
        updates.Run();
        Routines.Run();
        StartTheNew();
        lateUpdates.Run();
        BuryTheDestroyed();
        if (next != null)
            Change();
    }

    internal static void Pause(bool paused)
    {
        foreach (var root in RootList.ToArray())
            Tell(root, component => component.OnPause(paused), "pause");
    }

    static void Change()
    {
        var name = next!;
        next = null;
        foreach (var root in RootList.ToArray())
            if (!Survivors.Contains(root))
                root.DestroyNow();
        Survivors.RemoveAll(kept => kept.Dead);
        BuryTheDestroyed();

        Name = name;
        // The whole scene stands before anything in it wakes.
        var roots = Registry[name]().ToArray();
        foreach (var root in roots)
            root.EnterAsleep();
        foreach (var root in roots)
            Reconcile(root);
        Loaded?.Invoke();
    }

    static void StartTheNew()
    {
        while (Starting.TryDequeue(out var component))
        {
            if (component.IsStarted || !component.IsEnabledNow || !component.Exists())
                continue;
            component.IsStarted = true;
            Call(component, static c => c.OnStart(), "start");
        }
    }

    /// <summary>Brings what components know of their activity in line with the flags of the tree.</summary>
    internal static void Reconcile(SceneObject top)
    {
        if (top.Dead)
            return;
        MarkActive(top, top.InScene && (top.Parent?.ActiveInScene ?? true));
        Wake(top);
        Enable(top);
        OrderChanged();
    }

    static void MarkActive(SceneObject node, bool parentActive)
    {
        var isActive = parentActive && node.Active;
        if (!isActive && !node.ActiveInScene)
            return;
        var wasActive = node.ActiveInScene;
        node.SetActiveInScene(isActive);
        if (wasActive && !isActive)
            Disable(node);
        for (var i = 0; i < node.ChildrenList.Count; i++)
            MarkActive(node.ChildrenList[i], isActive);
    }

    static void Wake(SceneObject node)
    {
        for (var i = 0; i < node.ComponentList.Count && node.ActiveInScene; i++)
        {
            var component = node.ComponentList[i];
            if (component.IsWoken)
                continue;
            component.IsWoken = true;
            Call(component, static c => c.OnWake(), "wake");
        }
        for (var i = 0; i < node.ChildrenList.Count && node.ActiveInScene; i++)
            Wake(node.ChildrenList[i]);
    }

    static void Enable(SceneObject node)
    {
        for (var i = 0; i < node.ComponentList.Count; i++)
        {
            var component = node.ComponentList[i];
            var shouldLive = node.ActiveInScene && component.Enabled && component.IsWoken;
            if (shouldLive && !component.IsEnabledNow)
                Enable(component);
            else if (!shouldLive && component.IsEnabledNow)
                Disable(component);
        }
        for (var i = 0; i < node.ChildrenList.Count && node.ActiveInScene; i++)
            Enable(node.ChildrenList[i]);
    }

    static void Enable(Component component)
    {
        component.IsEnabledNow = true;
        var callbacks = Callbacks.Of(component);
        if (callbacks.Start && !component.IsStarted)
            Starting.Enqueue(component);
        if (callbacks.Update)
            updates.Add(component);
        if (callbacks.LateUpdate)
            lateUpdates.Add(component);
        if (callbacks.FixedUpdate)
            fixedUpdates.Add(component);
        Call(component, static c => c.OnEnable(), "enable");
    }

    static void Disable(SceneObject node)
    {
        foreach (var component in node.ComponentList.ToArray())
        {
            Routines.StopAll(component);
            if (component.IsEnabledNow)
                Disable(component);
        }
    }

    static void Disable(Component component)
    {
        component.IsEnabledNow = false;
        TakeOutOfSteps(component);
        Call(component, static c => c.OnDisable(), "disable");
    }

    static void TakeOutOfSteps(Component component)
    {
        updates.Remove(component);
        lateUpdates.Remove(component);
        fixedUpdates.Remove(component);
    }

    /// <summary>What is to be destroyed takes no more steps, though it only hears of its end later.</summary>
    internal static void Retire(Component component)
    {
        TakeOutOfSteps(component);
        Routines.StopAll(component);
    }

    internal static void DestroyLater(SceneObject top) => Buried.Add(top);

    static void BuryTheDestroyed()
    {
        for (var i = 0; i < Buried.Count; i++)
            Bury(Buried[i]);
        Buried.Clear();
    }

    internal static void Bury(SceneObject top)
    {
        if (top.Dead)
            return;
        MarkActive(top, false);
        BuryBelow(top);
        Survivors.Remove(top);
        OrderChanged();
    }

    static void BuryBelow(SceneObject node)
    {
        foreach (var child in node.ChildrenList.ToArray())
            BuryBelow(child);
        foreach (var component in node.ComponentList.ToArray())
            Bury(component);
        node.MarkDead();
    }

    internal static void Bury(Component component)
    {
        if (component.IsGone)
            return;
        Routines.StopAll(component);
        if (component.IsEnabledNow)
            Disable(component);
        component.IsGone = true;
        if (component.IsWoken)
            Call(component, static c => c.OnDestroy(), "destroy");
        OrderChanged();
    }

    static void Tell(SceneObject node, Action<Component> message, string what)
    {
        foreach (var component in node.ComponentList.ToArray())
            if (component.IsEnabledNow)
                Call(component, message, what);
        foreach (var child in node.ChildrenList.ToArray())
            Tell(child, message, what);
    }

    static void Call(Component component, Action<Component> callback, string what)
    {
        try
        {
            callback(component);
        }
        catch (Exception e)
        {
            Log.Error($"{component} failed in its {what}", e);
        }
    }
}
