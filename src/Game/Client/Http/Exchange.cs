using System.Buffers;
using System.Net;
using System.Net.Http;

namespace Lanelight.Client;

/// <summary>
/// One request and its answer, carried beside the main thread. The main thread reads the outcome when it has ended;
/// from then on nothing of it changes.
/// </summary>
sealed class Exchange(DownloadHandler handler)
{
    /// <summary>An answer that leads elsewhere is not followed: what signs a request is for one server alone.</summary>
    static readonly System.Net.Http.HttpClient Connections = new(new SocketsHttpHandler
    {
        AllowAutoRedirect = false,
        UseCookies = false,
        Proxy = new LoopbackBypass(),
        SslOptions = { RemoteCertificateValidationCallback = ServerTrust.Accepts },
        ConnectTimeout = TimeSpan.FromSeconds(10),
    })
    { Timeout = Timeout.InfiniteTimeSpan };

    readonly CancellationTokenSource abort = new();
    readonly Lock handling = new();
    long received;
    volatile bool hasEnded;

    public bool HasEnded => hasEnded;

    /// <summary>Bytes of the answer so far.</summary>
    public long Received => Volatile.Read(ref received);

    public HttpStatusCode StatusCode { get; private set; }

    public string Reason { get; private set; } = "";

    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>None when an answer has arrived whole.</summary>
    public Exception? Failure { get; private set; }

    /// <param name="write">Called beside the main thread: a program's first request loads the network's libraries.</param>
    public static Exchange Start(Func<HttpRequestMessage> write, DownloadHandler handler)
    {
        var exchange = new Exchange(handler);
        Background.Track(Task.Run(() => exchange.Run(write)));
        return exchange;
    }

    /// <summary>Gives up. When it returns, the handler gets nothing more.</summary>
    public void Abort()
    {
        lock (handling)
            abort.Cancel();
    }

    async Task Run(Func<HttpRequestMessage> write)
    {
        try
        {
            var request = write();
            if (request.RequestUri!.IsFile)
            {
                StatusCode = HttpStatusCode.OK;
                using var file = File.OpenRead(request.RequestUri.LocalPath);
                await Receive(file, file.Length);
                return;
            }
            using var response = await Connections.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, abort.Token);
            (StatusCode, Reason) = (response.StatusCode, response.ReasonPhrase ?? "");
            foreach (var (name, values) in response.Headers.Concat(response.Content.Headers))
                Headers[name] = string.Join(", ", values);
            using var body = await response.Content.ReadAsStreamAsync(abort.Token);
            await Receive(body, response.Content.Headers.ContentLength);
        }
        catch (Exception e)
        {
            Failure = e;
        }
        finally
        {
            hasEnded = true;
        }
    }

    async Task Receive(Stream body, long? length)
    {
        if (length is { } known)
            Handle(() => handler.ReceiveContentLength(known));
        var buffer = ArrayPool<byte>.Shared.Rent(handler.ChunkSize);
        while (await body.ReadAsync(buffer.AsMemory(0, handler.ChunkSize), abort.Token) is var count and > 0)
        {
            Handle(() =>
            {
                if (!handler.ReceiveData(buffer, count))
                    throw new IOException("What arrives can't be taken");
            });
            Interlocked.Add(ref received, count);
        }
        ArrayPool<byte>.Shared.Return(buffer);
        Handle(handler.CompleteContent);
    }

    void Handle(Action step)
    {
        lock (handling)
        {
            abort.Token.ThrowIfCancellationRequested();
            step();
        }
    }
}
