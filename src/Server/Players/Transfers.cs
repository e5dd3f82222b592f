using System.Security.Cryptography;
using System.Text;
using Lanelight.Server.Calls;

namespace Lanelight.Server.Players;

/// <summary>
/// Ids with which players move their accounts to other devices. An id stays the same while its player changes the
/// password.
/// </summary>
sealed class Transfers(Store store)
{
    const int Rounds = 100_000, HashLength = 32;

    /// <summary>Nothing that looks like something else when it is copied by hand.</summary>
    const string Letters = "abcdefghjkmnpqrstuvwxyz23456789";

    public string? IdOf(ulong player) => (string?)store.Find("SELECT id FROM transfers WHERE player = ?1", player);

    public string Allow(ulong player, string password)
    {
        var id = IdOf(player) ?? RandomNumberGenerator.GetString(Letters, 12);
        var salt = RandomNumberGenerator.GetBytes(16);
        store.Do("INSERT OR REPLACE INTO transfers VALUES (?1, ?2, ?3, ?4)", player, id, salt, Hash(password, salt));
        return id;
    }

    /// <summary>Whose account it is. A wrong password is told no more than a wrong id.</summary>
    public ulong PlayerOf(string id, string password)
    {
        var found = store.List(row => (Player: (ulong)row.GetInt64(0), Salt: row.GetFieldValue<byte[]>(1), Password: row.GetFieldValue<byte[]>(2)),
            "SELECT player, salt, password FROM transfers WHERE id = ?1", id);
        return found is [var transfer] && CryptographicOperations.FixedTimeEquals(Hash(password, transfer.Salt), transfer.Password)
            ? transfer.Player
            : throw Refusal.NotFound("transfer");
    }

    static byte[] Hash(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, Rounds, HashAlgorithmName.SHA256, HashLength);
}
