using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Client;

public delegate void OnAPIEventHandler<A, B>(APICore<A, B> apiCore);

/// <summary>
/// One request with the message that it takes and the one that it answers. A response of bytes is handed over as it came,
/// still enciphered.
/// </summary>
/// <param name="requestId">For one that is carried out once however often it is made.</param>
public sealed class APICore<A, B>(string api, APICoreParam.Method method, A request, string? requestId = null) : APICoreParam(api, method)
{
    static readonly QovSerializer Serializer = new();

    /// <summary>By this the server knows a request that is sent again, and carries it out only once.</summary>
    string? requestId = requestId;

    /// <summary>All that the request asks for, to the last byte.</summary>
    string wish = "";

    public A Request => request;

    /// <summary>None unless the request has succeeded.</summary>
    public B? Response { get; private set; }

    /// <summary>The outcome is known, and nobody has heard of it yet.</summary>
    public event OnAPIEventHandler<A, B>? onAPIPrepareReponse;

    /// <summary>Raised at each end of the request: again after every retry.</summary>
    public event OnAPIEventHandler<A, B>? onAPICallBackReponse;

    public event OnAPIEventHandler<A, B>? onAPICompleted;

    /// <summary>Whether it has ended well, and with which answer. The player has been told of a failure already.</summary>
    public bool Succeeded([NotNullWhen(true)] out B? answer)
    {
        answer = Response;
        return Succeeded();
    }

    /// <summary>
    /// Sends the request and sees it through. It never ends before the next frame, so that its caller can say first how to
    /// handle its end.
    /// </summary>
    public IEnumerator SendRequest()
    {
        HttpInfo.Reset();
        if (Send())
        {
            CurrentState = APIState.WaitResponse;
            var response = HttpInfo.WaitForResponse();
            do
                yield return null;
            while (response.MoveNext());
        }
        else
        {
            CurrentState = APIState.SentFailed;
            yield return null;
        }

        var error = CurrentState == APIState.SentFailed ? null : Receive();
        if (CallMethod != Method.GET)
            NoteChange();
        try
        {
            onAPIPrepareReponse?.Invoke(this);
            CallBackReponse(error);
        }
        finally
        {
            onAPICompleted?.Invoke(this);
        }
    }

    bool Send()
    {
        try
        {
            var hasBody = CallMethod is Method.POST or Method.PUT;
            var message = hasBody && request != null ? Serializer.Serialize(request) : [];
            var body = hasBody ? APIManager.Instance.Crypt.Encrypt(message, 0) : null;
            if (hasBody && body == null)
                throw new InvalidOperationException("The request can't be enciphered");
            Identify(message);
            HttpInfo.Request(Name, CallMethod.ToString(), body, [.. Headers()]);
            return true;
        }
        catch (Exception e)
        {
            Log.Error($"{Name} can't be sent", e);
            return false;
        }
    }

    /// <summary>A request that asks for what an earlier one may have got takes its id.</summary>
    void Identify(byte[] message)
    {
        wish = $"{CallMethod} {Name} {Convert.ToHexString(message)}";
        requestId ??= APIManager.Instance.LostAnswers.GetValueOrDefault(wish) ?? Guid.NewGuid().ToString("N");
    }

    /// <summary>The server hasn't done what it refused. After any other failure, it may have.</summary>
    void NoteChange()
    {
        if (CurrentState == APIState.Complete)
            APIManager.Instance.NoteAnswer(wish, requestId!, bringsTables: Response is IUpdatesResources);
        else if (CurrentState != APIState.SentFailed && HttpInfo.ResultInfo.HttpStatus != HttpResult.Status.ClientError)
            APIManager.Instance.NoteLostAnswer(wish, requestId!);
    }

    IEnumerable<KeyValuePair<string, string>> Headers()
    {
        yield return new("Content-Type", "application/octet-stream");
        yield return new("Accept", "application/octet-stream");
        foreach (var header in APIManager.CallerHeaders())
            yield return header;
        yield return new("X-Request", requestId!);
    }

    /// <summary>Sorts the outcome into a state. Returns what the server said when it refused.</summary>
    ClientErrorResponse? Receive()
    {
        if (HttpInfo.ResponseHeader?.GetValueOrDefault("X-Token") is { Length: > 0 } token)
            UserAccountManager.Instance.UpdateUserToken(token);

        var result = HttpInfo.ResultInfo;
        var error = result.HttpStatus == HttpResult.Status.ClientError ? ReadError() : null;
        CurrentState = result.HttpStatus switch
        {
            HttpResult.Status.Success => ReadResponse() ? APIState.Complete : APIState.ResponseDeserializeFailed,
            HttpResult.Status.ClientError when result.StatusCode == (int)HttpStatusCode.UpgradeRequired => UpdateFor(error?.errorCode),
            HttpResult.Status.ClientError => APIState.HttpClientError,
            HttpResult.Status.ServerError when result.StatusCode == (int)HttpStatusCode.ServiceUnavailable => APIState.ServerMaintenance,
            HttpResult.Status.ServerError => APIState.HttpServerError,
            HttpResult.Status.Timeout => APIState.Timeout,
            HttpResult.Status.ConnectionError => APIState.ConnectionFailed,
            HttpResult.Status.Interrupted => APIState.Interrupted,
            _ => APIState.UnknownFailed,
        };
        return error;
    }

    static APIState UpdateFor(string? errorCode) => errorCode switch
    {
        ClientErrorResponse.ERROR_CODE_APPLICATION_UPDATE_REQUIRE => APIState.UpdateRequired,
        ClientErrorResponse.ERROR_CODE_DATA_UPDATE_REQUIRE or ClientErrorResponse.ERROR_CODE_MASTER_UPDATE_REQUIRE =>
            APIState.UpdateDataRequired,
        _ => APIState.HttpClientError,
    };

    bool ReadResponse()
    {
        try
        {
            Response = HttpInfo.ResponseBytes is B raw ? raw : Decode<B>();
            return true;
        }
        catch (Exception e)
        {
            Log.Error($"The answer of {Name} can't be read", e);
            return false;
        }
    }

    ClientErrorResponse? ReadError()
    {
        if (HttpInfo.ResponseBytes is not { Length: > 0 })
        {
            // An endpoint that refuses says why.
            if (HttpInfo.ResultInfo.StatusCode == (int)HttpStatusCode.NotFound)
                Log.Warning($"The server has no endpoint {CallMethod} {Name}");
            return null;
        }
        try
        {
            return Decode<ClientErrorResponse>();
        }
        catch (Exception e)
        {
            Log.Error($"The refusal of {Name} can't be read", e);
            return null;
        }
    }

    T Decode<T>() => Serializer.Deserialize<T>(
        APIManager.Instance.Crypt.DecryptBytes(HttpInfo.ResponseBytes, 0) ?? throw new InvalidDataException("It can't be deciphered"));

    void CallBackReponse(ClientErrorResponse? error)
    {
        if (CurrentState == APIState.Complete)
            CurrentState = APIState.SuccessComplete;
        Result = new APIResult(CurrentState, new() { Response = error });
        if (CurrentState != APIState.SuccessComplete)
            CurrentState = APIState.FailedComplete;
        onAPICallBackReponse?.Invoke(this);
    }
}
