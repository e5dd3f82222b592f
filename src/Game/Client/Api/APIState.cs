namespace Lanelight.Client;

/// <summary>How far a request has come. Callers ask <see cref="APICoreParam.Succeeded"/>.</summary>
public enum APIState
{
    Ready,
    ConnectionFailed,
    Sent,
    SentFailed,
    Timeout,
    WaitResponse,
    Interrupting,
    Interrupted,
    Reveived,
    ReceiveFailed,
    HttpClientError,
    HttpServerError,
    ServerMaintenance,
    ResponseDeserializeFailed,
    UnknownFailed,
    Complete,

    /// <summary>The end of every request that failed; its result tells how.</summary>
    FailedComplete,
    SuccessComplete,

    /// <summary>The server wants a newer program.</summary>
    UpdateRequired,

    /// <summary>The server has newer content or master data.</summary>
    UpdateDataRequired,
}

/// <summary>The outcome that callers see.</summary>
public sealed record APIResult(APIState state, ClientErrorInfomation clientErrorInfo);
