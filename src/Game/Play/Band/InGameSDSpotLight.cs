namespace Lanelight.Play;

/// <summary>A light that picks one member out: its cone reaches down from above as its pool on the floor comes up.</summary>
public sealed class InGameSDSpotLight : Component
{
    const float FadeSeconds = 0.125f, OnDelay = 0.3f, OffDelay = 0.1f;

    float delay;

    public required Sprite[] SpriteLights { get; init; }
    public required Sprite SpriteFloor { get; init; }

    public bool IsActive { get; private set; }

    public void Active() => (IsActive, delay) = (true, OnDelay);

    public void Deactive() => (IsActive, delay) = (false, OffDelay);

    protected override void OnWake() => Show(0);

    protected override void OnUpdate()
    {
        if (delay > 0)
            delay -= Time.Delta;
        else
            Show(Math.Clamp(SpriteFloor.Alpha + (IsActive ? Time.Delta : -Time.Delta) / FadeSeconds, 0, 1));
    }

    void Show(float share)
    {
        SpriteFloor.Alpha = share;
        foreach (var light in SpriteLights)
            light.FillAmount = share;
    }
}
