using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Events;
using Lanelight.Gacha;
using Lanelight.Map;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Story;
using Lanelight.Tutorial;

namespace Lanelight.Home;

/// <summary>The hub over the town: the ways to all other parts of the game, their badges, and the banners.</summary>
public sealed partial class ScreenLayerHome : ScreenLayer
{
    const int MostPresentsShown = 99;

    readonly BackKeyGuard backKey = new();

    /// <summary>The area that the small banner names; 0 while it is hidden.</summary>
    uint namedArea;

    public required VaskUIButton btnWorldMap { get; init; }
    public required VaskUIButton btnLive { get; init; }
    public required VaskUIButton btnBand { get; init; }
    public required VaskUIButton btnGacha { get; init; }
    public required VaskUIButton btnStory { get; init; }
    public required VaskUIButton btnNotice { get; init; }
    public required VaskUIButton btnPresent { get; init; }
    public required VaskUIButton btnWarehouse { get; init; }
    public required VaskUIButton btnMission { get; init; }
    public required VaskUIBadge unreadStoryBadge { get; init; }
    public required VaskUIBadge presentBoxBadge { get; init; }
    public required HomeGachaBadge gachaBadge { get; init; }
    public required NickNameChange nickNameChanger { get; init; }
    public required HomeAreaInfo areaInfo { get; init; }
    public required HomeBanner homeBanner { get; init; }

    static ScreenManager Screens => ScreenManager.Instance;

    static TutorialManager Tutorial => TutorialManager.Instance;

    static MapController? Town => MapController.Instance;

    public void EnableAllButtons() => SetButtons(true);

    public void DisableAllButtons() => SetButtons(false);

    public void UpdatePresentCount()
    {
        var count = UserDataManager.Instance.ResourceCount?.present ?? 0;
        presentBoxBadge.SetText(count > MostPresentsShown ? $"{MostPresentsShown}+" : $"{count}");
    }

    /// <summary>An area that doesn't exist leaves the banner hidden.</summary>
    public void ShowAreaInfo(uint areaId)
    {
        HideAreaInfo();
        if (MasterDataManager.Instance.GetMasterArea(areaId) is not { } area)
            return;
        namedArea = areaId;
        areaInfo.Play(area.areaName ?? "", 0.75f);
    }

    public void HideAreaInfo()
    {
        namedArea = 0;
        areaInfo.Hide();
    }

    /// <summary>Asks the server first whether the draws are open.</summary>
    public static void OnClickGacha() => MasterDataManager.Instance.DownloadDataVersion(appDownloadForGachaButtonCallback, () => { });

    protected override void OnWake()
    {
        base.OnWake();
        foreach (var band in UnreadChapters.BandIds)
            SpotAssetManager.Instance.LoadAsset(AssetBundleNames.GetBandLogoBundleName(band), "logoL", true, false, null);
    }

    protected override void OnBoot()
    {
        StoryScreens.PlayMenuMusic();
        screenBootDone();
    }

    protected override void OnInitComponent()
    {
        Screens.ClearScreenStack();
        if (Screens.IsActiveScreen(MenuScreenType.VisualDeckEditBack))
            Screens.RemoveScreen(MenuScreenType.VisualDeckEditBack);
        Screens.HideCoverBg();
        nickNameChanger.SetNickName(UserDataManager.Instance.RegistrationInfo?.userName);
        TakeOverTown();
        Screens.SetBackButtonEventToDefault();
        setUnleadStoryBadge();
        UpdatePresentCount();
        SlideInTiles();
        if (Tutorial.IsComplete)
            Initialize();
        else
            ProcessTutorial();
        ReloadTables();
    }

    protected override void OnUpdate()
    {
        if (backKey.Accepts(btnLive))
            openQuitDialog();
    }

    /// <summary>The town may lead away while the start-up queue holds the header's buttons; the next screen needs them.</summary>
    protected override void OnExiting()
    {
        Town?.SetEnableFingerScroll(false);
        if (Tutorial.IsComplete)
            Screens.EnableHeaderButton();
        else
            Tutorial.DestoryUIHighlightArrow();
    }

