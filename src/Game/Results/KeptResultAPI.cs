using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Results;

/// <summary>Sends a result that the device keeps, and forgets it once the server has paid or refused it.</summary>
public abstract class KeptResultAPI<A, B>(APICoreParam.Method method, A request, UnsentResult result)
    : APICaller<A, B>(method, request)
{
    public bool IsSuccess { get; private set; }

    /// <summary>The server has said no, and would do so every time.</summary>
    public bool IsRefused { get; private set; }

    /// <summary>The result is one of an earlier session, so that the tables in its answer may be out of date.</summary>
    public bool IsLate { private get; init; }

    protected UnsentResult Kept => result;

    protected override string? RequestId => result.requestId;

    protected override void Store(B answer)
    {
        if (!IsLate)
            base.Store(answer);
    }

    protected override void onCallBack(APICore<A, B> apiCore)
    {
        (IsSuccess, IsRefused) = (apiCore.Succeeded(), ResultRefusal.IsRefusal(apiCore.HttpInfo.ResultInfo.StatusCode));
        if (IsSuccess || IsRefused)
            UnsentResults.Forget(result);
        base.onCallBack(apiCore);
    }
}
