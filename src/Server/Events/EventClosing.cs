using Lanelight.Protocol;
using Lanelight.Server.Calls;

namespace Lanelight.Server.Events;

/// <summary>What the end of an event means for a player. It is settled when they next come by, so that no clock has to ring.</summary>
static class EventClosing
{
    /// <summary>For a log-in. No game goes on into a new season without one, since the tables change.</summary>
    public static void Settle(Call call)
    {
        PayPlaces(call);
        BuyOldBadges(call);
    }

    /// <summary>Sends the rewards of the player's final place in each turn that they have points in, once.</summary>
    public static void PayPlaces(Call call)
    {
        foreach (var turn in UnpaidTurns(call).Where(turn => turn.HasFinalPlacesAt(call.Now)))
        {
            var rank = new Standings(call, turn).Rank;
            foreach (var reward in turn.Event.rankingRewards?.Where(band => band.fromRank <= rank && rank <= band.toRank) ?? [])
                call.Player.Presents.Send(
                    new() { resourceType = reward.rewardType, resourceId = reward.rewardId, quantity = reward.rewardQuantity },
                    $"For place {rank} in {turn.Event.eventName}");
            call.Database.Do("DELETE FROM unpaid_places WHERE player = ?1 AND season = ?2 AND event = ?3",
                call.CallerId, turn.Season, turn.Id);
        }
    }

    static IEnumerable<Turn> UnpaidTurns(Call call) =>
        from row in call.Database.List(row => (Season: row.GetInt32(0), Event: (uint)row.GetInt64(1)),
            "SELECT season, event FROM unpaid_places WHERE player = ?1", call.CallerId)
        let known = call.Master.masterEventMap!.Get(row.Event)
        where known != null
        select new Turn(known, row.Season);

    /// <summary>An event's next turn begins without badges. Those that are left are bought back, since their exchange has closed.</summary>
    static void BuyOldBadges(Call call)
    {
        var held = call.Database.List(row => ((uint)row.GetInt64(0), row.GetInt32(1)),
            "SELECT event, season FROM event_badges WHERE player = ?1", call.CallerId).ToDictionary();
        foreach (var badge in call.Master.masterEventItemMap!.entries!.Values)
        {
            var season = Turn.Of(call, badge.eventId)!.Season;
            if (held.TryGetValue(badge.eventId, out var since) && since >= season)
                continue;
            if (held.ContainsKey(badge.eventId))
                Buy(call, badge);
            call.Database.Do("REPLACE INTO event_badges VALUES (?1, ?2, ?3)", call.CallerId, badge.eventId, season);
        }
    }
    static void Buy(Call call, MasterEventItem badge)
    {
        var owned = call.Player.Tables.userEventItemList!.entries;
        if (owned?.Find(own => own.eventItemId == badge.eventItemId) is not { } left)
            return;
        owned.Remove(left);
        if (left.quantity > 0)
            call.Player.Presents.Send(
                new() { resourceType = nameof(GameDefine.ResourceType.coin), quantity = left.quantity * Turn.Setting(call, "coins_per_badge") },
                $"For {left.quantity:N0} left over: {badge.itemName}");
    }
}
