using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Players;

namespace Lanelight.Server.Home;

/// <summary>
/// A player's log-in bonuses: the next day of each, once for each day on which they play. The daily bonus begins again
/// after its last day, an event's only with its next period. The player's table lists those that are due.
/// </summary>
sealed class LoginBonuses(Call call, Player player)
{
    /// <summary>Whether a day has begun since the bonuses were listed.</summary>
    public bool AreOfEarlierDay =>
        call.Database.Find("SELECT 1 FROM login_days WHERE player = ?1 AND day < ?2", player.Id, call.Today) != null;

    /// <summary>Lists the bonuses that are due now, and keeps the day.</summary>
    public void ListDue()
    {
        call.Database.Do("REPLACE INTO login_days VALUES (?1, ?2)", player.Id, call.Today);
        var listed = player.Tables.userLoginBonusMap!.entries = [];
        foreach (var (id, bonus) in call.Master.masterLoginBonusMap!.entries!)
            if (DueDay(bonus) is { } day)
                listed[id] = new() { userId = player.Id, loginBonusId = id, days = day };
    }

    /// <summary>Gives the listed day's rewards. A bonus that isn't listed gives nothing, so that asking twice does no harm.</summary>
    public PlayerResourceList Receive(uint id)
    {
        var bonus = call.Master.masterLoginBonusMap!.Get(id) ?? throw Refusal.NotFound("login_bonus");
        player.SendAgain(nameof(SuiteUserGetResponse.userLoginBonusMap));
        if (player.Tables.userLoginBonusMap!.Get(id) is not { } due)
            return new();
        Note(due);
        var today = from day in bonus.details ?? []
                    where day.days == due.days
                    select new PlayerResource { resourceType = day.resourceType, resourceId = day.resourceId, quantity = day.quantity };
        var rewards = new PlayerResourceList { entries = [.. today] };
        player.Give(rewards);
        return rewards;
    }

    /// <summary>Counts today's bonuses as received, without their rewards.</summary>
    public void SkipToday()
    {
        ListDue();
        foreach (var due in player.Tables.userLoginBonusMap!.entries!.Values.ToList())
            Note(due);
    }

    /// <summary>It counts for the day on which it was listed, even if the date has changed since.</summary>
    void Note(UserLoginBonus received)
    {
        // A log-in from before these days were kept has none.
        call.Database.Do(
            "REPLACE INTO login_bonuses VALUES (?1, ?2, ?3, coalesce((SELECT day FROM login_days WHERE player = ?1), ?4))",
            player.Id, received.loginBonusId, received.days, call.Today);
        player.Tables.userLoginBonusMap!.entries!.Remove(received.loginBonusId);
    }

    uint? DueDay(MasterLoginBonus bonus)
    {
        var (last, receivedOn) = call.Database.List(row => ((uint)row.GetInt64(0), (ulong)row.GetInt64(1)),
            "SELECT day, received_on FROM login_bonuses WHERE player = ?1 AND bonus = ?2", player.Id, bonus.loginBonusId).SingleOrDefault();
        // A day ahead comes from a clock that was wrong, and counts as yesterday.
        receivedOn = receivedOn > call.Today ? call.Today - 1 : receivedOn;
        if (receivedOn == call.Today || call.Now < bonus.publishedAt || (bonus.closedAt > 0 && call.Now > bonus.closedAt))
            return null;
        if (receivedOn < call.DayOf(bonus.publishedAt))
            return 1;
        if (last < bonus.details?.Length)
            return last + 1;
        return bonus.loginBonusType == MasterLoginBonus.TYPE_NORMAL ? 1 : null;
    }
}
