namespace Lanelight.Map;

/// <summary>Runs the town behind the home screen, one area at a time.</summary>
public sealed partial class MapController : Component
{
    public uint CurrentAreaId { get; private set; }

    /// <summary>The area that is being loaded, or else the current one.</summary>
    public uint NextAreaId { get; private set; }

    /// <summary>None until the first area is built.</summary>
    public AreaDataController? CurrentAreaDataController { get; private set; }
}
