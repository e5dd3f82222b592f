namespace Lanelight.Map;

/// <summary>A map object that moves: it is drawn wherever this step has left its place on the plane.</summary>
public abstract class MapObjectDynamic : MapObjectBase
{
    protected override void OnLateUpdate() => updateViewPosition();
}
