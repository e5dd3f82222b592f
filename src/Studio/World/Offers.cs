/*
 * Turns the tables of draws, events, exchanges, login bonuses and banners into master data. AddTo
 * fills the maps one after another; for gachas, events, story events and login bonuses a helper
 * converts the row and then attaches the child rows that belong to it from other tables. The
 * events table is read twice, once for the general event and once for its story side, and both
 * maps are keyed by the same eventId. The helpers read only the tables, so nothing else in master
 * has to be there first.
 */
using Lanelight.Protocol;

namespace Lanelight.Studio.World;

/// <summary>Draws, events, exchanges and what waits at the door.</summary>
static class Offers
{
    public static void AddTo(SuiteMasterGetResponse master, Tables tables)
    {
        // ById gives the keys as they are in the row; this map wants them as ulong, so the entries
        // are keyed anew in the same order.
        master.masterGachaMap = new()
        {
            entries = tables.ById("gachas", row => row.gachaId, entry => Gacha(entry, tables))
                .ToOrdered(row => (ulong)row.Key, row => row.Value),
        };
        master.masterGachaTicketMap = new() { entries = tables.ById<MasterGachaTicket>("gacha_tickets", row => row.gachaTicketId) };

        master.masterEventMap = new() { entries = tables.ById("events", row => row.eventId, entry => Event(entry, tables)) };
        // Must follow masterEventMap, which it filters: only events with an end date for exchanges
        // are listed. Both maps hold the same event objects, so a change to one shows in the
        // other.
        master.masterEventMapForExchanges = new()
        {
            entries = new(master.masterEventMap.entries.Where(item => item.Value.eventExchangesEndAt is not null)),
        };
        master.masterEventConfigMap = new()
        {
            entries = new(tables.All<MasterEventConfig>("event_config").Select(row => KeyValuePair.Create(row.configKeyType!, row))),
        };
        master.masterEventItemMap = new() { entries = tables.ById<MasterEventItem>("event_items", row => row.eventItemId) };
        master.masterEventExchangesList = new() { entries = [.. tables.All<MasterEventExchanges>("badge_offers")] };
        master.masterStoryEventMap = new() { entries = tables.ById("events", row => row.eventId, entry => StoryEvent(entry, tables)) };
        master.masterStoryEventLiveBoostMap = new()
        {
            entries = tables.ById<MasterStoryEventLiveBoost>("event_boosts", row => row.useCount),
        };

        master.masterExchangesMap = new() { entries = tables.ById<MasterExchanges>("seal_offers", row => row.exchangesId) };
        master.masterLoginBonusMap = new()
        {
            entries = tables.ById("login_bonuses", row => row.loginBonusId, entry => LoginBonus(entry, tables)),
        };
        master.masterHomeBannerList = new() { entries = [.. tables.All<MasterHomeBanner>("banners")] };
    }

    static MasterGacha Gacha(Entry entry, Tables tables)
    {
        var gacha = entry.As<MasterGacha>("rates", "featured");
        var featured = entry.Numbers("featured");
        var rates = entry.Numbers<float>("rates");
        // The three numbers stand for two, three and four stars in that order, so rates[stars - 2]
        // is the rate of a rarity. The small tolerance lets through sums that miss 100 by float
        // rounding alone.
        if (rates.Length != 3 || Math.Abs(rates.Sum() - 100) > .001)
            throw entry.Fault("the rates of two, three and four stars must make 100");

        // Cards of one star are dropped before rates is indexed, as rarity - 2 would wrap round
        // for them; rarity may be 4 at most. A rarity with rate 0 gets no details here and no rate
        // row below.
        gacha.details =
        [
            .. from card in tables["cards"]
               let rarity = card.Number("rarity")
               where rarity > 1 && rates[rarity - 2] > 0
               let isFeatured = featured.Contains(card.Number("situationId"))
               select new MasterGachaDetail
               {
                   gachaId = gacha.gachaId,
                   rarityIndex = rarity,
                   situationId = card.Number("situationId"),
                   weight = isFeatured ? 4u : 1,
                   pickup = isFeatured,
               },
        ];
        // Has to follow the details, since weightTotal sums their weights. Ten cards of three
        // stars with one of them featured make 9 * 1 + 4 = 13, of which the featured card holds 4.
        gacha.rates =
        [
            .. from stars in Enumerable.Range(2, 3)
               where rates[stars - 2] > 0
               select new MasterGachaRarityRate
               {
                   gachaId = gacha.gachaId,
                   rarityIndex = (uint)stars,
                   rate = rates[stars - 2],
                   weightTotal = (uint)gacha.details.Where(card => card.rarityIndex == stars).Sum(card => card.weight),
               },
        ];
        gacha.paymentMethods = Of(tables.All<MasterGachaPaymentMethod>("payments"), method => method.gachaId == gacha.gachaId);
        return gacha;
    }

