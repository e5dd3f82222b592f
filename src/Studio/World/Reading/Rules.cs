/*
 * Tests the tables for what their links can't show: allowed codes, numbering, counts, and values
 * that the built master data holds. Check makes one Rules over the Tables and runs its groups of
 * rules in turn. They state their rules directly or through small helpers, and both end in
 * Require, which adds a fault to tables.Faults instead of throwing. One run can therefore name
 * several broken lines, and the caller has to look at tables.Faults afterwards. A missing table or
 * a cell that isn't the number asked for still throws and ends the run.
 */
using Lanelight.Protocol;
using Payment = Lanelight.Protocol.MasterGachaPaymentMethod;

namespace Lanelight.Studio.World;

/// <summary>What the game takes for granted about its tables; a line that breaks it is named.</summary>
sealed class Rules(Tables tables)
{
    static readonly string[] Faces = ["smile", "laugh", "wink", "serious", "sad", "surprised", "angry", "shy"];

    /// <summary>
    /// The master must be built from the same tables: cards and events are looked up in its maps by
    /// their table numbers, and the results are taken as not null.
    /// </summary>
    public static void Check(SuiteMasterGetResponse master, Tables tables)
    {
        var rules = new Rules(tables);
        rules.Codes();
        rules.Orders();
        rules.People(master);
        rules.Town(master);
        rules.Offers(master);
        rules.Music();
        rules.Lives();
        rules.Newcomer();
    }

    void Codes()
    {
        foreach (var lines in new[] { "menu_lines", "profile_lines" })
            OneOf(lines, "expression", Faces);
        // OneOf limits the codes, and Each also asks for a line with each of them. Where OneOf
        // stands alone, a code may go unused.
        OneOfAndEach("menu_lines", "lookCategory", MasterCommonsLook.CATEGORY_STORY_MENU, MasterCommonsLook.CATEGORY_LIVE_MENU,
            MasterCommonsLook.CATEGORY_BAND_MENU, MasterCommonsLook.CATEGORY_LOGIN_BONUS);
        OneOfAndEach("after_live_talks", "outcome", Enum.GetNames<GameDefine.LiveClearStatus>());
        OneOfAndEach("tickets", "ticketType", Enum.GetNames<GameDefine.PracticeTicketType>());
        OneOfAndEach("stamps", "stampType", Enum.GetNames<GameDefine.StampType>());
        OneOfAndEach("shops", "shopType", MasterShop.SHOP_TYPE_AREAITEM, MasterShop.SHOP_TYPE_MUSIC);
        OneOfAndEach("area_items", "valueType", MasterAreaItem.VALUE_TYPE_RATE, MasterAreaItem.VALUE_TYPE_REAL_VALUE);
        OneOfAndEach("login_bonuses", "loginBonusType", MasterLoginBonus.TYPE_NORMAL, MasterLoginBonus.TYPE_EVENT);
        OneOfAndEach("banners", "transitionMethod", Enum.GetNames<MasterHomeBanner.TransitionMethod>());
        OneOf("bonds", "valueType", "rate", "real_value");
        OneOf("upgrades", "upgrade", "standard", "memorial", "training");

        OneOf("skill_effects", "onceEffectType", "none", "life");
        OneOf("skill_effects", "onceEffectValueType", "none", "real_value", "rate");
        OneOf("skill_effects", "activateEffectType", "score", "damage", "heal", "judge");
        OneOf("skill_effects", "activateEffectValueType", "none", "real_value", "rate");
        OneOf("skill_effects", "activateCondition", "none", "bad", "good", "great", "perfect");

        string[] tickets = [Payment.METHOD_NORMAL_TICKET, Payment.METHOD_3_TICKET, Payment.METHOD_4_TICKET];
        OneOfAndEach("gacha_tickets", "gachaTicketType", tickets);
        OneOf("payments", "paymentMethod", [Payment.METHOD_FREE_STAR, Payment.METHOD_PAID_STAR, .. tickets]);
        OneOf("payments", "behavior", Payment.BEHAVIOR_NORMAL, Payment.BEHAVIOR_ONCE_A_DAY, Payment.BEHAVIOR_ONE_TIME_ONLY,
            Payment.BEHAVIOR_OVER_THE_3_STAR_ONCE, Payment.BEHAVIOR_OVER_THE_3_STAR_ALL,
            Payment.BEHAVIOR_FIXED_4_STAR_ONCE, Payment.BEHAVIOR_FIXED_4_STAR_ALL);
        foreach (var offers in new[] { "badge_offers", "seal_offers" })
            OneOf(offers, "reset", "none", "weekly", "monthly");

        // The allowed words come from profile_words: its lines whose list is 'part' give the codes
        // for the part column of characters, and likewise for 'school'.
        foreach (var list in new[] { "part", "school" })
            OneOf("characters", list, [.. tables["profile_words"].Where(word => word["list"] == list).Select(word => word["code"])]);
    }

