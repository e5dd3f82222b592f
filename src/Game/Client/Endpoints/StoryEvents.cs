/*
 * Two GET calls fetch a story event's top and ranking, for one player and event.
 */
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Client;

public sealed class UserStoryEventTopAPI(uint eventId) : APICaller<EmptyRequest, UserStoryEventTopResponse>(Method.GET, new())
{
    /// <summary>
    /// Put together at each read, so it takes the PlayerId of that moment.
    /// </summary>
    protected override string Path => $"user/{PlayerId}/event/{eventId}/story/top";
}

public sealed class UserStoryEventRankingAPI(uint eventId) : APICaller<EmptyRequest, UserStoryEventRankingResponse>(Method.GET, new())
{
    protected override string Path => $"user/{PlayerId}/event/{eventId}/story/ranking";
}
