namespace Lanelight.Map;

/// <summary>Shows the world map, between the town and the interface. It moves like an area's camera, with other zooms.</summary>
public sealed class WorldMapCamera : MapCamera
{
    public static readonly RenderLayer Layer = RenderLayer.Named("WorldMap");

    protected override float pinchMin => 0.5f;

    protected override float initPinchSize => 1;

    public static new WorldMapCamera Template() =>
        Mount(new WorldMapCamera { viewCamera = new() { Depth = 0, Mask = Layer.Mask }, screenCollider = new() });
}
