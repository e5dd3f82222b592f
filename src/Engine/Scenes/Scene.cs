namespace Lanelight.Engine;

/// <summary>
/// The one scene that is shown: its objects, their life and the steps that they take.
/// Everything here belongs to the main thread.
/// </summary>
public static partial class Scene
{
    static readonly Dictionary<string, Func<IEnumerable<SceneObject?>>> Registry = [];
    static readonly List<SceneObject> Survivors = [];
    static readonly List<SceneObject> Buried = [];
    static readonly Queue<Component> Starting = [];
    static StepList updates = new(StepKind.Update);
    static StepList lateUpdates = new(StepKind.LateUpdate);
    static StepList fixedUpdates = new(StepKind.FixedUpdate);
    static ComingScene? next;

    /// <summary>The active scene's name.</summary>
    public static string Name { get; private set; } = "";

    /// <summary>Whether another scene is about to take this one's place.</summary>
    public static bool IsLeaving => next != null;

    /// <summary>Whether the player's keys go to the window: for whoever woke after the last <see cref="Component.OnFocus"/>.</summary>
    public static bool HasFocus { get; private set; } = true;

    public static ChildList Roots => new(RootList);

    internal static List<SceneObject> RootList { get; } = [];

    internal static Routines Routines { get; private set; } = new();

    /// <summary>Raised when a scene has been built and its objects have woken.</summary>
    public static event Action? Loaded;

    /// <summary>
    /// Makes a scene known: the method builds its root objects afresh each time. For a large one it yields null between parts,
    /// and goes on in the next frame.
    /// </summary>
    public static void Register(string name, Func<IEnumerable<SceneObject?>> build) => Registry[name] = build;

    /// <summary>Leaves the present scene as soon as this one is built: all its objects go, but those that survive.</summary>
    public static void Load(string name)
    {
        if (Registry.TryGetValue(name, out var build))
            next = new ComingScene(name, build);
        else
            Log.Error($"There is no scene '{name}'; the present one stays");
    }

    /// <summary>Puts a tree at the scene's root. All of it has woken when the call returns.</summary>
    public static SceneObject Add(SceneObject root)
    {
        root.SetParent(null);
        return root;
    }

    /// <summary>Keeps an object, and all below it, when the next scene is loaded.</summary>
    public static void Keep(SceneObject root)
    {
        if (!Survivors.Contains(root))
            Survivors.Add(root);
    }

