using System.Security.Cryptography;
using System.Text;

namespace Lanelight.Server.Players;

/// <summary>
/// The answers of calls that changed something, for when a call is repeated because its answer was lost. An answer may
/// hold an account's signature, so each is sealed with the request's own id, which only its sender knows.
/// </summary>
sealed class Answers(Store store)
{
    /// <summary>Nobody repeats a call for longer.</summary>
    const long KeptDays = 2;

    static long Today => DateTimeOffset.UtcNow.ToUnixTimeSeconds() / 86400;

    public byte[]? Find(string request) =>
        store.Find("SELECT content FROM answers WHERE request = ?1", Derive(request, "name")) is byte[] content ? Open(request, content) : null;

    public void Keep(string request, byte[] answer)
    {
        store.Do("DELETE FROM answers WHERE day < ?1", Today - KeptDays);
        store.Do("INSERT INTO answers VALUES (?1, ?2, ?3)", Derive(request, "name"), Seal(request, answer), Today);
    }

    static byte[] Seal(string request, byte[] answer)
    {
        using var cipher = Cipher(request);
        return cipher.EncryptCbc(answer, new byte[16]);
    }

    static byte[] Open(string request, byte[] content)
    {
        using var cipher = Cipher(request);
        return cipher.DecryptCbc(content, new byte[16]);
    }

    /// <summary>Each key seals one answer, so that the vector may stay the same.</summary>
    static Aes Cipher(string request)
    {
        var cipher = Aes.Create();
        cipher.Key = Derive(request, "seal");
        return cipher;
    }

    static byte[] Derive(string request, string purpose) => SHA256.HashData(Encoding.UTF8.GetBytes($"{purpose} {request}"));
}
