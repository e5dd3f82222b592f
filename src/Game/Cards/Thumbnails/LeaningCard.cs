using System.Numerics;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>
/// Draws a card as a leaning plate: the member's bust on rays in the attribute's colour, within a rim that tells the rarity.
/// The pictures are cut by the plate's outline, so no mask is needed. Without a card it is an empty, translucent plate.
/// </summary>
public sealed class LeaningCard : Widget
{
    const float Radius = 18, RimWidth = 5, Feather = 1, ShadeHeight = 104;

    /// <summary>Where the face is, as a share of the height from the top: in a bust's picture, and on the plate.</summary>
    const float FaceInBust = 0.39f, FaceOnPlate = 0.4f;

    const int PointsPerCorner = 6, Points = 4 * PointsPerCorner;

    static readonly int[] Fan = Corners.Of(Points - 2, static i => [0, i + 1, i + 2]);

    /// <summary>Joins an outline with a second one that follows it in the vertices.</summary>
    static readonly int[] Strip = Corners.Of(Points,
        static i => [i, (i + 1) % Points, Points + i, (i + 1) % Points, Points + (i + 1) % Points, Points + i]);

    static readonly Color[] Plain = [Palette.Paper];
    static readonly Color[] Silver = [Palette.Paper, Palette.Line, Palette.Paper, Palette.Ink3];
    static readonly Color[] Gold = [Palette.OfBand("solvin").Light, Palette.Sun, Palette.OldPaper, Palette.OfBand("solvin").Main];
    static readonly Color[] Prism = [Palette.Sun, Palette.Pink, Palette.Grape, Palette.OfBand("tbx").Light];
    static readonly Color[] Faint = [Palette.Paper.WithAlpha(0.6f)];

    readonly SpriteImage rays = Art.Image("rays")!;
    Color? ground;
    Color[] rim = Faint;

    /// <summary>Holds the member's picture, and is never drawn itself.</summary>
    public required Image Bust { get; init; }

    /// <summary>Units to the right for each unit upwards.</summary>
    public required float Lean { get; init; }

    /// <summary>None empties the plate.</summary>
    public void Show(MasterCharacterSituation? card) => (ground, rim) = card == null
        ? (null, Faint)
        : ((Color?)SituationUtility.ColourOf(card), card.rarity switch { 1 => Plain, 2 => Silver, 3 => Gold, _ => Prism });

    protected override void Draw(Canvas canvas, float alpha)
    {
        if (ground is { } colour)
        {
            DrawShadow(canvas, alpha);
            DrawGround(canvas, Height / 2, Color.Blend(colour, Palette.Paper, 0.55f), colour, alpha);
            DrawPicture(canvas, rays.Texture, rays.Region, Box.Around(new(0, Height * 0.1f), new(Size.Length() * 1.3f)), alpha * 0.55f);
            if (Bust.Texture is { } bust)
                DrawPicture(canvas, bust, Region.Whole, PlaceOf(bust), alpha);
            DrawGround(canvas, ShadeHeight - Height / 2, Palette.Night.WithAlpha(0), Palette.Night.WithAlpha(0.9f), alpha);
            DrawGround(canvas, ShadeHeight * 0.8f - Height / 2, Palette.Night.WithAlpha(0), Palette.Night.WithAlpha(0.7f), alpha);
        }
        else
            DrawGround(canvas, Height / 2, Palette.Night.WithAlpha(0.16f), Palette.Night.WithAlpha(0.36f), alpha);
        DrawRim(canvas, (-Feather, 0), (0, alpha));
        DrawRim(canvas, (0, alpha), (RimWidth - Feather, alpha));
        DrawRim(canvas, (RimWidth - Feather, alpha), (RimWidth, 0));
    }

    /// <summary>The smallest box that covers the plate, with the face as near to its place as that allows.</summary>
    Box PlaceOf(Texture bust)
    {
        var size = new Vector2(bust.Width, bust.Height) * MathF.Max((Width + Height * Lean) / bust.Width, Height / bust.Height);
        var above = Math.Clamp(size.Y * FaceInBust - Height * FaceOnPlate, 0, MathF.Max(0, size.Y - Height));
        return new Box(-size.X / 2, Height / 2 + above - size.Y, size.X, size.Y);
    }

    /// <summary>A vertical gradient from the height <paramref name="top"/> down to the lower edge.</summary>
    void DrawGround(Canvas canvas, float top, Color upper, Color lower, float alpha)
    {
        Span<Vertex> points = stackalloc Vertex[Points];
        for (var i = 0; i < Points; i++)
        {
            var point = Outline(i, RimWidth / 2, top);
            points[i] = Solid(point, Color.Blend(upper, lower, (top - point.Y) / (top + Height / 2)), alpha);
        }
        canvas.Triangles(Texture.White, points, Fan);
    }

    void DrawPicture(Canvas canvas, Texture texture, Region region, Box box, float alpha)
    {
        Span<Vertex> points = stackalloc Vertex[Points];
        for (var i = 0; i < Points; i++)
        {
            var point = Outline(i, RimWidth / 2);
            var (across, down) = ((point.X - box.Left) / box.Width, (box.Top - point.Y) / box.Height);
            points[i] = new(point, new(alpha),
                new(Between.At(region.Left, region.Right, across), Between.At(region.Top, region.Bottom, down)));
        }
        canvas.Triangles(texture, points, Fan);
    }

    /// <summary>Each corner has one of the rim's colours.</summary>
    void DrawRim(Canvas canvas, (float Inset, float Alpha) outer, (float Inset, float Alpha) inner)
    {
        Span<Vertex> points = stackalloc Vertex[2 * Points];
        for (var i = 0; i < Points; i++)
        {
            var colour = rim[i / PointsPerCorner % rim.Length];
            points[i] = Solid(Outline(i, outer.Inset), colour, outer.Alpha);
            points[Points + i] = Solid(Outline(i, inner.Inset), colour, inner.Alpha);
        }
        canvas.Triangles(Texture.White, points, Strip);
    }

    void DrawShadow(Canvas canvas, float alpha)
    {
        var drop = new Vector2(0, 7);
        Span<Vertex> points = stackalloc Vertex[2 * Points];
        for (var i = 0; i < Points; i++)
        {
            points[i] = Solid(Outline(i, -12) - drop, Palette.Night, 0);
            points[Points + i] = Solid(Outline(i, 10) - drop, Palette.Night, alpha * 0.36f);
        }
        canvas.Triangles(Texture.White, points, Strip);
    }

    /// <summary>A point of the rounded outline, counter-clockwise from the upper right corner, and no higher than a limit.</summary>
    Vector2 Outline(int index, float inset, float top = float.MaxValue)
    {
        var (corner, step) = Math.DivRem(index, PointsPerCorner);
        var (sin, cos) = MathF.SinCos((corner + step / (PointsPerCorner - 1f)) * MathF.PI / 2);
        var middle = (Size / 2 - new Vector2(Radius)) * new Vector2(corner is 0 or 3 ? 1 : -1, corner < 2 ? 1 : -1);
        var upright = middle + new Vector2(cos, sin) * (Radius - inset);
        var y = MathF.Min(upright.Y, top);
        return new(upright.X + y * Lean, y);
    }

    static Vertex Solid(Vector2 point, Color colour, float alpha) =>
        new(point, new Vector4(colour.R, colour.G, colour.B, 1) * colour.A * alpha, new(0.5f));
}
