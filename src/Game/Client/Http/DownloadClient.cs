using System.Collections;
using System.Diagnostics;
using System.Net.Http;
using System.Text;
using Lanelight.Engine.Formats;

namespace Lanelight.Client;

/// <summary>Fetches content, and gives up when nothing more comes of it. The outcome is a result, never an exception.</summary>
public abstract class DownloadClient
{
    const float TIMEOUT_SECOND = 5;

    /// <summary>Hears of each step of a download, and of its end.</summary>
    public delegate void WaitResponseProgressHandler(DownloadClient client);

    Exchange? exchange;

    public HttpResult ResultInfo { get; private set; } = new();

    public IReadOnlyDictionary<string, string>? ResponseHeaders => exchange is { HasEnded: true } ended ? ended.Headers : null;

    /// <summary>None before all of it is there, or when it went elsewhere than into memory.</summary>
    public byte[]? ResponseBytes => Handler.Data;

    public string ResponseText => Encoding.UTF8.GetString(ResponseBytes ?? []);

    /// <summary>None when the answer is no picture.</summary>
    public Texture? ResponseTexture => ResponseBytes is { Length: > 0 } file ? Texture.Decode(file) : null;

    /// <summary>From 0 to 1; stays 0 when the server doesn't tell the length.</summary>
    public float Progress => Handler.GetProgress();

    protected DownloadHandler Handler { get; set; } = new();

    public IEnumerator WaitForResponse(WaitResponseProgressHandler? onProgress = null)
    {
        var (standstill, received) = (0f, 0L);
        while (exchange is { HasEnded: false })
        {
            if (exchange.Received != received)
            {
                (standstill, received) = (0, exchange.Received);
                onProgress?.Invoke(this);
            }
            else if ((standstill += Time.UnscaledDelta) >= TIMEOUT_SECOND)
            {
                GiveUp(standstill);
                yield break;
            }
            yield return null;
        }
        if (exchange == null)
            yield break;
        ReadOutcome();
        onProgress?.Invoke(this);
    }

    /// <summary>Holds up the calling thread until the download ends, or until nothing has come for so many seconds.</summary>
    public void WaitForResponseSync(int timeOutSec)
    {
        var (start, received) = (Stopwatch.GetTimestamp(), 0L);
        while (exchange is { HasEnded: false })
        {
            if (exchange.Received != received)
                (start, received) = (Stopwatch.GetTimestamp(), exchange.Received);
            if (Stopwatch.GetElapsedTime(start).TotalSeconds >= timeOutSec)
            {
                GiveUp(timeOutSec);
                return;
            }
            Thread.Sleep(1);
        }
        ReadOutcome();
    }

    /// <summary>Ends a download that still runs.</summary>
    public void Close()
    {
        exchange?.Abort();
        (exchange, ResultInfo) = (null, new());
    }

    void GiveUp(float seconds)
    {
        exchange?.Abort();
        ResultInfo.SetStatus(HttpResult.Status.Timeout);
        Log.Error($"[WWW WaitForResponse Timeout]:{seconds}");
    }

    void ReadOutcome()
    {
        if (exchange == null)
            return;
        ResultInfo.SetOutcome(exchange);
        if (exchange.Failure != null)
            Log.Error($"Failure:{ResultInfo.ErrorMessage}");
    }

    protected void Send(HttpRequestMessage request)
    {
        exchange?.Abort();
        exchange = Exchange.Start(() => request, Handler);
    }
}

/// <summary>Fetches something small into memory.</summary>
public sealed class WwwClient : DownloadClient
{
    /// <summary>The answer as a sheet of one cue, named "clip", for the mixer.</summary>
    public CueSheet? ResponseAudioClip => ResponseBytes is { Length: > 0 } file ? new CueSheet([new Cue("clip", [file])]) : null;

    public void Get(string url, IReadOnlyDictionary<string, string>? header = null) => Start(HttpMethod.Get, url, null, header);

    public void Post(string url, byte[] body, IReadOnlyDictionary<string, string>? header = null) =>
        Start(HttpMethod.Post, url, new ByteArrayContent(body), header);

    public void Post(string url, IReadOnlyDictionary<string, string> form) =>
        Start(HttpMethod.Post, url, new FormUrlEncodedContent(form), null);

    void Start(HttpMethod method, string url, HttpContent? body, IReadOnlyDictionary<string, string>? header)
    {
        var request = new HttpRequestMessage(method, url) { Content = body };
        foreach (var (name, value) in header ?? new Dictionary<string, string>())
            request.Headers.TryAddWithoutValidation(name, value);
        Handler = new DownloadHandler();
        Send(request);
    }
}

/// <summary>Fetches something large piece by piece, to wherever its handler takes it.</summary>
public sealed class WebRequestClient : DownloadClient
{
    HttpRequestMessage? prepared;

    /// <summary>Nothing happens before <see cref="SendRequest"/>.</summary>
    public void Get(string url, DownloadHandler? downloadHandler = null)
    {
        prepared = new HttpRequestMessage(HttpMethod.Get, url);
        Handler = downloadHandler ?? new DownloadHandler();
    }

    public void SendRequest() => Send(prepared ?? throw new InvalidOperationException("No request is prepared"));
}
