/*
 * Builds the user data of a player who already owns things, from a table of gifts and the master
 * data. Of makes an instance over the grouped rows and runs the Add methods on one shared
 * response. Their order matters: AddPerson sets the bonds that AddCards needs for its decks and
 * the band ranks that AddStories needs to open chapters. FillWithEmptyTables goes last and
 * replaces only what is still null. The master maps must be filled before all this, as ids from
 * the table are looked up there.
 */
using Lanelight.Protocol;

namespace Lanelight.Studio.World;

/// <summary>
/// Everything that a player has, but for their id and the moment, from a table of what they were given.
/// There "rank_exp" is their rank, and a card's quantity counts its copies.
/// </summary>
sealed class Player(SuiteMasterGetResponse master, IReadOnlyList<Entry> gifts)
{
    /// <summary>
    /// The field hides the constructor parameter of the same name: the initializer still reads the
    /// list, while the methods see this lookup. A type without rows gives an empty sequence.
    /// </summary>
    readonly ILookup<string, Entry> gifts = gifts.ToLookup(gift => gift["resourceType"]);

    /// <summary>
    /// A table without "rank_exp" makes a player of rank 1. AddStories treats that rank as a
    /// beginner's.
    /// </summary>
    uint Rank => Math.Max(1, Sum("rank_exp"));

    public static SuiteUserGetResponse Of(SuiteMasterGetResponse master, Tables tables, string table)
    {
        var player = new Player(master, tables[table]);
        var user = new SuiteUserGetResponse();
        player.AddPerson(user);
        player.AddCards(user);
        player.AddHoldings(user);
        player.AddStories(user);
        player.AddLines(user);
        FillWithEmptyTables(user);
        return user;
    }

    void AddPerson(SuiteUserGetResponse user)
    {
        // The table needs at least one degree; the first is worn on the profile.
        var degrees = Each("degree", (id, _) => id);
        user.user = new()
        {
            userRegistration = new() { tutorialStatus = nameof(TutorialState.start) },
            userGamedata = new() { rank = Rank, coin = Sum("coin"), freeStar = Sum("star"), mainDeck = 1, degree = degrees[0] },
        };
        user.userDegreeMap = new() { entries = degrees.ToOrdered(id => id, id => new UserDegree { degreeId = id }) };
        user.userLiveBoost = new() { liveBoost = Sum("live_boost") };
        // Only bands of the normal type get a rank. BandStories looks its band up in this map, so
        // a band with a story map must be of that type.
        user.userBandRankMap = new()
        {
            entries = master.masterBandMap!.entries!.Values.Where(band => band.bandType == MasterBand.BANDTYPE_NORMAL)
                .ToOrdered(band => band.bandId, band => RankWith(band.bandId)),
        };
        user.userBondsList = new()
        {
            entries = [.. master.masterBondsMap!.entries!.Keys.Select(id => new UserBonds { bondsId = id, level = 1 })],
        };
        user.userLoginBonusMap = new()
        {
            entries = master.masterLoginBonusMap!.entries!.Keys.ToOrdered(id => id, id =>
                new UserLoginBonus { loginBonusId = id, days = 1 }),
        };
        user.userHomeBannerList = new()
        {
            entries = [.. master.masterHomeBannerList!.entries!.Select(banner =>
                new UserHomeBanner { homeBannerId = banner.homeBannerId })],
        };
    }

    UserBandRank RankWith(uint bandId)
    {
        // Starts at rank 1 with no experience and adds all that the table gives this band, where
        // resourceId is the band's id. The highest rank in the curve is the ceiling, and the
        // lambda supplies the exp value of a rank.
        var ranks = master.masterBandExpTableMap!;
        var reached = new LevelProgress(1, 0, ranks.entries!.Keys.Max(), rank => ranks.Get(rank)!.exp)
            .Plus((ulong)gifts["band_exp"].Where(gift => gift.Number("resourceId") == bandId).Sum(gift => gift.Number("quantity")));
        return new() { bandId = bandId, bandRank = reached.Level, exp = reached.Exp };
    }

