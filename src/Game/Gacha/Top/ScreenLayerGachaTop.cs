/*
 * Runs the gacha page from the request to the server until its teardown. Boot lists the open
 * gachas, downloads their bundles if needed and loads the backdrops. It leaves the outcome in
 * loadStatus, by which OnInitComponent builds the list and OnFinishStartAnimation either covers
 * the town or goes home. After that the scroll position leads: OnUpdate keeps the frame on the
 * nearest cell, and Select fills the page when a scroll has finished. OnExit releases what was
 * made for each element.
 */
using System.Collections;
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Map;
using Lanelight.Protocol;

namespace Lanelight.Gacha;

/// <summary>The open gachas as a list that snaps, and the page of the one that the list rests on.</summary>
public sealed partial class ScreenLayerGachaTop : ScreenLayer, IMenuScreen
{
    public enum LoadStatus { Ready, Downloading, DownloadError, DownloadFinish, Error }

    public enum ShowMode { star, ticket }

    /// <summary>A gacha: a listed one with what shows it, that of a spin with the chosen way to pay.</summary>
    public sealed class GachaElement(MasterGacha gacha)
    {
        public MasterGacha master => gacha;
        public string bundleName => AssetBundleNames.GetGachaScreenBundleName(gacha.resourceName ?? "");
        public AssetLoader? loader { get; set; }
        public GachaCell? cell { get; set; }
        public GachaScreen? screen { get; set; }
        public MasterGachaPaymentMethod? spinMethod { get; init; }

