/*
 * Checks the arithmetic and the choices behind decks: card parameters with placed items, deck
 * totals, experience still needed, and the costume a member wears. The constructor loads the built
 * tables and replaces the cards and the experience steps with small round numbers, so that the
 * expected results can be worked out by hand. Place swaps in the area items that a test needs. The
 * tests reach the same tables and user data through the client's static helpers, so changes made
 * in a test count at once.
 */
using Lanelight.Cards;
using Lanelight.Engine;
using Lanelight.Game.Tests.Client;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Game.Tests.Cards;

/// <summary>Five happy cards, 1 to 5, of the members with the same ids; each has 1000, 2000 and 3000 at every level.</summary>
public sealed class CardRuleTests : ClientTest
{
    readonly SuiteMasterGetResponse tables;

    public CardRuleTests()
    {
        Master.UseBuiltTables();
        // Must come before the cards are made, because Card looks up its costume in these tables.
        tables = Master.LoadMasterData()!;
        tables.masterCharacterSituationMap = new() { entries = new(Ids.Select(id => KeyValuePair.Create(id, Card(id)))) };
        // Each entry is the experience for the one step up to that level, not a running total.
        tables.masterSituationExpTableMap = new()
        {
            entries = new() { [2] = new() { exp = 10 }, [3] = new() { exp = 20 }, [4] = new() { exp = 40 } },
        };
        User.UpdateAll(new()
        {
            user = new() { userGamedata = new() { mainDeck = 1 } },
            userSituationMap = new()
            {
                entries = new(Ids.Select(id => KeyValuePair.Create(id, SituationUtility.GetExchangeItemInfoModeUserSituation(id)))),
            },
            userDeckMap = new()
            {
                entries = new() { [1] = new() { deckId = 1, leader = 1, member1 = 2, member2 = 3, member3 = 4, member4 = 5 } },
            },
        });
    }

    static uint[] Ids => [1, 2, 3, 4, 5];

    static UserDeck Deck => DeckUtility.GetMainUserDeck()!;

    /// <summary>
    /// Fixed values are added first, then the summed rates: (1000 + 100) × 1.15 = 1265, which with
    /// 2000 and 3000 makes 6265. Halves round to the even number, so 1000.5 gives 1000 but 1001.5
    /// gives 1002. The type ignores case, as RATE shows, but the attribute does not: Happy misses,
    /// as do an unknown type and another band.
    /// </summary>
    [Theory]
    [InlineData(6000)]
    [InlineData(6100, "real_value 100")]
    [InlineData(6265, "real_value 100", "rate 10", "RATE 5")]
    [InlineData(6000, "real_value 0.5")]
    [InlineData(6002, "real_value 1.5")]
    [InlineData(6000, "other 100", "rate 10 Happy 1", "rate 10 happy 2")]
    public void Placed_items_boost_the_cards_of_their_band_and_attribute(uint total, params string[] items) =>
        Assert.Equal(total, SituationUtility.GetParameterTotalIncludeAreaItemBonus(1, Place(items)));

    [Fact]
    public void A_deck_adds_rounded_cards_and_a_play_gets_them_unrounded_in_the_order_of_the_stage()
    {
        // The setup below writes its result into this object, so it must be in the scene first.
        Scene.Add(new SceneObject("Start", new RhythmGameStartData()));
        User.UpdateAppendParameterMap(new() { entries = new() { [4] = new() { performance = 7 } } });
        var placed = Place("real_value 0.4");

        // Each card's 1000.4 is rounded to 1000 before the sum, and card 4 adds its 7: 5 × 6000 +
        // 7. Rounding only at the end would give 30,009.
        Assert.Equal(30_007u, DeckUtility.GetDeckTotalParameterIncludeAreaItemBonus(Deck, placed));
        // The total for another player leaves out both the placed items and this player's
        // additions.
        Assert.Equal(30_000u, DeckUtility.GetDeckTotalParameterForOther(User.Situation!.entries!.Values));
        DeckUtility.SetupRhythmGameDeckUserSituation(placed);
        var members = RhythmGameStartData.Instance.DeckUserSituationArray;
        // The leader, card 1, stands in the middle: the order is member 3, member 1, leader,
        // member 2, member 4.
        Assert.Equal([4u, 2, 1, 3, 5], members.Select(member => member.UserSituationData!.situationId));
        // Here the fraction stays: 1000 + 7 + 0.4.
        Assert.Equal(1007.4f, members[0].Performance);
    }