    /// <summary>The town may have been built before this screen came, or may still be loading.</summary>
    void TakeOverTown()
    {
        if (Town is not { } town)
            return;
        town.Free();
        (town.OnPlayFocusCamera, town.OnInstantiateArea) = (town.PlayCouplingFocusCamera, onInstantiateArea);
        // It may have opened a chapter.
        town.OnTalkCounted = setUnleadStoryBadge;
        if (town.IsChangingArea)
            HideAreaInfo();
        else if (town.CurrentAreaDataController != null && namedArea != town.CurrentAreaId)
            ShowAreaInfo(town.CurrentAreaId);
        town.PlayCouplingFocusCamera();
    }

    void onInstantiateArea()
    {
        if (!IsLive)
            return;
        if (Town!.CurrentAreaId != Town.PrevAreaId)
            ShowAreaInfo(Town.CurrentAreaId);
        if (!Tutorial.IsComplete)
            ProcessTutorial();
    }

    static void OnClickLive() => Screens.PushUIScreen(MenuScreenType.MultiPlayEntrance);

    static void OnClickMap()
    {
        Screens.PushUIScreen(MenuScreenType.WorldMap, isWaitExitAnimation: false);
        Town?.PauseWorld();
    }

    static void OnClickStory()
    {
        Screens.PushUIScreen(MenuScreenType.StoryTypeSelect);
        Screens.ShowCoverBg("normalBG");
    }

    static void OnClickBand()
    {
        Screens.PushUIScreen(MenuScreenType.BandTop);
        Town?.Lock();
    }

    static void OnClickAreaItemWarehouse()
    {
        Screens.PushUIScreen(MenuScreenType.Warehouse, isWaitExitAnimation: false);
        Town?.ShowCover();
    }

    /// <summary>The game's goals are its titles: their list tells what each asks for.</summary>
    static void OnClickMission() => Screens.PushUIScreen(MenuScreenType.DegreeSelect);

    void OnClickNotice() => StartRoutine(showNewsCotoutine(0, null));

    void OnClickPresent() => ScreenLayerPresentList.LoadPresentList(pushPresentListScreen);

    void pushPresentListScreen(APICore<EmptyRequest, UserPresentList> request)
    {
        if (!request.Succeeded(out var firstPage))
            return;
        Screens.Open<ScreenLayerPresentList>(box => (box.PresentList, box.OnExitDelegate) = (firstPage, UpdatePresentCount));
        Town?.ShowCover();
    }

    static void appDownloadForGachaButtonCallback(APICore<AppGetRequest, byte[]> request)
    {
        if (!MasterDataManager.Instance.TryUpdateMaintenance(request, "appDownloadForGachaButtonCallback error .")
            || Gacha.GachaExecutor.TellIfClosed())
            return;
        Screens.PushUIScreen(MenuScreenType.GachaTop, isWaitExitAnimation: false);
        Town?.Lock();
    }

    static void openQuitDialog() =>
        Dialogs.Ask("word_confirm", "dialog_application_quit", () => App.Quit(), layer: DisplayLayerType.Layer_DialogTop);

    /// <summary>
    /// A play that was given up has spent live boosts without an answer that says so. Tables that were refused on the way here are
    /// asked for again, so that the player is told, and led to the title for a new season and its first daily present.
    /// </summary>
    static void ReloadTables()
    {
        var isInterrupted = RhythmGameClearData.Instance is { RhythmGameInterruptedFlag: true };
        if (isInterrupted)
            RhythmGameClearData.Instance!.RhythmGameInterruptedFlag = false;
        if (isInterrupted || APIManager.Instance.IsRefused)
            new SuiteUserAPI().Send(_ => Screens.UpdateHeader());
    }

    void setUnleadStoryBadge() => unreadStoryBadge.SetText($"{UnreadChapters.OfMainStory + UnreadChapters.OfAllBands}");

    /// <summary>Banners and the name plate go with the buttons, so that nothing leads away from a guided step.</summary>
    void SetButtons(bool areEnabled)
    {
        VaskUIButton[] all = [btnWorldMap, btnLive, btnBand, btnGacha, btnStory, btnNotice, btnPresent, btnWarehouse, btnMission];
        foreach (var button in all)
            button.Enabled = areEnabled;
        nickNameChanger.IsEditable = areEnabled;
        if (areEnabled)
            homeBanner.EnableTap();
        else
            homeBanner.DisableTap();
    }

    void DisableHomeAndHeader()
    {
        DisableAllButtons();
        Screens.DisableHeaderButton();
    }
}
