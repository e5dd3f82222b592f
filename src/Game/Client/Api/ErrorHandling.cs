using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>What the server said about a request that it refused, if it said anything.</summary>
public sealed class ClientErrorInfomation
{
    public ClientErrorResponse? Response { get; set; }
}

/// <summary>What the player is told about a failure, and what follows.</summary>
public sealed record APIErrorHandleActionAssign(
    string Message, APICoreParam.AfterErrorDetectionType ErrorDetectionType, APICoreParam.AfterInterruptionType InterruptionType);

/// <summary>A caller's own answer to some failures; none leaves them to the usual handling.</summary>
public delegate APIErrorHandleActionAssign? ApiErrorHandlingMessageChangeHandler(HttpClient http, ClientErrorInfomation error);
