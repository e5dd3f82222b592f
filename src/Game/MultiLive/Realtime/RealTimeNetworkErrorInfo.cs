using Lanelight.MultiLive.Rooms;
using Lanelight.Protocol.Rooms;

namespace Lanelight.MultiLive;

public delegate void RealTimeNetworkHandler();

public delegate void RealTimeNetworkPlayerHandler(RoomPlayer player);

public delegate void RealTimeNetworkExceptionHandler(RealTimeNetworkErrorInfo errorInfo);

/// <summary>Where an attempt to connect again stands.</summary>
public enum NetworkRetryStatus { NONE, DOING, WAIT_RESPONSE, FINISHED }

/// <summary>A failure of the room service. It is handed to a screen, never thrown; code 0 is no failure.</summary>
/// <param name="Cause">The service's code for the end of a connection; 0 when none applies.</param>
public sealed record RealTimeNetworkErrorInfo(int ErrorCode = 0, int Cause = 0, string ShowMessageKey = "")
{
    public static readonly RealTimeNetworkErrorInfo WaitTimedOut = new(2001, 1026, "multiplay_error.exception");

    public static RealTimeNetworkErrorInfo Of(JoinKind failed) => failed switch
    {
        JoinKind.Create => new(1101, 0, "multiplay_error.create_room"),
        JoinKind.Named => new(1201, 0, "multiplay_error.join_room"),
        _ => new(1202, 0, "multiplay_error.join_quick_room"),
    };

    public static RealTimeNetworkErrorInfo Of(DisconnectCause failure) => (int)failure switch
    {
        1023 and var cause => new(1000, cause, "multiplay_error.connection"),
        1040 and var cause => new(1001, cause, "multiplay_error.connection"),
        1039 and var cause => new(1002, cause, "multiplay_error.response_read"),
        1041 and var cause => new(1003, cause, "multiplay_error.disconnect_from_server"),
        1042 and var cause => new(1004, cause, "multiplay_error.disconnect_from_server"),
        1026 and var cause => new(1005, cause, "multiplay_error.exception"),
        32756 and var cause => new(1006, cause, "multiplay_error.subscription_error"),
        32757 and var cause => new(1007, cause, "multiplay_error.auth_checks"),
        var cause => new(1099, cause, "multiplay_error.exception"),
    };
}