    /// <summary>Destroys everything, survivors too, and forgets the registered scenes: the next game starts clean.</summary>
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
        (next, Name, Loaded, HasFocus) = (null, "", null, true);
        OrderChanged();
    }

    /// <summary>One logic step, from the touches up to a moment to what is ready to be drawn.</summary>
    internal static void Step(double touchesUntil = double.PositiveInfinity)
    {
        RememberPlaces();
        while (Time.TakeFixedStep())
            Run(fixedUpdates);
        StartTheNew();
        Input.Step(touchesUntil);
        StartTheNew();
        Tween.StepAll();
        Run(updates);
        Routines.Run();
        Run(lateUpdates);
        BuryTheDestroyed();
        if (next != null && IsBuilt(next))
            ChangeTo(next);
        // Nothing is drawn before it has started.
        StartTheNew();
    }

    internal static void Pause(bool paused)
    {
        foreach (var component in LiveComponents())
            Guard.Call(component.OnPause, paused, component, "in its pause");
    }

    internal static void Focus(bool hasFocus)
    {
        HasFocus = hasFocus;
        foreach (var component in LiveComponents())
            Guard.Call(component.OnFocus, hasFocus, component, "at the focus");
    }

    /// <summary>What was live at the start and still is when its turn comes.</summary>
    static IEnumerable<Component> LiveComponents() =>
        RootList.ToArray().SelectMany(root => root.GetAllBelow<Component>()).Where(component => component.IsLive);

    static void Run(StepList steps)
    {
        StartTheNew();
        steps.Run();
    }

    static bool IsBuilt(ComingScene coming)
    {
        try
        {
            return coming.BuildOn();
        }
        catch (Exception e)
        {
            next = null;
            Log.Error($"The scene '{coming.Name}' can't be built; the present one stays", e);
            return false;
        }
    }

    static void ChangeTo(ComingScene coming)
    {
        next = null;
        foreach (var root in RootList.ToArray())
            if (!Survivors.Contains(root))
                root.DestroyNow();
        Survivors.RemoveAll(kept => kept.IsDestroyed);
        BuryTheDestroyed();

        Name = coming.Name;
        // The whole scene stands before anything in it wakes.
        foreach (var root in coming.Roots)
            root.EnterAsleep();
        foreach (var root in coming.Roots)
            Reconcile(root);
        Guard.Raise(Loaded, $"as the scene '{Name}' was loaded");
    }

    static void StartTheNew()
    {
        while (Starting.TryDequeue(out var component))
        {
            if (component.IsStarted || !component.IsEnabledNow || !component.Exists())
                continue;
            component.IsStarted = true;
            Guard.Call(static c => c.OnStart(), component, component, "in its start");
        }
    }

    /// <summary>Brings what components know of their activity in line with the flags of the tree.</summary>
    internal static void Reconcile(SceneObject top)
    {
        if (top.IsDestroyed)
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
        var children = node.ChildrenList;
        for (var i = 0; i < children.Count;)
        {
            var child = children[i];
            MarkActive(child, isActive);
            i = Next(children, i, child);
        }
    }

    static void Wake(SceneObject node)
    {
        var components = node.ComponentList;
        for (var i = 0; i < components.Count && node.IsAwake;)
        {
            var component = components[i];
            if (!component.IsWoken)
            {
                component.IsWoken = true;
                Guard.Call(static c => c.OnWake(), component, component, "in its wake");
            }
            i = Next(components, i, component);
        }
        var children = node.ChildrenList;
        for (var i = 0; i < children.Count && node.IsAwake;)
        {
            var child = children[i];
            Wake(child);
            i = Next(children, i, child);
        }
    }

    static void Enable(SceneObject node)
    {
        var components = node.ComponentList;
        for (var i = 0; i < components.Count && node.IsAwake;)
        {
            var component = components[i];
            Reconcile(component);
            i = Next(components, i, component);
        }
        var children = node.ChildrenList;
        for (var i = 0; i < children.Count && node.IsAwake;)
        {
            var child = children[i];
            Enable(child);
            i = Next(children, i, child);
        }
    }

    /// <summary>A callback may take the visited one out of its list: then the next one stands in its place.</summary>
    static int Next<T>(List<T> list, int index, T visited) where T : class =>
        index < list.Count && list[index] == visited ? index + 1 : index;

    internal static void Reconcile(Component component)
    {
        var shouldLive = component is { Owner.IsAwake: true, Enabled: true, IsWoken: true };
        if (shouldLive && !component.IsEnabledNow)
            Enable(component);
        else if (!shouldLive && component.IsEnabledNow)
            Disable(component);
    }

    static void Enable(Component component)
    {
        component.IsEnabledNow = true;
        var callbacks = Callbacks.Of(component.GetType());
        if (callbacks.Start && !component.IsStarted)
            Starting.Enqueue(component);
        if (callbacks.Update)
            updates.Add(component);
        if (callbacks.LateUpdate)
            lateUpdates.Add(component);
        if (callbacks.FixedUpdate)
            fixedUpdates.Add(component);
        Guard.Call(static c => c.OnEnable(), component, component, "in its enable");
    }

    static void Disable(SceneObject node)
    {
        var components = node.ComponentList;
        for (var i = 0; i < components.Count;)
        {
            var component = components[i];
            Routines.StopAll(component);
            if (component.IsEnabledNow)
                Disable(component);
            i = Next(components, i, component);
        }
    }

    static void Disable(Component component)
    {
        component.IsEnabledNow = false;
        TakeOutOfSteps(component);
        Guard.Call(static c => c.OnDisable(), component, component, "in its disable");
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
        if (top.IsBuried)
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
        node.IsBuried = true;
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
            Guard.Call(static c => c.OnDestroy(), component, component, "in its destroy");
        OrderChanged();
    }
}