        /// <summary>Whether the answer to the spin brought clothes. Without any, none of its cards has new ones.</summary>
        public bool hasBroughtCostumes { get; set; }
    }

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.GachaTop, Template, "gacha_title");

    List<GachaElement> gachaElements = [];
    /// <summary>
    /// Null until the first Select and again after OnExit; OnUpdate does nothing in the meantime.
    /// </summary>
    GachaElement? selectedElement;
    int currentScrollIndex;
    LoadStatus loadStatus;

    static ScreenManager Screens => ScreenManager.Instance;

    /// <summary>Of the cell that is nearest to the frame.</summary>
    int ScrollIndex => Math.Clamp((int)MathF.Round(grid.Object.Y / grid.CellHeight), 0, gachaElements.Count - 1);

    public void OnClickInfoButton()
    {
        // A missing list of payment methods gives null, not true, and so opens the plain dialog.
        if (selectedElement!.master.paymentMethods?.Any(method => method.GuaranteesOneCard) == true)
            Dialogs.Show<GachaDetailTabDialog>().Init(selectedElement);
        else
            Dialogs.Show<GachaDetailDialog>().Init(selectedElement);
    }

    public void OnClickMemberDetailButton() => Dialogs.Show<WebViewDialog>(title: "dialog_gachaPickup_title")
        .Init(string.Format(ClientConfig.GACHA_PICKUP_URL, selectedElement!.master.gachaId));

    /// <summary>The server's time decides which gachas are open.</summary>
    protected override void OnBoot()
    {
        // Clears the outcome of an earlier visit, which OnInitComponent would otherwise take for
        // this one.
        loadStatus = LoadStatus.Ready;
        VaskAPIExecutor.Instance.Execute(new GetServerSystemAPI(), request =>
        {
            if (request.Succeeded())
                StartRoutine(Boot());
            else
                Screens.EnableTapScreenForce();
        }, afterInterruptionType: APICoreParam.AfterInterruptionType.Restart);
    }

    protected override void OnInitComponent()
    {
        // After a failed load the list isn't built and the contents stay hidden;
        // OnFinishStartAnimation then leaves the page.
        componentRoot.Active = loadStatus == LoadStatus.DownloadFinish;
        if (!componentRoot.Active)
            return;
        SoundManager.Instance.PlayBGMNoRewind("18_Gacha_Page", 0.25f, 0);
        BuildList();
        Screens.SetHeaderBackButtonEvent(LeaveForHome);
        StartRoutine(MarkAsSeen());
    }

    /// <summary>The page fills the view, so the town may sleep behind its cover, through the reveal too.</summary>
    protected override void OnFinishStartAnimation()
    {
        if (loadStatus == LoadStatus.DownloadFinish)
        {
            Screens.ShowCoverBg("normalBG");
            return;
        }
        // Boot stops early after a failure and doesn't reach its own release of the loading
        // screen, so that happens here.
        LeaveForHome();
        Screens.ReleaseLoadingScreen(this);
    }

    protected override void OnUpdate()
    {
        // The null check has to come first: with no elements ScrollIndex would clamp between 0 and
        // -1, which throws. A grid at 250 gives 250 / 104 = 2.4 and so index 2.
        if (selectedElement == null || ScrollIndex == currentScrollIndex)
            return;
        currentScrollIndex = ScrollIndex;
        SoundManager.Instance.PlaySEOneShot("SE_VERTICAL_SCROLL");
        // Only the frame follows during the scroll. The costlier change of page waits for Select.
        ShowInFrame(gachaElements[currentScrollIndex]);
    }

    protected override void OnExiting()
    {
        Screens.SetBackButtonEventToDefault();
        MapController.Instance?.HideCover();
    }

    protected override void OnExit()
    {
        foreach (var element in gachaElements)
        {
            // This disposes of the textures that the page's logo images still use, which is why
            // those are set to null after the loop.
            element.screen?.Destory();
            element.cell?.Object.Destroy();
            AssetLoaderManager.Instance.Dispose(element.loader, unloadLoadedAssets: false);
            (element.screen, element.cell, element.loader) = (null, null, null);
        }
        (gachaElements, selectedElement, logoImage.Texture, activeCellLogoImage.Texture) = ([], null, null, null);
    }

    IEnumerator Boot()
    {
        gachaElements =
            [.. UserGameDataUtility.GetMyValidGachaList().OrderBy(gacha => gacha.seq).Select(gacha => new GachaElement(gacha))];
        // Having no open gacha is treated like a failed download but without a dialog: the boot is
        // completed, and the page goes home after its start animation.
        if (gachaElements is [])
        {
            loadStatus = LoadStatus.DownloadError;
            screenBootDone();
            yield break;
        }

        List<string> needBundleNames = [.. gachaElements.Select(element => element.bundleName)];
        var downloads = AssetBundleManager.Instance.InitBundleListDownloadInfo(needBundleNames) > 0;
        // Has to be set before the download starts, or a callback that comes at once would have
        // its result overwritten.
        loadStatus = downloads ? LoadStatus.Downloading : LoadStatus.DownloadFinish;
        if (downloads)
            Screens.ShowLoadingScreen(this).SetupFileListDownload(needBundleNames, OnDownloadFinished, onDownloadError);
        // The two download callbacks end this wait by changing loadStatus.
        while (loadStatus == LoadStatus.Downloading)
            yield return null;
        // screenBootDone isn't called here because onDownloadError has handed it to the error
        // dialog.
        if (loadStatus == LoadStatus.DownloadError)
            yield break;

        yield return LoadScreens();
        screenBootDone();
        yield return null;
        if (downloads)
            Screens.ReleaseLoadingScreen(this);
    }

    void OnDownloadFinished(DownloadInfo download)
    {
        if (download.resultCode == DownloadResultCode.Success)
            loadStatus = LoadStatus.DownloadFinish;
    }

    void onDownloadError(DownloadInfo download)
    {
        // Ends the wait in Boot, which then skips loading the screens.
        loadStatus = LoadStatus.DownloadError;
        Log.Error("ScreenLayerGachaTop:onDownloadError");
        Screens.EnableTapScreenForce();
        Dialogs.Tell("word_error", AssetBundleManager.FailureText(download.resultCode), screenBootDone,
            layer: DisplayLayerType.Layer_TopMost);
    }

    /// <summary>A gacha whose bundle can't be read is listed without pictures.</summary>
    IEnumerator LoadScreens()
    {
        foreach (var element in gachaElements)
            element.loader = AssetLoaderManager.Instance.CreateAssetLoader(element.bundleName);
        // ConvertAll starts every reading at once, so the bundles are decoded side by side while
        // the routine waits without blocking the main thread.
        var readings = gachaElements.ConvertAll(element => GachaScreen.Read(element.loader!.AB));
        yield return Wait.Until(() => readings.TrueForAll(reading => reading.IsCompleted));
        // All tasks are complete, so Result doesn't block. An empty result leaves element.screen
        // null, and the later users of screen check for that.
        foreach (var (element, reading) in gachaElements.Zip(readings).Where(pair => pair.Second.Result.Length > 0))
        {
            // Stays hidden until ChangeBackdrop picks it.
            element.screen = GachaScreen.Template($"screen{element.master.gachaId}", reading.Result).Hidden();
            screenParent.AddChild(element.screen.Object.SetLayerBelow(screenParent.Layer));
        }
    }

    /// <summary>After a spin the list begins at its gacha, and the page with its group of payments.</summary>
    void BuildList()
    {
        foreach (var element in gachaElements)
        {
            element.cell = GachaCell.Template($"gacha{element.master.gachaId}", scrollView);
            // Cells lie downwards from 0 while scroll positions grow upwards, hence the minus: the
            // third cell at -208 is reached at 208. Y is read at the click, when the grid has
            // placed the cell.
            element.cell.Setup(element, cell => scrollView.ScrollToCommandedPosition(new(0, -cell.Object.Y)));
            grid.Object.AddChild(element.cell);
        }
        scrollView.Init(gachaElements.Count);
        // Set before the first position is given, so that a finish reported by that move also
        // selects a gacha.
        scrollView.OnFinishScrollCallback = _ => Select(gachaElements[ScrollIndex]);

        var lastSpin = GachaExecutor.LastSpin;
        // FindIndex gives -1 when there was no spin or its gacha is no longer listed; the list
        // then begins at the top.
        currentScrollIndex = Math.Max(0, gachaElements.FindIndex(element => element.master.gachaId == lastSpin?.master.gachaId));
        scrollView.SetScrollPosition(new(0, currentScrollIndex * grid.CellHeight));
        // Setup also chooses a group, so this choice lasts only if it comes after Setup.
        if (lastSpin?.spinMethod is { } method)
            payments.Show(method.IsPaidWithTickets ? ShowMode.ticket : ShowMode.star);
    }

    void Select(GachaElement element)
    {
        // Comes before the early return because OnUpdate may have put another cell's logo in the
        // frame, and before the first selection it fills nothing.
        ShowInFrame(element);
        // Coming to rest on the same gacha again keeps the page as it is, including the group of
        // payments the player has switched to.
        if (element == selectedElement)
            return;
        // Needs the previous selection, so it runs before selectedElement changes.
        ChangeBackdrop(selectedElement?.screen, element.screen);
        selectedElement = element;
        logoImage.Texture = element.screen?.LogoTexture;
        logoImage.Object.PopFrom(0.85f, 0.3f).Named("Pop");
        labelDescription.Text = element.master.description ?? "";
        // A newcomer's own deadline takes the place of the period text from the master data.
        labelExpire.Text = element.cell!.TimeLimit > 0
            ? Word("word_expire", new DateTimeUtc(element.cell.TimeLimit).Text)
            : element.master.gachaPeriod ?? "";
        payments.Setup(element, executor.Offer);
    }

    /// <summary>The new backdrop fades in over the old one.</summary>
    void ChangeBackdrop(GachaScreen? old, GachaScreen? next)
    {
        // Leaves at most two backdrops active, the new one and the old one under it. This also
        // hides one left over from a fade that was cut short. If the next gacha has no backdrop,
        // all are hidden.
        foreach (var element in gachaElements)
            element.screen?.Object.Active = element.screen == next || (element.screen == old && next != null);
        if (old == null || next == null)
            return;
        (next.Object.SiblingIndex, next.Get<Image>()!.Alpha) = (int.MaxValue, 0);
        // The selection is read again when the fade ends: if the player has gone from A to B and
        // back to A meanwhile, A must stay active.
        next.Object.FadeTo(1, 0.2f, Ease.Linear).Named("Fade").Then(() => old.Object.Active = old == selectedElement?.screen);
    }

    void ShowInFrame(GachaElement element)
    {
        activeCellLogoImage.Texture = element.screen?.LogoTexture;
        element.cell!.ShowTimeLeft(activeCellTimeLeft);
    }

    IEnumerator MarkAsSeen()
    {
        var (notice, hasChanged) = (MenuContoller.Instance.Notice, false);
        // Handles one id per frame to spread the work, on a copy of the ids that doesn't depend on
        // the elements.
        foreach (var id in gachaElements.ConvertAll(element => element.master.gachaId))
        {
            if (!notice.ExistsKnownGacha(id))
            {
                notice.RegisterKnownGacha(id);
                hasChanged = true;
            }
            yield return null;
        }
        // Saves once for all new ids, and not at all when every gacha was known.
        if (hasChanged)
            notice.Save();
    }

    static void LeaveForHome()
    {
        UserDataManager.Instance.DeleteTemporaryCache(UserDataManager.TemporaryCacheType.GachaSpinData);
        // The town shows through the leaving page; the cover would be a flash of white between the two.
        Screens.HideCoverBg();
        Screens.ChangeUIScreen(MenuScreenType.Home, isForward: false);
    }
}
