using System.Collections;

namespace Lanelight.Content;

/// <summary>Shows some frames once, each for its own time. Before and after, the renderer is off.</summary>
public sealed class SpriteRendererAnimation : Component
{
    Routine? playing;

    public required SpriteRenderer spriteRenderer { get; init; }

    public required SpriteRendererAnimationData animationData { get; init; }

    /// <summary>Starts again if it is playing.</summary>
    public void Play()
    {
        spriteRenderer.Enabled = false;
        playing?.Stop();
        playing = StartRoutine(ShowFrames());
    }

    protected override void OnWake() => spriteRenderer.Enabled = false;

    IEnumerator ShowFrames()
    {
        spriteRenderer.Enabled = true;
        spriteRenderer.Image = animationData.GetSprite(0);
        for (var (index, elapsed) = (0, 0f); index < animationData.SpritesLength();)
        {
            if (elapsed >= animationData.GetWaitTime(index))
                (elapsed, spriteRenderer.Image) = (0, animationData.GetSprite(++index));
            elapsed += Time.Delta;
            yield return null;
        }
        playing = null;
        spriteRenderer.Enabled = false;
    }
}

/// <summary>The frames of a <see cref="SpriteRendererAnimation"/>.</summary>
public sealed class SpriteRendererAnimationData : Component
{
    public required SpriteImage?[] sprites { get; init; }

    /// <summary>Seconds for each frame.</summary>
    public required float[] waitTimeList { get; init; }

    /// <summary>None after the last.</summary>
    public SpriteImage? GetSprite(int index) => index < sprites.Length ? sprites[index] : null;

    public int SpritesLength() => sprites.Length;

    public float GetWaitTime(int index) => waitTimeList[index];
}
