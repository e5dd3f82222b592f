/*
 * Draws one row of the exchange list and opens the matching exchange when pressed. Template builds
 * the widgets and ties the press to the cell object that holds them; Setup fills them for
 * whichever row the cell is bound to. Setup has to run before a press, because the handler reads
 * the data stored there. The page type decides between the seals, whose banner is one shared
 * texture, and an event's badges, whose banner is loaded by bundle name.
 */
using Lanelight.Client;
using Lanelight.Content;
using static Lanelight.Events.ExchangeListCellData;

namespace Lanelight.Events;

/// <summary>One exchange as a button: its banner, what it takes and how much of that the player holds, and when it ends.</summary>
public sealed class ExchangeListCell : Component, IDynamicScrollEntryView
{
    public const float Width = 1286, Height = 190;

    /// <summary>
    /// Left edge of the title and the date. The icon lies half its size further right, at 82, and
    /// the item's name starts at 114.
    /// </summary>
    const float TextX = 60;

    readonly UITextureLoader mainTextureLoader = LoadedPicture("Banner", 640, 150).At(-303, 0);
    readonly Label titleLabel = Label("Title", Type.Page).ToTheRight().Within(440).At(TextX, 50);
    readonly CurrencyIcon currency = CurrencyIcon.Template(44).At(TextX + 22, -2);
    readonly Label itemLabel = Label("Item", Type.Row.In(Palette.Ink2)).ToTheRight().Within(220).At(TextX + 54, -2);
    readonly Label countLabel = Label("Count", Type.Page.In(Palette.Coral)).ToTheLeft().Within(150).At(553, -2);
    readonly Label expireDateLabel = Label("Expiration", Type.Row.In(Palette.Ink2)).ToTheRight().Within(440).At(TextX, -54);
    ExchangeListCellData data = null!;

    /// <summary>Decoded at its first use, which may be beside the main thread.</summary>
    internal static Texture SealBanner => Art.Texture("Images/Menu/banner_exchange_sticker");

    static MasterDataManager Master => MasterDataManager.Instance;

    public static SceneObject Template()
    {
        var cell = new ExchangeListCell();
        var plate = Plate("ExchangeListCell", Width, Height).Object.AddChildren(
            cell.mainTextureLoader,
            cell.titleLabel,
            cell.currency,
            cell.itemLabel,
            cell.countLabel,
            cell.expireDateLabel,
            Picture("Onward", "thin_right", 36, 36).Tinted(Palette.Pink).At(603, 0));
        return Pressable(plate, cell.OnClickButton).Add(cell);
    }

    public void Setup(ExchangeListCellData inputData)
    {
        data = inputData;
        // A cell bound to another row would otherwise keep the earlier banner while its own is
        // loading.
        mainTextureLoader.ClearTexture();
        // The seal row carries no end, so a hint takes the place of the date.
        expireDateLabel.Text = data.EndAt is { } end
            ? Word("exchangeList_cell_expire", new DateTimeUtc(end).Text)
            : Word("exchange_sealHint");
        if (data.PageType == ExchangePageType.MurvetteSealExchange)
            ShowSeals();
        else
            ShowBadges(data.EventId);
    }

    public void OnClickButton()
    {
        // Badges go through Open, which checks the period again, since an exchange can end while
        // the list is showing.
        if (data.PageType == ExchangePageType.MurvetteSealExchange)
            ScreenManager.Instance.PushUIScreen(MenuScreenType.Exchange, isWaitExitAnimation: false);
        else
            ScreenLayerEventBadgeExchange.Open(Master.GetMasterEventForExchanges(data.EventId));
    }

    public Widget GetUIWidget() => Get<Widget>()!;

    public void DestroyView() { }

    void ShowSeals()
    {
        Object.Name = "Seals";
        mainTextureLoader.Texture.Texture = SealBanner;
        currency.ShowSeal();
        (titleLabel.Text, itemLabel.Text) = (Word("header_subTitle_exchange"), Word("word_murvetteSeal"));
        countLabel.Text = $"{UserDataMoneyUtility.GetMurvetteSeals():#,##0}";
    }

    void ShowBadges(uint eventId)
    {
        Object.Name = $"Badges{eventId}";
        // Either lookup can give null; the names then become empty and the item ID 0, so the row
        // still fills.
        var (shown, badge) = (Master.GetMasterEventForExchanges(eventId), Master.GetMasterEventItemByEventId(eventId));
        mainTextureLoader.Load(AssetBundleNames.GetEventImageBundleName(shown?.assetBundleName ?? ""), "banner");
        currency.ShowBadge(eventId);
        (titleLabel.Text, itemLabel.Text) = (Word("header_subTitle_eventBadgeExchange"), badge?.itemName ?? "");
        countLabel.Text = $"{UserDataMoneyUtility.GetEventItemBadges((int)(badge?.eventItemId ?? 0)):#,##0}";
    }
}
