using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Results;

/// <summary>
/// Keeps the result of a live on the device until the server has answered it, so that neither the program's end nor a way back
/// to the title loses it.
/// </summary>
public static class UnsentResults
{
    static UnsentResult[] All => PersistentDataUtility.LoadUnsentResults()?.entries ?? [];

    public static UnsentResult Keep(uint musicId, MusicClearRequest request) => Add(All, new() { musicId = musicId, request = request });

    /// <summary>Takes the place of what was kept of the same live before.</summary>
    public static UnsentResult Keep(UserMultiRoomRequest request) => Add(
        All.Where(kept => (kept.roomRequest?.roomId, kept.roomRequest?.seq) != (request.roomId, request.seq)),
        new() { musicId = request.musicId, roomRequest = request });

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
            if (!waiting.TryDequeue(out var result))
                then();
            else if (result.roomRequest != null)
                Send(new SuiteClearMultiLiveAPI(result) { IsLate = true }, result, SendNext);
            else
                Send(new MusicClearAPI(result) { IsLate = true }, result, SendNext);
        }
    }

    static UnsentResult Add(IEnumerable<UnsentResult> others, UnsentResult result)
    {
        (result.userId, result.requestId) = (UserDataManager.Instance.UserInfo!.userId, Guid.NewGuid().ToString("N"));
        Save([.. others, result]);
        return result;
    }

    static void Send<A, B>(KeptResultAPI<A, B> api, UnsentResult result, Action then) where B : ILiveRewards
    {
        VaskAPIExecutor.Instance.Execute(api, ended =>
        {
            var isPaid = api.IsSuccess || ended.Result!.clientErrorInfo.Response?.errorCode == ClientErrorResponse.ERROR_CODE_RESULT_PAID;
            var wasForEvent = (result.request?.eventId ?? result.roomRequest?.eventId) is > 0;
            var isWithoutPoints = wasForEvent && ended.Succeeded(out var answer) && answer.storyEventResponse == null;
            var title = MasterMusicUtil.GetMusicData(result.musicId)?.Title ?? "";
            if (isPaid || api.IsRefused)
                Dialogs.Tell("result_late_title", !isPaid ? Phrase.Of("result_refused")
                    : Phrase.Of(isWithoutPoints ? "result_late_paidNoEvent" : "result_late_paid", title), then);
            else
                then();
        }).ErrorHandlingMessageChange = static (_, _) =>
            new("", APICoreParam.AfterErrorDetectionType.Through, APICoreParam.AfterInterruptionType.Stay);
    }

    static void Save(UnsentResult[] results) => PersistentDataUtility.SaveUnsentResults(new() { entries = results });
}
