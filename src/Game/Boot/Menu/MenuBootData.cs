using Lanelight.Protocol;

namespace Lanelight.Boot;

/// <summary>What the menus begin with the next time that their scene is loaded.</summary>
public sealed class MenuBootData : SingletonComponent<MenuBootData>
{
    public MenuScreenType BootMenuScreenType { get; set; } = MenuScreenType.Home;

    /// <summary>The area that the map opens with.</summary>
    public uint BootAreaId { get; set; }

    /// <summary>For developers: these areas take the place of the server's in each of its answers. None in a player's game.</summary>
    public UserAreaList? TestAreas { get; set; }

    /// <summary>Whether the start-up download is done. Every visit to the title clears it.</summary>
    public bool Initialized { get; set; }

    /// <summary>Whether the home screen has been through its start-up queue in this run.</summary>
    public bool FinishedStartUpHome { get; set; }
}
