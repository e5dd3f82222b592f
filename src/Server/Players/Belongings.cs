/*
 * Books what a player gains and loses, mostly through Change: Give hands it a positive amount,
 * Take a negative one. Change checks gains against the world's tables with IsGift, then edits the
 * row in Tables that a Row helper finds or makes, while Left refuses to go below zero. Some gains
 * bring others: a higher player rank comes back to Change for live boosts, and a new card brings
 * its costume. All of this happens in memory; Save writes the tables that differ when the call
 * ends.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using ResourceType = Lanelight.Protocol.GameDefine.ResourceType;

namespace Lanelight.Server.Players;

/// <summary>What players win, buy and spend. Kinds are named as in <see cref="ResourceType"/>.</summary>
partial class Player
{
    /// <summary>Whether players can be given this; a thing must be in the world's tables.</summary>
    public static bool IsGift(SuiteMasterGetResponse master, string type, uint id) => type switch
    {
        nameof(ResourceType.coin) or nameof(ResourceType.star) or nameof(ResourceType.paid_star)
            or nameof(ResourceType.rank_exp) or nameof(ResourceType.live_boost) => true,
        nameof(ResourceType.band_exp) => master.masterBandMap!.Get(id)?.bandType == MasterBand.BANDTYPE_NORMAL,
        nameof(ResourceType.item) => master.masterItemMap!.IsExist(id),
        nameof(ResourceType.practice_ticket) => master.masterPracticeTicketMap!.IsExist(id),
        nameof(ResourceType.gacha_ticket) => master.masterGachaTicketMap!.IsExist(id),
        nameof(ResourceType.event_item) => master.masterEventItemMap!.IsExist(id),
        nameof(ResourceType.situation) => master.masterCharacterSituationMap!.IsExist(id),
        nameof(ResourceType.music) => master.masterMusicList!.entries!.Any(song => song.musicId == id),
        nameof(ResourceType.area_item) => master.masterAreaItemMap!.IsExist(id),
        nameof(ResourceType.costume) => master.masterCostumeMap!.IsExist(id),
        nameof(ResourceType.degree) => master.masterDegreeMap!.IsExist(id),
        nameof(ResourceType.stamp) => master.masterStampMap!.IsExist(id),
        _ => false,
    };

    /// <summary>
    /// A missing list gives nothing. Entries are booked in order, each with its own check, so a
    /// type may occur more than once.
    /// </summary>
    public void Give(PlayerResourceList? resources)
    {
        foreach (var resource in resources?.entries ?? [])
            Give(resource.resourceType!, resource.resourceId, resource.quantity);
    }

    /// <summary>
    /// Refuses with "not found" what IsGift doesn't know, unless the quantity is 0, which does
    /// nothing.
    /// </summary>
    public void Give(string type, uint id, uint quantity) => Change(type, id, quantity);

    /// <summary>Takes all of it, or refuses the call.</summary>
    public void Take(PlayerResourceList? resources)
    {
        // Each entry is weighed against what the ones before it left, so two entries of 30 coins
        // need 60.
        foreach (var resource in resources?.entries ?? [])
            Take(resource.resourceType!, resource.resourceId, resource.quantity);
    }

    /// <summary>Stars that were given go before those that were bought.</summary>
    public void Take(string type, uint id, uint quantity) => Change(type, id, -(long)quantity);

    /// <summary>One of the player's cards, with what the world says of it. One that the world has no longer is as good as none.</summary>
    public (UserSituation Owned, MasterCharacterSituation Card) FindCard(uint id) =>
        Tables.userSituationMap!.Get(id) is { } owned && call.Master.masterCharacterSituationMap!.Get(id) is { } card
            ? (owned, card)
            : throw Refusal.NotFound("card");

    /// <summary>The player's rank; experience beyond the last one is lost.</summary>
    public void AddExperience(uint exp)
    {
        // The row of a rank holds the experience needed to reach it from the rank below, and exp
        // counts only from the present rank. With 50 held, 100 added and 120 asked by the next
        // row, the rank rises by one and 30 remain. The loop goes on for as long as the rest pays
        // for another rank.
        var ranks = call.Master.masterPlayerExpTableMap!;
        for (Gamedata.exp += exp; ranks.Get(Gamedata.rank + 1) is { } next && Gamedata.exp >= next.exp; Gamedata.exp -= next.exp)
        {
            Gamedata.rank++;
            // Goes back through Change, where a recoverValue of 0 does nothing and the boosts stop
            // at their capacity.
            Change(nameof(ResourceType.live_boost), 0, next.recoverValue);
        }
        // No row for the next rank means that the last one is reached, so nothing is left to count
        // towards.
        if (!ranks.IsExist(Gamedata.rank + 1))
            Gamedata.exp = 0;
    }

    /// <summary>The player's rank with a band, with what it won for the answer to show; null if that is the last one already.</summary>
    public UserBandRank? AddBandExperience(uint bandId, uint exp)
    {
        // The band must already have a row among the player's; it isn't made here.
        var band = Tables.userBandRankMap!.Get(bandId) ?? throw Refusal.NotFound("band");
        var ranks = call.Master.masterBandExpTableMap!;
        // Leaves before anything is added, so a band at its last rank keeps its row unchanged.
        if (!ranks.IsExist(band.bandRank + 1))
            return null;
        // Counts as AddExperience does: 80 held and 50 added against 100 asked give one rank and
        // 30 left.
        for (band.exp += exp; ranks.Get(band.bandRank + 1) is { } next && band.exp >= next.exp; band.exp -= next.exp)
            band.bandRank++;
        if (!ranks.IsExist(band.bandRank + 1))
            band.exp = 0;
        // A separate object from the stored row, so that addExp reaches the answer without being
        // saved. It is the full amount given, even where the last rank cut some off.
        return new() { userId = Id, bandId = bandId, bandRank = band.bandRank, exp = band.exp, addExp = exp };
    }

    /// <summary>Adds to a card's parameters for good, whatever its level.</summary>
    public void Strengthen(uint cardId, uint performance, uint technique, uint visual)
    {
        // The row is made at the first strengthening, and later ones add to it. Whether the player
        // has the card isn't looked up here; FindCard does that.
        var added = Row(Tables.userAppendParameterMap!, cardId, () => new() { userId = Id, situationId = cardId });
        added.performance += performance;
        added.technique += technique;
        added.visual += visual;
    }

    /// <summary>
    /// The sign of the amount decides: above zero gives, below zero takes. Cases marked "when by
    /// &gt; 0" can only be given.
    /// </summary>
    void Change(string type, uint id, long by)
    {
        if (by == 0)
            return;
        // Only gains are checked, so a player can still spend an item that the world has dropped.
        if (by > 0 && !IsGift(call.Master, type, id))
            throw Refusal.NotFound(type);
        switch (Enum.Parse<ResourceType>(type))
        {
            case ResourceType.coin:
                Gamedata.coin = (ulong)Left((long)Gamedata.coin, by);
                break;
            case ResourceType.star when by < 0:
                // What the free stars can't cover, as zero or a negative number. Taking 50 with 30
                // free gives -20: 20 go from the paid stars and 30 from the free. With 80 free it
                // is 0 and the paid stars stay. The paid part is booked first, so a refusal leaves
                // both amounts as they were.
                var bought = Math.Min(0, Gamedata.freeStar + by);
                Gamedata.paidStar = (uint)Left(Gamedata.paidStar, bought);
                Gamedata.freeStar = (uint)Left(Gamedata.freeStar, by - bought);
                break;
            case ResourceType.star:
                Gamedata.freeStar += (uint)by;
                break;
            case ResourceType.paid_star:
                Gamedata.paidStar = (uint)Left(Gamedata.paidStar, by);
                break;
            case ResourceType.item:
                // A row made just now holds 0, so taking from it is refused by Left.
                var item = Row(Tables.userItemList!, item => item.itemId == id, () => new() { itemId = id });
                item.quantity = (uint)Left(item.quantity, by);
                break;
            case ResourceType.practice_ticket:
                var practice =
                    Row(Tables.userPracticeTicketList!, ticket => ticket.practiceTicketId == id, () => new() { practiceTicketId = id });
                practice.quantity = (uint)Left(practice.quantity, by);
                break;
            case ResourceType.gacha_ticket:
                var draw = Row(Tables.userGachaTicketList!, ticket => ticket.gachaTicketId == id, () => new() { gachaTicketId = id });
                draw.quantity = (uint)Left(draw.quantity, by);
                break;
            case ResourceType.event_item:
                var badges = Row(Tables.userEventItemList!, item => item.eventItemId == id, () => new() { eventItemId = id });
                badges.quantity = (uint)Left(badges.quantity, by);
                break;
            case ResourceType.live_boost:
                // Books the boosts recovered so far before it adds or takes.
                ChangeBoosts(by);
                break;
            case ResourceType.rank_exp when by > 0:
                AddExperience((uint)by);
                break;
            case ResourceType.band_exp when by > 0:
                AddBandExperience(id, (uint)by);
                break;
            case ResourceType.situation when by > 0:
                AddCard(id, (uint)by);
                break;
            case ResourceType.music when by > 0:
                // Owning a song is having its row. The quantity is ignored, and a second gift
                // changes nothing.
                Row(Tables.userMusicInventoryList!, song => song.musicId == id, () => new() { musicId = id });
                break;
            case ResourceType.area_item when by > 0:
                // IsGift has just found this id, so the row exists. An item already owned keeps
                // its level.
                var thing = call.Master.masterAreaItemMap!.Get(id)!;
                Row(Tables.userAreaItemMap!, id, () => new() { areaItemId = id, areaItemCategory = thing.categoryId, level = thing.level });
                break;
            case ResourceType.costume when by > 0:
                AddCostume(id);
                break;
            case ResourceType.degree when by > 0:
                Row(Tables.userDegreeMap!, id, () => new() { degreeId = id });
                break;
            case ResourceType.stamp when by > 0:
                Row(Tables.userStampMap!, id, () => new() { stampId = id, seq = id });
                break;
            default:
                // Reached when one of the types that can only be given is to be taken, as in
                // "music_cannot_be_taken".
                throw new Refusal(409, $"{type}_cannot_be_taken");
        }
    }

    /// <summary>Further copies of a card wait beside it.</summary>
    void AddCard(uint id, uint copies)
    {
        // The first copy becomes the card itself, the rest are duplicates: 3 copies of a new card
        // leave duplicateCount at 2, of an owned one raise it by 3.
        var master = call.Master.masterCharacterSituationMap!.Get(id)!;
        var card = Row(Tables.userSituationMap!, id, () =>
        {
            // Changes the captured parameter, so Row has to run before duplicateCount is raised
            // below.
            copies--;
            AddCostume(master.costumeId);
            return new()
            {
                situationId = id,
                level = 1,
                skillLevel = 1,
                trainingStatus = "not_doing",
                illust = "normal",
                createdAt = call.Now,
            };
        });
        card.duplicateCount += copies;
    }

    /// <summary>
    /// Refuses a costume that the world lacks, also when it comes with a card. One already owned
    /// stays as it is.
    /// </summary>
    void AddCostume(uint id)
    {
        var costume = call.Master.masterCostumeMap!.Get(id) ?? throw Refusal.NotFound("costume");
        Row(Tables.userCostumeMap!, id, () => new() { costumeId = id, characterId = costume.characterId });
    }

    /// <summary>
    /// Held 5 and by -7 would leave -2, so the call is refused before the caller assigns anything.
    /// </summary>
    static long Left(long held, long by) => held + by >= 0 ? held + by : throw new Refusal(409, "not_enough");

    /// <summary>The player's row of a table, made when there is none.</summary>
    static T Row<T>(ArrayMessage<T> table, Predicate<T> isIt, Func<T> make)
    {
        if (Array.FindIndex(table.entries ?? [], isIt) is >= 0 and var index)
            return table.entries![index];
        // An array can't grow, so a longer one replaces it; don't hold on to entries across this
        // call.
        table.entries = [.. table.entries ?? [], make()];
        return table.entries[^1];
    }

    /// <summary>
    /// As above, but the list grows in place.
    /// </summary>
    static T Row<T>(ListMessage<T> table, Predicate<T> isIt, Func<T> make)
    {
        table.entries ??= [];
        if (table.entries.FindIndex(isIt) is >= 0 and var index)
            return table.entries[index];
        table.entries.Add(make());
        return table.entries[^1];
    }

    /// <summary>
    /// The row is stored only after make returns, so a refusal inside it, such as AddCard's for a
    /// missing costume, adds no row.
    /// </summary>
    static T Row<T>(MapMessage<uint, T> table, uint id, Func<T> make) where T : class
    {
        table.entries ??= [];
        if (!table.entries.TryGetValue(id, out var row))
            table.entries[id] = row = make();
        return row;
    }
}
