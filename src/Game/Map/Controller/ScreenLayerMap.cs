namespace Lanelight.Map;

/// <summary>The overlay below all other screens: the map, and the picture that covers it while they show one.</summary>
public sealed class ScreenLayerMap : ScreenLayer, IMenuScreen, ICoverBackground
{
    const float CoverFadeSeconds = 0.2f;

    public static ScreenLayerData Record => new(MenuScreenType.Map, DisplayLayerType.Layer_Map, Template);

    public required MapBgController BgController { get; init; }

    public bool IsShowComplete => BgController.IsShowComplete;

    public void ShowCoverBg(string assetBundleName, string textureName) =>
        BgController.ChangeTexture(assetBundleName, textureName, CoverFadeSeconds, null);

    public void HideCoverBg() => BgController.HideTexture(CoverFadeSeconds);

    public void BlurCoverBg(float strength, float sequenceTime)
    {
        if (strength > 0)
            BgController.AttachBlurCoverBg(sequenceTime);
        else
            BgController.DettachBlurCoverBg(sequenceTime);
    }

    static SceneObject Template()
    {
        var cover = MapBgController.Template();
        return Group(nameof(ScreenLayerMap), cover).Add(new ScreenLayerMap { BgController = cover });
    }
}
