namespace Lanelight.Map;

/// <summary>The layers that the map is drawn in.</summary>
public static class MapLayers
{
    /// <summary>What the map camera shows.</summary>
    public static readonly RenderLayer Map = RenderLayer.Named("Map");

    /// <summary>From back to front: the ground, all that stands on it, and the signs over that.</summary>
    public static readonly SortingLayer BG = SortingLayer.Named("BG"), Object = SortingLayer.Named("Object"),
        Icon = SortingLayer.Named("Icon");

    /// <summary>Fixes the order of the sorting layers before anybody asks for one of them by its name.</summary>
    [System.Runtime.CompilerServices.ModuleInitializer]
    internal static void Declare() => _ = BG;
}
