namespace Lanelight.Frame;

/// <summary>The picture that the map screen puts over the map while other screens are open.</summary>
public interface ICoverBackground
{
    bool IsShowComplete { get; }

    /// <summary>Without a bundle the picture comes with the game.</summary>
    void ShowCoverBg(string assetBundleName, string textureName);

    void HideCoverBg();

    /// <summary>From sharp, at 0, to blurred, at 1, over so many seconds.</summary>
    void BlurCoverBg(float strength, float sequenceTime);
}

partial class ScreenManager
{
    public bool IsCoverBgShowCompleted => CoverBg is { IsShowComplete: true };

    public void ShowCoverBg(string textureName) => ShowCoverBg("", textureName);

    public void ShowCoverBg(string assetBundleName, string textureName) => CoverBg?.ShowCoverBg(assetBundleName, textureName);

    public void HideCoverBg() => CoverBg?.HideCoverBg();

    public void AttachBlurCoverBg(float sequenceTime) => CoverBg?.BlurCoverBg(1, sequenceTime);

    public void DettachBlurCoverBg(float sequenceTime) => CoverBg?.BlurCoverBg(0, sequenceTime);

    /// <summary>Takes away what the menus lie on while they have no map, so that the map's camera shows through.</summary>
    public void HideBareGround()
    {
        GetLayerObject(DisplayLayerType.Layer_Map)?.Child("Ground")?.Active = false;
        GetBackCamera()?.Background = null;
    }

    /// <summary>None without a map screen; then nothing is covered.</summary>
    ICoverBackground? CoverBg => screenMap.GetValueOrDefault(MenuScreenType.Map)?.ScreenLayer as ICoverBackground;
}
