namespace Lanelight.Engine;

/// <summary>Is on or off, and changes with each click.</summary>
public sealed class Toggle : Component, ITouchable
{
    bool value;

    /// <summary>Seen while it is on.</summary>
    public SceneObject? Mark { get; set; }

    public bool Value
    {
        get => value;
        set
        {
            if (this.value == value)
                return;
            this.value = value;
            Show();
            OnChange?.Invoke(value);
        }
    }

    /// <summary>Called after every change, by hand or by code.</summary>
    public Action<bool>? OnChange { get; set; }

    protected internal override void OnWake() => Show();

    void ITouchable.OnClick() => Value = !Value;

    void Show()
    {
        if (Mark.Exists())
            Mark.Active = value;
    }
}
