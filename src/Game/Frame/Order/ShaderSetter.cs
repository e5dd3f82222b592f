namespace Lanelight.Frame;

/// <summary>
/// Chooses how what its object shows joins what lies below. The ways are those of <see cref="Blend"/>, by their names.
/// </summary>
public sealed class ShaderSetter : Component
{
    public enum SetTiming { None, AtWake, AtStart }

    public string ShaderName { get; set; } = nameof(Blend.Normal);

    public SetTiming Timing { get; init; }

    public void SetShader(string shader)
    {
        ShaderName = shader;
        if (Enum.TryParse<Blend>(shader, out var blend))
            SetShader(blend);
        else
            Log.Error($"Nothing can be drawn by '{shader}'");
    }

    public void SetShader(Blend shader)
    {
        Get<Sprite>()?.Blend = shader;
        Get<Image>()?.Blend = shader;
        Get<SpriteRenderer>()?.Blend = shader;
        Get<ParticleSystem>()?.Blend = shader;
    }

    protected override void OnWake()
    {
        if (Timing == SetTiming.AtWake)
            SetShader(ShaderName);
    }

    protected override void OnStart()
    {
        if (Timing == SetTiming.AtStart)
            SetShader(ShaderName);
    }
}