    void AddCards(SuiteUserGetResponse user)
    {
        var cards = gifts["situation"].Select(Card).ToList();
        user.userSituationMap = new() { entries = cards.ToOrdered(card => card.situationId, card => card) };
        // Only trained cards get an entry, so master must have training values for each card given
        // above its levelLimit.
        user.userAppendParameterMap = new()
        {
            entries = cards.Where(card => card.trainingStatus == "done").ToOrdered(card => card.situationId, GainsOfTraining),
        };
        // Cuts the cards into fives by table order: deck 1 takes cards 1 to 5, deck 2 cards 6 to
        // 10, and so on. Cards after the fiftieth are owned but in no deck, and decks for which
        // none are left stay empty.
        user.userDeckMap = new()
        {
            entries = Enumerable.Range(1, 10).ToOrdered(id => (uint)id, id =>
                Deck((uint)id, [.. cards.Skip((id - 1) * 5).Take(5).Select(card => card.situationId)], user.userBondsList!.entries!)),
        };
        // Clothes that come with the cards are joined with those given on their own. The same
        // costume may come from both sides, so Distinct must run before they become keys of the
        // map.
        var clothes = cards.Select(card => master.masterCharacterSituationMap!.Get(card.situationId)!.costumeId)
            .Concat(Each("costume", (id, _) => id));
        user.userCostumeMap = new()
        {
            entries = clothes.Distinct().ToOrdered(id => id, id =>
                new UserCostume { costumeId = id, characterId = master.masterCostumeMap!.Get(id)!.characterId }),
        };
    }

    UserSituation Card(Entry gift)
    {
        var card = master.masterCharacterSituationMap!.Get(gift.Number("resourceId"))!;
        // An empty level means 1, and so does an empty skillLevel below.
        var level = gift["level"] == "" ? 1 : gift.Number("level");
        // Training isn't a column but follows from the level: with a levelLimit of 40, a card at
        // 40 is untrained and one at 41 trained. The status, the picture and the entry in
        // userAppendParameterMap all depend on it.
        var trained = level > card.levelLimit;
        // The card's parameterMap lists the levels it has, so a level without parameters is
        // reported on the gift's row.
        if (!card.parameterMap!.ContainsKey(level))
            throw gift.Fault($"the card can't reach level {level}");
        // The first copy is the card itself and only the others count as duplicates: a quantity of
        // 3 gives 2. The quantity must therefore be at least 1.
        return new()
        {
            situationId = card.situationId,
            level = level,
            skillLevel = gift["skillLevel"] == "" ? 1 : gift.Number("skillLevel"),
            duplicateCount = gift.Number("quantity") - 1,
            trainingStatus = trained ? "done" : "not_doing",
            illust = trained ? "after_training" : "normal",
        };
    }

    /// <summary>What the special training would have added, had the player done it themselves.</summary>
    UserAppendParameter GainsOfTraining(UserSituation card)
    {
        // Read only for cards whose status is "done", which is why training is expected to be
        // there.
        var training = master.masterCharacterSituationMap!.Get(card.situationId)!.training!;
        return new()
        {
            situationId = card.situationId,
            performance = training.trainingPerformance,
            technique = training.trainingTechnique,
            visual = training.trainingVisual,
        };
    }

    /// <summary>Each five cards of different members make a deck; the first of them leads it.</summary>
    UserDeck Deck(uint id, uint[] cards, UserBonds[] bonds) =>
        cards is [var leader, var first, var second, var third, var fourth] && cards.DistinctBy(card => card / 10).Count() == 5
        ? new()
        {
            deckId = id,
            deckName = $"Band {id}",
            leader = leader,
            member1 = first,
            member2 = second,
            member3 = third,
            member4 = fourth,
            bondsEffectIds = DeckRules.BondEffects(master, bonds, [.. cards.Select(card => card / 10)]),
        }
        : new() { deckId = id, deckName = $"Band {id}" };

    void AddHoldings(SuiteUserGetResponse user)
    {
        user.userItemList = new() { entries = Each("item", (id, quantity) => new UserItem { itemId = id, quantity = quantity }) };
        user.userPracticeTicketList = new()
        {
            entries = Each("practice_ticket", (id, quantity) => new UserPracticeTicket { practiceTicketId = id, quantity = quantity }),
        };
        user.userGachaTicketList = new()
        {
            entries = Each("gacha_ticket", (id, quantity) => new UserGachaTicket { gachaTicketId = id, quantity = quantity }),
        };
        user.userEventItemList = new()
        {
            entries = [.. Each("event_item", (id, quantity) => new UserEventItem { eventItemId = id, quantity = quantity })],
        };
        user.userMusicInventoryList = new() { entries = Each("music", (id, _) => new UserMusicInventory { musicId = id }) };
        user.userStampMap = new()
        {
            entries = Each("stamp", (id, _) => id).ToOrdered(id => id, id => new UserStamp { stampId = id, seq = id }),
        };
        // resourceId names an area item in master, and its category and level come from there; the
        // quantity isn't used. An unknown number is reported on the gift's row.
        user.userAreaItemMap = new()
        {
            entries = gifts["area_item"]
                .Select(gift => master.masterAreaItemMap!.Get(gift.Number("resourceId"))
                    ?? throw gift.Fault("nothing in the town has this number"))
                .ToOrdered(item => item.areaItemId, item => new UserAreaItem
                {
                    areaItemId = item.areaItemId,
                    areaItemCategory = item.categoryId,
                    level = item.level,
                }),
        };
    }

