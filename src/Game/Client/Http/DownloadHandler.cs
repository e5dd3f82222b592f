namespace Lanelight.Client;

/// <summary>
/// Takes an answer as it arrives, on another thread than the main one. By itself it keeps it in memory; others write it
/// to where it belongs.
/// </summary>
public class DownloadHandler
{
    readonly MemoryStream body = new();
    volatile float progress;
    long length;

    /// <summary>The largest piece that it takes at once, in bytes.</summary>
    public int ChunkSize { get; init; } = 16384;

    /// <summary>The whole answer, once it has arrived.</summary>
    public byte[]? Data { get; private set; }

    /// <summary>From 0 to 1; 0 as long as the length isn't known.</summary>
    protected internal virtual float GetProgress() => progress;

    protected internal virtual void ReceiveContentLength(long contentLength) => length = contentLength;

    /// <summary>Returns whether more may come.</summary>
    protected internal virtual bool ReceiveData(byte[] data, int dataLength)
    {
        body.Write(data, 0, dataLength);
        progress = length > 0 ? (float)body.Length / length : 0;
        return true;
    }

    protected internal virtual void CompleteContent() => Data = body.ToArray();
}