    static MasterEvent Event(Entry entry, Tables tables)
    {
        var made = entry.As<MasterEvent>("attribute", "attributePercent", "characters", "characterPercent");
        // Events made here are of the story type and enabled, whatever the row says. Distribution
        // of rewards begins when the counting ends and lasts until the event is no longer public.
        made.eventType = nameof(MasterEvent.EventType.story);
        made.enableFlg = true;
        made.distributionStartAt = made.aggregateEndAt;
        made.distributionEndAt = made.publicEndAt;

        // Ids are given by position in the whole table before filtering, so they don't repeat
        // between events or between the two kinds of reward. If the first event has three rows,
        // the second starts at 4. A row inserted in the middle shifts the ids after it. The
        // eventIds are compared as text and must be spelled alike in both tables.
        var rewards = tables["event_rewards"]
            .Select((reward, i) => (Reward: reward, Id: (uint)i + 1))
            .Where(row => row.Reward["eventId"] == entry["eventId"])
            .ToList();
        // The points column decides the kind: filled in, the row is a reward for reaching that
        // many points; empty, it is one for a range of ranks.
        made.pointRewards =
        [
            .. from row in rewards
               where row.Reward["points"] != ""
               select Numbered(row.Reward.As<MasterEventPointReward>("points", "fromRank", "toRank"), row.Id, row.Reward.Number("points")),
        ];
        made.rankingRewards =
        [
            .. from row in rewards
               where row.Reward["points"] == ""
               select Numbered(row.Reward.As<MasterEventRankingReward>("points"), row.Id),
        ];
        return made;
    }

    /// <summary>
    /// Sets the number and returns the same object, so that the query above can do it within its
    /// select.
    /// </summary>
    static MasterEventPointReward Numbered(MasterEventPointReward reward, uint id, uint points)
    {
        (reward.id, reward.point) = (id, points);
        return reward;
    }

    static MasterEventRankingReward Numbered(MasterEventRankingReward reward, uint id)
    {
        reward.id = id;
        return reward;
    }

    static MasterStoryEvent StoryEvent(Entry entry, Tables tables)
    {
        var id = entry.Number("eventId");
        // An event has one favoured attribute but may have several characters, who all share the
        // one characterPercent.
        return new()
        {
            eventId = id,
            attributes = [new() { eventId = id, attribute = entry["attribute"], percent = entry.Number("attributePercent") }],
            characters =
            [
                .. from character in entry.Numbers("characters")
                   select new MasterStoryEventCharacter
                   {
                       eventId = id,
                       characterId = character,
                       percent = entry.Number("characterPercent"),
                   },
            ],
            stories = [.. tables["event_stories"].Where(story => story.Number("eventId") == id).Select(EventStory)],
        };
    }

    static MasterStoryEventStory EventStory(Entry entry)
    {
        var story = entry.As<MasterStoryEventStory>("stars");
        story.rewards =
        [
            new()
            {
                // Event 3 with seq 7 gives 307. Ids stay distinct between events as long as seq is
                // below 100.
                id = (story.eventId * 100) + story.seq,
                eventId = story.eventId,
                seq = story.seq,
                rewardType = "star",
                rewardQuantity = entry.Number("stars"),
            },
        ];
        return story;
    }

    static MasterLoginBonus LoginBonus(Entry entry, Tables tables)
    {
        var bonus = entry.As<MasterLoginBonus>();
        bonus.details = Of(tables.All<MasterLoginBonusDetail>("login_bonus_days"), day => day.loginBonusId == bonus.loginBonusId);
        return bonus;
    }

    /// <summary>
    /// Picks the child rows of one parent and keeps their table order; no match gives an empty
    /// array.
    /// </summary>
    static T[] Of<T>(IEnumerable<T> rows, Func<T, bool> belongs) => [.. rows.Where(belongs)];
}
