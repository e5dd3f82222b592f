using System.Collections;

namespace Lanelight.Events;

/// <summary>The offers of an exchange that are open now, and the way from a tap on one to the dialog that shows what it gave.</summary>
public sealed class ExchangeGridController : DynamicScrollController<ExchangeItemData, ExchangeCell>
{
    /// <summary>Sends an exchange to the server, and calls back when it has been made.</summary>
    public delegate void OnExchangeItemHandler(ExchangeItemData selectedItem, Action onExchanged);

    Func<IEnumerable<ExchangeItemData>> getExchangeableItems = () => [];
    OnExchangeItemHandler? onExchangeItem;

    public Action? OnExchangedCallback { get; set; }

    static DateTimeUtc Now => new(TimeUtility.GetNowTime());

    public static ExchangeGridController Template(float height)
    {
        var view = DynamicList("Offers", 4 * (ExchangeCell.Width + 10), height, cellSpacing: 10).Fades().Grows();
        return view.Object.Parent!.Put(new ExchangeGridController { DynamicScrollView = view, EntryTemplate = ExchangeCell.Template });
    }

    public IEnumerator InitScroll(int cellsPerRow, int visibleRows, OnExchangeItemHandler onExchangeItem)
    {
        this.onExchangeItem = onExchangeItem;
        return InitScroll(cellsPerRow, visibleRows);
    }

    public void LoadData(Func<IEnumerable<ExchangeItemData>> getExchangeableItems)
    {
        this.getExchangeableItems = getExchangeableItems;
        FindOffers();
        loadEntriesView();
    }

    protected override void bindEntry(ExchangeCell entryView, ExchangeItemData entryModel)
    {
        entryView.RegisterCallbackExchangeButtonPressed(cell => Offer(cell.ExchangeItemData));
        entryView.Setup(entryModel);
    }

    /// <summary>The list stays where it stands.</summary>
    void reload()
    {
        FindOffers();
        Refresh();
        ScreenManager.Instance.UpdateHeader();
    }

    void FindOffers()
    {
        var now = Now;
        clear();
        entriesFilteredModel.AddRange(getExchangeableItems().Where(offer => offer.IsShownAt(now)).OrderBy(offer => offer.Seq));
    }

    /// <summary>It is the offer that is remembered, never its cell: after a reload that may show another.</summary>
    void Offer(ExchangeItemData offer)
    {
        if (offer.IsShownAt(Now))
            Dialogs.Show<ItemExchangeConfirmDialog>(() => onExchangeItem?.Invoke(offer, () => Announce(offer))).Setup(offer);
        else
            Dialogs.Tell("band_exchange_expiresDialogTitle", "band_exchange_expiresDialogMessage", reload);
    }

    void Announce(ExchangeItemData offer)
    {
        reload();
        OnExchangedCallback?.Invoke();
        Dialogs.Show<ItemExchangeDoneDialog>().Setup(offer);
    }
}
