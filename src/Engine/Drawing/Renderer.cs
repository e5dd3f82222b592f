using System.Numerics;
using System.Runtime.InteropServices;

namespace Lanelight.Engine;

/// <summary>Draws the scene: each camera in turn, everything of its layers from back to front.</summary>
sealed class Renderer
{
    readonly Canvas canvas;
    readonly Masking masking;
    readonly List<Entry> entries = [];
    int listedVersion = -1;

    /// <summary>Takes the picture while cameras that will be blurred draw it.</summary>
    Texture? sharp;

    public Renderer(IGraphics graphics)
    {
        canvas = new Canvas(graphics);
        masking = new Masking(canvas);
    }

    public Canvas Canvas => canvas;

    struct Entry
    {
        public ulong Major;
        public ulong Minor;
        public float Z;

        /// <summary>Its place in the tree, with the components of one object in their order.</summary>
        public int Index;
        public int Node;
        public Drawable Drawable;

        public static int Compare(Entry one, Entry other)
        {
            var result = one.Major.CompareTo(other.Major);
            if (result == 0)
                result = one.Minor.CompareTo(other.Minor);
            if (result == 0)
                result = other.Z.CompareTo(one.Z);
            return result == 0 ? one.Index.CompareTo(other.Index) : result;
        }
    }

    /// <summary>Draws everything this share of the way from the last step's places to the present ones.</summary>
    public void Draw(float share)
    {
        var nodes = Scene.PlaceNodes(share);
        List(nodes);
        GlyphSheet.MakeRoom();
        TextureMemory.BeginPicture();
        canvas.Begin();
        var cameras = Scene.Cameras;
        var lastBlurred = cameras.FindLastIndex(static camera => camera.Blur > 0);
        if (lastBlurred >= 0)
            canvas.Begin(canvas.FitTarget(ref sharp, (int)Display.Width, (int)Display.Height), Color.Black);
        for (var i = 0; i < cameras.Count; i++)
        {
            Draw(cameras[i], nodes);
            if (cameras[i].Blur > 0)
                Blur(cameras[i].Blur, isLast: i == lastBlurred);
        }
        canvas.Flush();
    }

    /// <summary>Replaces what has been drawn so far with a blurred copy.</summary>
    void Blur(float strength, bool isLast)
    {
        canvas.Target = isLast ? null : sharp;
        canvas.Blurring.Cover(sharp!, strength, isOpaque: true);
    }

    void Draw(Camera camera, Span<Node> nodes)
    {
        if (camera.Background is { } background)
            canvas.FillView(background);

        // Screen points count upwards, pixels of the picture downwards.
        var view = camera.ViewFrom(nodes[camera.Object.NodeIndex]) *
                   new Matrix3x2(1, 0, 0, -1, 0, Display.Height);
        Scene.PlaceClips(view, nodes);

        foreach (ref var entry in CollectionsMarshal.AsSpan(entries))
        {
            ref var node = ref nodes[entry.Node];
            if (!camera.Draws(node.Object.Layer))
                continue;
            var alpha = 1f;
            PixelBox? clip = null;
            if (node.Panel >= 0)
            {
                ref var panel = ref Scene.Panels[node.Panel];
                if (panel.Alpha <= 0 || panel.Clip is { Width: 0 } or { Height: 0 })
                    continue;
                (alpha, clip) = (panel.Alpha, panel.Clip);
            }
            masking.Enter(node.Panel, view, nodes);
            canvas.Clip = clip;
            canvas.Transform = node.World * view;
            Draw(entry.Drawable, alpha);
        }
        masking.Leave();
    }

    /// <summary>Draws one drawable. One that throws is reported once and switched off, since it would throw in every picture.</summary>
    void Draw(Drawable drawable, float alpha)
    {
        var target = canvas.Target;
        try
        {
            drawable.Draw(canvas, alpha);
        }
        catch (Exception e)
        {
            Log.Error($"{drawable} can't be drawn", e);
            drawable.Enabled = false;
            (canvas.Target, canvas.Blend) = (target, Blend.Normal);
        }
    }

    void List(Span<Node> nodes)
    {
        if (listedVersion == Scene.OrderVersion && HasSameDepths(nodes))
            return;

        listedVersion = Scene.OrderVersion;
        entries.Clear();
        for (var i = 0; i < nodes.Length; i++)
        {
            foreach (var component in nodes[i].Object.ComponentList)
                if (component is Drawable { IsLive: true } drawable)
                    entries.Add(EntryOf(drawable, i, nodes));
        }
        CollectionsMarshal.AsSpan(entries).Sort(Entry.Compare);
    }

    bool HasSameDepths(Span<Node> nodes)
    {
        foreach (ref var entry in CollectionsMarshal.AsSpan(entries))
            if (entry.Z != nodes[entry.Node].Z)
                return false;
        return true;
    }

    Entry EntryOf(Drawable drawable, int node, Span<Node> nodes)
    {
        var (major, minor) = Scene.FrontKey(drawable, nodes[node].Panel);
        return new Entry { Major = major, Minor = minor, Z = nodes[node].Z, Index = entries.Count, Node = node, Drawable = drawable };
    }
}
