using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Players;
using Microsoft.Data.Sqlite;

namespace Lanelight.Server.Presents;

/// <summary>
/// A player's presents. They are rows of their own, since there may be thousands and few calls need them; the player's
/// tables hold only their count. Any endpoint sends one with <c>call.Player.Presents.Send(resource, reason)</c>.
/// </summary>
sealed class PresentBox(Call call, Player player)
{
    const ulong Day = 24 * 60 * 60 * 1000;

    public ulong WaitingCount =>
        (ulong)call.Database.Number("SELECT count(*) FROM presents WHERE player = ?1", player.Id);

    public ulong ReceivedCount => (ulong)call.Database.Number("SELECT count(*) FROM received_presents WHERE player = ?1", player.Id);

    /// <param name="reason">Shown to the player beside the present.</param>
    public void Send(PlayerResource resource, string reason)
    {
        var expires = call.Now + call.Master.constants!.presentExpiredDays * Day;
        call.Database.Do("INSERT INTO presents VALUES (NULL, ?1, ?2, ?3, ?4, ?5, ?6, ?7)",
            player.Id, resource.resourceType, resource.resourceId, resource.quantity, reason, call.Now, expires);
        player.Tables.userResourceCount = new() { present = player.Tables.userResourceCount!.present + 1 };
    }

    /// <summary>
    /// Gives the player a present and returns what it held; null for one that is gone or somebody else's. A thing that the world no longer
    /// has can't be given. Its present goes all the same, since it would bar the player from all others, and from logging in.
    /// </summary>
    public PlayerResource? Receive(ulong presentId)
    {
        const string Take = "DELETE FROM presents WHERE id = ?1 AND player = ?2 RETURNING *";
        if (call.Database.List(Waiting, Take, presentId, player.Id) is not [var present]
            || !Player.IsGift(call.Master, present.resourceType!, present.resourceId))
            return null;
        player.Give(present.resourceType!, present.resourceId, present.quantity);
        call.Database.Do("INSERT INTO received_presents VALUES (NULL, ?1, ?2, ?3, ?4, ?5, ?6)",
            player.Id, present.resourceType, present.resourceId, present.quantity, present.reason, call.Now);
        return new() { resourceType = present.resourceType, resourceId = present.resourceId, quantity = present.quantity };
    }

    /// <summary>For a log-in: gives the player whatever has expired, so that nothing is lost by staying away.</summary>
    public void HandOutExpired()
    {
        var expired = call.Database.List(row => (ulong)row.GetInt64(0),
            "SELECT id FROM presents WHERE player = ?1 AND expires <= ?2 ORDER BY id", player.Id, call.Now);
        expired.ForEach(present => Receive(present));
        Count();
    }

    /// <summary>Corrects the count in the player's tables.</summary>
    public void Count() => player.Tables.userResourceCount = new() { present = WaitingCount };

    /// <summary>The oldest first: they expire first, and presents that arrive while the player turns pages shift none of them.</summary>
    public List<UserPresent> WaitingAfter(ulong? presentId, uint limit) => call.Database.List(Waiting,
        "SELECT * FROM presents WHERE player = ?1 AND id > ?2 ORDER BY id LIMIT ?3",
        player.Id, Math.Min(presentId ?? 0, long.MaxValue), limit);

    /// <summary>The latest first.</summary>
    public List<UserPresentHistory> ReceivedAfter(ulong? historyId, uint limit) => call.Database.List(Received,
        "SELECT * FROM received_presents WHERE player = ?1 AND id < ?2 ORDER BY id DESC LIMIT ?3",
        player.Id, Math.Min(historyId ?? long.MaxValue, long.MaxValue), limit);

    static UserPresent Waiting(SqliteDataReader row) => new()
    {
        presentId = (ulong)row.GetInt64(0),
        userId = (ulong)row.GetInt64(1),
        resourceType = row.GetString(2),
        resourceId = (uint)row.GetInt64(3),
        quantity = (uint)row.GetInt64(4),
        reason = row.GetString(5),
        createdAt = (ulong)row.GetInt64(6),
        expiredAt = (ulong)row.GetInt64(7),
    };

    static UserPresentHistory Received(SqliteDataReader row) => new()
    {
        presentHistoryId = (ulong)row.GetInt64(0),
        userId = (ulong)row.GetInt64(1),
        resourceType = row.GetString(2),
        resourceId = (uint)row.GetInt64(3),
        quantity = (uint)row.GetInt64(4),
        reason = row.GetString(5),
        createdAt = (ulong)row.GetInt64(6),
    };
}
