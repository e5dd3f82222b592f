using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Events;

/// <summary>The player's live boosts, with those that have come back since the last look.</summary>
public sealed class GetUserLiveBoostAPI() : APICaller<EmptyRequest, UserLiveBoost>(Method.GET, new())
{
    protected override string Path => $"user/{AccountId}/liveboost";

    protected override void Store(UserLiveBoost answer) => UserDataManager.Instance.UpdateUserLiveBoost(answer);
}

/// <summary>Buys live boosts for stars. It stores nothing: the answer doesn't tell the stars that are left.</summary>
public sealed class RecoverLiveBoostAPI(uint recoverValue)
    : APICaller<Recover, UserLiveBoost>(Method.PUT, new() { recoverValue = recoverValue })
{
    protected override string Path => $"user/{PlayerId}/liveboost";
}
