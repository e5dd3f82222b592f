/*
 * Draws one offer in a scrolling list that reuses its cells. Template builds the parts once;
 * ExchangeGridController then registers its callback and calls Setup for each offer it binds.
 * Setup has to overwrite whatever depends on the offer, or the last one would show through. A tap
 * on the exchange button passes the cell to the callback, which reads the offer from it; the cell
 * itself sends no request.
 */
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Events;

/// <summary>One offer of an exchange: what it gives, how often and how long it can be had, its price and its button.</summary>
public sealed class ExchangeCell : Component, IDynamicScrollEntryView
{
    public const float Width = 294, Height = 250;
    /// <summary>
    /// The values of ResetType that ShowLimits has a text for; others, such as "none", leave the
    /// label empty.
    /// </summary>
    public const string ResetTypeWeekly = "weekly", ResetTypeMonthly = "monthly";

    const float FactsX = 2;

    readonly SceneObject thumbTransform = Group("Thumbnail").At(-72, 50).Sized(0.75f);
    readonly SceneObject newObject = NewMark().At(-112, 108);
    readonly Label nameLabel = Label("Name", Type.Strong).Within(Width - 28).At(0, -34);
    readonly Label restLabel = Label("Rest", Type.Heading).ToTheRight().Within(84).At(FactsX, 72);
    readonly Label resetInfoLabel = Label("Reset", Type.Caption.In(Palette.Grape)).ToTheRight().Within(134).At(FactsX, 34);
    readonly Label expirationDateLabel = Label("Expiration", Type.Caption.In(Palette.Pink)).ToTheRight().Within(134).At(FactsX, 6);
    readonly CurrencyIcon costIcon = CurrencyIcon.Template(32).At(-120, -86);
    readonly Label costLabel = Label("Cost", Type.Strong).ToTheRight().Within(100).At(-100, -86);
    readonly VaskUIButton exchangeButton = Button("Exchange", Look.Gold, Word("exchange_button"), 122, 46).At(75, -85);
    readonly VaskUIButton infoButton = RoundButton("Info", "thin_info").At(116, 94);
    readonly SceneObject restCountContainer;

    readonly SceneObject soldOutContainer = Group("SoldOut",
        Picture("Plate", "leaning_small", 118, 40).Tinted(Palette.Ink3),
        Label("Text", Type.Strong.In(Palette.Paper), Word("exchange_soldOut")).Within(96)).At(75, -86);

    Action<ExchangeCell>? exchangeButtonCallback;

    /// <summary>
    /// The container takes restLabel as its child, and a field initializer can't refer to another
    /// instance field, so it is built here.
    /// </summary>
    ExchangeCell() => restCountContainer =
        Group("RestCount", Label("Caption", Type.Caption, Word("exchange_left")).ToTheRight().At(FactsX, 100), restLabel);

    /// <summary>
    /// Null until the first Setup, so a cell must be bound before its buttons can be used.
    /// </summary>
    public ExchangeItemData ExchangeItemData { get; private set; } = null!;

    /// <summary>None for a reward that has no picture.</summary>
    public ThumbnailBase? Thumbnail { get; private set; }

    public static SceneObject Template()
    {
        var cell = new ExchangeCell();
        return Picture("ExchangeCell", "tray", Width, Height).Object.AddChildren(
            cell.thumbTransform,
            cell.newObject,
            cell.restCountContainer,
            cell.resetInfoLabel,
            cell.expirationDateLabel,
            cell.infoButton.Calls(cell.OnInfoButtonPressed),
            cell.nameLabel,
            cell.costIcon,
            cell.costLabel,
            cell.exchangeButton.Calls(cell.OnExchangeButtonPressed),
            cell.soldOutContainer).Add(cell);
    }

    public void RegisterCallbackExchangeButtonPressed(Action<ExchangeCell> callback) => exchangeButtonCallback = callback;

    public void Setup(ExchangeItemData exchangeItem)
    {
        ExchangeItemData = exchangeItem;
        Object.Name = $"Offer{exchangeItem.Seq}";
        // A reused cell still holds the last offer's picture, which has to go before the new one
        // is put in the same place.
        Thumbnail?.Object.DestroyNow();
        Thumbnail = exchangeItem.CreateThumbnail(thumbTransform);
        Thumbnail?.DisableCollider();
        (nameLabel.Text, newObject.Active) = (exchangeItem.FullName, exchangeItem.IsNew);
        infoButton.Object.Active = PlayerResourceUtility.HasDetails(exchangeItem.Type);
        ShowLimits(exchangeItem);

        costIcon.Show(exchangeItem);
        costLabel.Text = exchangeItem.FormatAmount(exchangeItem.Amount);
        // Null means no limit: null == 0 is false and null != 0 is true, so such an offer keeps
        // its button. At 0 the plate takes the button's place.
        soldOutContainer.Active = exchangeItem.UserRemain == 0;
        exchangeButton.Object.Active = exchangeItem.UserRemain != 0;
        // A player who is short of money sees the button disabled, not hidden. The exact price is
        // enough: 50 held for a price of 50 enables it.
        exchangeButton.Enabled = exchangeItem.Money >= exchangeItem.Amount;
    }

    public void OnExchangeButtonPressed() => exchangeButtonCallback?.Invoke(this);

    public void OnInfoButtonPressed()
    {
        // Without a picture there is no object to pass on, so the tap does nothing.
        if (Thumbnail.Exists())
            PlayerResourceUtility.TapResourceInfo(ExchangeItemData.Type, ExchangeItemData.ResourceId, Thumbnail.Object);
    }

    public Widget GetUIWidget() => Get<Widget>()!;

    public void DestroyView() { }

    void ShowLimits(ExchangeItemData offer)
    {
        // Without a limit the count is hidden, caption and all, and the null prints as an empty
        // text.
        restCountContainer.Active = offer.UserRemain != null;
        restLabel.Text = $"{offer.UserRemain}";
        restLabel.Color = offer.UserRemain == 0 ? ColorUtility.GetParameterNegativeRed() : Palette.Ink;
        resetInfoLabel.Text = offer.ResetType switch
        {
            ResetTypeWeekly => Word("band_exchange_cellResetBalloonWeekly"),
            ResetTypeMonthly => Word("band_exchange_cellResetBalloonMonthly"),
            _ => "",
        };
        // Written even without an end, since the label may still carry the last offer's date.
        expirationDateLabel.Text = offer.ClosedAt is { } end ? Word("band_exchange_cellExpirationLabel", end.Text) : "";
    }
}
