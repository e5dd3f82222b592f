using System.Globalization;
using System.Numerics;
using Lanelight.Client;

namespace Lanelight.Story;

/// <summary>What a place makes of white: on whoever stands there, and on those who listen, who stand deeper in its shade.</summary>
public sealed record PlaceLight(Vector3 All, Vector3 Listeners)
{
    /// <summary>Leaves more red than blue, so that a face stays the colour of a face.</summary>
    static readonly Vector3 Violet = new(0.7f, 0.5f, 0.66f);

    static readonly Lazy<Dictionary<string, PlaceLight>> Places = new(Read);

    public static PlaceLight Plain { get; } = new(Vector3.One, new(0.88f, 0.82f, 0.9f));

    /// <param name="background">The picture's name in its bundle. A picture that is no place has plain light.</param>
    public static PlaceLight Of(string background) => Places.Value.GetValueOrDefault(background, Plain);

    /// <summary>The same colours as those of people who are painted into the place.</summary>
    static PlaceLight From(Vector3 lamp, Vector3 shade, float tone)
    {
        var ambient = Vector3.Lerp(lamp, shade, 0.3f);
        var all = Vector3.One - tone * (Vector3.One - ambient / MathF.Max(ambient.X, MathF.Max(ambient.Y, ambient.Z)));
        return new(all, all * Vector3.Lerp(Vector3.One, Violet, 0.3f + tone / 2));
    }

    /// <summary>A line for each place: its drawing, its picture's name, its lamp, its darkest corner, the lamp's side and the tone.</summary>
    static Dictionary<string, PlaceLight> Read()
    {
        var lights = new Dictionary<string, PlaceLight>();
        foreach (var line in (TextResources.Load("builtin/menu", "Data/PlaceLights") ?? "").Split('\n'))
            if (line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries) is
                [not ['#', ..], var background, var lamp, var shade, _, var tone])
                lights[background] = From(ColourOf(lamp), ColourOf(shade), float.Parse(tone, CultureInfo.InvariantCulture));
        return lights;
    }

    static Vector3 ColourOf(string hex)
    {
        var colour = Color.FromHex(hex);
        return new(colour.R, colour.G, colour.B);
    }
}
