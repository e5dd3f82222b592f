/*
 * Leads from the end of the tap animation to the menu scene as a small state machine. setupProcess
 * walks a table of steps and starts each one when processState reaches its state; the steps send
 * requests or write to disk, and their callbacks set the next state. A failed request leaves the
 * state alone, so the routine stands still until callbackCancel stops it and returns the title to
 * idle. Fail does the same and adds a message, while BeginAgain starts the whole way over without
 * another tap.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Results;
using Lanelight.Tutorial;

namespace Lanelight.Boot;

/// <summary>
/// The way from the title into the game: an account, the log-in, the game's tables, the player's own, the server's time.
/// Each answer opens the next step. A request that fails asks the player; who gives up is back at the title.
/// </summary>
partial class TitleController
{
    enum TitleProcessState { None, GetAdId, RegisterUser, AuthUser, GetMasterData, GetUserData, GetServerDate, Complete }

    /// <summary>
    /// In seconds. After that the way goes on with an empty id.
    /// </summary>
    const float AdIdPatience = 4;

    TitleProcessState processState;
    Routine? enumerator;

    static MasterDataManager Master => MasterDataManager.Instance;

    [CalledBy("touch_to_start")]
    void onFinishTouchToStartAnimation()
    {
        // Two runs side by side would both answer to the same state and start a step twice.
        enumerator?.Stop();
        enumerator = StartRoutine(setupProcess());
        Account.StartGetAdId(null);
    }

    IEnumerator setupProcess()
    {
        // Lets onFinishTouchToStartAnimation reach StartGetAdId before the id is first looked at,
        // even if the routine runs up to its first yield at once.
        yield return null;
        for (var waited = 0f; Account.AdId.Length == 0 && waited < AdIdPatience; waited += Time.Delta)
            yield return null;
        // A choice that was sent on the way here belongs to the last log-in.
        yield return APIManager.Instance.WaitFinishUpdateAPI(ignoreApiId: "");
        processState = TitleProcessState.RegisterUser;

        (TitleProcessState State, Action Start)[] steps =
        [
            (TitleProcessState.RegisterUser, setupUserAccount),
            (TitleProcessState.AuthUser, loginUser),
            (TitleProcessState.GetMasterData, downloadMasterData),
            (TitleProcessState.GetUserData, () => UnsentResults.Deliver(downloadUserData)),
            (TitleProcessState.GetServerDate, getServerDate),
            (TitleProcessState.Complete, completeTitleProcess),
        ];
        // The order of the table is the order of the states, and each step is started once per
        // run.
        foreach (var (state, start) in steps)
        {
            // Tests for equality, so a callback must set exactly the next state of the table; a
            // skipped one would be waited for without end. A step may also set it at once: with a
            // stored account setupUserAccount sets AuthUser itself, and loginUser starts in the
            // same frame.
            while (processState != state)
                yield return null;
            start();
        }
    }

    /// <summary>Back to where the title waits for a tap.</summary>
    void callbackCancel()
    {
        processState = TitleProcessState.None;
        playIdle();
        enumerator?.Stop();
    }

    /// <summary>An account that the server gave and that couldn't be kept is written first.</summary>
    void setupUserAccount()
    {
        // Returning here leaves the state at RegisterUser, so no log-in starts until the way is
        // begun afresh.
        if (Account.LoadAccountData() == null && IsAccountDamaged())
            return;
        // Looked at before the stored account, and a new one is registered only when there is
        // neither. Otherwise an account still waiting to be written could be passed over.
        if (Account.HasUnsavedAccount)
            StartRoutine(Keep(Account.OverwriteAccountData, TitleProcessState.AuthUser));
        else if (Account.LoadAccountData() != null)
            processState = TitleProcessState.AuthUser;
        else
            Account.RegisterUserAccount(callbackPostUserAPI, callbackCancel);
    }

    void callbackPostUserAPI(APICore<UserPostRequest, byte[]> request)
    {
        if (!request.Succeeded(out var answer))
            Log.Error("account data register error.");
        else
            StartRoutine(Keep(() => Account.SaveAccountData(answer, isAPI: true), TitleProcessState.AuthUser));
    }

    void loginUser() => Account.LoginUser(callbackLoginUser, callbackCancel);

    void callbackLoginUser(APICore<UserAuthRequest, EmptyResponse> request)
    {
        if (request.Succeeded())
        {
            processState = TitleProcessState.GetMasterData;
            return;
        }
        if (LeavesHome(request))
        {
            BeginAgain();
            return;
        }
        Log.Error("login error.");
        // Any other failure ends here with the state still at AuthUser. The Result! below relies
        // on this check.
        if (!UserAccountManager.IsRefused(request))
            return;
        // A refusal without a response gives a null code, which matches neither constant and so
        // ends at the general auth403 text.
        StartRoutine(OfferWaysOn(request.Result!.clientErrorInfo.Response?.errorCode switch
        {
            ClientErrorResponse.ERROR_CODE_ACCOUNT_MOVED => "dialog_lostAccount_moved",
            ClientErrorResponse.ERROR_CODE_SAVED_DATA_DAMAGED => "dialog_error_savedDataDamaged",
            _ => "dialog_error_auth403",
        }));
    }

    void onDeleteAccount()
    {
        // A deletion that fails skips BeginAgain and goes back to the title with a reason.
        // Exceptions of other kinds pass through.
        try
        {
            Account.DeleteAccountData();
            BeginAgain();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The account can't be set aside", e);
            Fail(SaveTrouble.Reason);
        }
    }

    void BeginAgain()
    {
        callbackCancel();
        // callbackCancel has just set None. No step waits for GetAdId; setupProcess replaces it
        // with RegisterUser once its waits are over.
        processState = TitleProcessState.GetAdId;
        onFinishTouchToStartAnimation();
    }

    void downloadMasterData()
    {
        Master.Initialize();
        Master.DownloadDataVersion(callbackGetAppAPI, callbackCancel);
    }

    void callbackGetAppAPI(APICore<AppGetRequest, byte[]> request)
    {
        if (!request.Succeeded(out var answer))
        {
            Log.Error("master data version download error.");
            return;
        }
        Master.SetAppGetResponseData(answer);
        // No status at all counts as a failed connection. An obsolete client gets the update
        // dialog instead of the tables, and the state stays at GetMasterData.
        if (ClientConfig.CurrentAppStatus is not { } status)
            Fail("dialog_error_connectionFailedMesage");
        else if (status.clientStatus == AppGetResponse.CLIENT_STATUS_OBSOLETE)
            Dialogs.Show<AppUpdateDialog>(callbackCancel);
        else
            Master.DownloadMasterData(callbackGetMasterDataAPI, callbackCancel);
    }

    /// <summary>Without a request the tables of this device are the latest.</summary>
    void callbackGetMasterDataAPI(APICore<SuiteMasterGetRequest, byte[]>? request)
    {
        // Stays null when there is no request, and then the way goes on without writing anything.
        // Only an answer with bytes passes through Keep.
        byte[]? answer = null;
        if (request != null && !request.Succeeded(out answer))
            Log.Error("master data download error.");
        else if (answer == null)
            processState = TitleProcessState.GetUserData;
        else
            StartRoutine(Keep(() => Master.SaveMasterData(answer), TitleProcessState.GetUserData));
    }

    void downloadUserData() => Send(new SuiteUserAPI(), TitleProcessState.GetServerDate, "get user data error.",
        answer => TutorialManager.Instance.Initialize(answer.user?.userRegistration?.tutorialStatus));

    void getServerDate() => Send(new GetServerSystemAPI(), TitleProcessState.Complete, "sync server date error.");

    static void completeTitleProcess()
    {
        // Undoes the loading at the start of PlaySplash; the menu scene is loaded once the
        // fade-out has ended.
        foreach (var sheet in CueSheets)
            SoundManager.Instance.RemoveCueSheet(sheet);
        ScreenManager.Instance.FadeOut(0, 0.12f, () => Scene.Load(SceneNames.Menu));
    }

    /// <summary>The endpoint keeps what the answer brings.</summary>
    void Send<TRequest, TResponse>(APICaller<TRequest, TResponse> endpoint, TitleProcessState next, string complaint,
        Action<TResponse>? then = null) =>
        VaskAPIExecutor.Instance.Execute(endpoint, request =>
        {
            if (!request.Succeeded(out var answer))
            {
                Log.Error(complaint);
                return;
            }
            // Runs before the state moves, so the tutorial status, for instance, is set before the
            // server's time is asked for.
            then?.Invoke(answer);
            processState = next;
        }, callbackCancel);

    /// <summary>Writes to the disk beside the main thread, and goes on when all is safe.</summary>
    IEnumerator Keep(Func<bool> save, TitleProcessState next)
    {
        // Looked at once a frame instead of blocking, so that the state and the dialogs are
        // touched from this routine and not from the background work.
        var saving = Background.Run(save);
        while (!saving.IsCompleted)
            yield return null;
        if (saving.Result)
            processState = next;
        else
            Fail(SaveTrouble.Reason);
    }

    void Fail(Phrase text)
    {
        // Stops setupProcess first, so that no further step starts behind the message.
        callbackCancel();
        Dialogs.Tell("word_error", text);
    }
}
