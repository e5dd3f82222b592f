/*
 * Defines the calls that read the player's tables again and keeps account of whether their answers
 * arrived. A lost answer is noted under the call's path, and a later success on the same path
 * clears it.
 */
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Client;

/// <summary>Reads what the server may have changed. If that fails, the next screen fetches all tables of the player.</summary>
public abstract class GetTablesAPI<A, B>(A request) : APICaller<A, B>(Method.GET, request)
{
    protected override void onCallBack(APICore<A, B> apiCore)
    {
        if (apiCore.Succeeded())
            APIManager.Instance.LostAnswers.Remove(Path);
        else
            APIManager.Instance.NoteLostAnswer(Path, requestId: null);
        // Comes last, so that the lost answers are up to date before the base class goes on.
        base.onCallBack(apiCore);
    }
}

public sealed class GetUserAPI(UserGetRequest request) : GetTablesAPI<UserGetRequest, UserGetResponse>(request)
{
    protected override string Path => $"user/{AccountId}/";
}

/// <summary>Fetches all tables of the player.</summary>
public sealed class SuiteUserAPI() : GetTablesAPI<SuiteUserGetRequest, SuiteUserGetResponse>(new() { userId = AccountId })
{
    (ulong Day, int Season) askedOn;

    protected override string Path => $"suite/user/{Request.userId}";

    public override string Execute(OnAPIEventHandler<SuiteUserGetRequest, SuiteUserGetResponse>? onCallBackResponse)
    {
        // Taken before the request leaves, so a day that changes on the way isn't mistaken for the
        // day of the tables.
        askedOn = MasterDataManager.Instance.Date;
        return base.Execute(onCallBackResponse);
    }

    protected override void Store(SuiteUserGetResponse answer)
    {
        // The tables are stored before they are noted as fetched.
        UserDataManager.Instance.UpdateAll(answer);
        APIManager.Instance.NoteAllTables(askedOn);
    }
}
