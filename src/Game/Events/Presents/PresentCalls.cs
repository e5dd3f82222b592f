using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Events;

/// <summary>The waiting presents that follow the one with this id; without an id, the first ones.</summary>
public sealed class GetPresentListAPI(ulong? after, int limit) : APICaller<EmptyRequest, UserPresentList>(Method.GET, new())
{
    protected override string Path => $"user/{PlayerId}/present?{(after == null ? "" : $"start={after}&")}limit={limit}";

    /// <summary>Presents arrive and expire while the game runs, so the badge follows the latest count.</summary>
    protected override void Store(UserPresentList answer) =>
        UserDataManager.Instance.UpdateUserResourceCount(new() { present = answer.pagination?.record ?? 0 });
}

/// <summary>The received presents that follow the entry with this id; without an id, the first ones.</summary>
public sealed class GetPresentHistoryListAPI(ulong? after, int limit) : APICaller<EmptyRequest, UserPresentHistoryList>(Method.GET, new())
{
    protected override string Path => $"user/{PlayerId}/presenthistory?{(after == null ? "" : $"start={after}&")}limit={limit}";
}

/// <summary>Receives presents. The answer lists those that were still in the box.</summary>
public sealed class ObtainPresentAPI(IEnumerable<ulong> presentIds) : APICaller<UserPresentList, ObtainPresentResponse>(
    Method.POST, new() { entries = [.. presentIds.Select(id => new UserPresent { presentId = id })] })
{
    protected override string Path => $"suite/user/{PlayerId}/present";
}
