using System.Numerics;

namespace Lanelight.Play;

/// <summary>Mirrored sticks swing the other way; those of a heat-up stay hidden in a play.</summary>
public enum PsylliumPattern { Normal, Mirror, Normal_HeatUp, Mirror_HeatUp }

/// <summary>Marks a hand in the crowd that holds a glow stick.</summary>
public sealed class PsylliumPos(PsylliumPattern psylliumPattern) : Component
{
    public PsylliumPattern GetPsylliumPattern() => psylliumPattern;
}

/// <summary>One glow stick: a bright core in a coloured glow. Each of its movements takes a second at speed 1.</summary>
public class PsylliumObject : Component
{
    public enum PsylliumMoveMode { Idle, Sway, Jump, Cheer, IdleLoop }

    const int SmoothFrames = 45;

    static readonly string[] psylliumMoveModeStringArray = Enum.GetNames<PsylliumMoveMode>();
    static readonly Color defaultColor = Color.FromBytes(200, 200, 200);

    string? currentModeString;
    (Color Glow, Color Core, Color To, int FramesLeft) smoothChange;

    /// <summary>The colour that it was given last, or has come to on its way there.</summary>
    public Color Color { get; private set; }

    public required Animator Animator { get; init; }
    public required Sprite Texture { get; init; }
    public required Sprite CoreTexture { get; init; }

    public PsylliumPattern Pattern { get; set; }

    public void ChangeMode(PsylliumMoveMode mode) => currentModeString = psylliumMoveModeStringArray[(int)mode];

    /// <summary>Begins the movement anew, if it has one.</summary>
    public void Play(float speed)
    {
        Animator.Speed = speed;
        if (currentModeString != null)
            Animator.Play(currentModeString);
    }

    /// <summary>A smooth change takes three quarters of a second, and takes the core to the colour too.</summary>
    public void ChangeColor(Color color, bool isSmooth)
    {
        smoothChange = (Color, CoreTexture.Color, color, isSmooth && Object.Active ? SmoothFrames : 0);
        if (smoothChange.FramesLeft == 0)
            Show(color, defaultColor);
    }

    protected override void OnLateUpdate()
    {
        if (smoothChange.FramesLeft == 0)
            return;
        var share = 1 - --smoothChange.FramesLeft / (float)SmoothFrames;
        Show(Color.Blend(smoothChange.Glow, smoothChange.To, share), Color.Blend(smoothChange.Core, smoothChange.To, share));
    }

    /// <summary>The table's colours are pale, and the core makes them paler: the glow shows each multiplied by itself twice.</summary>
    void Show(Color glow, Color core)
    {
        var peak = MathF.Max(0.001f, MathF.Max(glow.R, MathF.Max(glow.G, glow.B)));
        var hue = new Vector3(glow.R, glow.G, glow.B) / peak;
        var deep = hue * hue * hue * peak;
        (Color, Texture.Color, CoreTexture.Color) = (glow, new Color(deep.X, deep.Y, deep.Z, glow.A), core);
    }
}
