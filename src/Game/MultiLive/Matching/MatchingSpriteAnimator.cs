/*
 * Turns a ring of eight fading dots by 45 degrees, exactly the distance between two dots, whenever
 * 0.08 seconds have gathered, so the dots seem to stay put while the brightness travels.
 */
namespace Lanelight.MultiLive;

/// <summary>The spinner of a free place: eight dots that turn in steps.</summary>
public sealed class MatchingSpriteAnimator : Component, ITemplate
{
    const float ANIMATION_INTERVAL = 0.08f, SPRITE_ROTATION_ANGLE = -45;

    float time;

    public static SceneObject Template()
    {
        static SceneObject Dot(int i) => Picture("Dot", "song_dot", 14, 14).Tinted(Palette.Paper.WithAlpha(0.9f - i * 0.1f))
            .At(30 * MathF.Cos(i * MathF.PI / 4), 30 * MathF.Sin(i * MathF.PI / 4));
        return Group("Spinner", [.. Enumerable.Range(0, 8).Select(Dot)]).Add(new MatchingSpriteAnimator());
    }

    protected override void OnUpdate()
    {
        if ((time += Time.Delta) < ANIMATION_INTERVAL)
            return;
        // Drops the surplus, so a long frame makes one step, not several.
        time = 0;
        Object.Rotation = (Object.Rotation + SPRITE_ROTATION_ANGLE) % 360;
        Object.Jump();
    }
}
