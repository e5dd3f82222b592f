using System.IO.Compression;
using System.Security.Cryptography;
using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>Packs the logs of this device for a mail to support: compressed, then enciphered as a whole.</summary>
public static class MailUtility
{
    /// <summary>The file is there only when it is complete.</summary>
    public static void Pack(string path)
    {
        if (string.IsNullOrEmpty(path))
            return;
        var side = path + ".new";
        try
        {
            using (var encryptor = Ciphers.Support.CreateEncryptor())
            using (var enciphering = new CryptoStream(File.Create(side), encryptor, CryptoStreamMode.Write))
            using (var compressing = new DeflateStream(enciphering, CompressionMode.Compress))
                SystemLog.Instance.CollectLog(compressing);
            File.Move(side, path, overwrite: true);
        }
        finally
        {
            File.Delete(side);
        }
    }
}