    void Orders()
    {
        // The seq counts 1, 2, 3 down the table; with a third argument it starts again for each
        // value of that column.
        WithoutGaps("main_stories", "seq");
        WithoutGaps("band_stories", "seq", "bandId");
        WithoutGaps("event_stories", "seq", "eventId");
        WithoutGaps("login_bonus_days", "days", "loginBonusId");
        WithoutGaps("skill_experience", "skillLevel", "rarity");
        NeverFalling("event_stories", "releasePt", "eventId");
        NeverFalling("event_rewards", "points", "eventId");
        Distinct("bands", "seq");
        Distinct("degrees", "seq");
        Distinct("rooms", "difficulty");
        Distinct("payments", "paymentMethodId");
        Distinct("event_items", "eventId");
        Distinct("badge_offers", "eventId", "seq");
    }

    void People(SuiteMasterGetResponse master)
    {
        OneOf("bands", "bandType", MasterBand.BANDTYPE_NORMAL, MasterBand.BANDTYPE_IRREGULAR);
        // The links prove that the band and its members exist, but not that both tables agree: the
        // band a character names must also list that character.
        foreach (var character in tables["characters"])
            Require(
                tables["bands"].Any(band =>
                    band["bandId"] == character["bandId"] && band.Words("members").Contains(character["characterId"])),
                character, "isn't among the members of the band in bands.csv");
        foreach (var character in tables["characters"])
            Require(master.masterCostumeMap!.IsExist(World.People.CostumeOf(character.Number("characterId"), 1)),
                character, "costumes.csv has nothing to wear every day");
        foreach (var card in tables["cards"])
        {
            // Character and costume are read from the built card, not from a column, so a card
            // number that leads to no character is caught here.
            var made = master.masterCharacterSituationMap!.Get(card.Number("situationId"))!;
            Require(master.masterCharacterInfoMap!.Get(made.characterId) is not null,
                card, $"there is no character {made.characterId}; a card's number is its character's and one digit");
            Require(master.masterCostumeMap!.IsExist(made.costumeId), card, $"costumes.csv has no '{made.costumeId}' to wear on the stage");
            // Tables doesn't follow the effect column by itself, so its reference is tested here.
            Require(tables["skill_effects"].Any(effect => effect["situationSkillEffectId"] == card["effect"]),
                card, $"skill_effects.csv has no '{card["effect"]}'");
        }
        foreach (var upgrade in tables["upgrades"])
            Require(upgrade.Number("power") > 0, upgrade, "an upgrade must make the card stronger");
    }

