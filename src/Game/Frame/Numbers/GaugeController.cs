using System.Collections;

namespace Lanelight.Frame;

/// <summary>Normal fills the picture; EndMask uncovers it from below a mask that lies over its end.</summary>
public enum GaugeType { Normal, EndMask }

/// <summary>A value between two ends as a bar that fills.</summary>
public sealed class GaugeController : Component
{
    Action? onFinished;
    Routine? playRoutine;
    float extendTo;
    float extendTime;

    public required Sprite GaugeSprite { get; init; }

    /// <summary>Its value is the share that it covers. A gauge without one fills its picture in any case.</summary>
    public ProgressBar? GaugeMaskSlider { get; init; }

    public GaugeType CurrentGaugeType { get; private set; }

    /// <summary>The menu picture that the gauge fills.</summary>
    public string GaugeSpriteName { get => GaugeSprite.ImageName; set => GaugeSprite.Image = Art.Image(value); }

    public float GaugeWidth => GaugeSprite.Width;

    public Curve Curve { get; init; } = Ease.QuadInOut;

    /// <summary>
    /// The component that runs the animations, so that they go on while the gauge is switched off; none: the gauge itself.
    /// </summary>
    public Component? Executor { get; set; }

    public float MinValue { get; private set; }
    public float MaxValue { get; private set; } = 1;
    public float CurrentValue { get; private set; }
    public float TargetValue { get; private set; }

    /// <summary>How full the gauge is, from 0 at its lower end to 1 at its upper.</summary>
    public float CurrentRatio { get; private set; }

    public bool IsPlay => playRoutine is { HasEnded: false };

    /// <summary>Called after each change of what the gauge shows.</summary>
    public Action<GaugeController>? OnUpdateView { get; set; }

    public void Init(GaugeType gaugeType, float minValue, float maxValue, float currentValue)
    {
        CurrentGaugeType = gaugeType;
        Init(minValue, maxValue, currentValue);
    }

    public void Init(float minValue, float maxValue, float currentValue)
    {
        (MinValue, MaxValue) = (minValue, maxValue);
        Show(currentValue);
    }

    public void Play(float targetValue, float delay, float duration, Action? onFinished = null) =>
        Play(targetValue, delay, duration, Curve, onFinished);

    public void Play(float targetValue, float delay, float duration, Curve animCurve, Action? onFinished = null)
    {
        playRoutine?.Stop();
        (TargetValue, this.onFinished) = (targetValue, onFinished);
        // One that ends at once may have begun the next in its callback.
        if ((Executor ?? this).StartRoutine(Move(CurrentValue, delay, duration, animCurve)) is { HasEnded: false } running)
            playRoutine = running;
    }

    /// <summary>A running animation ends at once, at its target.</summary>
    public void SkipAnimation()
    {
        if (!IsPlay)
            return;
        playRoutine!.Stop();
        Arrive();
    }

    public void SetEmpty() => ShowParts(false);

    /// <summary>Prepares a bar that grows from nothing to this part of the most; <see cref="PlayAnimation"/> lets it.</summary>
    public void Setup(int gaugeValue, int gaugeMaxValue, float animationDuration)
    {
        (extendTo, extendTime) = (gaugeValue, animationDuration);
        Init(GaugeType.EndMask, 0, gaugeMaxValue, 0);
    }

    public void PlayAnimation()
    {
        ShowParts(true);
        Play(extendTo, 0, extendTime, Ease.Linear);
    }

    IEnumerator Move(float from, float delay, float duration, Curve curve)
    {
        if (delay > 0)
            yield return Wait.Seconds(delay);
        for (var passed = Time.Delta; passed < duration; passed += Time.Delta)
        {
            Show(Between.At(from, TargetValue, Math.Clamp(curve(passed / duration), 0, 1)));
            yield return null;
        }
        Arrive();
    }

    void Arrive()
    {
        Show(TargetValue);
        playRoutine = null;
        onFinished?.Invoke();
    }

    void Show(float value)
    {
        CurrentValue = value;
        CurrentRatio = MaxValue > MinValue ? Math.Clamp((value - MinValue) / (MaxValue - MinValue), 0, 1) : 1;
        if (CurrentGaugeType == GaugeType.EndMask && GaugeMaskSlider != null)
            (GaugeMaskSlider.Value, GaugeSprite.Enabled) = (1 - CurrentRatio, CurrentRatio > 0);
        else
            GaugeSprite.FillAmount = CurrentRatio;
        OnUpdateView?.Invoke(this);
    }

    void ShowParts(bool areShown)
    {
        GaugeSprite.Object.Active = areShown;
        GaugeMaskSlider?.Object.Active = areShown;
    }
}
