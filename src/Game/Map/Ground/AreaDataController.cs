using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>The root of one area's objects.</summary>
public sealed partial class AreaDataController : Component
{
    public required MapGridData mapGridData { get; init; }

    public MapObjectAreaItem? FindAreaItemFromCategory(uint categoryId) =>
        Object.GetAllBelow<MapObjectAreaItem>().Find(spawn => spawn.IsPut && spawn.Master?.categoryId == categoryId);

    public void ReattachDynamicObjectEvent() { }
}
