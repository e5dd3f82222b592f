/*
 * Runs an exchange screen whose offers, request and balance come from its subclass.
 * OnInitComponent shows the balance and starts a routine that prepares the grid and then loads the
 * offers. A chosen offer comes back from the grid to onExchangeItem, which sends the subclass's
 * request and reports success to the grid.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Events;

/// <summary>What the exchanges for seals and for badges have in common: a bar with the player's balance, over a grid of offers.</summary>
public abstract class ScreenLayerExchangeBase : ScreenLayer
{
    readonly ExchangeGridController gridController = ExchangeGridController.Template(520);

    protected CurrencyIcon Currency { get; } = CurrencyIcon.Template(44).At(-602, 0);
    protected Label NameLabel { get; } = Label("Name", Type.Caption).ToTheRight().Within(240).At(-568, 15);
    protected Label CountLabel { get; } = Label("Count", Type.Heading.Sized(24)).ToTheRight().Within(240).At(-568, -10);

    /// <summary>The whole template of a screen, with its own parts in the bar.</summary>
    protected SceneObject Page(string name, params SceneObject[] inBar) => Group(name, Group("Contents",
        Group("Bar", [Plate("Plate", 1286, 72), Currency, NameLabel, CountLabel, .. inBar]).At(0, 246).KeepsTop(),
        Plate("Plate", 1286, 552).At(0, -80).Grows(),
        gridController.At(-10, -80))).Add(this);

    /// <summary>All offers, also those that aren't open now.</summary>
    protected abstract IEnumerable<ExchangeItemData> loadExchangesMapData();

    /// <summary>
    /// Only builds the request; onExchangeItem sends it and adds the error message.
    /// </summary>
    protected abstract APICaller<EmptyRequest, SuiteUserExchanges> RequestFor(ExchangeItemData offer);

    /// <summary>
    /// Also serves as the grid's callback after an exchange, so it must read the current balance,
    /// not a stored one.
    /// </summary>
    protected abstract void ShowBalance();

    /// <summary>
    /// An override sets up whatever the balance and the offers depend on before it calls this.
    /// </summary>
    protected override void OnInitComponent()
    {
        ShowBalance();
        StartRoutine(loadData());
    }

    protected override void OnScreenStart() => ScreenManager.Instance.ShowCoverBg("normalBG");

    protected override void OnExiting() => ScreenManager.Instance.ShowCoverBg("normalBG");

    protected override void OnExit() => gridController.DestroyScroll();

    IEnumerator loadData()
    {
        // The scroll has to be ready before LoadData fills it.
        yield return gridController.InitScroll(4, 3, onExchangeItem);
        // Passes the method itself, not its result, so the grid decides when the offers are read.
        gridController.LoadData(loadExchangesMapData);
        gridController.OnExchangedCallback = ShowBalance;
    }

    /// <summary>
    /// The grid's onExchanged runs only when an answer arrives. Status 409 shows the message about
    /// an expired exchange and keeps the player here; other errors get null, so no replacement.
    /// </summary>
    void onExchangeItem(ExchangeItemData selectedItem, Action onExchanged) =>
        RequestFor(selectedItem).Send(_ => onExchanged()).ErrorHandlingMessageChange = (http, _) => http.ResultInfo.StatusCode == 409
            ? new(Word("band_exchange_expiresDialogMessage"), AfterErrorDetectionType.Ok, AfterInterruptionType.Stay)
            : null;
}
