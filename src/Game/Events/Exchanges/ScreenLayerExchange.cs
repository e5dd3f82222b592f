/*
 * Shows the exchange for seals and links it with the waiting room. OnInitComponent sets the back
 * button, the tutorial slide and the bar's icon and name, then lets the base show the balance and
 * load the offers. Choosing an offer makes the base send the request built here.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Events;

/// <summary>The offers for seals, and the way to the waiting room, where spare cards become seals.</summary>
public sealed class ScreenLayerExchange : ScreenLayerExchangeBase, IMenuScreen
{
    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.Exchange, Template, "header_subTitle_exchange");

    /// <summary>Whether the player came from the waiting room: the button then leads back, so that the two never pile up.</summary>
    static bool isToWaitingRoomButtonBehaviourBackButton => ScreenManager.Instance.GetPrevScreenType() == MenuScreenType.WaitingRoom;

    static SceneObject Template() => new ScreenLayerExchange().Page("Exchange",
        Label("Hint", Type.Row.In(Palette.Ink2), Word("exchange_sealHint")).ToTheLeft().Within(640).At(400, 0),
        Button("GetSeals", Look.Second, Word("exchange_getSeals"), 200, 50).Calls(OnClickGetSealButton).At(524, 2));

    /// <summary>
    /// Decided at the moment of the press. From waiting room to exchange, a press returns to that
    /// same waiting room instead of stacking a second one on top.
    /// </summary>
    public static void OnClickGetSealButton()
    {
        if (isToWaitingRoomButtonBehaviourBackButton)
            ScreenManager.Instance.BackUIScreen();
        else
            ScreenManager.Instance.PushUIScreen(MenuScreenType.WaitingRoom, isWaitExitAnimation: false);
    }

    protected override void OnInitComponent()
    {
        ScreenManager.Instance.SetBackButtonEventToDefault();
        TutorialManager.Instance.ShowSeparateTutorialSlide(SeparateTutorialSlideType.Exchange);
        Currency.ShowSeal();
        NameLabel.Text = Word("word_murvetteSeal");
        base.OnInitComponent();
    }

    /// <summary>
    /// A missing master table gives an empty grid. The player's list is searched once for each
    /// offer, and an offer without a record there stays listed with own as null.
    /// </summary>
    protected override IEnumerable<ExchangeItemData> loadExchangesMapData() =>
        from offer in MasterDataManager.Instance.GetMasterExchangesMap()?.entries?.Values ?? Enumerable.Empty<MasterExchanges>()
        let own = UserDataManager.Instance.ExchangesList?.entries?.FirstOrDefault(own => own.exchangesId == offer.exchangesId)
        select new ExchangeItemData(offer, own);

    /// <summary>
    /// ExchangeId alone names a seal offer, whereas a badge offer needs its event ID and seq.
    /// </summary>
    protected override APICaller<EmptyRequest, SuiteUserExchanges> RequestFor(ExchangeItemData offer) =>
        new PutSuiteUserExchangesAPI(offer.ExchangeId);

    protected override void ShowBalance() => CountLabel.Text = $"{UserDataMoneyUtility.GetMurvetteSeals():#,##0}";
}
