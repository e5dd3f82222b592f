using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Client.UserDataManager.TemporaryCacheType;
using static Lanelight.Gacha.ScreenLayerGachaTop;
using HttpClient = Lanelight.Client.HttpClient;

namespace Lanelight.Gacha;

/// <summary>
/// Carries out a spin: asks the player, asks whether gachas are under maintenance, draws, fetches the cards' pictures and
/// opens the reveal. The gacha and the drawn cards travel between the screens in the player's temporary cache.
/// </summary>
public sealed class GachaExecutor : Component
{
    const int EXECUTE_ERROR_TIME_OVER = 404, EXECUTE_ERROR_COIN_NOT_ENOUGH = 409;

    SceneObject? errorDialogObj;

    /// <summary>The gacha that was spun last, until the player leaves for the home screen.</summary>
    internal static GachaElement? LastSpin => UserDataManager.Instance.GetTemporaryCache(GachaSpinData) as GachaElement;

    /// <summary>The cards of the last spin, until the result screen has shown them.</summary>
    internal static UserGachaResponseList? DrawnCards =>
        UserDataManager.Instance.GetTemporaryCache(GachaResponseData) as UserGachaResponseList;

    static ScreenManager Screens => ScreenManager.Instance;

    public static bool CheckOpenPeriod(MasterGacha gacha) => UserGameDataUtility.IsOpenToMe(gacha);

    /// <summary>What a tap on a spin button leads to: the confirmation, or the way home if its gacha has closed meanwhile.</summary>
    public void Offer(GachaSpinButton button)
    {
        if (CheckOpenPeriod(button.GachaElement!.master))
            Dialogs.Show<GachaConfirmDialog>().Init(button.GachaElement, button.PaymentMethod!, OnConfirm);
        else
            Dialogs.Tell("word_error", "dialog_gachaNotFoundError_message", GoHome);
    }

    /// <summary>Spins the gacha that is stored as <see cref="LastSpin"/>.</summary>
    public void ExecuteGachaSpin()
    {
        errorDialogObj = null;
        MasterDataManager.Instance.DownloadDataVersion(OnStatus, () => { });
    }

    /// <summary>Lifts the black cover that a spin lays over the screen.</summary>
    internal static void Uncover() => Screens.FadeIn(0.125f, 0.25f);

    void OnConfirm(GachaConfirmDialog dialog, GachaElement element, MasterGachaPaymentMethod method)
    {
        if (dialog.Result != GachaConfirmDialog.ActionResult.Spin)
            return;
        // Anew, because the listed element leads to its screen, which the spin may outlive.
        UserDataManager.Instance.SetTemporaryCache(GachaSpinData, new GachaElement(element.master) { spinMethod = method });
        ExecuteGachaSpin();
    }

    /// <summary>Whether the draws are closed for maintenance; if so, the page that says it opens.</summary>
    public static bool TellIfClosed()
    {
        if (ClientConfig.CurrentAppStatus?.gacha != nameof(GameDefine.AppStatus.maintenance))
            return false;
        Dialogs.Show<WebViewDialog>(title: "dialog_error_maintenanceTitlePinpoint")
            .InitMaintenance(ClientConfig.PINPOINT_MAINTENANCE_GACHA_URL);
        return true;
    }

    void OnStatus(APICore<AppGetRequest, byte[]> request)
    {
        if (MasterDataManager.Instance.TryUpdateMaintenance(request) && !TellIfClosed())
            execute(LastSpin!);
    }

    void execute(GachaElement element)
    {
        Cover();
        UserGachaRequest spin = new() { gachaId = element.master.gachaId, paymentMethodId = element.spinMethod!.paymentMethodId };
        VaskAPIExecutor.Instance.Execute(new SuiteUserGachaAPI(spin), OnSpun, afterInterruptionType: AfterInterruptionType.Restart)
            .ErrorHandlingMessageChange = ExplainRefusal;
    }

