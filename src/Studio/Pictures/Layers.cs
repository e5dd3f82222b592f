using SkiaSharp;
using Svg;
using Svg.Skia;

namespace Lanelight.Studio.Pictures;

/// <summary>
/// A drawing as pictures from back to front: each lit element is one of its own, and what lies between two of them another.
/// SVG's own filters could light them too, at twenty times the price.
/// </summary>
sealed class Layers : IDisposable
{
    /// <summary>What a group clips is lit as a whole, and then keeps to where the group's ground is.</summary>
    readonly List<(SKSvg Drawing, Light? Light, SKBlendMode Blend)> layers = [];

    public SKSize Size => layers[0].Drawing.Picture!.CullRect.Size;

    public Layers(SvgDocument document)
    {
        var parts = PartsOf(document).ToList();
        var shown = parts.ConvertAll(part => part.Element.Display);
        var end = 0;
        do // also for a drawing that shows nothing, which has a size
        {
            var start = end++;
            var light = parts.ElementAtOrDefault(start).Light;
            while (light == null && end < parts.Count && parts[end].Light == null)
                end++;
            for (var i = 0; i < parts.Count; i++)
                parts[i].Element.Display = i >= start && i < end ? shown[i] : "none";
            var clipping = light == null ? [] : parts[start].Element.Parents.OfType<SvgVisualElement>().Where(e => e.ClipPath != null).ToList();
            var clips = clipping.ConvertAll(element => element.ClipPath);
            clipping.ForEach(element => element.ClipPath = null);
            var layer = new SKSvg();
            layer.Settings.TypefaceProviders = HouseFonts.Providers;
            layer.FromSvgDocument(document);
            layers.Add((layer, light, clips is [] ? SKBlendMode.SrcOver : SKBlendMode.SrcATop));
            for (var i = 0; i < clips.Count; i++)
                clipping[i].ClipPath = clips[i];
        }
        while (end < parts.Count);
    }

    public void Dispose() => layers.ForEach(layer => layer.Drawing.Dispose());

    /// <param name="whole">The size of the canvas, in pixels.</param>
    public void Paint(SKCanvas canvas, SKImageInfo whole, float scale)
    {
        foreach (var (drawing, light, blend) in layers)
        {
            if (light == null)
            {
                canvas.DrawPicture(drawing.Picture);
                continue;
            }
            using var figure = new SKBitmap(whole);
            using var alone = new SKCanvas(figure);
            alone.Clear();
            alone.SetMatrix(canvas.TotalMatrix);
            alone.DrawPicture(drawing.Picture);
            light.Shine(figure, scale);
            canvas.Save();
            canvas.ResetMatrix();
            using var paint = new SKPaint { BlendMode = blend };
            canvas.DrawBitmap(figure, 0, 0, SKSamplingOptions.Default, paint);
            canvas.Restore();
        }
    }

    /// <summary>The lit elements and, as large as possible, all others that can be seen, in the order in which they are painted.</summary>
    static IEnumerable<(SvgElement Element, Light? Light)> PartsOf(SvgElement element)
    {
        foreach (var child in element.Children.OfType<SvgVisualElement>())
            if (child.CustomAttributes.TryGetValue(Light.Attribute, out var light))
                yield return (child, Light.Parse(light));
            else if (IsLitWithin(child))
                foreach (var part in PartsOf(child))
                    yield return part;
            else
                yield return (child, null);
    }

    static bool IsLitWithin(SvgElement element) => element.Descendants().Any(inner => inner.CustomAttributes.ContainsKey(Light.Attribute));
}
