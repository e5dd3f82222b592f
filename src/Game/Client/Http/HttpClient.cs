using System.Collections;
using System.Diagnostics;
using System.Net;
using System.Net.Http;
using System.Text;

namespace Lanelight.Client;

/// <summary>Carries one request of the game's server at a time. It never throws: every outcome is a result.</summary>
public sealed class HttpClient
{
    /// <summary>Seconds without any data of the answer.</summary>
    const float responseTimeOut = 15;

    DownloadHandler body = new();
    Exchange? exchange;

    public string RequestURL { get; private set; } = "";

    public HttpResult ResultInfo { get; private set; } = new();

    /// <summary>The answer's body; none before all of it is there.</summary>
    public byte[]? ResponseBytes => body.Data;

    public string ResponseText => Encoding.UTF8.GetString(ResponseBytes ?? []);

    /// <summary>None before the exchange has ended.</summary>
    public IReadOnlyDictionary<string, string>? ResponseHeader { get; private set; }

    public void Request(string url, string method, byte[]? reqData, IReadOnlyList<KeyValuePair<string, string>> header)
    {
        RequestURL = url;
        exchange = Exchange.Start(Message, body);

        HttpRequestMessage Message()
        {
            var request = new HttpRequestMessage(new HttpMethod(method), url) { Content = new ByteArrayContent(reqData ?? []) };
            foreach (var (name, value) in header)
                if (!request.Headers.TryAddWithoutValidation(name, value))
                    request.Content.Headers.TryAddWithoutValidation(name, value);
            return request;
        }
    }

    public void Get(string url) => Request(url, "GET", null, []);

    /// <summary>Ends when the answer is there, or when nothing of it has come for too long.</summary>
    public IEnumerator WaitForResponse()
    {
        var (silence, received) = (0f, 0L);
        while (exchange is { HasEnded: false } running)
        {
            if (running.Received > received)
                (silence, received) = (0, running.Received);
            silence += Time.UnscaledDelta;
            if (silence >= responseTimeOut)
            {
                GiveUp();
                yield break;
            }
            yield return null;
        }
        ReadOutcome();
    }

    /// <summary>Holds up the calling thread until the answer is there, for so many seconds at most.</summary>
    public void WaitForResponseSync(int timeoutSec)
    {
        for (var start = Stopwatch.GetTimestamp(); exchange is { HasEnded: false }; Thread.Sleep(1))
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds < timeoutSec)
                continue;
            GiveUp();
            return;
        }
        ReadOutcome();
    }

    void GiveUp()
    {
        Log.Error("[Http Client]WaitForResponse Timeout.");
        End(HttpResult.Status.Timeout, (int)WebExceptionStatus.Timeout, "REQUEST TIMEOUT");
    }

    void ReadOutcome()
    {
        if (exchange == null)
            return;
        ResponseHeader = exchange.Headers;
        ResultInfo.SetOutcome(exchange);
        if (exchange.Failure != null)
            Log.Error($"{RequestURL}: {ResultInfo.ErrorMessage}");
    }

    public void Abort()
    {
        if (exchange != null)
            End(HttpResult.Status.Interrupted, 1, "Interrupted");
    }

    /// <summary>Ready for another request.</summary>
    public void Reset()
    {
        exchange?.Abort();
        (exchange, body, ResultInfo, ResponseHeader) = (null, new(), new(), null);
    }

    void End(HttpResult.Status status, int code, string message)
    {
        Reset();
        ResultInfo.SetResult(status, code, message, message);
    }
}
