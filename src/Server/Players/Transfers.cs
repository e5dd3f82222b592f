using System.Security.Cryptography;
using Lanelight.Server.Storage;

namespace Lanelight.Server.Players;

/// <summary>
/// Ids with which players move their accounts to other devices. An id stays the same while its player changes the
/// password.
/// </summary>
sealed class Transfers(Database database)
{
    public const int IdLength = 12;

    /// <summary>Nothing that looks like something else when it is copied by hand.</summary>
    const string Letters = "abcdefghjkmnpqrstuvwxyz23456789";

    public string? IdOf(ulong player) => (string?)database.Find("SELECT id FROM transfers WHERE player = ?1", player);

    public string Allow(ulong player, HashedPassword password)
    {
        var id = IdOf(player) ?? RandomNumberGenerator.GetString(Letters, IdLength);
        database.Do("INSERT OR REPLACE INTO transfers VALUES (?1, ?2, ?3, ?4)", player, id, password.Salt, password.Hash);
        return id;
    }

    /// <summary>Whose id it is, and their password; no password for an id that nobody has.</summary>
    public (ulong Player, HashedPassword? Password) Find(string id) => database.List(
        row => ((ulong)row.GetInt64(0), new HashedPassword((byte[])row.GetValue(1), (byte[])row.GetValue(2))),
        "SELECT player, salt, password FROM transfers WHERE id = ?1", id).SingleOrDefault();
}
