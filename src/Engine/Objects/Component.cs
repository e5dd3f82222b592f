using System.Collections;

namespace Lanelight.Engine;

/// <summary>
/// What an object can do. Wake runs once, inside the call that first activates it; then enable, and start before
/// the first update. A failure in one of these is logged and ends only that one.
/// </summary>
public abstract class Component
{
    SceneObject? owner;
    bool enabled = true;

    /// <summary>The object that the component stands on. Only a component that was never put on one has none.</summary>
    public SceneObject Object =>
        owner ?? throw new InvalidOperationException($"{GetType().Name} stands on no object yet");

    /// <summary>The component's own switch: off, it takes no steps and isn't drawn or touched, while its object stays active.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            Scene.Reconcile(this);
            Scene.OrderChanged();
        }
    }

    /// <summary>Whether the component is enabled, on an active object of the scene.</summary>
    public bool IsLive => IsEnabledNow;

    protected internal virtual void OnWake() { }

    protected internal virtual void OnEnable() { }

    protected internal virtual void OnStart() { }

    protected internal virtual void OnUpdate() { }

    protected internal virtual void OnLateUpdate() { }

    protected internal virtual void OnFixedUpdate() { }

    protected internal virtual void OnDisable() { }

    protected internal virtual void OnDestroy() { }

    /// <summary>Called when the window was minimised, or came back.</summary>
    protected internal virtual void OnPause(bool paused) { }

    /// <summary>The player's keys go to the window again, or to another one. The game runs on in both cases.</summary>
    protected internal virtual void OnFocus(bool hasFocus) { }

    /// <summary>Runs a routine up to its first wait before returning. It ends with its object's activity.</summary>
    public Routine StartRoutine(IEnumerator steps) => Scene.Routines.Start(this, steps);

    public T? Get<T>() where T : class => owner?.Get<T>();

    /// <summary>Looks at a component class ahead of its first use; may be called beside the main thread.</summary>
    public static void Prepare(Type type) => Callbacks.Of(type);

    /// <summary>Takes the component off its object.</summary>
    public void Remove()
    {
        if (owner is { IsDestroyed: false } && owner.ComponentList.Remove(this))
            Scene.Bury(this);
    }

    public static implicit operator SceneObject(Component component) => component.Object;

    public override string ToString() => $"{GetType().Name} on '{owner?.Path}'";

    internal bool IsWoken { get; set; }
    internal bool IsEnabledNow { get; set; }
    internal bool IsStarted { get; set; }
    internal bool IsGone { get; set; }
    internal SceneObject? Owner => owner;

    /// <summary>One more than the component's index in each of the scene's step lists; 0 when it isn't in it.</summary>
    internal StepPlaces StepPlaces;

    internal void JoinObject(SceneObject target)
    {
        if (owner != null)
            throw new InvalidOperationException($"{this} can't also stand on '{target.Path}'");
        owner = target;
    }

    /// <summary>Called on the copy of another component: time to part with what both hold, where only one may change it.</summary>
    internal virtual void OnCopied() { }

    /// <summary>A copy of the component that stands on no object and hasn't woken yet.</summary>
    internal Component CloneDetached()
    {
        var copy = (Component)MemberwiseClone();
        copy.owner = null;
        (copy.IsWoken, copy.IsEnabledNow, copy.IsStarted, copy.IsGone) = (false, false, false, false);
        copy.StepPlaces = default;
        return copy;
    }
}