    void AddStories(SuiteUserGetResponse user)
    {
        // A beginner gets the chapter with seq 1, whatever rank it asks for. From rank 2 on, the
        // chapters that IsOpen allows are given.
        var open = master.masterMainStoryMap!.entries!.Values
            .Where(story => Rank > 1 ? IsOpen(story.releasePlayerRank, story.publishedAt, Rank) : story.seq == 1).ToList();
        user.userMainStoryList = new()
        {
            entries = NewestFirst(open, (story, status) => new UserMainStory { storyId = story.mainStoryId, status = status }),
        };
        user.userCorvantaStoryList = BandStories(user, master.masterCorvantaStoryMap!);
        user.userEbbenhallStoryList = BandStories(user, master.masterEbbenhallStoryMap!);
        user.userSolvinetteStoryList = BandStories(user, master.masterSolvinetteStoryMap!);
        user.userTamberluxStoryList = BandStories(user, master.masterTamberluxStoryMap!);
        user.userNightvaneStoryList = BandStories(user, master.masterNightvaneStoryMap!);
        // Above rank 1 all areas are entered, not just those of the type "open".
        user.userAreaStatusMap = new()
        {
            entries = master.masterAreaMap!.entries!.Values.Where(area => area.areaType == "open" || Rank > 1)
                .ToOrdered(area => area.areaId, area => new UserAreaStatus { areaId = area.areaId }),
        };
    }

    static UserBandStoryList BandStories(SuiteUserGetResponse user, MasterBandStoryMap stories)
    {
        // The map holds the chapters of one band, so the first one tells whose rank to use.
        // releasePlayerRank is compared with this band rank here, not with the player's.
        var rank = user.userBandRankMap!.Get(stories.entries!.GetAt(0).Value.bandId)!.bandRank;
        var open = stories.entries.Values.Where(story => IsOpen(story.releasePlayerRank, story.publishedAt, rank)).ToList();
        return new()
        {
            entries = NewestFirst(open, (story, status) =>
                new UserBandStory { bandStoryId = story.bandStoryId, bandId = story.bandId, status = status }),
        };
    }

    /// <summary>
    /// Only a publishedAt of 0 counts as published. Other values keep the chapter shut, as no clock
    /// is consulted.
    /// </summary>
    static bool IsOpen(uint neededRank, ulong publishedAt, uint rank) => neededRank <= rank && publishedAt == 0;

    /// <summary>The last chapter that opened is still to be read.</summary>
    static TUser[] NewestFirst<T, TUser>(List<T> open, Func<T, string, TUser> make) =>
        [.. open.Select((story, i) => make(story, i == open.Count - 1 ? UserStory.STATUS_UNREAD : UserStory.STATUS_ALREADY_READ))
            .Reverse()];

    void AddLines(SuiteUserGetResponse user)
    {
        // Lines aren't gifts: the player gets all that master has, grouped by category here and by
        // character below.
        user.userCommonsLookMap = new()
        {
            entries = master.masterCommonsLookMap!.entries!.Values.GroupBy(line => line.lookCategory!)
                .ToOrdered(menu => menu.Key, menu => new UserCommonsLookList
                {
                    entries = [.. menu.Select(line => new UserCommonsLook { lookId = line.lookId, lookCategory = menu.Key })],
                }),
        };
        user.userCharacterProfileLookMap = new()
        {
            entries = master.masterCharacterProfileLookMap!.entries!.Values.GroupBy(line => line.characterId)
                .ToOrdered(character => character.Key, character => new UserCharacterProfileLookList
                {
                    entries = [.. character.Select(line =>
                        new UserCharacterProfileLook { characterId = line.characterId, lookId = line.characterProfileLookId })],
                }),
        };
    }

    /// <summary>
    /// Adds up the quantities of all rows of a type; without rows it is 0.
    /// </summary>
    uint Sum(string type) => (uint)gifts[type].Sum(gift => gift.Number("quantity"));

    /// <summary>
    /// Gives one object per row in table order and doesn't merge rows with the same resourceId.
    /// </summary>
    T[] Each<T>(string type, Func<uint, uint, T> make) =>
        [.. gifts[type].Select(gift => make(gift.Number("resourceId"), gift.Number("quantity")))];

    /// <summary>The game keeps the tables that it isn't sent: the first time it must get them all.</summary>
    static void FillWithEmptyTables(SuiteUserGetResponse user)
    {
        // Finds the tables by reflection, so new properties of the response are included; they
        // need a setter and, where they can be null, a type with a parameterless constructor.
        foreach (var table in typeof(SuiteUserGetResponse).GetProperties())
            if (table.GetValue(user) is null)
                table.SetValue(user, Activator.CreateInstance(table.PropertyType));
    }
}
