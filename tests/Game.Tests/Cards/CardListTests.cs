/*
 * Checks the card list, its sort bar and the panel of card facts with four owned cards whose
 * levels, times and duplicates are chosen to tell right orders from wrong ones. The constructor
 * fills the user data before it opens the screens and hangs the list in the UI layer. A list test
 * then calls Begin, which sets the mode, and Load, which sorts and filters, before it reads the
 * result. The class is itself the list's host, so that taps have somewhere to go.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Game.Tests.Client;
using Lanelight.Protocol;
using static Lanelight.Cards.ConstantValue;
using static Lanelight.Cards.DeckEditInventoryController;

namespace Lanelight.Game.Tests.Cards;

/// <summary>Cards 11 and 21 are of band 1, 164 of band 4 and 111 of band 3.</summary>
public sealed class CardListTests : ClientTest, ICardListHost
{
    readonly DeckEditInventoryController list;

    public CardListTests()
    {
        Master.UseBuiltTables();
        // Three cards share level 5, to test ties. Two times lie above 32 bits: cut down to 32
        // bits, 1UL << 40 and 1UL << 33 would both be 0 and sort before 7 and 9.
        UserSituation[] cards = [Card(11, 5, 1UL << 40, 3), Card(164, 9, 7, 0), Card(21, 5, 1UL << 33, 1), Card(111, 5, 9, 0)];
        User.UpdateAll(new()
        {
            userSituationMap = new() { entries = new(cards.Select(card => KeyValuePair.Create(card.situationId, card))) },
        });
        Open();
        list = Template(640, 480);
        Screens.GetLayerObject(DisplayLayerType.Layer_UI)!.AddChild(list);
    }

    /// <summary>
    /// The ids from top to bottom, with repeats where the list shows a card more than once.
    /// </summary>
    uint[] Shown => [.. list.GetThumbnailList().Select(entry => entry.UserSituation.situationId)];

    /// <summary>
    /// Descending order is not the ascending one reversed: 164 with level 9 moves to the front, but
    /// 11, 21 and 111, all of level 5, stay in the same order.
    /// </summary>
    [Theory]
    [InlineData(SortKey.level, SortingOrder.asc, 11u, 21u, 111u, 164u)]
    [InlineData(SortKey.level, SortingOrder.desc, 164u, 11u, 21u, 111u)]
    [InlineData(SortKey.timestamp, SortingOrder.asc, 164u, 111u, 21u, 11u)]
    [InlineData(SortKey.rarity, SortingOrder.desc, 164u, 11u, 21u, 111u)]
    public void Equal_keys_keep_the_order_of_the_table_and_times_count_whole(SortKey key, SortingOrder order, params uint[] expected)
    {
        Begin(SituationInventoryViewMode.Default);
        Load(key, order, 1, 3, 4);
        Assert.Equal(expected, Shown);
    }

    /// <summary>
    /// Only cards with duplicates appear, so 164 and 111 are absent. The waiting room shows each of
    /// the others once; for skill practice there is an entry per duplicate, three for 11 and one
    /// for 21.
    /// </summary>
    [Theory]
    [InlineData(SituationInventoryViewMode.WaitingRoom, 11u, 21u)]
    [InlineData(SituationInventoryViewMode.WaitingRoomForSkillPractice, 11u, 11u, 11u, 21u)]
    public void Duplicates_wait_at_level_one(SituationInventoryViewMode mode, params uint[] expected)
    {
        Begin(mode);
        Load(SortKey.level, SortingOrder.asc, 1, 3, 4);
        Assert.Equal(expected, Shown);
        // The owned cards 11 and 21 are at level 5, but a duplicate counts as a fresh card.
        Assert.All(list.GetThumbnailList(), entry => Assert.Equal(1u, entry.UserSituation.level));
    }

    [Fact]
    public void A_card_that_the_filter_hides_loses_its_selection()
    {
        Begin(SituationInventoryViewMode.Default);
        Load(SortKey.level, SortingOrder.asc, 1, 3, 4);
        list.GetThumbnailList().ForEach(entry => entry.IsSelected = true);

        // Narrows the list to band 3, which leaves 111 alone, then widens it again: the other
        // three return unselected.
        Load(SortKey.level, SortingOrder.asc, 3);
        Assert.Equal([111u], Shown);
        Load(SortKey.level, SortingOrder.asc, 1, 3, 4);
        Assert.Equal(111u, Assert.Single(list.GetSelectedThumbnailList()).UserSituation.situationId);
    }

    [Fact]
    public void The_sort_bar_saves_the_filter_that_it_restored()
    {
        PersistentDataUtility.SaveInAppCacheData(new()
        {
            checkBoxFlagShowSettingAttributePure = true,
            checkBoxFlagShowSettingBandTamberlux = true,
            checkBoxFlagShowSettingBandSolvinette = true,
            radioButtonSortIndex = 6,
            liveBoostUseCount = 2,
        });
        // Two bars on the same saved data. The first is made without the filter, yet its click
        // saves, and the second must still find the filter there.
        var (first, second) = (SituationSortManager.Template(), SituationSortManager.Template(showsFilter: true));
        first.Init();
        first.OnClickSortOrderButton();
        second.Init();

        Assert.Equal([SituationAttribute.Pure], second.GetShowCheckBoxAttributeList());
        Assert.Equal([4u, 3u], second.GetShowCheckBoxMasterBandList().Select(band => band.bandId));
        // The saved index 6 comes back as the level key, and the order is the one that the first
        // bar's click left.
        Assert.Equal((SortKey.level, SortingOrder.asc), (second.GetCheckedRadioButtonIndex(), second.GetSortingOrder()));
        // The bar has no part in this value, so its save must carry over what it does not edit.
        Assert.Equal(2u, PersistentDataUtility.LoadInAppCacheData()!.liveBoostUseCount);
    }

    /// <summary>
    /// The 600 is 100 + 200 + 300, the additions stored for card 11; without additions the sum must
    /// be the bare table values.
    /// </summary>
    [Theory]
    [InlineData(true, 600)]
    [InlineData(false, 0)]
    public void Another_players_card_lacks_the_additions_of_this_one(bool isOwn, uint added)
    {
        User.UpdateAppendParameterMap(new() { entries = new() { [11] = new() { performance = 100, technique = 200, visual = 300 } } });
        // Key 5 is the card's level as set in the constructor.
        var basic = DeckUtility.GetMasterSituationData(11)!.parameterMap![5];
        var facts = CardFacts.Template();
        list.Object.AddChild(facts);

        facts.Show(DeckUtility.GetUserSituationData(11)!, withAdditions: isOwn);
        Assert.Equal($"{basic.performance + basic.technique + basic.visual + added:N0}", Find("Sum/Total").Get<Label>()!.Text);
    }

    void ICardListHost.onClickThumbnail(CardThumbnail thumbnail) { }

    void ICardListHost.onLongPressThumbnail(CardThumbnail thumbnail) { }

    /// <summary>
    /// Starts from the card that the client itself builds for an id, then sets just the values that
    /// the sort and the waiting room depend on.
    /// </summary>
    static UserSituation Card(uint id, uint level, ulong createdAt, uint duplicates)
    {
        var card = SituationUtility.GetExchangeItemInfoModeUserSituation(id);
        (card.level, card.createdAt, card.duplicateCount) = (level, createdAt, duplicates);
        return card;
    }

    /// <summary>
    /// InitScroll is a routine that runs over frames, so the steps let it get ahead before Load
    /// fills the list.
    /// </summary>
    void Begin(SituationInventoryViewMode mode)
    {
        list.StartRoutine(list.InitScroll(this, mode, cellsPerRow: 4, visibleRows: 4, null));
        Step(3);
    }

    /// <summary>
    /// Lets through every attribute, so the bands alone decide what is hidden.
    /// </summary>
    void Load(SortKey key, SortingOrder order, params uint[] bands) =>
        list.LoadSituationList(order, key, Enum.GetValues<SituationAttribute>(), [.. bands.Select(id => Master.GetMasterBand(id)!)]);
}
