using System.Net;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Client;

/// <summary>
/// Runs the requests of screens, and is the one place where a failure becomes a dialog. Each scene that asks the server
/// has its own.
/// </summary>
public sealed class VaskAPIExecutor : Component
{
    static readonly WeakComponent<VaskAPIExecutor> instance = new();

    bool isLoggedOut;

    /// <summary>The question that shows, and the failed requests that its answer is for.</summary>
    (AbstractDialog Dialog, string Message, List<Failure> Failures)? question;

    public static VaskAPIExecutor Instance => (instance.Target ??= Scene.Find<VaskAPIExecutor>())!;

    /// <summary>In front of everything that a request may be made from, and of the tap cover.</summary>
    public DisplayLayerType DialogLayer { get; init; } = DisplayLayerType.Layer_TopMost;

    /// <summary>
    /// Starts a request. Nothing can be tapped until it has ended. The callback hears of success and failure alike, and
    /// again after a retry, but not once the player has left the scene.
    /// </summary>
    /// <param name="onInterruption">Called when the player gives up after a failure.</param>
    /// <returns>The request, to which the caller may add <see cref="APICoreParam.ErrorHandlingMessageChange"/>.</returns>
    public APICoreParam Execute<A, B>(IAPICaller<A, B> caller, OnAPIEventHandler<A, B>? onCallBackResponse = null,
        Action? onInterruption = null, AfterErrorDetectionType errorDialogType = AfterErrorDetectionType.RetryCancel,
        AfterInterruptionType afterInterruptionType = AfterInterruptionType.Stay, bool showLoadingIndicator = true)
    {
        caller.ClearCallBack();
        caller.AddCallback(apiCore =>
        {
            if (!this.Exists())
                return;
            OnFinish(apiCore);
            onCallBackResponse?.Invoke(apiCore);
        });
        var request = APIManager.Instance.GetExecutingAPI(caller.Execute(null))!;
        (request.AfterErrorDetaction, request.AfterInterruption) = (errorDialogType, afterInterruptionType);
        (request.OnInterruption, request.ShowIndicator) = (onInterruption, showLoadingIndicator);
        Cover(request);
        return request;
    }

    /// <summary>
    /// Each request holds cover and indicator for itself, so that they stay until the last has ended. A scene without menus has
    /// neither.
    /// </summary>
    static void Cover(APICoreParam request)
    {
        if (!ScreenManager.Instance.Exists())
            return;
        ScreenManager.Instance.DisableTapScreen(request);
        if (request.ShowIndicator)
            ScreenManager.Instance.ShowNetworkIndicatorScreen(request);
    }

    static void Uncover(APICoreParam request)
    {
        if (!ScreenManager.Instance.Exists())
            return;
        ScreenManager.Instance.ReleaseTapClaim(request);
        if (request.ShowIndicator)
            ScreenManager.Instance.ReleaseNetworkIndicatorScreen(request);
    }

    void OnFinish<A, B>(APICore<A, B> request)
    {
        Uncover(request);
        var (state, error) = request.Result!;
        if (state == APIState.SuccessComplete)
            return;

        var handling = request.ErrorHandlingMessageChange?.Invoke(request.HttpInfo, error);
        if (handling == null && WhyLoggedOut(request.HttpInfo.ResultInfo.StatusCode, error.Response?.errorCode) is { } reason)
        {
            TellLoggedOut(reason);
            return;
        }
        handling ??= new(MessageFor(state, request.HttpInfo.ResultInfo.StatusCode),
            request.AfterErrorDetaction, request.AfterInterruption);
        if (handling.ErrorDetectionType == AfterErrorDetectionType.Through)
            return;

        if (state == APIState.UpdateRequired)
            Dialogs.Show<AppUpdateDialog>(ToTitle, layer: DialogLayer);
        else if (state == APIState.ServerMaintenance && Scene.Name == SceneNames.Title)
            ShowMaintenancePage();
        else if (state == APIState.ServerMaintenance)
            Dialogs.Tell("dialog_error_maintenanceTitle", "dialog_error_maintenanceMessage", ToTitle, "word_toTitle", DialogLayer);
        else if (state == APIState.UpdateDataRequired)
            Dialogs.Tell("word_confirm", "dialog_error_updateDataVersion", ToTitle, "word_toTitle", DialogLayer);
        else if (handling.ErrorDetectionType == AfterErrorDetectionType.RetryCancel)
            AskWhetherToRetry(handling.Message, new(request, handling, () => Retry(request)));
        else
            Dialogs.Tell("word_error", new(handling.Message), () => GiveUp([new(request, handling)]), layer: DialogLayer);
    }

