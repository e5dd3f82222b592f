/*
 * Tests the player's data in the user manager and the rules calculated from it: experience, prices
 * and open gachas. UpdateAll takes a whole answer, and the narrower updates change a single card,
 * deck or table. Rules that also need master tables call Receive first.
 */
using Lanelight.Frame;
using Lanelight.Protocol;
using static Lanelight.Client.UserGameDataUtility;

namespace Lanelight.Game.Tests.Client;

public sealed class PlayerTests : ClientTest
{
    [Fact]
    public void An_answer_replaces_the_tables_that_it_carries()
    {
        User.UpdateAll(Player("regular"));
        var (items, cards, costumes) = (User.ItemList, User.Situation, User.CostumeMap);
        Assert.NotNull(cards);
        // The first answer has no earlier costumes to keep, so both properties hold the same map.
        // The second answer replaces CostumeMap, while CostumeMapBefore still holds the old one.
        Assert.Same(costumes, User.CostumeMapBefore);

        User.UpdateAll(new() { userItemList = new(), userCostumeMap = new() });
        Assert.NotSame(items, User.ItemList);
        Assert.Equal(0u, User.GetItemQuantity(items!.entries![0].itemId));
        // The answer carried no cards, so the old table stays, the very same object. An empty
        // table does replace: the item's quantity drops to 0.
        Assert.Same(cards, User.Situation);
        Assert.Same(costumes, User.CostumeMapBefore);

        User.UpdateAll(null);
        User.UpdateItemList(null);
        Assert.NotNull(User.ItemList);
    }

    [Fact]
    public void A_card_and_a_deck_change_where_they_are()
    {
        User.UpdateAll(Player("regular"));
        var card = User.Situation!.entries!.GetAt(0).Value;
        User.UpdateUserSituation(new() { situationId = card.situationId, level = 33, skillLevel = 2 });
        // The card fetched before the update shows the new values, so whoever holds a card sees
        // its changes without fetching it again.
        Assert.Equal((33u, 2u), (card.level, card.skillLevel));

        var count = User.Deck!.entries!.Count;
        User.UpdateUserDeck(new() { deckId = 1, deckName = "Encore" });
        // An unknown deck is ignored and not added, so the count stays.
        User.UpdateUserDeck(new() { deckId = 99 });
        Assert.Equal(("Encore", count), (User.Deck.Get(1)!.deckName, User.Deck.entries.Count));
    }

    [Fact]
    public void Experience_adds_up_over_ranks()
    {
        Receive();
        uint ExpOf(uint rank) => Master.GetMasterPlayerExpTableMap()!.Get(rank)!.exp;
        Assert.Equal(30u, CalculateExpDiff(3, 50, 3, 80));
        // A rank's entry is the experience needed to reach it. From rank 3 with 50, ExpOf(4) - 50
        // is left to rank 4, then ExpOf(5) to rank 5, then 10 more.
        Assert.Equal(ExpOf(4) + ExpOf(5) + 10 - 50, CalculateExpDiff(3, 50, 5, 10));

        var last = Master.GetMasterPlayerExpTableMap()!.entries!.Keys.Max();
        Assert.True(IsPlayerRankMax(last));
        Assert.False(IsPlayerRankMax(last - 1));
        Assert.Empty(Errors);
        // The two ranks past the end have no entry, and each reports an error.
        CalculateExpDiff(last, 0, last + 2, 0);
        Assert.Equal(2, Errors.Count);
    }

    [Theory]
    [InlineData("coin", 100, 0, RESOURCE_REQUIRE_ERROR_COIN)]
    [InlineData("coin", 99, 0, RESOURCE_REQUIRE_OK)]
    [InlineData("paid_star", 5, 0, RESOURCE_REQUIRE_OK)]
    [InlineData("star", 6, 0, RESOURCE_REQUIRE_ERROR_STAR)]
    [InlineData("item", 3, 7, RESOURCE_REQUIRE_ERROR_ITEM)]
    [InlineData("stamp", 1000, 0, RESOURCE_REQUIRE_OK)]
    public void A_price_shows_what_is_lacking(string type, uint quantity, uint id, uint lacking)
    {
        User.UpdateAll(new()
        {
            user = new() { userGamedata = new() { coin = 99, freeStar = 2, paidStar = 3 } },
            userItemList = new() { entries = [new() { itemId = 7, quantity = 2 }] },
        });
        PlayerResource price = new() { resourceType = type, resourceId = id, quantity = quantity };
        // The price is listed twice, yet 99 coins still pass with 99 owned: each entry is compared
        // by itself, without adding them up.
        Assert.Equal(lacking, HaveEnoughPlayerResouces(0, 0, new() { entries = [price, price] }));
    }

    [Theory]
    [InlineData(null, true)]
    [InlineData(6, true)]
    [InlineData(8, false)]
    public void A_gacha_for_newcomers_is_open_for_some_days(int? daysSinceTutorial, bool isOpen)
    {
        // Gacha 1 has just opened, gacha 2 opens a second later, and gacha 3 is open only for a
        // newcomer's first 7 days.
        const ulong Day = 86_400_000, Now = 1000 * Day;
        Receive(master => master.masterGachaMap = new()
        {
            entries = new()
            {
                [1] = new() { gachaId = 1, publishedAt = Now - 1, closedAt = Now + 1000 },
                [2] = new() { gachaId = 2, publishedAt = Now + 1000 },
                [3] = new() { gachaId = 3, publishedAt = Now - 30 * Day, rookieAt = 7 },
            },
        });
        // Sets the clock that the opening dates are compared with, so the result doesn't depend on
        // the day of the run.
        TimeUtility.UpdateServerDate(Now);
        User.UpdateUserInfoData(new()
        {
            userRegistration = new() { tutorialEndedAt = daysSinceTutorial is { } days ? Now - (ulong)days * Day : null },
        });
        // A player who hasn't ended the tutorial sees only gacha 1; six days after it gacha 3 is
        // there too, and after eight it is gone.
        uint[] expected = isOpen && daysSinceTutorial != null ? [1, 3] : [1];
        Assert.Equal(expected, GetMyValidGachaList().Select(gacha => gacha.gachaId));
    }
}
