using System.Collections;
using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>Carries the requests of the game's server. They outlive the screens that made them.</summary>
public sealed class APIManager : SingletonComponent<APIManager>
{
    /// <summary>Seconds that a screen waits for changes under way or their outcome, before it goes on without them.</summary>
    const float updateAPIWaitTimeout = 4, leastPatience = 1;

    readonly Dictionary<string, APICoreParam> executingAPI = [];

    /// <summary>Seconds that the next <see cref="CatchUp"/> waits for the server.</summary>
    float patience = updateAPIWaitTimeout;

    /// <summary>When the player's tables were asked for; null before they are there.</summary>
    (ulong Day, int Season)? dateOfTables;

    /// <summary>Enciphers the bodies of requests and answers.</summary>
    public AESCrypt Crypt { get; } = Ciphers.Calls;

    /// <summary>
    /// The changes whose answers were lost, each with its request id, until the player's tables are fetched anew. The server may have
    /// made them. So a player who gives up and then asks for just the same repeats it under its id, and doesn't pay twice. Once another
    /// change on that page has brought tables, the same is asked for anew, and there is no id.
    /// </summary>
    internal Dictionary<string, string?> LostAnswers { get; } = [];

    /// <summary>Whether the open page may lack changes that the server has made.</summary>
    public bool HasLostChanges => LostAnswers.Values.Any(requestId => requestId != null);

    /// <summary>Whether the player's tables may lack what a lost answer told of, or what a new day or season brings.</summary>
    public bool IsBehind => LostAnswers.Count > 0 || (dateOfTables is { } date && date != MasterDataManager.Instance.Date);

    /// <summary>
    /// Whether the server has refused the player's tables, as on a season's first day, whose news only the title fetches. Who asks
    /// through <see cref="VaskAPIExecutor"/> hears why.
    /// </summary>
    public bool IsRefused { get; private set; }

    /// <summary>All tables have come anew.</summary>
    /// <param name="askedOn">The <see cref="MasterDataManager.Date"/> on which they were asked for.</param>
    internal void NoteAllTables((ulong Day, int Season) askedOn)
    {
        LostAnswers.Clear();
        (dateOfTables, patience, IsRefused) = (askedOn, updateAPIWaitTimeout, false);
    }

    /// <param name="requestId">Null for what changes nothing, but would have brought tables.</param>
    internal void NoteLostAnswer(string wish, string? requestId)
    {
        if (LostAnswers.Count == 0)
            patience = updateAPIWaitTimeout;
        LostAnswers[wish] = requestId;
    }

    /// <summary>
    /// A change has succeeded. Its tables also tell of the lost ones on the same page, so whoever asks for one of those wants another. One
    /// that repeats a lost one, or brings no tables, such as a new password, leaves the others to be repeated.
    /// </summary>
    internal void NoteAnswer(string wish, string requestId, bool bringsTables)
    {
        if ((LostAnswers.Remove(wish, out var lost) && lost == requestId) || !bringsTables)
            return;
        foreach (var other in LostAnswers.Keys.Where(other => PageOf(other) == PageOf(wish)).ToArray())
            LostAnswers[other] = null;

        // The addresses of a page's offers differ only in their end.
        static string PageOf(string wish) => wish[..wish.LastIndexOf('/')];
    }

    /// <summary>Starts a request of an address below the server's. Its outcome comes in a later frame.</summary>
    public string CallAPI<A, B>(string api, APICoreParam.Method method, A request, OnAPIEventHandler<A, B> onCallBackResponse,
        string? requestId = null)
    {
        var core = new APICore<A, B>(ClientConfig.ApiUrlBase + api.TrimStart('/'), method, request, requestId);
        core.onAPICallBackReponse += onCallBackResponse;
        core.onAPICompleted += done => executingAPI.Remove(done.ApiID);
        CallRetry(core);
        return core.ApiID;
    }

    /// <summary>Sends a request again, as it is.</summary>
    public void CallRetry<A, B>(APICore<A, B> core)
    {
        executingAPI[core.ApiID] = core;
        StartRoutine(core.SendRequest());
    }

    public APICoreParam? GetExecutingAPI(string apiId) => executingAPI.GetValueOrDefault(apiId);

    /// <summary>Whether a request that may change something is under way.</summary>
    public bool IsExecutingUpdateAPI() =>
        executingAPI.Values.Any(core => core.CallMethod is APICoreParam.Method.POST or APICoreParam.Method.PUT);

    /// <summary>Whether a change other than this one, a deletion too, waits for its answer.</summary>
    public bool IsExecutingUpdateAPI(string ignoreApiId) =>
        executingAPI.Values.Any(core =>
            core.ApiID != ignoreApiId && core.CallMethod != APICoreParam.Method.GET && core.CurrentState == APIState.WaitResponse);

    public IEnumerator WaitFinishUpdateAPI() => WaitWhile(IsExecutingUpdateAPI, updateAPIWaitTimeout);

    public IEnumerator WaitFinishUpdateAPI(string ignoreApiId) => WaitWhile(() => IsExecutingUpdateAPI(ignoreApiId), updateAPIWaitTimeout);

    /// <summary>Fetches all tables of the player once no change is under way. It waits less each time the server stays silent.</summary>
    public IEnumerator CatchUp()
    {
        yield return WaitWhile(IsExecutingUpdateAPI, patience);
        if (!IsExecutingUpdateAPI())
        {
            // By the server's clock the new day may be a moment away.
            var clock = new GetServerSystemAPI();
            yield return Ask(clock);
            if (clock.IsSuccess && IsBehind)
                yield return Ask(new SuiteUserAPI());
        }
        if (IsBehind)
            patience = Math.Max(patience / 2, leastPatience);
    }

    IEnumerator Ask<A, B>(APICaller<A, B> caller)
    {
        var request = GetExecutingAPI(caller.Execute(null))!;
        yield return WaitWhile(() => request.CurrentState == APIState.WaitResponse, patience);
        request.Abort();
        IsRefused = request.HttpInfo.ResultInfo.HttpStatus == HttpResult.Status.ClientError;
    }

    public IEnumerator WaitFinishAllAPI() => WaitWhile(() => executingAPI.Count > 0, float.PositiveInfinity);

    static IEnumerator WaitWhile(Func<bool> condition, float atMost)
    {
        for (var waited = 0f; condition() && waited < atMost; waited += Time.UnscaledDelta)
            yield return null;
    }

    /// <summary>What tells the server who calls, and with which versions.</summary>
    public static IEnumerable<KeyValuePair<string, string>> CallerHeaders()
    {
        yield return new("X-ClientVersion", ClientConfig.ClientVersion);
        if (ClientConfig.CurrentAppStatus is { } status)
        {
            yield return new("X-DataVersion", status.dataVersion ?? "");
            yield return new("X-MasterDataVersion", status.masterDataVersion ?? "");
        }
        yield return new("X-Signature", UserAccountManager.Instance.UserHashCode);
        if (UserAccountManager.Instance.UserToken is { } token)
            yield return new("X-Token", token);
    }
}
