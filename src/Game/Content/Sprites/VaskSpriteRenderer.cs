/*
 * Drives one sprite renderer's scale, colour, order and layer from values that can be set before
 * that renderer is known. Setters keep their value in fields and pass it on only once waking has
 * found the renderer; waking then applies what was kept. Group calls set this sprite first and
 * then write plain values to each listed member, so a member's own group isn't reached through it.
 */
using System.Numerics;

namespace Lanelight.Content;

/// <summary>Keeps the values and shows nothing.</summary>
public abstract class VaskSpriteRendererBase : Component, IVaskSpriteRenderer
{
    public virtual Vector2 PixcelSize { get; set; }

    /// <summary>
    /// Stored apart from PixcelSize here; only the derived class ties the two together.
    /// </summary>
    public virtual float Width { get; set; }

    public virtual float Height { get; set; }

    public virtual Color BaseColor { get; set; }

    public virtual Color MultiplicationColor { get; set; }

    public virtual int OrderInLayerOffset { get; set; }

    public virtual int SortingOrder { get; set; }

    public virtual string SortingLayerName { get; set; } = "";

    public virtual Vector2 Pivot => Vector2.One;

    public virtual void UpdateColor() { }

    public virtual void SetOrderInLayerOfGroup(int orderInLayer) { }

    public virtual void SetSortingLayerNameOfGroup(string sortingLayerName) { }
}

/// <summary>Sizes, colours and sorts the sprite renderer of its object. What a template sets takes effect when it wakes.</summary>
public sealed class VaskSpriteRenderer : VaskSpriteRendererBase
{
    public enum MaterialType { Default, Additive }

    /// <summary>
    /// Null means that no size was ever set, and then the object's scale is left alone.
    /// </summary>
    Vector2? pixcelSize;
    Color color = Color.White;
    Color multiplicationColor = Color.White;
    int orderInLayer;
    int orderInLayerOffset;
    /// <summary>
    /// Holds a layer only until waking hands it to the renderer, which is then the one place it is
    /// read from.
    /// </summary>
    string? layerBeforeWake;

    /// <summary>Renderers that follow this one's order and layer.</summary>
    public IReadOnlyList<VaskSpriteRendererBase> groupSprites { get; init; } = new List<VaskSpriteRendererBase>();

    public MaterialType defaultMaterial { get; init; }

    /// <summary>None until it wakes.</summary>
    public SpriteRenderer? UseSpriteRenderer { get; private set; }

    public override Vector2 PixcelSize
    {
        get => pixcelSize ?? default;
        set
        {
            pixcelSize = value;
            updateScale();
        }
    }

    /// <summary>
    /// Goes through PixcelSize, so the scale follows at once. If no size was set before, the other
    /// side counts as 0.
    /// </summary>
    public override float Width { get => PixcelSize.X; set => PixcelSize = PixcelSize with { X = value }; }

    public override float Height { get => PixcelSize.Y; set => PixcelSize = PixcelSize with { Y = value }; }

    public override Color BaseColor
    {
        get => color;
        set
        {
            color = value;
            UpdateColor();
        }
    }

    public override Color MultiplicationColor
    {
        get => multiplicationColor;
        set
        {
            multiplicationColor = value;
            UpdateColor();
        }
    }

    public override int SortingOrder
    {
        get => orderInLayer;
        set
        {
            orderInLayer = value;
            // The getter returns the order without the offset: order 5 with offset 2 draws at 7
            // and still reads 5.
            UseSpriteRenderer?.Order = orderInLayer + orderInLayerOffset;
        }
    }

    public override int OrderInLayerOffset
    {
        get => orderInLayerOffset;
        // The offset is assigned first, since the SortingOrder setter then adds it to the
        // unchanged order. Group members aren't updated by this.
        set => (orderInLayerOffset, SortingOrder) = (value, orderInLayer);
    }

    public override string SortingLayerName
    {
        get => UseSpriteRenderer?.SortingLayer.Name ?? layerBeforeWake ?? default(SortingLayer).Name;
        set
        {
            if (UseSpriteRenderer == null)
                layerBeforeWake = value;
            else
                UseSpriteRenderer.SortingLayer = SortingLayer.Named(value);
        }
    }

    /// <summary>In design units from the sprite's bottom left.</summary>
    public override Vector2 Pivot =>
        UseSpriteRenderer is { Image: { } image } renderer ? renderer.Pivot * new Vector2(image.Width, image.Height) : default;

    /// <summary>All that a material means to this engine is how it blends; an unknown type has none.</summary>
    public static Blend? GetUseMaterial(MaterialType materialType) => materialType switch
    {
        MaterialType.Default => Blend.Normal,
        MaterialType.Additive => Blend.Additive,
        _ => null,
    };

    public override void UpdateColor() => UseSpriteRenderer?.Color = color * multiplicationColor;

    /// <summary>Members get this one's order with its offset, and add their own.</summary>
    public override void SetOrderInLayerOfGroup(int orderInLayer)
    {
        SortingOrder = orderInLayer;
        // With order 10, offset 2 here and offset 1 on a member of this class, its SortingOrder
        // becomes 12 and it draws at 13.
        for (var i = 0; i < groupSprites.Count; i++)
            groupSprites[i].SortingOrder = orderInLayer + orderInLayerOffset;
    }

    public override void SetSortingLayerNameOfGroup(string sortingLayerName)
    {
        SortingLayerName = sortingLayerName;
        for (var i = 0; i < groupSprites.Count; i++)
            groupSprites[i].SortingLayerName = sortingLayerName;
    }

    protected override void OnWake()
    {
        // Must come first, as all the steps below write through this reference. Colour and order
        // replace the renderer's own even if never set; size and layer do so only if set.
        UseSpriteRenderer = Get<SpriteRenderer>();
        UseSpriteRenderer?.Blend = GetUseMaterial(defaultMaterial) ?? Blend.Normal;
        updateScale();
        UpdateColor();
        SortingOrder = orderInLayer;
        if (layerBeforeWake is { } layer)
            (SortingLayerName, layerBeforeWake) = (layer, null);
    }

    void updateScale()
    {
        // Runs on waking and when a size is set, not when the image changes; whoever swaps the
        // image has to set PixcelSize again, even to the same value.
        if (pixcelSize is { } size)
            SpriteRendererPixcelSetter.Scale(UseSpriteRenderer, size);
    }
}
