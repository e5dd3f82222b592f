using SkiaSharp;
using Svg;
using Svg.Skia;

namespace Lanelight.Studio.Pictures;

/// <summary>
/// A drawing as pictures from back to front, so that each lit element is painted apart. SVG's own filters could light them too,
/// at twenty times the price. Elements above a lit one may move and clip it, but neither fade nor filter it.
/// </summary>
sealed class Layers : IDisposable
{
    readonly SKSvg drawing = new();

    /// <summary>Empty if nothing is lit.</summary>
    readonly List<(SKPicture Picture, SvgSceneNode? Parent, Light? Light)> layers = [];

    public SKSize Size => drawing.Picture!.CullRect.Size;

    public Layers(SvgDocument document)
    {
        drawing.Settings.TypefaceProviders = HouseFonts.Providers;
        drawing.FromSvgDocument(document);
        if (!IsLitWithin(document) || !drawing.TryEnsureRetainedSceneGraph(out var graph) || graph == null)
            return;
        foreach (var (element, light) in PartsOf(document))
            if (graph.TryGetNode(element, out var node) && node != null && drawing.CreateRetainedScenePicture(element, null) is { } picture)
                layers.Add((picture, node.Parent, light));
    }

    public void Dispose()
    {
        layers.ForEach(layer => layer.Picture.Dispose());
        drawing.Dispose();
    }

    /// <param name="whole">The size of the canvas, in pixels.</param>
    public void Paint(SKCanvas canvas, SKImageInfo whole, float scale)
    {
        if (layers is [])
            canvas.DrawPicture(drawing.Picture);
        foreach (var (picture, parent, light) in layers)
        {
            canvas.Save();
            if (parent != null)
                Enter(parent, canvas, canvas.TotalMatrix);
            if (light == null)
                canvas.DrawPicture(picture);
            else
            {
                using var figure = new SKBitmap(whole);
                using (var alone = new SKCanvas(figure))
                {
                    alone.Clear();
                    alone.SetMatrix(canvas.TotalMatrix);
                    alone.DrawPicture(picture);
                }
                light.Shine(figure, scale);
                canvas.ResetMatrix();
                canvas.DrawBitmap(figure, 0, 0, SKSamplingOptions.Default);
            }
            canvas.Restore();
        }
    }

    /// <summary>Moves and clips as the element and all above it do.</summary>
    void Enter(SvgSceneNode node, SKCanvas canvas, SKMatrix origin)
    {
        if (node.Parent is { } parent)
            Enter(parent, canvas, origin);
        canvas.SetMatrix(origin.PreConcat(drawing.SkiaModel.ToSKMatrix(node.TotalTransform)));
        if (node.ClipPath is { } clip)
            canvas.ClipPath(drawing.SkiaModel.ToSKPath(clip), antialias: true);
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
