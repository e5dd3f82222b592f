/*
 * Posts to a path made of both ids, so SetPathParameter has to come before Execute; a caller can
 * take the callback or watch IsDone and IsSuccess.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Map;

/// <summary>Tells the server that a talk's scenario was opened; the first time, the answer brings experience.</summary>
public sealed class PlayActionSetAPI() : APICaller<PlayActionSetRequest, SuitePlayActionSetResponse>(Method.POST, new())
{
    uint areaId, actionSetId;

    public bool IsDone { get; private set; }

    /// <summary>
    /// Means something only once IsDone is true; until then it is false as well.
    /// </summary>
    public bool IsSuccess { get; private set; }

    protected override string Path => $"suite/user/{PlayerId}/area/{areaId}/actionset/{actionSetId}";

    public void SetPathParameter(uint areaId, uint actionSetId) => (this.areaId, this.actionSetId) = (areaId, actionSetId);

    public override string Execute(OnAPIEventHandler<PlayActionSetRequest, SuitePlayActionSetResponse>? onCallBackResponse)
    {
        (IsDone, IsSuccess) = (false, false);
        return base.Execute(onCallBackResponse);
    }

    /// <summary>
    /// Sets the flags before the base method runs, so that they are current for whatever it calls.
    /// </summary>
    protected override void onCallBack(APICore<PlayActionSetRequest, SuitePlayActionSetResponse> apiCore)
    {
        (IsDone, IsSuccess) = (true, apiCore.Succeeded(out _));
        base.onCallBack(apiCore);
    }
}
