using System.Security.Cryptography;
using System.Text;
using Lanelight.Server.Storage;

namespace Lanelight.Server.Calls;

/// <summary>
/// The answer of a call that changed something, for when the same caller repeats it because the answer was lost. An answer
/// may hold an account's signature, so it is sealed with a key that only the request itself gives.
/// </summary>
sealed class KeptAnswer(byte[] name, byte[] key)
{
    /// <summary>Nobody repeats a call for longer. These are real days: moving the world's clock forgets nothing.</summary>
    const long KeptDays = 2;

    /// <summary>A game repeats what it sent last. All answers of two days would let one account fill the disk.</summary>
    const int MostOfOneCaller = 100;

    /// <summary>A game's ids have half as many characters.</summary>
    const int LongestId = 64;

    static long Today => DateTimeOffset.UtcNow.ToUnixTimeSeconds() / 86400;

    /// <summary>None for a request without an id, and for a log-in, which gets a new token each time.</summary>
    public static KeptAnswer? Of(HttpRequest request, Access access, byte[] body)
    {
        var id = request.Headers["X-Request"].ToString();
        if (id.Length > LongestId)
            throw new Refusal(400, "bad_request_id");
        if (id == "" || access == Access.Account)
            return null;
        // Who has no account is known by what they send: their device's id, a password.
        var caller = access == Access.Anyone ? Convert.ToHexString(body) : request.Headers["X-Signature"].ToString();
        var hash = SHA512.HashData(Encoding.UTF8.GetBytes($"{id}\n{caller}\n{request.Method}\n{request.Path}{request.QueryString}"));
        return new(hash[..32], hash[32..]);
    }

    public byte[]? Find(Database database)
    {
        if (database.Find("SELECT content FROM answers WHERE request = ?1", name) is not byte[] content)
            return null;
        using var cipher = Cipher();
        return cipher.DecryptCbc(content, new byte[16]);
    }

    /// <summary>Each new answer clears a few old ones away, so that no call pays for a whole day's.</summary>
    /// <param name="caller">None for who has no account.</param>
    public void Keep(Database database, ulong? caller, byte[] answer)
    {
        using var cipher = Cipher();
        database.Do("DELETE FROM answers WHERE rowid IN (SELECT rowid FROM answers WHERE day < ?1 OR day > ?2 LIMIT 4)",
            Today - KeptDays, Today);
        database.Do("""
            DELETE FROM answers
            WHERE rowid IN (SELECT rowid FROM answers WHERE caller = ?1 ORDER BY rowid DESC LIMIT 4 OFFSET ?2)
            """, caller, MostOfOneCaller - 1);
        database.Do("INSERT INTO answers VALUES (?1, ?2, ?3, ?4)", name, Today, cipher.EncryptCbc(answer, new byte[16]), caller);
    }

    /// <summary>Each key seals one answer, so that the vector may stay the same.</summary>
    Aes Cipher()
    {
        var cipher = Aes.Create();
        cipher.Key = key;
        return cipher;
    }
}
