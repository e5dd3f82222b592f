/*
 * Checks that a new player can get hold of what the game asks for and can reach what it offers.
 * The constructor first collects everything that is given out, as pairs of type and id, and the
 * checks that Check runs then compare costs, chapters and offers with it, with the tables and with
 * the finished master data. A broken rule is added to the faults of the tables through Require and
 * doesn't stop the checks, so the caller must call Stop afterwards.
 */
using Lanelight.Protocol;

namespace Lanelight.Studio.World;

/// <summary>Refuses a cost that nothing gives a new player, and a reward that nobody can reach.</summary>
sealed class Economy(SuiteMasterGetResponse master, Tables tables)
{
    /// <summary>
    /// Columns of the live_drops table. A drop counts as a source if at least one of them is above
    /// 0.
    /// </summary>
    static readonly string[] Difficulties = ["easy", "normal", "hard", "expert"];

    /// <summary>
    /// Ids are compared as text, so "07" in a table wouldn't match item 7, whose number is written
    /// out as "7".
    /// </summary>
    readonly HashSet<(string Type, string Id)> given = Sources(tables);

    public static void Check(SuiteMasterGetResponse master, Tables tables)
    {
        var economy = new Economy(master, tables);
        economy.Cards();
        economy.Upgrades();
        economy.Purchases();
        economy.Chapters();
        economy.Offers();
    }

    /// <summary>All that can be had. Coins, event badges and bought stars come by the server's own rules.</summary>
    static HashSet<(string, string)> Sources(Tables tables)
    {
        // Of the presents, only the newcomer's count, since what a regular player gets is no help
        // to a new one. Rewards follow separately below because their columns have other names.
        Entry[] resources =
        [
            .. tables["newcomer"], .. tables["presents"].Where(present => present["player"] == "newcomer"), .. tables["login_bonus_days"],
            .. tables["live_drops"].Where(drop => Difficulties.Any(difficulty => drop.Number(difficulty) > 0)),
            .. tables["badge_offers"], .. tables["seal_offers"],
        ];
        return
        [
            .. resources.Select(entry => (entry["resourceType"], entry["resourceId"])),
            .. tables["achievements"].Concat(tables["event_rewards"]).Select(entry => (entry["rewardType"], entry["rewardId"])),
        ];
    }

    void Cards()
    {
        // A card that some gacha can draw needs no other source; the rest must be given out
        // directly.
        var drawn = master.masterGachaMap!.entries!.Values.SelectMany(gacha => gacha.details!).Select(card => card.situationId).ToHashSet();
        foreach (var card in tables["cards"].Where(card => !drawn.Contains(card.Number("situationId"))))
            RequireSource(card, "situation", card["situationId"]);
    }

    void Upgrades()
    {
        foreach (var upgrade in tables["upgrades"])
        {
            // Costs are taken from the built cards rather than from the upgrade's line, as the
            // items depend on each card's attribute and band.
            var cards = master.masterCharacterSituationMap!.entries!.Values.Where(card => card.rarity == upgrade.Number("rarity")).ToList();
            // Many cards share an item, and Distinct keeps that to one fault for each upgrade and
            // item.
            foreach (var item in cards.SelectMany(card => CostsOf(card, upgrade["upgrade"])).Select(cost => cost.resourceId).Distinct())
                RequireSource(upgrade, "item", $"{item}");
            // The number of parameters is the highest level, training included. Cards of one
            // rarity end at the same level, so the first speaks for all; without any cards there
            // is nothing to check.
            if (upgrade["upgrade"] != "training" && cards is [{ parameterMap.Count: var top }, ..])
                Require(upgrade.Number("level") <= top, upgrade, $"nobody can read it: these cards end at level {top}");
        }

        // Empty when the card has no such training or episode, so that the upgrade then asks for
        // nothing.
        static PlayerResource[] CostsOf(MasterCharacterSituation card, string upgrade) => (upgrade == "training"
            ? card.training?.costs
            : card.episodes!.entries!.FirstOrDefault(episode => episode.episodeType == upgrade)?.costs)?.entries ?? [];
    }

