/*
 * Turns usage, advertising and attribution events into lines of the information log. Callers hand
 * TrackEvent a category, an event name and, where they fit, parameter texts and an amount, and it
 * makes one line of them. The static classes keep no state, so their calls need no set-up and no
 * order. AttributionStartUp is a component instead, and acts when it starts.
 */
namespace Lanelight.Client;

/// <summary>What players do, for an analytics service. There is none; the developer log tells what it would hear.</summary>
public static class OfferContentController
{
    /// <summary>
    /// The log shows a member by its name, so renaming one changes the text. Nothing checks that a
    /// category suits the event name passed with it.
    /// </summary>
    public enum TrackCategory { Tutorial, SpendItems, Live, ExchangeItem, SpinGacha, AreaItemShop, MusicShop }

    public const string TUTORIAL_EVENT_NAME = "Tutorial Progress";
    public const string TUTORIAL_INITIALIZE_EVENT_NAME = "Tutorial Initialize";
    public const string SPENDSTAR_EVENT_NAME = "Spend Star";
    public const string SPENDSTAR_EVENT_PARAM_GACHA = "Gacha";
    public const string SPENDSTAR_EVENT_PARAM_LIVEBOOST = "Live Boost";
    public const string SPENDSTAR_EVENT_PARAM_CONTINUE = "Continue";
    public const string SPENDTICKET_EVENT_NAME = "Spend Gacha Ticket";
    public const string SPENDTICKET_PARAM_NORMAL_TICKET = "Normal Ticket";
    public const string SPENDTICKET_PARAM_NORMAL_4TICKET = "Fixed 4 Star Ticket";
    public const string SPENDTICKET_PARAM_NORMAL_3TICKET = "Over 3 Star Ticket";
    public const string SPENDCOIN_EVENT_NAME = "Spend Coin";
    public const string SPENDCOIN_PARAM_AREAITEM = "Area Item";
    public const string AREAITEM_EVENT_NAME_PURCHASE = "Area Item Shop Purchase";
    public const string AREAITEM_EVENT_NAME_LEVELUP = "Area Item Shop Levelup";
    public const string MUSICSHOP_EVENT_NAME = "Music Shop Purchase";
    public const string SPENDSEAL_EVENT_NAME = "Spend Seal";
    public const string SPENDSEAL_EVENT_PARAM_EXCHANGE = "Exchange Item";
    public const string LIVE_PLAY_EVENT_NAME = "Live Play Count";
    public const string LIVE_PLAY_EVENT_PARAM_FREE = "Free";
    public const string LIVE_PLAY_EVENT_PARAM_MULTI = "Multi";
    public const string LIVE_PLAY_MUSIC_EVENT_NAME = "Live Play Music";
    public const string LIVE_FREE_RESULT_EVENT_NAME = "Free Live Result";
    public const string LIVE_FREE_RESULT_EVENT_PARAM_CLEAR = "Clear";
    public const string LIVE_FREE_RESULT_EVENT_PARAM_FAILED = "Failed";
    public const string LIVE_MULTI_RESULT_EVENT_NAME = "Multi Live Result";
    /// <summary>
    /// The same text as for a free live, so only the event name tells the two results apart.
    /// </summary>
    public const string LIVE_MULTI_RESULT_EVENT_PARAM_CLEAR = "Clear";
    public const string LIVE_MULTI_RESULT_EVENT_PARAM_FAILED = "Failed";
    public const string EXCHANGE_EVENT_NAME = "Exchange Item";
    public const string SPIN_GACHA_EVENT_NAME = "Spin Gacha";

    /// <summary>
    /// Arguments left out still keep their place: category Live with "Live Play Count" and "Free"
    /// gives "Analytics: Live, Live Play Count, Free, , 0".
    /// </summary>
    public static void TrackEvent(TrackCategory category, string eventName, string param1 = "", string param2 = "", long eventValue = 0) =>
        Log.Information($"Analytics: {category}, {eventName}, {param1}, {param2}, {eventValue}");

    public static void SetUserCohort() => Log.Information("Analytics: cohort");
}

/// <summary>Measures advertising, likewise.</summary>
public static class AdMeasureInterface
{
    public static void SendLTV_TutorialClear() => Log.Information("Advertising: point 9999 reached");
}

/// <summary>Tells where players come from, likewise; it would ask once in every run.</summary>
public sealed class AttributionStartUp : Component
{
    /// <summary>
    /// Writes one line for each component that starts; nothing here counts them, so a single line
    /// in a run rests on there being a single component.
    /// </summary>
    protected override void OnStart()
    {
        Scene.Keep(Object);
        Log.Information("Attribution: start");
    }
}
