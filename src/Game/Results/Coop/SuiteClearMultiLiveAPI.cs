using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Results;

/// <summary>Sends the player's result of a co-op live with the team's total, and is answered with all that it pays.</summary>
public sealed class SuiteClearMultiLiveAPI(UserMultiRoomRequest request)
    : APICaller<UserMultiRoomRequest, SuiteUserMultiRoom>(APICoreParam.Method.POST, request)
{
    /// <summary>Another player named the room, so its id must not be able to change the path.</summary>
    readonly string room = Uri.EscapeDataString(request.roomId ?? "").Replace(".", "_");

    protected override string Path => $"suite/user/{PlayerId}/multiroom/{room}";
}
