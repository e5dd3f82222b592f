/*
 * Answers from the shared World without needing a player, so each endpoint here is open to anyone.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Endpoints;

/// <summary>What every game asks before anybody plays.</summary>
static class Status
{
    public static IEnumerable<Endpoint> All =>
    [
        Get("application", call => call.World.Status) with { Access = Access.Anyone },
        Get("system/application", call => new ServerSystem { serverDate = call.Now }) with { Access = Access.Anyone },
        Get("suite/master", Master) with { Access = Access.Anyone },
    ];

    /// <summary>
    /// The time is written into the shared master data itself, not a copy, so it is renewed for
    /// each answer.
    /// </summary>
    static SuiteMasterGetResponse Master(Call call)
    {
        call.World.Master.system = new() { serverDate = call.Now };
        return call.World.Master;
    }
}
