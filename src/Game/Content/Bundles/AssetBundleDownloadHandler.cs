using System.IO.Hashing;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Content;

/// <summary>
/// Writes a bundle beside its place in the cache as it arrives, and moves it there once it has the catalogue's size and crc:
/// a file that bears a hash as its name is always whole.
/// </summary>
sealed class AssetBundleDownloadHandler(string file, AssetBundleElement expected) : DownloadHandler, IDisposable
{
    public enum WriteStatus { None, Writting, Succcess, Error }

    readonly string part = file + ".part";
    readonly Crc32 crc = new();
    FileStream? fs;
    long offset;

    public WriteStatus status { get; private set; }

    public bool isFullDisk { get; private set; }

    /// <summary>Removes what arrived of a bundle that wasn't completed. Its request must have ended.</summary>
    public void Dispose() => Try(() =>
    {
        if (fs == null || status == WriteStatus.Succcess)
            return;
        fs.Dispose();
        File.Delete(part);
    });

    protected internal override float GetProgress() => expected.fileSize > 0 ? (float)Volatile.Read(ref offset) / expected.fileSize : 0;

    protected internal override bool ReceiveData(byte[] data, int dataLength) => offset + dataLength <= expected.fileSize && Try(() =>
    {
        status = WriteStatus.Writting;
        fs ??= Create();
        fs.Write(data, 0, dataLength);
        crc.Append(data.AsSpan(0, dataLength));
        Interlocked.Add(ref offset, dataLength);
    });

    protected internal override void CompleteContent()
    {
        status = WriteStatus.Error;
        if (fs == null || offset != expected.fileSize || crc.GetCurrentHashAsUInt32() != expected.crc)
            return;
        Try(() =>
        {
            fs.Dispose();
            // Windows replaces no file that is open, as that of a loaded sound is, but it lets go of its name.
            File.Delete(file);
            File.Move(part, file);
            status = WriteStatus.Succcess;
        });
    }

    FileStream Create()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(part)!);
        return new FileStream(part, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0);
    }

    bool Try(Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{expected.bundleName} can't be stored", e);
            status = WriteStatus.Error;
            isFullDisk |= MeansFullDisk(e.HResult);
            return false;
        }
    }

    /// <summary>ENOSPC and EDQUOT of Linux and macOS, ERROR_DISK_FULL and ERROR_HANDLE_DISK_FULL of Windows.</summary>
    static bool MeansFullDisk(int error) => (uint)error is 28 or 69 or 122 or 0x80070070 or 0x80070027;
}
