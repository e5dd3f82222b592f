using System.Security.Cryptography;
using System.Text;
using Lanelight.Protocol;

namespace Lanelight.Server.Players;

/// <summary>Who is who: an account is known by the signature that its device was given, a log-in by its token.</summary>
sealed class Accounts(Store store, World world)
{
    /// <summary>Makes a player who owns nothing yet.</summary>
    public (Player Player, string Signature) Create()
    {
        var signature = NewSecret();
        var id = (long)store.Find("INSERT INTO players (signature) VALUES (?1) RETURNING id", Hash(signature))!;
        return (new Player(store, world, (ulong)id), signature);
    }

    public ulong? FindBySignature(string signature) =>
        store.Find("SELECT id FROM players WHERE signature = ?1", Hash(signature)) is long id ? (ulong)id : null;

    public bool IsLoggedIn(ulong player, string token) =>
        store.Find("SELECT 1 FROM players WHERE id = ?1 AND token = ?2", player, Hash(token)) != null;

    /// <summary>Begins a log-in; an earlier one ends.</summary>
    public string LogIn(ulong player)
    {
        var token = NewSecret();
        store.Do("UPDATE players SET token = ?2 WHERE id = ?1", player, Hash(token));
        return token;
    }

    /// <summary>Gives another device the account; the signature and the log-in of the old one are worth nothing from then on.</summary>
    public string MoveToNewDevice(ulong player)
    {
        var signature = NewSecret();
        store.Do("UPDATE players SET signature = ?2, token = NULL WHERE id = ?1", player, Hash(signature));
        return signature;
    }

    static string NewSecret() => RandomNumberGenerator.GetHexString(32, lowercase: true);

    /// <summary>Secrets are random and long, so that a plain hash hides them.</summary>
    static byte[] Hash(string secret) => SHA256.HashData(Encoding.UTF8.GetBytes(secret));
}