    /// <summary>Requests that fail for the same reason while the player is being asked about one of them go with the answer.</summary>
    void AskWhetherToRetry(string message, Failure failure)
    {
        if (question is { } asked && asked.Message == message && asked.Dialog.Exists()
            && asked.Dialog.CurrentState < AbstractDialog.DialogState.PlayCloseAnimation)
        {
            asked.Failures.Add(failure);
            return;
        }
        List<Failure> failures = [failure];
        var dialog = Dialogs.Ask("word_error", new(message), () => failures.ForEach(static failure => failure.Retry!()),
            () => GiveUp(failures), "dialog_button_retry", layer: DialogLayer);
        question = (dialog, message, failures);
    }

    /// <summary>A text key when the log-in has ended, so that no request can succeed before the title has made a new one.</summary>
    static string? WhyLoggedOut(int status, string? code) => (status, code) switch
    {
        (401, _) or (_, ClientErrorResponse.ERROR_CODE_ACCOUNT_MOVED) => "dialog_error_loggedInElsewhere",
        (_, ClientErrorResponse.ERROR_CODE_UNKNOWN_ACCOUNT or ClientErrorResponse.ERROR_CODE_SAVED_DATA_DAMAGED) =>
            "dialog_error_accountGone",
        _ => null,
    };

    /// <summary>Tells the player once, however many requests find it out.</summary>
    void TellLoggedOut(string reason)
    {
        if (!isLoggedOut)
            Dialogs.Tell("word_error", reason, ToTitle, "word_toTitle", DialogLayer);
        isLoggedOut = true;
    }

    static string MessageFor(APIState state, int status) => state switch
    {
        APIState.ConnectionFailed => Word("dialog_error_serverConnectionFailedMesage"),
        APIState.Timeout => Word("dialog_error_connectionTimeOutMesage"),
        APIState.UnknownFailed when status == (int)WebExceptionStatus.SecureChannelFailure => Word(ClientConfig.Server.Fingerprint == null
            ? "dialog_error_unknownCertificate"
            : "dialog_error_otherCertificate"),
        APIState.HttpServerError when status == 507 =>
            PlayerFolder.HoldsServer ? SaveTrouble.Reason.Text : Word("dialog_error_serverCannotSave"),
        _ => Word("dialog_error_connectionFailedMesage"),
    };

    /// <summary>Sends a request that has failed again under its old id, so that the server carries it out once at most.</summary>
    public static void Retry<A, B>(APICore<A, B> request)
    {
        APIManager.Instance.CallRetry(request);
        Cover(request);
    }

    void GiveUp(List<Failure> failures)
    {
        foreach (var failure in failures)
            failure.Request.OnInterruption?.Invoke();
        if (failures.Exists(static failure => failure.Handling.InterruptionType == AfterInterruptionType.Restart))
            Dialogs.Tell("word_error", "dialog_error_backToTitleMessage", ToTitle, layer: DialogLayer);
    }

    void ShowMaintenancePage() => Dialogs.Show<WebViewDialog>(ToTitle, title: "dialog_error_maintenanceTitle", layer: DialogLayer)
        .InitMaintenance(string.Format(ClientConfig.GENERAL_MAINTENANCE_URL, ClientConfig.ClientVersionNoSnapShot));

    /// <summary>The way out of every trouble: everything begins anew there.</summary>
    static void ToTitle() => Scene.Load(SceneNames.Title);

    sealed record Failure(APICoreParam Request, APIErrorHandleActionAssign Handling, Action? Retry = null);
}
