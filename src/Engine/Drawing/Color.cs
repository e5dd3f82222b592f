/*
 * Holds alpha apart from the other channels, so tinting, fading and blending treat each channel
 * alone; Premultiplied multiplies alpha in once something is drawn.
 */
using System.Globalization;
using System.Numerics;

namespace Lanelight.Engine;

/// <summary>Red, green, blue and alpha from 0 to 1; the colour isn't multiplied by alpha.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    /// <summary>
    /// Its white channels keep a Blend from White from darkening: halfway gives (1, 1, 1, 0.5).
    /// </summary>
    public static readonly Color Clear = new(1, 1, 1, 0);

    /// <summary>"RRGGBB" or "RRGGBBAA", with or without a leading #.</summary>
    public static Color FromHex(ReadOnlySpan<char> hex)
    {
        hex = hex.TrimStart('#');
        var number = uint.Parse(hex, NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        // Six digits lack alpha, so they move up a byte and ff fills the gap: FF8000 becomes
        // FF8000FF, opaque.
        if (hex.Length == 6)
            number = number << 8 | 0xff;
        return FromBytes((byte)(number >> 24), (byte)(number >> 16), (byte)(number >> 8), (byte)number);
    }

    public static Color FromBytes(byte r, byte g, byte b, byte a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>
    /// The share isn't clamped: below 0 or above 1 the result runs past the two colours.
    /// </summary>
    public static Color Blend(Color from, Color to, float share) =>
        new(from.R + (to.R - from.R) * share, from.G + (to.G - from.G) * share,
            from.B + (to.B - from.B) * share, from.A + (to.A - from.A) * share);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    internal Vector4 Premultiplied(float alpha)
    {
        var a = A * alpha;
        return new Vector4(R * a, G * a, B * a, a);
    }
}
