using System.Numerics;
using System.Runtime.InteropServices;

namespace Lanelight.Engine;

/// <summary>An active object as one frame draws it.</summary>
struct Node
{
    public SceneObject Object;

    /// <summary>Index of the parent in the same list; a parent always stands before its children.</summary>
    public int Parent;
    public Matrix3x2 World;
    public float Z;

    /// <summary>How much of the last step's way it has gone in this picture.</summary>
    public float Share;

    /// <summary>The panel that holds it, as an index into the scene's panels; -1 for none.</summary>
    public int Panel;
}

/// <summary>A live panel as one frame draws it; the panels above it stand before it in the list.</summary>
struct PanelState
{
    public Panel Panel;
    public int Node;
    public int Above;
    public float Alpha;

    /// <summary>The panel's rectangle, in its own units, as it stands in this picture.</summary>
    public Box Frame;
    public PixelBox? Clip;
}

static partial class Scene
{
    static readonly List<Node> Nodes = new(4096);
    static readonly List<PanelState> PanelList = new(256);
    static readonly List<Camera> CameraList = [];
    static bool orderChanged = true;

    internal static Span<PanelState> Panels => CollectionsMarshal.AsSpan(PanelList);

    internal static List<Camera> Cameras
    {
        get
        {
            _ = ActiveNodes;
            return CameraList;
        }
    }

    /// <summary>Grows whenever the active tree changes; whoever keeps lists made from it makes them anew then.</summary>
    internal static int OrderVersion { get; private set; }

    internal static void OrderChanged() => orderChanged = true;

    /// <summary>All active objects, parents before children, siblings in their order.</summary>
    internal static Span<Node> ActiveNodes
    {
        get
        {
            if (orderChanged)
                ListNodes();
            return CollectionsMarshal.AsSpan(Nodes);
        }
    }

    /// <summary>How far the picture that is being drawn lies between the last step and the present one.</summary>
    internal static float Share { get; private set; } = 1;

    /// <summary>Works out where everything is drawn, this share of the way from the last step's place to the present one.</summary>
    internal static Span<Node> PlaceNodes(float share)
    {
        Share = share;
        var nodes = ActiveNodes;
        foreach (ref var node in nodes)
        {
            node.Share = node.Object.HasJumped ? 1 : node.Parent < 0 ? share : nodes[node.Parent].Share;
            var place = node.Share < 1 ? node.Object.PlaceAt(share) : node.Object.Place;
            node.World = place.Matrix;
            node.Z = place.Position.Z;
            if (node.Parent < 0)
                continue;
            ref var parent = ref nodes[node.Parent];
            node.World *= parent.World;
            node.Z += parent.Z;
        }

        foreach (ref var state in Panels)
        {
            state.Alpha = state.Panel.Alpha * (state.Above < 0 ? 1 : PanelList[state.Above].Alpha);
            state.Frame = state.Panel.ClipAt(nodes[state.Node].Share);
        }
        return nodes;
    }

    /// <summary>Works out what each panel lets show in this view, given in pixels from the top left.</summary>
    internal static void PlaceClips(in Matrix3x2 view, Span<Node> nodes)
    {
        foreach (ref var state in Panels)
        {
            var outer = state.Above < 0 ? null : PanelList[state.Above].Clip;
            state.Clip = outer;
            if (!state.Panel.Clips && state.Panel.Mask == null)
                continue;
            var box = state.Panel.Shown(state.Frame).Transformed(nodes[state.Node].World * view);
            var (left, top) = ((int)MathF.Round(box.Left), (int)MathF.Round(box.Bottom));
            var own = new PixelBox(left, top, (int)MathF.Round(box.Right) - left, (int)MathF.Round(box.Top) - top);
            state.Clip = outer == null ? own : own.Common(outer.Value);
        }
    }

    /// <summary>Numbers that sort what is drawn from back to front; equal ones go by z, then by the tree.</summary>
    internal static (ulong Major, ulong Minor) FrontKey(Drawable drawable, int panelIndex)
    {
        if (drawable.Follows is { } leader)
        {
            var (leaderMajor, leaderMinor) = FrontKey(leader, PanelIndexOf(leader));
            return (leaderMajor, leaderMinor + (ulong)Math.Clamp(drawable.FollowOffset, 0, 255));
        }

        var depth = drawable is Widget widget ? widget.Depth : 0;
        return FrontKey(drawable.SortingLayer, drawable.Order, drawable.Queue, panelIndex, depth);
    }

    static (ulong Major, ulong Minor) FrontKey(SortingLayer layer, int order, int queue, int panelIndex, int depth)
    {
        var panel = panelIndex < 0 ? null : PanelList[panelIndex].Panel;
        if (panel is { StartingQueue: > 0 })
            queue = panel.StartingQueue;
        var major = (ulong)layer.Id << 56 | Sortable(order, 32) << 24 | Sortable(queue, 24);
        var minor = Sortable(panel?.Depth ?? 0, 24) << 40 | (ulong)(panelIndex + 1 & 0xfff) << 28 | Sortable(depth, 20) << 8;
        return (major, minor);
    }

    static int PanelIndexOf(Component component)
    {
        var panel = Panel.Of(component.Object);
        for (var i = 0; i < PanelList.Count; i++)
            if (PanelList[i].Panel == panel)
                return i;
        return -1;
    }

    static ulong Sortable(int value, int bits)
    {
        var half = 1L << (bits - 1);
        return (ulong)(Math.Clamp(value, -half, half - 1) + half);
    }

    static void RememberPlaces()
    {
        foreach (ref var node in ActiveNodes)
            node.Object.RememberPlace();
        foreach (ref var state in Panels)
            state.Panel.RememberClip();
        foreach (var camera in CameraList)
            camera.RememberSize();
    }

    static void ListNodes()
    {
        orderChanged = false;
        OrderVersion++;
        Nodes.Clear();
        PanelList.Clear();
        CameraList.Clear();
        foreach (var root in RootList)
            List(root, -1, -1);
        CameraList.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
    }

    static void List(SceneObject item, int parent, int panel)
    {
        if (!item.ActiveInScene)
            return;
        var index = Nodes.Count;
        foreach (var component in item.ComponentList)
        {
            if (!component.IsLive)
                continue;
            if (component is Camera camera)
                CameraList.Add(camera);
            else if (component is Panel own)
                panel = Add(own, index, panel);
        }
        item.NodeIndex = index;
        Nodes.Add(new Node { Object = item, Parent = parent, Panel = panel });
        foreach (var child in item.ChildrenList)
            List(child, index, panel);
    }

    static int Add(Panel panel, int node, int above)
    {
        PanelList.Add(new PanelState { Panel = panel, Node = node, Above = above });
        return PanelList.Count - 1;
    }
}
