using System.Security.Cryptography;
using System.Text;
using Lanelight.Server.Calls;
using Lanelight.Server.Storage;
using static Lanelight.Protocol.ClientErrorResponse;

namespace Lanelight.Server.Players;

/// <summary>Who is who: an account is known by the signature that its device was given, a log-in by its token.</summary>
sealed class Accounts(Database database)
{
    const ulong Day = 24 * 60 * 60 * 1000;

    /// <summary>Makes an account, and drops those that nobody has logged in to within a day.</summary>
    public (ulong Id, string Signature) Create(ulong now)
    {
        foreach (var unused in database.List(row => (ulong)row.GetInt64(0),
            "SELECT player FROM unused_accounts WHERE made < ?1 OR made > ?2", now - Math.Min(now, Day), now))
            Drop(unused);
        var signature = NewSecret();
        var id = (ulong)database.Number("INSERT INTO players (signature) VALUES (?1) RETURNING id", Hash(signature));
        database.Do("UPDATE players SET sum = checksum(id, signature) WHERE id = ?1", id);
        database.Do("INSERT INTO unused_accounts VALUES (?1, ?2)", id, now);
        return (id, signature);
    }

    /// <summary>
    /// Whose signature it is, and whether the token is that of their last log-in. A signature that is nobody's is
    /// refused.
    /// </summary>
    public (ulong Id, bool IsLoggedIn) Identify(string signature, string token) =>
        database.List(row => ((ulong)row.GetInt64(0), row.GetBoolean(1)),
            "SELECT id, token IS ?2 FROM players WHERE signature = ?1", Hash(signature), Hash(token)) is [var account]
            ? account
            : throw Unknown(signature);

    public bool Knows(string signature) =>
        database.Find("SELECT 1 FROM players WHERE signature = ?1", Hash(signature)) != null;

    public bool IsLoggedIn(ulong player, string token) =>
        database.Find("SELECT 1 FROM players WHERE id = ?1 AND token = ?2", player, Hash(token)) != null;

    /// <summary>Begins a log-in; an earlier one ends.</summary>
    public string LogIn(ulong player)
    {
        var token = NewSecret();
        database.Do("UPDATE players SET token = ?2 WHERE id = ?1", player, Hash(token));
        database.Do("DELETE FROM unused_accounts WHERE player = ?1", player);
        return token;
    }

    /// <summary>Gives another device the account; the signature and the log-in of the old one are worth nothing from then on.</summary>
    public string MoveToNewDevice(ulong player)
    {
        var signature = NewSecret();
        database.Do("INSERT INTO former_signatures SELECT signature FROM players WHERE id = ?1", player);
        database.Do("UPDATE players SET signature = ?2, sum = checksum(id, ?2), token = NULL WHERE id = ?1", player, Hash(signature));
        return signature;
    }

    /// <summary>Takes the player's rows out of every table that has any.</summary>
    void Drop(ulong player)
    {
        const string Tables = """
            SELECT own.name, key."from" FROM sqlite_schema own, pragma_foreign_key_list(own.name) key
            WHERE own.type = 'table' AND key."table" = 'players'
            """;
        foreach (var (table, column) in database.List(row => (row.GetString(0), row.GetString(1)), Tables))
            database.Do($"DELETE FROM {table} WHERE {column} = ?1", player);
        database.Do("DELETE FROM players WHERE id = ?1", player);
    }

    /// <summary>
    /// Once saved data has been lost, an account that hasn't moved away may have gone with it, and its player is told
    /// so.
    /// </summary>
    Refusal Unknown(string signature)
    {
        if (database.Find("SELECT 1 FROM former_signatures WHERE signature = ?1", Hash(signature)) != null)
            return new(403, ERROR_CODE_ACCOUNT_MOVED);
        return database.Find("SELECT 1 FROM losses") != null
            ? new(STATUS_SAVED_DATA_DAMAGED, ERROR_CODE_SAVED_DATA_DAMAGED)
            : new(403, ERROR_CODE_UNKNOWN_ACCOUNT);
    }

    static string NewSecret() => RandomNumberGenerator.GetHexString(32, lowercase: true);

    /// <summary>Secrets are random and long, so that a plain hash hides them.</summary>
    static byte[] Hash(string secret) => SHA256.HashData(Encoding.UTF8.GetBytes(secret));
}
