namespace Lanelight.Frame;

/// <summary>A button that is checked or not, and looks like it.</summary>
public abstract class Checkable : Component
{
    bool isChecked;

    public required VaskUIButton Button { get; init; }

    public required Look On { get; init; }

    public required Look Off { get; init; }

    public bool IsChecked() => isChecked;

    public void SetText(string text) => WidgetUtil.SetTextSafety(Button.Label, text);

    public void Check() => Set(true);

    public void Clear() => Set(false);

    /// <summary>What a press on it does.</summary>
    public abstract void OnCheckButtonPressed();

    protected override void OnWake()
    {
        Set(isChecked);
        Button.Calls(OnCheckButtonPressed);
    }

    void Set(bool value)
    {
        isChecked = value;
        Button.Look = value ? On : Off;
    }
}

/// <summary>On or off by itself.</summary>
public sealed class VaskUICheckBox : Checkable
{
    /// <summary>Called after a press, with the new state.</summary>
    public Action<bool>? OnChange { get; set; }

    public override void OnCheckButtonPressed()
    {
        if (IsChecked())
            Clear();
        else
            Check();
        OnChange?.Invoke(IsChecked());
    }
}

/// <summary>One of a group of which one is checked.</summary>
public sealed class VaskUIRadioButton : Checkable
{
    Action? callbackPreCheck;
    Action? callbackPostCheck;

    /// <summary>Called before and after it checks itself.</summary>
    public void RegisterCallbackCheck(Action? callbackPre, Action? callbackPost) =>
        (callbackPreCheck, callbackPostCheck) = (callbackPre, callbackPost);

    public void SetMaxLines(int lines) => Button.Label?.MaxLines = lines;

    public void SetLabelSize(int w, int h) => Button.Label?.Size = new(w, h);

    public override void OnCheckButtonPressed()
    {
        callbackPreCheck?.Invoke();
        Check();
        callbackPostCheck?.Invoke();
    }
}