    static APIErrorHandleActionAssign? ExplainRefusal(HttpClient http, ClientErrorInfomation error)
    {
        var key = (http.ResultInfo.StatusCode, LastSpin?.spinMethod) switch
        {
            (EXECUTE_ERROR_TIME_OVER, _) => "dialog_gachaNotFoundError_message",
            (EXECUTE_ERROR_COIN_NOT_ENOUGH, { IsPaidWithStars: true }) => "dialog_gachaNotEnoughStarError_message",
            (EXECUTE_ERROR_COIN_NOT_ENOUGH, { IsPaidWithTickets: true }) => "dialog_gachaNotEnoughTicketError_message",
            (EXECUTE_ERROR_COIN_NOT_ENOUGH, _) => "dialog_gachaNotEnoughItemError_message",
            _ => null,
        };
        return key == null ? null : new(Word(key), AfterErrorDetectionType.Ok, AfterInterruptionType.Stay);
    }

    void OnSpun(APICore<UserGachaRequest, SuiteUserGachaResponse> request)
    {
        if (!request.Succeeded(out var answer))
        {
            Uncover();
            Screens.ReleaseTapClaim(this);
            if (request.HttpInfo.ResultInfo.StatusCode == EXECUTE_ERROR_TIME_OVER)
                GoHome();
            return;
        }
        // A failure before a retry has lifted the cover.
        Cover();
        Screens.UpdateHeader();
        UserDataManager.Instance.SetTemporaryCache(GachaResponseData, answer.gachaResults);
        LastSpin?.hasBroughtCostumes = answer.updateResources?.userCostumeMap != null;

        var downloadBundles = BundlesOf(answer.gachaResults?.entries ?? []);
        var isMissing = AssetBundleManager.Instance.InitBundleListDownloadInfo(downloadBundles) > 0;
        var loading = Screens.ShowLoadingScreen(this);
        if (isMissing)
            loading.SetupFileListDownload(downloadBundles, OnDownloadFinished, OnDownloadError);
        else
            loading.SetupDummyDownload(0.75f, 0.5f, OnDownloadFinished, OnDownloadError);
    }

    static List<string> BundlesOf(UserGachaResponse[] drawn)
    {
        if (MasterDataManager.Instance.GetMasterCharacterSituation() is { } cards)
            return [.. drawn.Select(card => cards.Get(card.situationId)?.resourceSetName).OfType<string>().Distinct()
                .Select(AssetBundleNames.GetCharacterResourceSetBundleName)];
        Log.Error("MasterData [GetMasterCharacterSituation] Not Found.");
        Dialogs.Tell("word_error", "gacha_unexpectedError_message", () => Scene.Load(SceneNames.Title),
            layer: DisplayLayerType.Layer_TopMost);
        return [];
    }

    /// <summary>The reveal lifts the cover itself, once its pictures have been read.</summary>
    void OnDownloadFinished(DownloadInfo download)
    {
        if (download.resultCode != DownloadResultCode.Success)
            return;
        Screens.ReleaseLoadingScreen(this);
        Screens.ChangeUIScreen(MenuScreenType.GachaSpin, isWaitExitAnimation: false);
        Screens.ReleaseTapClaim(this);
    }

    void OnDownloadError(DownloadInfo download)
    {
        download.errorAction = DownloadErrorAction.None;
        Screens.ReleaseTapClaim(this);
        errorDialogObj ??= Dialogs.Ask("word_error", AssetBundleManager.FailureText(download.resultCode),
            () => StartRoutine(RetryDownload(download)), () => SkipReveal(download), "dialog_button_retry",
            layer: DisplayLayerType.Layer_TopMost);
    }

    IEnumerator RetryDownload(DownloadInfo download)
    {
        errorDialogObj = null;
        yield return Wait.Seconds(0.25f);
        download.errorAction = DownloadErrorAction.Retry;
    }

    /// <summary>The cards are the player's already; without their large pictures they are only listed.</summary>
    void SkipReveal(DownloadInfo download)
    {
        (errorDialogObj, download.errorAction) = (null, DownloadErrorAction.Cancel);
        Screens.ReleaseLoadingScreen(this);
        if (Get<ScreenLayerGachaResult>() is { } result)
            result.InitComponent();
        else
            Screens.ChangeUIScreen(MenuScreenType.GachaResult, isWaitExitAnimation: false);
        Uncover();
        Screens.ShowCoverBg("normalBG");
    }

    void Cover()
    {
        Screens.FadeOut(0, 0);
        Screens.DisableTapScreen(this);
    }

    static void GoHome() => Screens.ChangeUIScreen(MenuScreenType.Home, isWaitExitAnimation: false);
}
