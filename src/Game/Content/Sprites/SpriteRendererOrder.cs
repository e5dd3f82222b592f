namespace Lanelight.Content;

/// <summary>Gives a sorting layer and an order to the renderer of its object and, where asked, to those below it.</summary>
public sealed class SpriteRendererOrder : Component
{
    /// <summary>Whether those below it are meant, too; an object without a renderer ends the way down.</summary>
    public bool containChilds { get; init; }

    public bool AppliesOnWake { get; init; }

    public bool AppliesOnStart { get; init; }

    public bool AppliesOnEnable { get; init; }

    public string SortingLayerName { get; set => Change(ref field, value); } = default(SortingLayer).Name;

    public int OrderInLayer { get; set => Change(ref field, value); }

    public int OrderInLayerOffset { get; set => Change(ref field, value); }

    public void UpdateOrder() => Apply(Get<Drawable>());

    protected override void OnWake() => UpdateOrderIf(AppliesOnWake);

    protected override void OnStart() => UpdateOrderIf(AppliesOnStart);

    protected override void OnEnable() => UpdateOrderIf(AppliesOnEnable);

    void UpdateOrderIf(bool isAsked)
    {
        if (isAsked)
            UpdateOrder();
    }

    void Change<T>(ref T setting, T value)
    {
        setting = value;
        UpdateOrder();
    }

    void Apply(Drawable? renderer)
    {
        if (renderer == null)
            return;
        (renderer.SortingLayer, renderer.Order) = (SortingLayer.Named(SortingLayerName), OrderInLayer + OrderInLayerOffset);
        for (var i = 0; containChilds && i < renderer.Object.Children.Count; i++)
            Apply(renderer.Object.Children[i].Get<Drawable>());
    }
}
