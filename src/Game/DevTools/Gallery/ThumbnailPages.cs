/*
 * Fills two pages with thumbnails: a sheet of marked cards and of rewards, and a long scrolling
 * card list. ThumbnailPage chains two iterators and advances them once per update, so an object is
 * made at the moment its step is reached. CardListPage supplies the rows and the Show method that
 * both pages use, which keeps a card's basic setup in one place. Both depend on master data being
 * ready when they start.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Frame.ThumbnailBase;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.DevTools;

/// <summary>Cards with all their marks, and every kind of reward; a tap on a reward opens its details.</summary>
sealed class ThumbnailPage : Component
{
    /// <summary>
    /// Null until OnStart. Once the iterators have run out, MoveNext returns false and builds
    /// nothing more.
    /// </summary>
    IEnumerator<ThumbnailBase>? showing;

    public required SceneObject Cards { get; init; }

    public required SceneObject Rewards { get; init; }

    static SuiteMasterGetResponse Master => MasterDataManager.Instance.LoadMasterData()!;

    public static SceneObject Template()
    {
        var page = new ThumbnailPage { Cards = Group("Cards").At(-518, -22), Rewards = Group("Rewards").At(-556, 50) };
        return Group("Thumbnails",
            KitPage.Sheet("Cards", 0, 160, 1254, 240, page.Cards),
            KitPage.Sheet("Rewards", 0, -158, 1254, 360, page.Rewards)).Add(page);
    }

    /// <summary>
    /// Builds nothing yet: the iterators run up to their next yield when OnUpdate moves them on,
    /// with the cards first and then the rewards.
    /// </summary>
    protected override void OnStart() => showing = ShowCards().Concat(ShowRewards()).GetEnumerator();

    /// <summary>One in each frame, since all at once would take longer than that.</summary>
    protected override void OnUpdate() => showing?.MoveNext();

    /// <summary>
    /// Shares the Rewards group and takes the space at y = -166, below the row of rewards. The card
    /// is the last of the table.
    /// </summary>
    void ShowTitles()
    {
        var card = Master.masterCharacterSituationMap!.entries!.Values.Last();
        WidgetUtil.InstantiateTemplate(CardTitle.Template, Rewards, "Title").At(880, -166).Get<CardTitle>()!
            .Setup(MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId)!, card);
        PlayerResourceUtility.CreateDegreeImageBody(5, Rewards, ThumbnailSizeType.L).At(110, -166);
        PlayerResourceUtility.CreateDegreeImageBody(6, Rewards, ThumbnailSizeType.L).At(430, -166)
            .SetState(DegreeThumbnail.State.NotAcquired);
    }

    /// <summary>
    /// One thumbnail for each entry in looks, which holds the marks to be shown. Adding an entry
    /// adds a card, 148 further to the right, so the sheet's width limits how many fit.
    /// </summary>
    IEnumerable<ThumbnailBase> ShowCards()
    {
        Action<CardThumbnail>[] looks =
        [
            card => card.Select(isForceSelect: true),
            card => card.Object.AddChild(CardThumbnail.Tag("Leader", "card_leader").At(42, -59)),
            card => card.IsNew = true,
            card => card.SetSkillLevel(3),
            card => card.SetupSelectMode(),
            card => card.SetSameMemberBonusBalloon(true),
            card =>
            {
                // Switches on both the waiting room mode and the count's container before the
                // number is set.
                card.IsWaitingRoomMode = card.CountValueContainer.Active = true;
                card.SetCount(12);
            },
            card =>
            {
                card.AddStoryEventEffect();
                card.PlayStoryEventCharaEffect(0);
                card.PlayStoryEventAttributeEffect(0);
            },
        ];
        // Takes rows 3, 16, 29 and so on, for a variety of cards. Zip ends with the shorter side,
        // so the eight looks need rows up to 94 and the remaining ones are not shown.
        var rows = CardListPage.Rows().Where((_, i) => i % 13 == 3);
        foreach (var (i, (row, look)) in rows.Zip(looks).Index())
        {
            var thumbnail = ThumbnailFactory.Instantiate<CardThumbnail>(Cards, $"Card{i}").At(148 * i, 0);
            thumbnail.SetThumbnailSize(ThumbnailSizeType.M);
            CardListPage.Show(thumbnail, row);
            // The mark comes last, on a card that already has its size, data and level, so the
            // common setup can't overwrite it.
            look(thumbnail);
            yield return thumbnail;
        }
    }

    /// <summary>
    /// The ids are read from the master tables by position, so each table must be long enough: the
    /// card needs four entries and the degree five. The event item's id comes from the entry
    /// itself, where the other maps give their key. Coin and star need no table and pass 0.
    /// </summary>
    IEnumerable<ThumbnailBase> ShowRewards()
    {
        (ResourceType Type, uint Id)[] rewards =
        [
            (ResourceType.coin, 0),
            (ResourceType.star, 0),
            (ResourceType.item, Master.masterItemMap!.entries!.GetAt(0).Key),
            (ResourceType.practice_ticket, Master.masterPracticeTicketMap!.entries!.GetAt(0).Key),
            (ResourceType.gacha_ticket, Master.masterGachaTicketMap!.entries!.GetAt(0).Key),
            (ResourceType.event_item, Master.masterEventItemMap!.entries!.GetAt(0).Value.eventItemId),
            (ResourceType.area_item, Master.masterAreaItemMap!.entries!.GetAt(0).Key),
            (ResourceType.situation, Master.masterCharacterSituationMap!.entries!.GetAt(3).Key),
            (ResourceType.music, Master.masterMusicList!.entries![0].musicId),
            (ResourceType.degree, Master.masterDegreeMap!.entries!.GetAt(4).Key),
            (ResourceType.stamp, Master.masterStampMap!.entries!.GetAt(0).Key),
            (ResourceType.costume, Master.masterCostumeMap!.entries!.GetAt(1).Key),
        ];
        foreach (var (i, (type, id)) in rewards.Index())
        {
            var place = Group(type.ToString()).At(101 * i, 0);
            Rewards.AddChild(place);
            // The first reward, the coin, gets a large amount to show how a long number fits; the
            // others get 25.
            var thumbnail = PlayerResourceUtility.CreateThumbnail(type, id, i == 0 ? 184_300u : 25, place, ThumbnailSizeType.SM)!;
            thumbnail.Button!.Calls(() => PlayerResourceUtility.TapResourceInfo(type, id, thumbnail));
            place.AddChild(Label("Name", Type.Caption.Sized(14), PlayerResourceUtility.GetResourceName(type, id)).Within(96, 3).At(0, -80));
            yield return thumbnail;
        }
        // Reached by the MoveNext after the last reward, so the titles get an update of their own.
        ShowTitles();
    }
}

/// <summary>A thousand cards in a list that has only the thumbnails that show. A tap selects one.</summary>
sealed class CardListPage : DynamicScrollController<SituationData, CardThumbnail>
{
    /// <summary>
    /// At seven to a row this makes 143 rows, the last with six cards.
    /// </summary>
    const int Count = 1000;

    public static SceneObject Template()
    {
        // The list object carries both the scroll view and this controller, which must have its
        // view, template and row length before OnStart loads the entries.
        var list = DynamicList("Cards", 1276, 640, topSpacing: 14, cellSpacing: 22);
        list.Object.Add(new CardListPage
        {
            DynamicScrollView = list,
            EntryTemplate = CardThumbnail.Template,
            entriesPerRow = 7,
        });
        return Group("Card list", list.Object.Parent!.At(-6, -50));
    }

    /// <summary>Every card of the world, over and over; those that can be trained are so every other time.</summary>
    public static IEnumerable<SituationData> Rows()
    {
        var cards = MasterDataManager.Instance.GetMasterCharacterSituation()!.entries!;
        for (var i = 0; i < Count; i++)
        {
            // Starts again at the first card when the table ends: with 300 cards, row 301 is card
            // 1.
            var card = cards.GetAt(i % cards.Count).Value;
            var owned = SituationUtility.GetExchangeItemInfoModeUserSituation(card.situationId);
            // Levels run from the limit down to 8 below it, then start over: a limit of 20 gives
            // 20 to 12. The cast applies to i alone, before the remainder is taken.
            owned.level = card.levelLimit - (uint)i % 9;
            // i / cards.Count is the round through the table. With 300 cards, rows 0 to 299 are
            // trained where the card allows it, 300 to 599 are not, and so on. Status and picture
            // are changed together so that they agree.
            if (card.training != null && i / cards.Count % 2 == 0)
                (owned.trainingStatus, owned.illust) = ("done", "after_training");
            yield return new(owned, card);
        }
    }

    /// <summary>
    /// Sets up a thumbnail from its row, for a new one as well as for one that the list binds. The
    /// load comes last, after the card id and training status have been given.
    /// </summary>
    public static void Show(CardThumbnail thumbnail, SituationData row)
    {
        // The handler works on the thumbnail it is passed and captures nothing, which "static"
        // enforces.
        thumbnail.Setup(row, static tapped => tapped.Select(isForceSelect: false), null);
        thumbnail.SetCardInfo(row.UserSituation.situationId, row.UserSituation.trainingStatus);
        thumbnail.SetLevel(row.UserSituation.level);
        thumbnail.LoadThumbnail();
    }

    protected override void OnStart()
    {
        // AddRange runs through the whole iterator, so the thousand rows exist before the view is
        // loaded, while thumbnails are left to the base class.
        entriesFilteredModel.AddRange(Rows());
        loadEntriesView();
    }

    protected override void bindEntry(CardThumbnail entryView, SituationData entryModel) => Show(entryView, entryModel);
}
