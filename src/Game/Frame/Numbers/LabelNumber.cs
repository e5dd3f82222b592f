using System.Collections;
using System.Globalization;

namespace Lanelight.Frame;

/// <summary>A whole number in the label on its object, shown at once or counted up to.</summary>
public sealed class LabelNumber : Component
{
    public enum TargetMode { Direct, Leap }

    Routine? numberRoutine;

    public long Number { get; private set; }

    /// <summary>The number's format, as .NET knows it.</summary>
    public string Format { get; init; } = "##0";

    /// <summary>Words before the number, shown from its next change on.</summary>
    public string Prefix { get; set; } = "";

    public string Suffix { get; set; } = "";

    public Label Label => Get<Label>() ?? throw new InvalidOperationException($"{this} has no label");

    /// <summary>The callback tells of the end of a count.</summary>
    public void SetNumber(long value, TargetMode mode = TargetMode.Direct, float duration = 0, Action? onFinished = null)
    {
        numberRoutine?.Stop();
        if (mode == TargetMode.Direct)
            Show(value);
        // A count that ends at once may have begun the next in its callback.
        else if (StartRoutine(Count(Number, value, duration, onFinished)) is { HasEnded: false } running)
            numberRoutine = running;
    }

    public void AddNumber(long amount, TargetMode mode = TargetMode.Direct, float duration = 0, Action? onFinished = null) =>
        SetNumber(Math.Max(0, Number + amount), mode, duration, onFinished);

    protected override void OnWake() => Show(Number);

    IEnumerator Count(long from, long to, float duration, Action? onFinished)
    {
        for (var passed = 0f; passed < duration; passed += Time.Delta)
        {
            Show(from + (long)((to - from) * (double)(passed / duration)));
            yield return null;
        }
        Show(to);
        onFinished?.Invoke();
    }

    void Show(long value)
    {
        Number = value;
        Label.Text = Prefix + value.ToString(Format, CultureInfo.InvariantCulture) + Suffix;
    }
}