    void Purchases()
    {
        // A payment by ticket needs a source for that ticket, and one by free stars needs a source
        // of stars. Other methods pass unchecked.
        foreach (var payment in tables["payments"])
            if (tables["gacha_tickets"].FirstOrDefault(kind => kind["gachaTicketType"] == payment["paymentMethod"]) is { } ticket)
                RequireSource(payment, "gacha_ticket", ticket["gachaTicketId"]);
            else if (payment["paymentMethod"] == MasterGachaPaymentMethod.METHOD_FREE_STAR)
                RequireSource(payment, "star", "");
        // One fault is enough for a lack of seals, so it is reported at the first offer only.
        // Without offers the check falls away.
        foreach (var offer in tables["seal_offers"].Take(1))
            Require(tables["rarities"].Any(rarity => rarity.Number("seal") > 0), offer, "nothing gives seals: see rarities.csv");
        foreach (var ware in tables["songs"].Concat(tables["area_items"]).Where(ware => ware["material"] != ""))
            RequireSource(ware, "item", ware["material"]);
        // A song without a material isn't sold, so it must be among the things given out.
        foreach (var song in tables["songs"].Where(song => song["material"] == ""))
            Require(given.Contains(("music", song["musicId"])), song, $"nothing gives music {song["musicId"]} to a new player: "
                + "give it a material and a price, for which the record shop sells it, or a line in newcomer.csv");
    }

    void Chapters()
    {
        foreach (var (table, kind) in new[] { ("main_stories", "player"), ("band_stories", "band") })
        {
            // The last step of the curve is the highest rank. Chapters with an empty rank have no
            // such condition and are passed over.
            var top = Curve.Of(tables, kind).Last().Number;
            foreach (var chapter in tables[table].Where(chapter => chapter["releasePlayerRank"] != ""))
                Require(chapter.Number("releasePlayerRank") <= top, chapter, $"nobody can read it: {kind} ranks end at {top}");
        }
        // The area made here serves only to ask which chapter opens its type.
        foreach (var area in tables["areas"])
            RequireChapter(area, new MasterArea { areaType = area["areaType"] }.OpeningChapter());
        foreach (var thing in tables["area_items"])
        {
            RequireChapter(thing, thing.Number("chapter"));
            var (place, shop) = (Find("spawn_points", "spawnPoint", thing["spawnPoint"]), Find("shops", "shopId", thing["shop"]));
            // The item can be bought once both its own chapter and its shop are open. With chapter
            // 2 and a shop from chapter 3, a place that opens with 3 passes and one that opens
            // with 4 doesn't. Unknown places or shops aren't reported here.
            if (place != null && shop != null)
                Require(OpeningChapter(place) <= Math.Max(thing.Number("chapter"), OpeningChapter(shop)), thing,
                    $"it is sold before there is a place for it: {place["spawnPoint"]} opens with chapter {OpeningChapter(place)}");
        }
    }

    Entry? Find(string table, string column, string value) => tables[table].FirstOrDefault(entry => entry[column] == value);

    /// <summary>Of the area that a line names; 0 for one that is open from the start.</summary>
    uint OpeningChapter(Entry entry) => master.masterAreaMap!.Get(entry.Number("areaId"))?.OpeningChapter() ?? 0;

    void Offers()
    {
        // Pairs each line with the object read from it, so that a fault can point at the line.
        // Both sequences must keep the table's order.
        foreach (var (entry, offer) in tables["seal_offers"].Zip(tables.All<MasterExchanges>("seal_offers")))
            RequireTime(entry, offer.publishedAt, offer.closedAt);
        foreach (var (entry, offer) in tables["badge_offers"].Zip(tables.All<MasterEventExchanges>("badge_offers")))
            RequireTime(entry, offer.publishedAt, offer.closedAt);
        // Rewards without points are given by rank. The two ranks may be equal, which means a
        // single rank.
        foreach (var reward in tables["event_rewards"].Where(reward => reward["points"] == ""))
            Require(reward.Number("fromRank") <= reward.Number("toRank"), reward, "no rank lies between these two");
    }

    /// <summary>
    /// A closing time of null or 0 means that the offer doesn't close, and a missing opening time
    /// counts as 0.
    /// </summary>
    void RequireTime(Entry offer, ulong? opens, ulong? closes) =>
        Require(closes is null or 0 || (opens ?? 0) < closes, offer, "it closes before it opens");

    /// <summary>
    /// Chapter 0, which stands for open from the start, passes. The number of lines is taken as the
    /// last chapter.
    /// </summary>
    void RequireChapter(Entry entry, uint seq) =>
        Require(seq <= tables["main_stories"].Count, entry, $"nobody gets there: the main story has no chapter {seq}");

    void RequireSource(Entry entry, string type, string id) =>
        Require(given.Contains((type, id)), entry, $"nothing gives {type} {id}".TrimEnd() + " to a new player");

    void Require(bool holds, Entry entry, string rule)
    {
        if (!holds)
            tables.Faults.Add(entry.Fault(rule));
    }
}
