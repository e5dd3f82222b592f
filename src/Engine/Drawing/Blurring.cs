using System.Numerics;

namespace Lanelight.Engine;

/// <summary>Blurs pictures by halving them a few times and enlarging them again, four taps a step.</summary>
sealed class Blurring(Canvas canvas)
{
    const int MostHalvings = 4;

    readonly Texture?[] steps = new Texture?[MostHalvings + 1];

    /// <summary>
    /// A blurred copy, good until the next call. The first part of the way from sharp to blurred is a cross-fade,
    /// so that the blur can grow without a jump.
    /// </summary>
    public Texture Of(Texture picture, float strength)
    {
        var (target, transform, clip, blend) = (canvas.Target, canvas.Transform, canvas.Clip, canvas.Blend);
        var halvings = Math.Clamp((int)MathF.Ceiling(strength * 3), 1, MostHalvings);
        var spread = MathF.Min(1, strength * 3 / halvings);

        // The first step has the picture's own size and takes the result.
        var current = picture;
        for (var i = 1; i <= halvings; i++)
            current = Tap(current, Step(i, picture), 0.5f + spread * 0.5f);
        for (var i = halvings - 1; i >= 1; i--)
            current = Tap(current, Step(i, picture), 0.5f * spread);
        var result = Step(0, picture);
        canvas.Begin(result);
        canvas.Cover(picture);
        canvas.Cover(current, MathF.Min(1, strength * 4));

        (canvas.Target, canvas.Transform, canvas.Clip, canvas.Blend) = (target, transform, clip, blend);
        return result;
    }

    /// <summary>Draws the average of four copies, each moved so many pixels towards a corner.</summary>
    Texture Tap(Texture from, Texture onto, float reach)
    {
        canvas.Begin(onto);
        canvas.Blend = Blend.Sum;
        canvas.Cover(from, 0.25f, new Vector2(-reach, -reach));
        canvas.Cover(from, 0.25f, new Vector2(reach, -reach));
        canvas.Cover(from, 0.25f, new Vector2(-reach, reach));
        canvas.Cover(from, 0.25f, new Vector2(reach, reach));
        canvas.Blend = Blend.Normal;
        return onto;
    }

    Texture Step(int index, Texture picture)
    {
        var (width, height) = (Math.Max(1, picture.Width >> index), Math.Max(1, picture.Height >> index));
        if (steps[index] is { } step && step.Width == width && step.Height == height)
            return step;
        steps[index]?.Dispose();
        return steps[index] = Texture.Target(width, height);
    }
}
