/*
 * Gives the server's status, its time and the encoded master data to callers who needn't be
 * players, as each route sets Access.Anyone.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Content;

/// <summary>What every game asks before anybody plays.</summary>
sealed class StatusEndpoints : EndpointGroup
{
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Get("application", Application) with { Access = Access.Anyone },
        Get("system/application", call => new ServerSystem { serverDate = call.Now }) with { Access = Access.Anyone },
        Get("suite/master", call => call.World.Present().EncodedMaster()) with { Access = Access.Anyone },
    ];

    static AppGetResponse Application(Call call)
    {
        // Called only for its effect, and before Status is read; BundleEndpoints keeps the same
        // order before it compares the data version.
        call.World.Catalogue();
        return call.World.Status;
    }
}
