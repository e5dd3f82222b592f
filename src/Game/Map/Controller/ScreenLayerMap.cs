/*
 * Boots the map and switches between it and a cover picture. onBoot fetches the map state, picks
 * the area and loads its assets; OnInitComponent then builds that area and decides whether a cover
 * goes over it. The map is put to sleep only when a cover has fully come in, through
 * OnShowCoverBgFinish, and HideCoverBg wakes it. The loading screen is claimed in OnBoot and
 * released by releaseLoadingScreenAfterShowCoverBG.
 */
using System.Collections;
using Lanelight.Boot;
using static Lanelight.Map.MapBgController;

namespace Lanelight.Map;

/// <summary>The overlay below all other screens: the map, and the picture that covers it while they show one.</summary>
public sealed class ScreenLayerMap : ScreenLayer, IMenuScreen, ICoverBackground
{
    const float CoverFadeSeconds = 0.2f;

    /// <summary>Seconds for which the loading screen waits for the first cover at most.</summary>
    const float LongestCoverWait = 10;

    public static ScreenLayerData Record => new(MenuScreenType.Map, DisplayLayerType.Layer_Map, Template);

    public required MapBgController BgController { get; init; }

    public required MapController mapController { get; init; }

    public bool IsShowComplete => BgController.IsShowComplete;

    static ScreenManager Screens => ScreenManager.Instance;

    /// <summary>Frees the map and the covers of the menus that are about to be left, if there are any.</summary>
    public static void Unload()
    {
        if (MapController.Instance?.Object.GetAbove<ScreenLayerMap>() is not { } screen)
            return;
        screen.mapController.Unload();
        screen.BgController.Unload();
    }

    public void ShowCoverBg(string assetBundleName, string textureName) =>
        BgController.ChangeTexture(assetBundleName, textureName, CoverFadeSeconds, OnShowCoverBgFinish);

    public void HideCoverBg()
    {
        // The map wakes before the picture fades, so that the fade uncovers a map that is drawn
        // and moving.
        mapController.SetActive(true);
        BgController.HideTexture(CoverFadeSeconds);
    }

    public void BlurCoverBg(float strength, float sequenceTime)
    {
        // Strength is only a switch: 0.3 and 1 blur alike, and zero or less takes the blur away.
        if (strength > 0)
            BgController.AttachBlurCoverBg(sequenceTime);
        else
            BgController.DettachBlurCoverBg(sequenceTime);
    }

    protected override void OnBoot()
    {
        Screens.ShowLoadingScreen(this);
        StartRoutine(onBoot());
    }

    /// <summary>The first screen has booted beside this one. A cover that it has asked for stays.</summary>
    protected override void OnInitComponent()
    {
        Screens.HideBareGround();
        mapController.SetActive(true);
        mapController.InstantiateArea(mapController.CurrentAreaId, default);
        mapController.InitInstanceObjects();

        var first = MenuBootData.Instance.BootMenuScreenType;
        // A finished cover puts the map to sleep at once, and one still on its way is left to
        // finish. If none was asked for, a first screen other than Home gets one without a fade;
        // Home keeps the map in view.
        if (IsShowComplete)
            OnShowCoverBgFinish();
        else if (!BgController.WasAsked && first != MenuScreenType.Home)
            BgController.ChangeTexture($"{CoverOf(first)}", 0, OnShowCoverBgFinish);
        StartRoutine(releaseLoadingScreenAfterShowCoverBG());
    }

    static BgType CoverOf(MenuScreenType first) =>
        first is MenuScreenType.MultiPlayResult or MenuScreenType.SoloLiveResult ? BgType.rhythmBG : BgType.normalBG;

    static SceneObject Template()
    {
        var ((map, mapObjects), cover) = (MapController.Template(), MapBgController.Template());
        return Group(nameof(ScreenLayerMap), Group("Contents", [.. mapObjects, cover]))
            .Add(new ScreenLayerMap { BgController = cover, mapController = map });
    }

    IEnumerator onBoot()
    {
        mapController.BootInit(MenuBootData.Instance.BootAreaId);
        Background.Run(static () => MapSprites.Atlas);
        yield return mapController.ExecuteLocationCharacterAPI();
        // May change CurrentAreaId by the fetched talks, so the later steps read it again instead
        // of BootAreaId.
        mapController.SetupBootArea();
        yield return null;
        // Has to come before LoadAreaResources, as it queues the assets that the area's action
        // sets need.
        mapController.PostProcAreaAPI(mapController.CurrentAreaId);
        yield return mapController.LoadAreaResources(mapController.CurrentAreaId);
        yield return mapController.PrepareArea(mapController.CurrentAreaId);
        mapController.InitComponent();
        screenBootDone();
    }

    IEnumerator releaseLoadingScreenAfterShowCoverBG()
    {
        // A cover that hasn't come after 10 seconds no longer holds the loading screen; with none
        // on its way the screen is released at once.
        for (var waited = 0f; BgController.IsComing && waited < LongestCoverWait; waited += Time.Delta)
            yield return null;
        Screens.ReleaseLoadingScreen(this);
    }

    void OnShowCoverBgFinish() => mapController.SetActive(false);
}
