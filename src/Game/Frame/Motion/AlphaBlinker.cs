using System.Collections;

namespace Lanelight.Frame;

/// <summary>Lets a picture pulse between clear and solid.</summary>
public sealed class AlphaBlinker : Component
{
    ColorFader.ITargetColorObj? targetSprite;
    Routine? blinkRoutine;
    float blinkDegree;

    /// <summary>What blinks; without it the component's own object.</summary>
    public SceneObject? TargetObject { get; init; }

    public bool PlayOnAwake { get; init; }

    /// <summary>Degrees of a wave that pass in each step; 360 make a pulse.</summary>
    public float BlinkSpeed { get; init; } = 1;

    /// <summary>By how many hundredths the alpha changes in the steepest step.</summary>
    public float BlinkInfluence { get; init; } = 1;

    /// <summary>For so many seconds; 0 never ends. It goes on from the point of the wave that the last play reached.</summary>
    public void Play(float speed, float influence, float duration, Action? onFinished = null)
    {
        Stop();
        blinkRoutine = StartRoutine(Blink(speed, influence * 0.01f, duration, onFinished));
    }

    /// <summary>The picture stays as it is, and nobody hears of an end.</summary>
    public void Stop() => blinkRoutine?.Stop();

    public void ResetParam() => blinkDegree = 0;

    protected override void OnWake()
    {
        var target = TargetObject ?? Object;
        target.Active = true;
        targetSprite = target.Get<Widget>() != null ? new ColorFader.UIWidgetColor() : new ColorFader.VaskSpriteRendererColorDirect();
        targetSprite.Init(target, containChildren: false);
    }

    protected override void OnEnable()
    {
        if (PlayOnAwake)
            Play(BlinkSpeed, BlinkInfluence, 0);
    }

    IEnumerator Blink(float speed, float amplitude, float duration, Action? onFinished)
    {
        for (var passed = 0f; duration == 0 || passed < duration; passed += Time.Delta)
        {
            blinkDegree = (blinkDegree + speed) % 360;
            var color = targetSprite!.TargetColor;
            targetSprite.TargetColor = color.WithAlpha(Math.Clamp(color.A + MathF.Cos(blinkDegree * MathF.PI / 180) * amplitude, 0, 1));
            yield return null;
        }
        onFinished?.Invoke();
    }
}
