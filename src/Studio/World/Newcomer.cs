/*
 * Builds the user data of a fresh account from the newcomer table and the master data. Of groups
 * the table's rows by resourceType and turns them into possessions, while bands, bonds, story
 * openings, lines, areas, login bonuses and banners are derived from what master lists. After that
 * it puts the first five cards into the first deck, and FillWithEmptyTables replaces what is still
 * null. The master maps it reads must be filled beforehand, and the story maps must each hold at
 * least one chapter.
 */
using Lanelight.Protocol;

namespace Lanelight.Studio.World;

/// <summary>Everything that a new player has, but for their name, their id and the moment.</summary>
static class Newcomer
{
    public static SuiteUserGetResponse Of(Tables tables, SuiteMasterGetResponse master)
    {
        // A type that the table doesn't mention yields no rows, so Sum gives 0 and Each an empty
        // array instead of an error.
        var gifts = tables["newcomer"].ToLookup(entry => entry["resourceType"]);
        // Several rows of one type add up: two coin rows of 500 and 300 give 1000 - 200 = 800
        // coins.
        uint Sum(string type) => (uint)gifts[type].Sum(gift => gift.Number("quantity"));
        // Turns the rows of one type into one object each, in table order; make receives the
        // resourceId first and the quantity second.
        T[] Each<T>(string type, Func<uint, uint, T> make) =>
            [.. gifts[type].Select(gift => make(gift.Number("resourceId"), gift.Number("quantity")))];

        // Table order matters here: the first five become the first deck, and the first of them
        // its leader. Music.FirstDeck takes the same five rows as its measure for scores, so
        // reordering them can move the score limits too.
        var cards = Each("situation", (id, _) => id);
        // At least one degree is required, because the first one is put on the profile through
        // degrees[0].
        var degrees = Each("degree", (id, _) => id);
        var lines = master.masterCommonsLookMap!.entries!.Values;

        // Ten named decks are made here without members, and mainDeck points to the first.
        // Costumes come from the cards themselves, with DistinctBy because two cards may share one
        // and the map takes a costumeId once. Bands start at rank 1 and bonds at level 1, for all
        // that master has. Only areas of the type "open" are entered. Talks and menu lines are
        // grouped, so that their outcome or category becomes the key of a list.
        var user = new SuiteUserGetResponse
        {
            user = new()
            {
                userRegistration = new() { tutorialStatus = "start" },
                userGamedata = new() { rank = 1, coin = Sum("coin"), freeStar = Sum("star"), mainDeck = 1, degree = degrees[0] },
            },
            userSituationMap = new()
            {
                entries = cards.ToOrdered(id => id, id => new UserSituation
                {
                    situationId = id,
                    level = 1,
                    skillLevel = 1,
                    trainingStatus = "not_doing",
                    illust = "normal",
                }),
            },
            userDeckMap = new()
            {
                entries = Enumerable.Range(1, 10).ToOrdered(id => (uint)id, id => new UserDeck { deckId = (uint)id, deckName = $"Band {id}" }),
            },
            userCostumeMap = new()
            {
                entries = cards.Select(id => master.masterCharacterSituationMap!.Get(id)!).DistinctBy(card => card.costumeId)
                    .ToOrdered(card => card.costumeId, card => new UserCostume { costumeId = card.costumeId, characterId = card.characterId }),
            },
            userBandRankMap = new()
            {
                entries = master.masterBandMap!.entries!.Keys.ToOrdered(id => id, id => new UserBandRank { bandId = id, bandRank = 1 }),
            },
            userBondsList = new() { entries = [.. master.masterBondsMap!.entries!.Keys.Select(id => new UserBonds { bondsId = id, level = 1 })] },

            userItemList = new() { entries = Each("item", (id, quantity) => new UserItem { itemId = id, quantity = quantity }) },
            userPracticeTicketList = new()
            {
                entries = Each("practice_ticket", (id, quantity) => new UserPracticeTicket { practiceTicketId = id, quantity = quantity }),
            },
            userGachaTicketList = new()
            {
                entries = Each("gacha_ticket", (id, quantity) => new UserGachaTicket { gachaTicketId = id, quantity = quantity }),
            },
            userLiveBoost = new() { liveBoost = Sum("live_boost") },
            userMusicInventoryList = new() { entries = Each("music", (id, _) => new UserMusicInventory { musicId = id }) },
            userStampMap = new()
            {
                entries = Each("stamp", (id, _) => id).ToOrdered(id => id, id => new UserStamp { stampId = id, seq = id }),
            },
            userDegreeMap = new() { entries = degrees.ToOrdered(id => id, id => new UserDegree { degreeId = id }) },

            userMainStoryList = new() { entries = [new() { storyId = master.masterMainStoryMap!.entries!.GetAt(0).Key, status = UserStory.STATUS_UNREAD }] },
            userCorvantaStoryList = FirstOf(master.masterCorvantaStoryMap!),
            userEbbenhallStoryList = FirstOf(master.masterEbbenhallStoryMap!),
            userSolvinetteStoryList = FirstOf(master.masterSolvinetteStoryMap!),
            userTamberluxStoryList = FirstOf(master.masterTamberluxStoryMap!),
            userNightvaneStoryList = FirstOf(master.masterNightvaneStoryMap!),
            userAfterLiveTalkListMap = new()
            {
                entries = tables["after_live_talks"].GroupBy(talk => talk["outcome"]).ToOrdered(talks => talks.Key, talks => new UserAfterLiveTalkList
                {
                    entries = [.. talks.Select(talk => new UserAfterLiveTalk { afterLiveTalkId = talk.Number("afterLiveTalkId"), afterLiveTalkType = talks.Key })],
                }),
            },

            userCommonsLookMap = new()
            {
                entries = lines.GroupBy(line => line.lookCategory!).ToOrdered(menu => menu.Key, menu => new UserCommonsLookList
                {
                    entries = [.. menu.Select(line => new UserCommonsLook { lookId = line.lookId, lookCategory = menu.Key })],
                }),
            },
            userCharacterProfileLookMap = new()
            {
                entries = master.masterCharacterProfileLookMap!.entries!.Values.GroupBy(line => line.characterId)
                    .ToOrdered(character => character.Key, character => new UserCharacterProfileLookList
                    {
                        entries = [.. character.Select(line => new UserCharacterProfileLook { characterId = line.characterId, lookId = line.characterProfileLookId })],
                    }),
            },
            userAreaStatusMap = new()
            {
                entries = master.masterAreaMap!.entries!.Values.Where(area => area.areaType == "open")
                    .ToOrdered(area => area.areaId, area => new UserAreaStatus { areaId = area.areaId }),
            },

            userLoginBonusMap = new()
            {
                entries = master.masterLoginBonusMap!.entries!.Keys.ToOrdered(id => id, id => new UserLoginBonus { loginBonusId = id, days = 1 }),
            },
            userHomeBannerList = new() { entries = [.. master.masterHomeBannerList!.entries!.Select(banner => new UserHomeBanner { homeBannerId = banner.homeBannerId })] },
        };
        // The pattern needs five cards or more and ignores those after the fifth. With fewer, the
        // first deck stays without members like the other nine.
        if (cards is [var leader, var member1, var member2, var member3, var member4, ..])
        {
            // Position 0 is the deck with id 1, the one that mainDeck names. The members are
            // written into the object that the map already holds.
            var deck = user.userDeckMap.entries.GetAt(0).Value;
            (deck.leader, deck.member1, deck.member2, deck.member3, deck.member4) = (leader, member1, member2, member3, member4);
        }
        // Has to come last: it fills only what is null, so tables set above are kept.
        FillWithEmptyTables(user);
        return user;
    }

    /// <summary>
    /// Serves the five band story maps alike. The first chapter is the first by position in the
    /// map, not by a comparison of seq or rank, so the order of the map decides which one a new
    /// player can read.
    /// </summary>
    static UserBandStoryList FirstOf(MasterBandStoryMap stories)
    {
        var first = stories.entries!.GetAt(0).Value;
        return new() { entries = [new() { bandStoryId = first.bandStoryId, bandId = first.bandId, status = UserStory.STATUS_UNREAD }] };
    }

    /// <summary>The game keeps the tables that it isn't sent: the first time it must get them all.</summary>
    static void FillWithEmptyTables(SuiteUserGetResponse user)
    {
        // Goes by reflection, so a property added to the response is covered without a change
        // here. It must have a setter, and a type with a parameterless constructor if it can be
        // null at this point.
        foreach (var table in typeof(SuiteUserGetResponse).GetProperties())
            if (table.GetValue(user) is null)
                table.SetValue(user, Activator.CreateInstance(table.PropertyType));
    }
}
