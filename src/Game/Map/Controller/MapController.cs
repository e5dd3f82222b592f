namespace Lanelight.Map;

/// <summary>Runs the town behind the home screen, one area at a time.</summary>
public sealed partial class MapController : Component
{
    /// <summary>Makes a character and enters it in <see cref="SpawnCharacters"/>; none when that fails.</summary>
    public delegate MapObjectCharacter? InstantiateCharacterMethod(uint characterId, string characterResourceId);

    /// <summary>The characters in the area, by their ids.</summary>
    public Dictionary<uint, MapObjectCharacter> SpawnCharacters { get; } = [];

    public MapTalkBalloonController TalkBalloonController { get; init; } = new();

    public uint CurrentAreaId { get; private set; }

    /// <summary>The area that is being loaded, or else the current one.</summary>
    public uint NextAreaId { get; private set; }

    /// <summary>None until the first area is built.</summary>
    public AreaDataController? CurrentAreaDataController { get; private set; }
}
