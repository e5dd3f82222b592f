namespace Lanelight.Frame;

/// <summary>The screen on which co-op players choose stamps. It passes the ones that arrive to whoever shows the players.</summary>
public interface IStampSelect<TStamp>
{
    Action<TStamp>? OnReceiveStamp { get; set; }
}

partial class ScreenManager
{
    public ScreenLayerLoading ShowLoadingScreen(object holdObject) => Show<ScreenLayerLoading>(MenuScreenType.Loading, holdObject);

    public void ReleaseLoadingScreen(object holdObject) => Held<ScreenLayerLoading>(MenuScreenType.Loading)?.Release(holdObject);

    public void ReleaseLoadingScreenForce() => Held<ScreenLayerLoading>(MenuScreenType.Loading)?.ForceRelease();

    public ScreenLayerLoading.LoadState GetLoadingScreenState() =>
        Held<ScreenLayerLoading>(MenuScreenType.Loading)?.CurrentLoadState ?? ScreenLayerLoading.LoadState.Error;

    public int GetLoadingScreenHoldingCount() => Held<ScreenLayerLoading>(MenuScreenType.Loading)?.HoldingObjectCount ?? 0;

    public ScreenLayerNetworkIndicator ShowNetworkIndicatorScreen(object holdObject) =>
        Show<ScreenLayerNetworkIndicator>(MenuScreenType.NetworkIndicator, holdObject);

    public void ReleaseNetworkIndicatorScreen(object holdObject) =>
        Held<ScreenLayerNetworkIndicator>(MenuScreenType.NetworkIndicator)?.Release(holdObject);

    public ScreenLayerTransmitting ShowTransmittingScreen(object holdObject) =>
        Show<ScreenLayerTransmitting>(MenuScreenType.Transmitting, holdObject);

    public void ReleaseTransmittingScreen(object holdObject) =>
        Held<ScreenLayerTransmitting>(MenuScreenType.Transmitting)?.Release(holdObject);

    /// <summary>Passes arriving stamps to the caller from now on, and gives him the screen. It isn't shown by this.</summary>
    public TScreen? InitStampSelect<TScreen, TStamp>(Action<TStamp> onReceiveStamp) where TScreen : ScreenLayer, IStampSelect<TStamp>
    {
        var screen = GetLayerComponent<TScreen>(MenuScreenType.MultiPlayStampSelect);
        screen?.OnReceiveStamp = onReceiveStamp;
        return screen;
    }

    /// <summary>An overlay that is just leaving comes back for its new owner.</summary>
    T Show<T>(MenuScreenType type, object holdObject) where T : HeldScreenLayer
    {
        if (!IsActiveScreen(type) || screenMap[type].IsLeaving)
            AddScreen(type);
        var overlay = Held<T>(type) ?? throw new InvalidOperationException($"The scene has no overlay {type}");
        overlay.Hold(holdObject);
        return overlay;
    }

    T? Held<T>(MenuScreenType type) where T : HeldScreenLayer => screenMap.GetValueOrDefault(type)?.ScreenLayer as T;
}
