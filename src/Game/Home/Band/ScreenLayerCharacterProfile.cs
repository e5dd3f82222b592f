namespace Lanelight.Home;

/// <summary>An empty screen that nothing opens: a member's profile is a page of the costume select.</summary>
public sealed class ScreenLayerCharacterProfile : ScreenLayer, IMenuScreen
{
    public static ScreenLayerData Record { get; } = new(MenuScreenType.CharacterProfile, DisplayLayerType.Layer_UI,
        () => Group("CharacterProfile", Group("Contents")).Add(new ScreenLayerCharacterProfile()));
}
