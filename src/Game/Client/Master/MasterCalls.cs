using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Client;

/// <summary>What the server expects of the client, as it came.</summary>
public sealed class GetAppAPI(AppGetRequest request) : APICaller<AppGetRequest, byte[]>(Method.GET, request)
{
    protected override string Path => "application";
}

/// <summary>All tables that are the same for every player, as they came.</summary>
public sealed class GetSuiteMasterAPI(SuiteMasterGetRequest request) : APICaller<SuiteMasterGetRequest, byte[]>(Method.GET, request)
{
    protected override string Path => "suite/master";
}

/// <summary>Sets the clock that the game goes by.</summary>
public sealed class GetServerSystemAPI() : APICaller<EmptyRequest, ServerSystem>(Method.GET, new())
{
    public bool IsDone { get; private set; }

    public bool IsSuccess { get; private set; }

    protected override string Path => "system/application";

    public override string Execute(OnAPIEventHandler<EmptyRequest, ServerSystem>? onCallBackResponse)
    {
        (IsDone, IsSuccess) = (false, false);
        return base.Execute(onCallBackResponse);
    }

    protected override void Store(ServerSystem answer)
    {
        IsSuccess = true;
        MasterDataManager.Instance.UpdateServerDate(answer.serverDate);
    }

    protected override void onCallBack(APICore<EmptyRequest, ServerSystem> apiCore)
    {
        IsDone = true;
        base.onCallBack(apiCore);
    }
}
