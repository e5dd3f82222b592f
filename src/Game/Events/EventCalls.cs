using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Events;

/// <summary>
/// How the player's event stands. The first answer alone brings the opening story with its rewards, so whoever gives up on it gets it at
/// the next visit.
/// </summary>
public sealed class UserStoryEventTopAPI(uint eventId) : APICaller<EmptyRequest, UserStoryEventTopResponse>(Method.GET, new())
{
    static string? unansweredId;

    protected override string Path => $"user/{PlayerId}/event/{eventId}/story/top";

    protected override string? RequestId => unansweredId ??= Guid.NewGuid().ToString("N");

    protected override void onCallBack(APICore<EmptyRequest, UserStoryEventTopResponse> apiCore)
    {
        if (apiCore.Succeeded())
            unansweredId = null;
        base.onCallBack(apiCore);
    }
}

public sealed class UserStoryEventRankingAPI(uint eventId) : APICaller<EmptyRequest, UserStoryEventRankingResponse>(Method.GET, new())
{
    protected override string Path => $"user/{PlayerId}/event/{eventId}/story/ranking";
}
