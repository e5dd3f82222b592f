using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>The root of one area's objects.</summary>
public sealed partial class AreaDataController : Component
{
    public required MapGridData mapGridData { get; init; }
}
