using Lanelight.Content;

namespace Lanelight.Map;

/// <summary>Where the player picks the area that the home screen shows. The area behind it sleeps while it is covered.</summary>
public sealed class ScreenLayerWorldMap : ScreenLayer, IMenuScreen
{
    readonly WorldMapController worldMapController = WorldMapController.Template();

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.WorldMap, Template, "worldMap_title");

    static SceneObject Template()
    {
        var screen = new ScreenLayerWorldMap();
        return Group("WorldMap", screen.worldMapController).Add(screen);
    }

    /// <summary>The icons can be used also where the picture can't be had.</summary>
    protected override void OnBoot() =>
        worldMapController.BgTexture.Load(AssetBundleNames.WorldMapBundleName, "worldMap.png",
            _ => screenBootDone(), _ => screenBootDone());

    protected override void OnInitComponent() => worldMapController.Initialize();

    protected override void OnFinishStartAnimation() => MapController.Instance?.SetActive(false);

    protected override void OnExiting() => MapController.Instance?.SetActive(true);
}
