using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Results;

/// <summary>
/// Keeps the result of a solo live on the device until the server has answered it, so that neither the program's end nor a way back
/// to the title loses it.
/// </summary>
public static class UnsentResults
{
    static UnsentResult[] All => PersistentDataUtility.LoadUnsentResults()?.entries ?? [];

    public static UnsentResult Keep(uint musicId, MusicClearRequest request)
    {
        var result = new UnsentResult
        {
            userId = UserDataManager.Instance.UserInfo!.userId,
            musicId = musicId,
            requestId = Guid.NewGuid().ToString("N"),
            request = request,
        };
        Save([.. All, result]);
        return result;
    }

    public static void Forget(UnsentResult result) => Save([.. All.Where(kept => kept.requestId != result.requestId)]);

    /// <summary>
    /// Sends each of the account's results once, and tells the player of those that were answered. One that fails again waits for the
    /// next log-in, so that it never keeps the player out. To be called before the player's tables are fetched.
    /// </summary>
    public static void Deliver(Action then)
    {
        var userId = UserAccountManager.Instance.LoadAccountData()?.userId;
        var waiting = new Queue<UnsentResult>(All.Where(result => result.userId == userId));
        SendNext();

        void SendNext()
        {
            if (waiting.TryDequeue(out var result))
                Send(result, SendNext);
            else
                then();
        }
    }

    static void Send(UnsentResult result, Action then)
    {
        var api = new MusicClearAPI(result) { IsLate = true };
        VaskAPIExecutor.Instance.Execute(api, ended =>
        {
            var isPaid = api.IsSuccess || ended.Result!.clientErrorInfo.Response?.errorCode == ClientErrorResponse.ERROR_CODE_RESULT_PAID;
            var title = MasterMusicUtil.GetMusicData(result.musicId)?.Title ?? "";
            if (isPaid || api.IsRefused)
                Dialogs.Tell("result_late_title", isPaid ? Phrase.Of("result_late_paid", title) : Phrase.Of("result_refused"), then);
            else
                then();
        }).ErrorHandlingMessageChange = static (_, _) =>
            new("", APICoreParam.AfterErrorDetectionType.Through, APICoreParam.AfterInterruptionType.Stay);
    }

    static void Save(UnsentResult[] results)
    {
        if (results.Length == 0)
            PersistentDataUtility.DeleteUnsentResults();
        else
            PersistentDataUtility.SaveUnsentResults(new() { entries = results });
    }
}
