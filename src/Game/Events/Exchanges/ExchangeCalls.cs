/*
 * Takes an offer for the player with an empty PUT, where the path alone names it: by exchangesId,
 * or by event and seq for an event's offers.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Events;

public sealed class PutSuiteUserExchangesAPI(uint exchangesId) : APICaller<EmptyRequest, SuiteUserExchanges>(Method.PUT, new())
{
    protected override string Path => $"suite/user/{PlayerId}/exchanges/{exchangesId}";
}

public sealed class PutSuiteUserEventExchangesAPI(uint eventId, uint seq) : APICaller<EmptyRequest, SuiteUserExchanges>(Method.PUT, new())
{
    protected override string Path => $"suite/user/{PlayerId}/eventexchanges/{eventId}/{seq}";
}
