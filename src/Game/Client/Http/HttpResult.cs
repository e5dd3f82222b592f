/*
 * Reduces the end of a request to a status, a number and two messages. HttpClient and
 * DownloadClient call SetOutcome after the exchange has ended; an answer is classed by its HTTP
 * code, a failure by its exception. When they give up waiting, they set the status themselves.
 */
using System.Net;
using System.Net.Http;

namespace Lanelight.Client;

/// <summary>How an exchange or a download ended.</summary>
public sealed class HttpResult
{
    public enum Status
    {
        /// <summary>
        /// The order counts: SetHttpStatus casts the code's first digit to this type, so
        /// Informational must stay 1 and ServerError 5.
        /// </summary>
        None, Informational, Success, Redirection, ClientError, ServerError,
        Timeout, ConnectionError, Exception, WebException, Interrupted,
    }

    const int UnexpectedError = 999;

    public Status HttpStatus { get; private set; }

    /// <summary>A status of HTTP, or a <see cref="WebExceptionStatus"/>.</summary>
    public int StatusCode { get; private set; }

    public string StatusMessage { get; private set; } = "";

    public string ErrorMessage { get; private set; } = "";

    /// <summary>The class follows from the code.</summary>
    public void SetHttpStatus(int code, string message)
    {
        (StatusCode, StatusMessage) = (code, message);
        // 404 / 100 is 4, ClientError. A code outside the range is stored, but leaves HttpStatus
        // as it was.
        if (code is >= 100 and < 600)
            HttpStatus = (Status)(code / 100);
    }

    public void SetResult(Status status, int code, string statusMessage, string errorMessage) =>
        (HttpStatus, StatusCode, StatusMessage, ErrorMessage) = (status, code, statusMessage, errorMessage);

    /// <summary>
    /// Leaves the code and messages alone, so a download that timed out keeps StatusCode 0.
    /// </summary>
    public void SetStatus(Status status) => HttpStatus = status;

    public void SetErrorMessage(string message) => ErrorMessage = message;

    /// <summary>Reads what an exchange came to.</summary>
    internal void SetOutcome(Exchange exchange)
    {
        if (exchange.Failure is not { } failure)
        {
            SetHttpStatus((int)exchange.StatusCode, exchange.Reason);
            return;
        }
        var kind = KindOf(failure);
        var status = kind switch
        {
            WebExceptionStatus.NameResolutionFailure or WebExceptionStatus.ConnectFailure => Status.ConnectionError,
            WebExceptionStatus.Timeout => Status.Timeout,
            WebExceptionStatus.UnknownError => Status.Exception,
            _ => Status.WebException,
        };
        // A refused connection gives ConnectionError with code 2, the number of ConnectFailure;
        // only an unknown kind gets 999.
        SetResult(status, status == Status.Exception ? UnexpectedError : (int)kind, failure.Message,
            $"{failure.GetType().Name} Message:{failure.Message} Status:{kind}");
    }

    /// <summary>
    /// The first match wins, so the particular request errors must stand before the general arm. A
    /// missing local file is an IOException too, and ends as ReceiveFailure.
    /// </summary>
    static WebExceptionStatus KindOf(Exception failure) => failure switch
    {
        HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError } => WebExceptionStatus.NameResolutionFailure,
        HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError } => WebExceptionStatus.ConnectFailure,
        HttpRequestException { HttpRequestError: HttpRequestError.SecureConnectionError } => WebExceptionStatus.SecureChannelFailure,
        HttpRequestException or IOException => WebExceptionStatus.ReceiveFailure,
        OperationCanceledException => WebExceptionStatus.Timeout,
        _ => WebExceptionStatus.UnknownError,
    };
}
