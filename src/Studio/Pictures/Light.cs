using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lanelight.Studio.Pictures;

/// <summary>
/// The light of a place on whoever stands in it: all colours take a little of it, the far side lies in a soft shade, the near side
/// is warm, and an edge of light runs along it. A drawing asks for it by an attribute on any of its elements, as in
/// <c>&lt;g light="#FFCF7E #1A1058 left .5"&gt;</c>.
/// </summary>
/// <param name="Lamp">The lamp's colour.</param>
/// <param name="Shade">The colour of the place's darkest corner.</param>
/// <param name="Side">1 where the lamp is on the right, -1 on the left.</param>
/// <param name="Tone">How much of both colours lies on everything, from 0 to 1.</param>
/// <param name="Depth">How dark the far side is.</param>
/// <param name="Edge">How bright the edge of light is.</param>
/// <param name="Size">The figure's scale: how far light and shade reach into it.</param>
public sealed record Light(Vector3 Lamp, Vector3 Shade, int Side, float Tone, float Depth, float Edge, float Size)
{
    public const string Attribute = "light";

    /// <summary>
    /// Across and up, in units of the figure. Where it ends within so many towards the lamp, it is bright; within so many away from
    /// the lamp, it is dark. Each has a sharp border and a soft one that reaches further.
    /// </summary>
    static readonly Vector2 NearEdge = new(5.5f, 3.5f), FarEdge = new(10, 5.5f), NearSide = new(36, 18), FarSide = new(32, 16);

    /// <summary>
    /// Units of the figure in a cell of the two blurred outlines, and how many cells flow together to either side. Through small gaps,
    /// as between chin and collar, no shade falls.
    /// </summary>
    const float WideCell = 6, FineCell = 2.5f;
    const int WideReach = 3, FineReach = 1;

    static readonly Vector3 Violet = new(0.54f, 0.42f, 0.88f);

    /// <exception cref="FormatException">The words aren't: lamp, shade, left or right, tone, and perhaps depth, edge and size.</exception>
    public static Light Parse(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words is not [var lamp, var shade, "left" or "right", .. { Length: >= 1 and <= 4 } rest])
            throw new FormatException($"'{text}' is no light: lamp shade left|right tone [depth] [edge] [size]");
        float Number(int i, float usual) => i < rest.Length ? float.Parse(rest[i], CultureInfo.InvariantCulture) : usual;
        return new(ColourOf(lamp), ColourOf(shade), words[2] == "right" ? 1 : -1, Number(0, 0), Number(1, 0.55f), Number(2, 0.9f), Number(3, 1));
    }

    static Vector3 ColourOf(string text) =>
        SKColor.TryParse(text, out var colour)
            ? new Vector3(colour.Red, colour.Green, colour.Blue) / 255
            : throw new FormatException($"'{text}' is no colour");

    /// <summary>Lights a painted figure that stands alone on clear ground.</summary>
    /// <param name="scale">Pixels to a unit of the drawing.</param>
    public void Shine(SKBitmap figure, float scale)
    {
        var unit = Size * scale;
        var pixels = MemoryMarshal.Cast<byte, uint>(figure.GetPixelSpan());
        var before = new Outline(pixels.ToArray(), figure.Width, figure.Height);
        var soft = new SoftOutline(before, WideCell * unit, WideReach, fullness: 2.2f);
        var fine = new SoftOutline(before, FineCell * unit, FineReach, fullness: 1.25f);

        var ambient = Vector3.Lerp(Lamp, Shade, 0.3f);
        var tint = Vector3.One - Tone * (Vector3.One - ambient / MathF.Max(ambient.X, MathF.Max(ambient.Y, ambient.Z)));
        // Multiplied, so that colours deepen instead of turning grey.
        var dark = Vector3.Lerp(Vector3.One, Vector3.Lerp(Shade, Violet, 0.45f), Depth);
        var (nearEdge, farEdge) = (Towards(NearEdge, unit), Towards(FarEdge, -unit));
        var (nearSide, farSide) = (Towards(NearSide, unit), Towards(FarSide, -unit));

        for (var y = before.Top; y < before.Bottom; y++)
            for (int x = before.Left, i = y * figure.Width + x; x < before.Right; x++, i++)
            {
                var pixel = pixels[i];
                if (pixel >> 24 == 0)
                    continue;
                // All colours here are multiplied by their alpha already, and stay so.
                var alpha = (pixel >> 24) / 255f;
                var colour = new Vector3(pixel & 255, (pixel >> 8) & 255, (pixel >> 16) & 255) / 255 * tint;
                colour *= Vector3.Lerp(Vector3.One, dark, 0.55f * (1 - soft.At(x + farSide.X, y + farSide.Y)));
                colour *= Vector3.Lerp(Vector3.One, dark, 1 - fine.At(x + farEdge.X, y + farEdge.Y));
                colour += (new Vector3(alpha) - colour) * Lamp * (0.45f * Edge * (1 - soft.At(x + nearSide.X, y + nearSide.Y)));
                colour = Vector3.Lerp(colour, Lamp * alpha, Edge * (1 - before.At(x + nearEdge.X, y + nearEdge.Y)));
                colour = Vector3.Clamp(colour * 255 + new Vector3(0.5f), Vector3.Zero, new(pixel >> 24));
                pixels[i] = (uint)colour.X | (uint)colour.Y << 8 | (uint)colour.Z << 16 | (pixel & 0xFF000000);
            }
    }

    Vector2 Towards(Vector2 way, float unit) => new Vector2(way.X * Side, -way.Y) * unit;
}
