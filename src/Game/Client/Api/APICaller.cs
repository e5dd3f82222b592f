using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Client;

public interface IAPICaller<A, B>
{
    string Execute(OnAPIEventHandler<A, B>? onCallBackResponse);

    void AddCallback(OnAPIEventHandler<A, B> onCallBackResponse);

    void ClearCallBack();
}

/// <summary>
/// An operation of the server. Each is a class of its own that knows its address; run it through
/// <see cref="VaskAPIExecutor"/>. A new one is made for each call.
/// </summary>
/// <remarks>
/// <code>
/// public sealed class SuiteLoginBonusAPI(uint id) : APICaller&lt;EmptyRequest, SuiteUserLoginBonus&gt;(Method.PUT, new())
/// {
///     protected override string Path => $"suite/user/{PlayerId}/loginbonus/{id}";
/// }
/// </code>
/// </remarks>
public abstract class APICaller<A, B>(APICoreParam.Method method, A request) : IAPICaller<A, B>
{
    OnAPIEventHandler<A, B>? onFinishAPI;

    /// <summary>Below the server's own.</summary>
    protected abstract string Path { get; }

    protected A Request => request;

    /// <summary>For an operation that is carried out once however often it is sent, also after a restart.</summary>
    protected virtual string? RequestId => null;

    /// <summary>The player's id; 0 before their data is there.</summary>
    protected static ulong PlayerId => UserDataManager.Instance.UserInfo?.userId ?? 0;

    /// <summary>Whose account this device holds; known before anything else of the player is.</summary>
    protected static ulong AccountId => UserAccountManager.Instance.LoadAccountData()?.userId ?? 0;

    /// <summary>Starts the request and returns its id. Callbacks hear of success and failure alike, first added first.</summary>
    public virtual string Execute(OnAPIEventHandler<A, B>? onCallBackResponse)
    {
        onFinishAPI += onCallBackResponse;
        return APIManager.Instance.CallAPI<A, B>(Path, method, request, onCallBack, RequestId);
    }

    /// <summary>Runs it through <see cref="VaskAPIExecutor"/>, for a caller who has nothing to do unless it succeeds.</summary>
    public APICoreParam Send(Action<B> onAnswer, AfterErrorDetectionType errorDialogType = AfterErrorDetectionType.RetryCancel,
        AfterInterruptionType afterInterruptionType = AfterInterruptionType.Stay) =>
        VaskAPIExecutor.Instance.Execute(this, ended =>
        {
            if (ended.Succeeded(out var answer))
                onAnswer(answer);
        }, errorDialogType: errorDialogType, afterInterruptionType: afterInterruptionType);

    public void AddCallback(OnAPIEventHandler<A, B> onCallBackResponse) => onFinishAPI += onCallBackResponse;

    public void ClearCallBack() => onFinishAPI = null;

    /// <summary>
    /// Takes over what the answer brings, before anybody hears of it: by itself the tables of the player that the
    /// operation has changed.
    /// </summary>
    protected virtual void Store(B answer)
    {
        if (answer is IUpdatesResources { updateResources: { } changed })
            UserDataManager.Instance.UpdateAll(changed);
    }

    protected virtual void onCallBack(APICore<A, B> apiCore)
    {
        if (apiCore.Succeeded(out var answer))
            Store(answer);
        onFinishAPI?.Invoke(apiCore);
    }
}
