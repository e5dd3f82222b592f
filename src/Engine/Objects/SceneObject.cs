namespace Lanelight.Engine;

/// <summary>
/// A node of the scene: a name, a place, ordered children and components.
/// A tree that was built apart sleeps until it is put into the scene; then all of it stands before anything wakes.
/// </summary>
public sealed partial class SceneObject
{
    readonly List<SceneObject> children = [];
    readonly List<Component> components = [];
    string name;
    bool active = true;

    public SceneObject(string name, params ReadOnlySpan<Component> components)
    {
        this.name = name;
        foreach (var component in components)
            Add(component);
    }

    public string Name { get => name; set => name = value; }

    public SceneObject? Parent { get; private set; }

    public ChildList Children => new(children);

    public IReadOnlyList<Component> Components => components;

    /// <summary>Whether it is in the scene, and not destroyed.</summary>
    internal bool InScene { get; private set; }

    /// <summary>Whether the object was destroyed. From then on nothing that is asked of it has an effect.</summary>
    internal bool IsDestroyed { get; private set; }

    /// <summary>Whether its components have heard that it is destroyed.</summary>
    internal bool IsBuried { get; set; }

    internal bool IsAwake => ActiveInScene && !IsDestroyed;

    /// <summary>The object's own flag; a parent that is off switches it off all the same.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (IsDestroyed || active == value)
                return;
            active = value;
            if (value)
                Jump();
            if (Parent?.ActiveInScene ?? InScene)
                Scene.Reconcile(this);
        }
    }

    /// <summary>Whether it and all above it are on and in the scene.</summary>
    public bool ActiveInScene { get; private set; }

    /// <summary>Puts a component on the object and gives the object back, so that templates read as trees.</summary>
    public SceneObject Add(Component component)
    {
        Put(component);
        return this;
    }

    /// <summary>Puts a component on the object and gives the component back.</summary>
    public T Put<T>(T component) where T : Component
    {
        component.JoinObject(this);
        if (IsDestroyed)
            return component;
        components.Add(component);
        if (ActiveInScene)
            Scene.Reconcile(this);
        Scene.OrderChanged();
        return component;
    }

    public SceneObject AddChild(SceneObject child)
    {
        child.SetParent(this);
        return this;
    }

    public SceneObject AddChildren(params SceneObject[] added)
    {
        foreach (var child in added)
            child.SetParent(this);
        return this;
    }

    /// <summary>Moves the object below another, or out to the scene's roots; last among its new siblings.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPlace = false)
    {
        if (IsDestroyed || parent is { IsDestroyed: true } || (parent == Parent && (parent != null || InScene)))
            return;
        if (parent != null && parent.IsBelow(this))
            throw new InvalidOperationException($"'{Path}' can't hang below its own child '{parent.Path}'");

        var place = keepWorldPlace ? WorldPlace : default;
        Leave();
        Parent = parent;
        (parent?.children ?? Scene.RootList).Add(this);
        if (keepWorldPlace)
            WorldPlace = place;
        Jump();
        EnterScene(parent?.InScene ?? true);
        Scene.Reconcile(this);
        Scene.OrderChanged();
    }

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            if (!Siblings.Remove(this))
                return;
            Siblings.Insert(Math.Clamp(value, 0, Siblings.Count), this);
            Scene.OrderChanged();
        }
    }

    /// <summary>The names from the root down to the object, as <see cref="Scene.Find(string)"/> takes them.</summary>
    public string Path => Parent == null ? name : $"{Parent.Path}/{name}";

    public bool IsBelow(SceneObject other)
    {
        for (var node = this; node != null; node = node.Parent)
            if (node == other)
                return true;
        return false;
    }

    /// <summary>Destroys the object: it leaves its parent's list at once, and its components hear of it at the frame's end.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        MarkDestroyed();
        Leave();
        Scene.DestroyLater(this);
    }

    public void DestroyNow()
    {
        if (IsBuried)
            return;
        MarkDestroyed();
        Leave();
        Scene.Bury(this);
    }

    /// <summary>Destroys all children, the last one first.</summary>
    public void DestroyChildren()
    {
        while (Children is [.., var last])
            last.Destroy();
    }

    public void DestroyChildrenNow()
    {
        while (Children is [.., var last])
            last.DestroyNow();
    }

    public override string ToString() => name;

    List<SceneObject> Siblings => Parent?.children ?? Scene.RootList;

    void Leave()
    {
        Siblings.Remove(this);
        Scene.OrderChanged();
    }

    /// <summary>Joins the scene's roots without waking, so that a whole scene can stand first.</summary>
    internal void EnterAsleep()
    {
        Scene.RootList.Add(this);
        Jump();
        EnterScene(true);
    }

    void EnterScene(bool inScene)
    {
        if (InScene == inScene)
            return;
        InScene = inScene;
        foreach (var child in children)
            child.EnterScene(inScene);
    }

    void MarkDestroyed()
    {
        IsDestroyed = true;
        foreach (var component in components)
            Scene.Retire(component);
        foreach (var child in children)
            child.MarkDestroyed();
    }

    /// <summary>The object's index in <see cref="Scene.ActiveNodes"/>, while it is active.</summary>
    internal int NodeIndex { get; set; }

    internal List<SceneObject> ChildrenList => children;

    internal List<Component> ComponentList => components;

    internal void SetActiveInScene(bool value) => ActiveInScene = value;
}

/// <summary>An object's children in order. Walking them allocates nothing.</summary>
public readonly struct ChildList(List<SceneObject> children) : IReadOnlyList<SceneObject>
{
    public int Count => children.Count;

    public SceneObject this[int index] => children[index];

    public List<SceneObject>.Enumerator GetEnumerator() => children.GetEnumerator();

    IEnumerator<SceneObject> IEnumerable<SceneObject>.GetEnumerator() => children.GetEnumerator();

    System.Collections.IEnumerator System.Collections.IEnumerable.GetEnumerator() => children.GetEnumerator();
}
