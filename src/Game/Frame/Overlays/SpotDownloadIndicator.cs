using Lanelight.Content;

namespace Lanelight.Frame;

/// <summary>Holds the network indicator while the spot asset manager wants it, and shows how far the download is.</summary>
public sealed class SpotDownloadIndicator : Component
{
    /// <summary>Seconds that downloads may take unannounced, so that a quick one makes nothing flash.</summary>
    const float Grace = 0.2f;

    ScreenLayerNetworkIndicator? indicator;
    float waited;

    protected override void OnUpdate()
    {
        if (SpotAssetManager.Existing is not { WantsIndicator: true } spot)
        {
            if (indicator != null)
                ScreenManager.Instance.ReleaseNetworkIndicatorScreen(this);
            (indicator, waited) = (null, 0);
        }
        else if ((waited += Time.UnscaledDelta) >= Grace)
        {
            indicator ??= ScreenManager.Instance.ShowNetworkIndicatorScreen(this);
            indicator.UpdateDownloadProgress(spot.DownloadProgress);
        }
    }
}
