/*
 * Shows one event's badge exchange, using the bar, grid and sending of the shared base. Open
 * checks the period and hands the new screen its EventId, by which the title, offers and balance
 * are then looked up. OnInitComponent fills the bar before it calls the base, which shows the
 * balance and starts loading the grid. Missing master rows give empty texts, no offers and a
 * balance of 0.
 */
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Events;

/// <summary>The offers for one event's badges.</summary>
public sealed class ScreenLayerEventBadgeExchange : ScreenLayerExchangeBase, IMenuScreen
{
    readonly Label eventTitle = Label("Title", Type.Heading).Within(520);
    readonly Label exchangeLimit = Label("Limit", Type.Row.In(Palette.Ink2)).ToTheLeft().Within(300).At(616, 0);

    public static ScreenLayerData Record { get; } =
        ScreenLayerData.Page(MenuScreenType.EventBadgeExchange, Template, "header_subTitle_eventBadgeExchange");

    public uint EventId { get; private set; }

    static MasterDataManager Master => MasterDataManager.Instance;

    MasterEventItem? masterEventBadgeItem => Master.GetMasterEventItemByEventId(EventId);

    static SceneObject Template()
    {
        var screen = new ScreenLayerEventBadgeExchange();
        return screen.Page("EventBadgeExchange", screen.eventTitle, screen.exchangeLimit);
    }

    /// <summary>Pushes an event's exchange while that is open; afterwards it says so. An event without an exchange does nothing.</summary>
    public static void Open(MasterEvent? shown)
    {
        // Fails for a null event as well as for one without an end, so end has a value below.
        if (shown is not { eventExchangesEndAt: { } end })
            return;
        if (!TimeUtility.IsThePeriod(shown.publicStartAt, end))
        {
            Dialogs.Tell("word_error", "dialog_exchange_periodOver", button: "dialog_button_close");
            return;
        }
        // OnInitComponent looks everything up by EventId, so the ID must be set before that runs.
        ScreenManager.Instance.Open<ScreenLayerEventBadgeExchange>(screen => screen.EventId = shown.eventId);
        ScreenManager.Instance.ShowCoverBg("normalBG");
    }

    protected override void OnInitComponent()
    {
        var masterEvent = Master.GetMasterEventForExchanges(EventId);
        // The exchange can outlast its event: between endAt and eventExchangesEndAt the other
        // title shows. A null endAt makes the comparison false and keeps the ordinary title.
        var title = TimeUtility.GetNowTime() > masterEvent?.endAt ? "band_exchange_eventOver" : "band_exchange_eventTitle";
        eventTitle.Text = masterEvent == null ? "" : Word(title, masterEvent.eventName);
        exchangeLimit.Text = masterEvent?.eventExchangesEndAt is { } end ? Word("word_expire", new DateTimeUtc(end).Text) : "";
        Currency.ShowBadge(EventId);
        NameLabel.Text = masterEventBadgeItem?.itemName ?? "";
        base.OnInitComponent();
    }

    /// <summary>
    /// Each offer is paired with the player's record that has the same event ID and seq. An offer
    /// without such a record is still listed, with own as null.
    /// </summary>
    protected override IEnumerable<ExchangeItemData> loadExchangesMapData() => masterEventBadgeItem is not { } badge ? [] :
        from offer in Master.GetMasterEventExchangesList()?.entries ?? []
        where offer.eventId == EventId
        let own = UserDataManager.Instance.EventExchangesList?.entries?.Find(own => (own.eventId, own.seq) == (offer.eventId, offer.seq))
        select new ExchangeItemData(offer, badge, own);

    protected override APICaller<EmptyRequest, SuiteUserExchanges> RequestFor(ExchangeItemData offer) =>
        new PutSuiteUserEventExchangesAPI(offer.EventId, offer.Seq);

    protected override void ShowBalance() => CountLabel.Text = masterEventBadgeItem is not { } badge ? "0"
        : string.Format(ExchangeItemData.EventItemStringFormat,
            $"{UserDataMoneyUtility.GetEventItemBadges((int)badge.eventItemId):#,##0}");
}