    [Fact]
    public void Empty_slots_count_nothing_and_what_is_missing_is_reported()
    {
        DeckUtility.SetDeckSituationId(Deck, DeckMemberType.Member3, null);
        Assert.False(DeckUtility.IsExistAllMemberInDeck(Deck));
        // Cut down to 32 bits this id would be 1, the leader's, so the comparison must use the
        // whole number.
        Assert.False(DeckUtility.IsExistSituationInDeck(Deck, (1UL << 32) + 1));
        Assert.Equal((24_000u, 24_000u),
            (DeckUtility.GetDeckTotalParameter(Deck), DeckUtility.GetDeckTotalParameterIncludeAreaItemBonus(Deck, null)));
        // An empty slot is normal and must not be reported.
        Assert.Empty(Errors);

        // Card 5 stays in the deck but is no longer owned, and the placed item has no table entry.
        // Both are skipped, which leaves three cards of 6000, and an error is logged.
        User.Situation!.entries!.Remove(5);
        Assert.Equal(18_000u, DeckUtility.GetDeckTotalParameterIncludeAreaItemBonus(Deck, new Dictionary<uint, bool> { [999_999] = true }));
        Assert.NotEmpty(Errors);
    }

    /// <summary>
    /// Levels 2 and 3 cost 10 and 20, so level 1 needs 30, and level 2 with 5 gained needs 15. The
    /// limit is 3; finished training adds 1, which opens level 4 for 40 - 5 = 35. The status
    /// ignores case.
    /// </summary>
    [Theory]
    [InlineData("not_doing", 1, 0, 30)]
    [InlineData("not_doing", 2, 5, 15)]
    [InlineData("not_doing", 3, 5, 0)]
    [InlineData("DONE", 3, 5, 35)]
    public void Experience_is_needed_up_to_the_limit_that_training_raises(string status, uint level, uint exp, int needed)
    {
        var card = DeckUtility.GetUserSituationData(1)!;
        (card.trainingStatus, card.level, card.exp) = (status, level, exp);
        Assert.Equal(needed, SituationUtility.NeedExpForLevelMax(1));
    }

    [Fact]
    public void A_member_wears_the_choice_else_the_card_in_the_deck_else_their_own_costume()
    {
        // The first is the member's default costume, because false sorts before true; the second
        // is the one that Card gives to the member's card.
        var (own, stage) = (Costumes(1)[0], Costumes(1)[1]);
        // Takes card 4 out of the deck, so member 4 has neither a choice nor a card there.
        DeckUtility.SetDeckSituationId(Deck, DeckMemberType.Member3, null);
        Assert.Equal(stage.assetBundleName, CostumeUtility.GetEquipDeformBundleName(1));
        Assert.Equal(Costumes(4)[0].assetBundleName, CostumeUtility.GetEquipDeformBundleName(4));
        // The SD name goes by other rules: it is that of the card's costume, although the card has
        // left the deck.
        Assert.Equal(Costumes(4)[1].sdResourceName, CostumeUtility.GetEquipSDCharaBundleName(4));

        // A stored choice wins over the card in the deck, for both names.
        User.UpdateUserCharacterMap(new() { entries = new() { [1] = new() { characterId = 1, costumeId = own.costumeId } } });
        Assert.Equal((own.assetBundleName, own.sdResourceName),
            (CostumeUtility.GetEquipDeformBundleName(1), CostumeUtility.GetEquipSDCharaBundleName(1)));
        Assert.Empty(Errors);

        // An unknown member yields an empty name and one logged error instead of an exception.
        Assert.Equal("", CostumeUtility.GetEquipDeformBundleName(999));
        Assert.Single(Errors);
    }

    /// <summary>The member's own costume first.</summary>
    List<MasterCostume> Costumes(uint member) => [.. tables.masterCostumeMap!.entries!.Values
        .Where(costume => costume.characterId == member)
        .OrderBy(costume => costume.costumeId != Master.GetMasterCharacterInfo(member)!.defaultCostumeId)];

    /// <summary>
    /// The level limit is low and training adds just one level, so the experience table needs only
    /// three steps.
    /// </summary>
    MasterCharacterSituation Card(uint id) => new()
    {
        situationId = id,
        characterId = id,
        attribute = "happy",
        levelLimit = 3,
        training = new() { trainingLevelLimit = 1 },
        costumeId = Costumes(id)[1].costumeId,
        parameterMap = new() { [1] = new() { performance = 1000, technique = 2000, visual = 3000 } },
    };

    /// <summary>Items as "TYPE PERFORMANCE [ATTRIBUTE BAND]".</summary>
    Dictionary<uint, bool> Place(params string[] items)
    {
        // Replaces the items of an earlier call or of the built tables.
        tables.masterAreaItemMap = new() { entries = [] };
        // The defaults are appended to the text and only the first four words are read: "rate 10"
        // becomes "rate 10 happy 1", while "rate 10 happy 2" keeps its own band.
        foreach (var (i, words) in items.Select(item => $"{item} happy 1".Split(' ')).Index())
            tables.masterAreaItemMap.entries[(uint)i] =
                new()
                {
                    valueType = words[0],
                    performance = float.Parse(words[1]),
                    targetAttributes = [words[2]],
                    targetBandIds = [uint.Parse(words[3])],
                };
        // The keys say which items are placed; the boosts count although each value is false.
        return tables.masterAreaItemMap.entries.Keys.ToDictionary(id => id, _ => false);
    }
}
