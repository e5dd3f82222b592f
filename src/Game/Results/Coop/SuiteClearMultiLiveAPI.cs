using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Results;

/// <summary>Sends the player's result of a co-op live with the team's total, and is answered with all that it pays.</summary>
public sealed class SuiteClearMultiLiveAPI(UnsentResult result)
    : KeptResultAPI<UserMultiRoomRequest, SuiteUserMultiRoom>(APICoreParam.Method.POST, result.roomRequest!, result)
{
    /// <summary>A new result; the device keeps it from now until the server has answered it.</summary>
    public SuiteClearMultiLiveAPI(UserMultiRoomRequest request) : this(UnsentResults.Keep(request)) { }

    protected override string Path => $"suite/user/{Kept.userId}/multiroom/{Room}";

    /// <summary>Another player named the room, so its id must not be able to change the path.</summary>
    string Room => Uri.EscapeDataString(Request.roomId ?? "").Replace(".", "_");
}
