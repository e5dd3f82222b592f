using System.Numerics;

namespace Lanelight.Engine;

/// <summary>Blurs pictures by halving them a few times and enlarging them again, four taps a step.</summary>
sealed class Blurring(Canvas canvas)
{
    /// <summary>Halvings that a strength of 1 takes for a picture of 750 pixels' height; a larger one takes more, to look alike.</summary>
    const float Halvings = 3;

    static readonly Vector2[] Corners = [new(-1, -1), new(1, 1), new(-1, 1), new(1, -1)];

    readonly List<Texture> steps = [];

    /// <summary>
    /// Covers the present target with a blurred copy. The blur grows evenly from nothing on. Transparent parts cost
    /// twice as much.
    /// </summary>
    public void Cover(Texture picture, float strength, bool isOpaque)
    {
        var target = canvas.Target;
        var depth = strength * MathF.Max(1, Halvings + MathF.Log2(picture.Height / 750f));
        var deepest = (int)MathF.Ceiling(depth);
        if (deepest <= 1 && target != picture)
            canvas.Cover(picture);

        var current = picture;
        for (var i = 0; i < deepest; i++)
        {
            var half = Step(i, picture);
            Add(current, half, 1, isOpaque);
            current = half;
        }
        // The deepest step comes in by degrees; what it is laid over is the blur without it.
        for (var i = deepest - 1; i >= 0; i--)
            Add(steps[i], i == 0 ? target : steps[i - 1], i == deepest - 1 ? depth - i : 1, isOpaque);
    }

    /// <summary>Lays the average of four copies, each moved a pixel towards a corner, over a texture.</summary>
    void Add(Texture picture, Texture? onto, float alpha, bool isOpaque)
    {
        canvas.Target = onto;
        var share = alpha / Corners.Length;
        for (var i = 0; i < Corners.Length; i++)
        {
            // Each copy takes the place of a part of what is there, so that all come out with the same weight.
            var part = share / (1 - share * (Corners.Length - 1 - i));
            if (!isOpaque)
            {
                canvas.Blend = Blend.Cut;
                canvas.Cover(Texture.White, part);
                canvas.Blend = Blend.Sum;
            }
            canvas.Cover(picture, part, Corners[i]);
        }
        canvas.Blend = Blend.Normal;
    }

    Texture Step(int index, Texture picture)
    {
        var (width, height) = (Math.Max(1, picture.Width >> index + 1), Math.Max(1, picture.Height >> index + 1));
        if (index == steps.Count)
            steps.Add(Texture.Target(width, height));
        else if (steps[index].Width != width || steps[index].Height != height)
        {
            steps[index].Dispose();
            steps[index] = Texture.Target(width, height);
        }
        return steps[index];
    }
}
