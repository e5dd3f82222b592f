namespace Lanelight.Engine;

/// <summary>A band of objects that cameras can draw or leave out, known by its name. There are at most 64.</summary>
public readonly record struct RenderLayer
{
    static readonly List<string> Names = [];

    readonly byte index;

    RenderLayer(int index) => this.index = (byte)index;

    public static readonly RenderLayer Default = Named("Default");
    public static readonly RenderLayer UI = Named("UI");

    public string Name => Names[index];

    public ulong Mask => 1UL << index;

    public static RenderLayer Named(string name)
    {
        var index = Names.IndexOf(name);
        if (index >= 0)
            return new RenderLayer(index);
        if (Names.Count == 64)
            throw new InvalidOperationException($"No room for one more render layer, '{name}'");
        Names.Add(name);
        return new RenderLayer(Names.Count - 1);
    }

    public override string ToString() => Name;
}

partial class SceneObject
{
    RenderLayer layer;

    /// <summary>The layer that decides which cameras draw the object. A child that joins keeps its own.</summary>
    public RenderLayer Layer
    {
        get => layer;
        set
        {
            layer = value;
            Scene.OrderChanged();
        }
    }

    /// <summary>Sets the layer of the object and of all below it.</summary>
    public SceneObject SetLayerBelow(RenderLayer value)
    {
        Layer = value;
        foreach (var child in children)
            child.SetLayerBelow(value);
        return this;
    }
}
