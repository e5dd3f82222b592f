using System.Numerics;

namespace Lanelight.Content;

/// <summary>Size, colour and drawing order of anything on the map, be it a flat sprite or a figure on bones.</summary>
public interface IVaskSpriteRenderer : ITwoColored
{
    /// <summary>The size in which it shows, which sets its object's scale.</summary>
    Vector2 PixcelSize { get; set; }

    float Width { get; set; }

    float Height { get; set; }

    /// <summary>Added to <see cref="SortingOrder"/>.</summary>
    int OrderInLayerOffset { get; set; }

    int SortingOrder { get; set; }

    string SortingLayerName { get; set; }

    Vector2 Pivot { get; }

    /// <summary>Shows the base colour times the multiplication colour.</summary>
    void UpdateColor();

    /// <summary>Sets its own order and that of all that are grouped with it.</summary>
    void SetOrderInLayerOfGroup(int orderInLayer);

    void SetSortingLayerNameOfGroup(string sortingLayerName);
}