    void Town(SuiteMasterGetResponse master)
    {
        // The talks are character ids parted by slashes and spaces: '1 2/3' gives 1, 2 and 3.
        // Empty words aren't dropped, so a doubled separator fails in Parse.
        foreach (var entry in tables["area_items"])
            foreach (var who in entry["talks"].Split('/', ' '))
                Require(master.masterCharacterInfoMap!.IsExist(entry.Parse<uint>(who, "talks")), entry, $"characters.csv has no '{who}'");

        Each("areas", "areaId", "1", "4");      // where the tutorial leads, and where it ends
        var first = tables["action_sets"].FirstOrDefault(entry => entry["actionSetId"] == "99901");
        Require(first is not null && first["areaId"] == "1" && first.Numbers("characterIds").Length > 2,
            first ?? tables["action_sets"][0], "the tutorial needs a conversation 99901 of three in area 1");
    }

    void Offers(SuiteMasterGetResponse master)
    {
        Each("event_boosts", "useCount", "1", "2", "3");
        foreach (var boost in tables["event_boosts"])
            Require(boost.Number("percent") % 100 == 0, boost, "players see whole hundreds only");
        foreach (var constant in tables["constants"])
            Require(constant.Number("value") > 0, constant, "must be above 0");
        foreach (var gacha in tables["gachas"])
            Require(tables["payments"].Any(payment => payment["gachaId"] == gacha["gachaId"]), gacha, "nobody can pay for this draw");
        // Orders refuses two badges for one event, so together the rules leave exactly one for
        // each.
        foreach (var item in tables["events"])
            Require(tables["event_items"].Any(badge => badge["eventId"] == item["eventId"]),
                item, "the event has no badge in event_items.csv");
        foreach (var item in tables["events"])
            Require(tables["event_stories"].Any(chapter => chapter["eventId"] == item["eventId"]),
                item, "the event has no chapter in event_stories.csv");
        Each("event_config", "configKeyType", "ranking_rows", "score_per_point", "points_per_badge", "coins_per_badge");
        foreach (var setting in tables["event_config"])
            Require(setting.Number("value") > 0, setting, "must be above 0");

        var events = tables["events"].Select(entry => (Entry: entry, Event: master.masterEventMap!.Get(entry.Number("eventId"))!)).ToList();
        foreach (var (entry, item) in events)
            Require(item.publicStartAt <= item.startAt && item.startAt <= item.endAt
                && item.endAt <= item.aggregateEndAt && item.aggregateEndAt <= item.publicEndAt,
                entry, "an event is published, starts, ends, is counted and closes in this order");
        // StartOf(2) is where season 1 ends, so the event may be shown from the start of season -1
        // up to that moment.
        foreach (var (entry, item) in events)
            Require(Season.At(item.startAt) == 0 && item.publicStartAt >= Season.StartOf(-1) && item.publicEndAt <= Season.StartOf(2),
                entry, "an event starts in its own season, and is shown in those before and after it at most");
    }

    void Music()
    {
        Each("songs", "musicId", "1", "24");        // the first choice of a new player, and the tutorial
        Each("rooms", "dayOfWeek", "1", "2", "3", "4", "5", "6", "7");
        Require(tables["rooms"].Any(room => room["dayOfWeek"] == "" && room["requiredTotalParam"] == "0"),
            tables["rooms"][0], "one room must be open to every deck");
        OneOfAndEach("difficulties", "difficulty", "easy", "normal", "hard", "expert", "team");
        // Zip pairs C with B, B with A and A with S, and each score must be below its partner's;
        // equal scores fail.
        foreach (var entry in tables["difficulties"])
            Require("CBA".Zip("BAS").All(ranks => entry.Number($"score{ranks.First}") < entry.Number($"score{ranks.Second}")),
                entry, "the scores must rise from C to S");
    }

    void Lives()
    {
        OneOfAndEach("live_rewards", "difficulty", "easy", "normal", "hard", "expert");
        OneOf("live_rewards", "clearRank", "s", "a", "b", "c", "d");
        Distinct("live_rewards", "difficulty", "clearRank");
        foreach (var ranks in Groups("live_rewards", "difficulty"))
        {
            var difficulty = ranks[0]["difficulty"];
            // Other ranks and repeated ones are refused above, so a count of five means that none
            // is missing.
            Require(ranks.Count == 5, ranks[^1], "each difficulty needs a line for each of the five ranks");
            // A difficulty is also the name of a column in live_drops. A line with neither
            // attribute nor band counts for every deck, and one such line needs a number above 0
            // there.
            Require(tables["live_drops"].Any(drop => drop["attribute"] + drop["bandId"] == "" && drop.Number(difficulty) > 0),
                tables["live_drops"][^1], $"on {difficulty} something must drop for every deck");
        }
    }

