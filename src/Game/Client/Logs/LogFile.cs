using System.Buffers.Binary;
using System.Text;
using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>The log of one day: entries one after another, each a length and a text that is enciphered by itself.</summary>
sealed class LogFile : IDisposable
{
    readonly FileStream stream;
    readonly AESCrypt crypt;

    public LogFile(string path, DateTime date, AESCrypt crypt)
    {
        (Date, this.crypt) = (date, crypt);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        stream = new(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete);
        if (stream.Length == 0)
            Write($"[{date:yyyy/MM/dd}] Log file created\n");
    }

    public DateTime Date { get; }

    public void AppendLog(DateTime time, string message) => Write($"[{time:HH:mm:ss}] {message}\n");

    public void Dispose() => stream.Dispose();

    void Write(string text)
    {
        var entry = crypt.Encrypt(Encoding.UTF8.GetBytes(text), 0)!;
        var length = new byte[4];
        BinaryPrimitives.WriteInt32LittleEndian(length, entry.Length);
        stream.Write([.. length, .. entry]);
        stream.Flush();
    }

    /// <summary>The texts of a file from its beginning on; one that was cut off ends them.</summary>
    public static IEnumerable<byte[]> Read(Stream file, AESCrypt crypt)
    {
        using var reader = new BinaryReader(file);
        while (file.Length - file.Position >= 4)
        {
            var length = reader.ReadInt32();
            if (length < 0 || length > file.Length - file.Position)
                yield break;
            yield return crypt.DecryptBytes(reader.ReadBytes(length), 0) ?? throw new InvalidDataException("A line of the log is damaged");
        }
    }
}
