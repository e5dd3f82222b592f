namespace Lanelight.Client;

/// <summary>A request of whatever kind: where it goes, how far it is, and what happens when it fails.</summary>
public abstract class APICoreParam
{
    public enum Method { GET, POST, PUT, DELETE }

    public enum AfterErrorDetectionType
    {
        Ok,
        RetryCancel,

        /// <summary>No dialog at all.</summary>
        Through,
    }

    public enum AfterInterruptionType
    {
        Stay,

        /// <summary>Back to the title.</summary>
        Restart,
    }

    static uint apiindex;

    protected APICoreParam(string api, Method method) => (Name, CallMethod, ApiID) = (api, method, $"{api}-{apiindex++}");

    /// <summary>The whole address.</summary>
    public string Name { get; }

    public Method CallMethod { get; }

    /// <summary>Stays the same when the request is sent again.</summary>
    public string ApiID { get; }

    public HttpClient HttpInfo { get; } = new();

    public APIState CurrentState { get; protected set; }

    /// <summary>None before the request has ended once.</summary>
    public APIResult? Result { get; protected set; }

    public AfterErrorDetectionType AfterErrorDetaction { get; set; }

    public AfterInterruptionType AfterInterruption { get; set; }

    /// <summary>Called when the player gives up after a failure.</summary>
    public Action? OnInterruption { get; set; }

    public bool ShowIndicator { get; set; }

    public ApiErrorHandlingMessageChangeHandler? ErrorHandlingMessageChange { get; set; }

    /// <summary>Whether it has ended well. The player has been told of a failure already.</summary>
    public bool Succeeded() => Result?.state == APIState.SuccessComplete;

    public void Abort()
    {
        if (CurrentState != APIState.WaitResponse)
            return;
        HttpInfo.Abort();
        CurrentState = APIState.Interrupting;
    }
}