    void Newcomer()
    {
        var cards = tables["newcomer"].Where(gift => gift["resourceType"] == "situation").ToList();
        Require(cards.Count >= 5, tables["newcomer"][0], "a deck takes five cards");
        // The first five cards in the table's order are the first deck. Dividing by 10 drops the
        // card's own digit and leaves the character: 12 and 13 both give 1 and so clash.
        Require(cards.Take(5).Select(card => card.Number("resourceId") / 10).Distinct().Count() == 5,
            cards[0], "nobody can play twice in the first deck");
    }

    /// <summary>
    /// The entry and the text are worked out before the call, even when the rule holds, so both
    /// expressions must be valid then too.
    /// </summary>
    void Require(bool holds, Entry entry, string rule)
    {
        if (!holds)
            tables.Faults.Add(entry.Fault(rule));
    }

    /// <summary>
    /// The comparison is exact, capitals included, and an empty cell fails unless the codes hold an
    /// empty one.
    /// </summary>
    void OneOf(string table, string column, params string[] codes)
    {
        foreach (var entry in tables[table])
            Require(codes.Contains(entry[column]), entry, $"'{entry[column]}' is no {column}; there are: {string.Join(", ", codes)}");
    }

    /// <summary>
    /// A missing line has no number of its own, so the fault goes to the table's last line, once
    /// for each missing value.
    /// </summary>
    void Each(string table, string column, params string[] values)
    {
        foreach (var value in values.Except(tables[table].Select(entry => entry[column])))
            Require(false, tables[table][^1], $"the table needs a line whose {column} is {value}");
    }

    void OneOfAndEach(string table, string column, params string[] codes)
    {
        OneOf(table, column, codes);
        Each(table, column, codes);
    }

    /// <summary>
    /// The cells of the columns are joined into one key, and the last line that shares it is
    /// blamed: three equal lines give one fault.
    /// </summary>
    void Distinct(string table, params string[] columns)
    {
        var alike = tables[table].GroupBy(entry => string.Join(" ", columns.Select(column => entry[column])));
        foreach (var same in alike.Where(group => group.Count() > 1))
            Require(false, same.Last(), $"another line has the same {string.Join(" and ", columns)}");
    }

    /// <summary>
    /// The count follows the order of the lines: 1, 2, 4 faults the third, which should be 3. Lines
    /// of other groups may stand in between.
    /// </summary>
    void WithoutGaps(string table, string column, string? group = null)
    {
        foreach (var entries in Groups(table, group))
            for (var i = 0; i < entries.Count; i++)
                Require(entries[i].Number(column) == i + 1, entries[i], $"{column} should be {i + 1}");
    }

    /// <summary>
    /// Each filled cell is compared with the filled one before it: in 0, 100, empty, 50 the 50 is
    /// measured against 100 and fails. Equal neighbours pass.
    /// </summary>
    void NeverFalling(string table, string column, string group)
    {
        foreach (var entries in Groups(table, group))
        {
            var given = entries.Where(entry => entry[column] != "").ToList();
            foreach (var (before, entry) in given.Zip(given.Skip(1)))
                Require(entry.Number(column) >= before.Number(column), entry, $"{column} must not fall");
        }
    }

    /// <summary>
    /// Groups keep the order of the table's lines, which WithoutGaps and NeverFalling rely on.
    /// Without a column the whole table is one group.
    /// </summary>
    IEnumerable<List<Entry>> Groups(string table, string? column) =>
        tables[table].GroupBy(entry => column is null ? "" : entry[column]).Select(group => group.ToList());
}
