using Digest = System.Security.Cryptography.MD5;

namespace Lanelight.Frame;

/// <summary>Digests by which files and texts are told apart; they protect nothing.</summary>
public static class MD5
{
    public const int HASH_LENGTH = Digest.HashSizeInBytes;

    public static byte[] HashBytes(Stream stream) => Digest.HashData(stream);

    public static byte[] HashBytes(ReadOnlySpan<byte> bytes) => Digest.HashData(bytes);

    /// <summary>The digest of some bytes as 32 small hexadecimal digits.</summary>
    public static string Hash(ReadOnlySpan<byte> bytes) => Convert.ToHexStringLower(HashBytes(bytes));

    public static string Hash(string str) => Hash(TextUtils.StringToByteArray(str));
}
