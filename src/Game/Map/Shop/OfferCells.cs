/*
 * Makes and fills the list's cells for things and for songs. Each cell owns an OfferRow, which
 * lays out its parts and switches the right end between a price with its button and the sold-out
 * mark. Template builds a cell once, while Setup runs again whenever the list is refilled, so it
 * has to set whatever may differ between offers. Setup turns the server's status into a BuyStatus,
 * gives the row a price or null, and wraps the callback so that it receives the cell.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Home;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>A thing on offer: to be bought, to be raised by a level, or at its last level already.</summary>
public sealed class ShopItemCell : AreaItemCellBase, ITemplate
{
    public enum BuyStatus { Buy, Upgrade, SoldOut }

    readonly OfferRow row = new("areaShop_complete");
    /// <summary>
    /// Stands on the same spot as the level label, so Setup lets only one of the two show at a
    /// time.
    /// </summary>
    readonly Label place = Label("Place", Type.Caption).ToTheRight().At(OfferRow.TextLeft, -38);
    readonly SceneObject objIHave = Mark("Owned", "areaShop_owned", Palette.Grape);
    readonly SceneObject objPutting = Mark("Placed", "areaShop_placed", Palette.Mint);

    public BuyStatus ProductStatus { get; private set; }

    public UserShoplist Shoplist { get; private set; } = new();

    public static SceneObject Template()
    {
        var cell = new ShopItemCell();
        // Scales the thumbnail so that its side becomes 112: a side of 224 would be scaled by 0.5.
        cell.thumb.Object.Sized(OfferRow.PictureSide / ThumbnailBase.Side);
        var marks = Group("Marks", cell.objPutting.At(-130, 0), cell.objIHave).At(OfferRow.TextLeft + 390, -38);
        return cell.row.Template(cell.thumb, cell.nameLabel, cell.effectLabel, cell.levelLabel, cell.infoButton)
            .AddChildren(marks, cell.place).Add(cell);
    }

    /// <summary>A small coloured plate with a word on it.</summary>
    public static SceneObject Mark(string name, string key, Color color) => Group(name,
        Picture("Plate", "leaning_small", 124, 26).Tinted(color),
        Label("Text", Type.Strong.Sized(15).In(Palette.Paper), Word(key)).Within(104));

    public void Setup(UserShoplist userShoplist, MasterAreaItem master, bool isPutting, Action<ShopItemCell> buyButtonCallback)
    {
        Shoplist = userShoplist;
        // A status other than purchase or upgrade counts as sold out, so an unknown one offers no
        // button.
        ProductStatus = userShoplist.status switch
        {
            UserShoplist.STATUS_PURCHASE => BuyStatus.Buy,
            UserShoplist.STATUS_UPGRADE => BuyStatus.Upgrade,
            _ => BuyStatus.SoldOut,
        };
        Show(master, userShoplist.areaItemLevel);
        // Ownership follows from the status: something that can be raised, or is at its last
        // level, is owned already.
        var isOwned = ProductStatus != BuyStatus.Buy;
        (levelLabel.Object.Active, objIHave.Active, objPutting.Active) = (isOwned, isOwned, isPutting);
        // Blank for an owned thing, whose level is shown in that spot instead.
        place.Text = isOwned ? "" : AreaShopReplaceDialog.PlaceOf(master);
        var offer = MasterDataManager.Instance.GetMasterShoplist(userShoplist.shopListId);
        // The tag shows only the coins. Other items that the offer costs reach the row as
        // hasMaterials and affect nothing but the button's look.
        row.Show(ProductStatus == BuyStatus.SoldOut ? null : new Price(offer?.amount ?? 0), isOwned ? "word_levelUp" : "word_buy",
            () => buyButtonCallback(this), hasMaterials: Price.AreMaterialsHeld(offer));
    }
}

/// <summary>A song on offer, or one that the player has already.</summary>
public sealed class MusicShopItemCell : Component, ITemplate
{
    public enum BuyStatus { Buy, SoldOut }

    readonly OfferRow row = new("areaShop_soldOut");
    readonly UITextureLoader jacketImageLoader = LoadedPicture("Jacket", OfferRow.PictureSide - 12, OfferRow.PictureSide - 12);
    readonly Label nameLabel = Label("Name", Type.Heading.Sized(24)).ToTheRight();
    readonly Label levels = Label("Levels", Type.Row.In(Palette.Ink2)).ToTheRight();
    readonly Label band = Label("Band", Type.Strong.Sized(18)).ToTheRight();

    public BuyStatus ProductStatus { get; private set; }

    /// <summary>
    /// Null until Setup has run. The info button and the purchase read it, so a cell must be set up
    /// before it can be pressed.
    /// </summary>
    public MusicData MusicData { get; private set; } = null!;

    public MasterMusicShop MasterMusicShop { get; private set; } = new();

    public static SceneObject Template()
    {
        var cell = new MusicShopItemCell();
        var info = RoundButton("Info", "thin_info").Calls(cell.OnClickInfoButton);
        var jacket = Framed(cell.jacketImageLoader.Texture);
        return cell.row.Template(jacket, cell.nameLabel, cell.levels, cell.band, info).Add(cell);
    }

    public void Setup(UserMusicShop musicShop, MusicData song, Action<MusicShopItemCell> buyButtonCallback)
    {
        // Songs share the status constant of things, but have no upgrade: whatever isn't for
        // purchase is sold out.
        ProductStatus = musicShop.status == UserShoplist.STATUS_PURCHASE ? BuyStatus.Buy : BuyStatus.SoldOut;
        (MusicData, MasterMusicShop) = (song, MasterDataManager.Instance.GetMasterMusicShop(musicShop.musicShopId) ?? new());
        jacketImageLoader.LoadJacket(song, MasterMusicUtil.JACKET_THUMB_NAME);
        // Charts of level 7, 12 and 18 give one string with two spaces between the numbers.
        var charts = MasterMusicUtil.GetMusicDifficultyList(song.MusicId).Select(static chart => chart.playLevel);
        (nameLabel.Text, levels.Text) = (song.Title, Word("musicShop_levels", string.Join("  ", charts)));
        band.ShowBandOf(song);
        row.Show(ProductStatus == BuyStatus.Buy ? Price.Of(MasterMusicShop) : null, "word_buy", () => buyButtonCallback(this));
    }

    /// <summary>
    /// Reads the song at the moment of the press, so a reused cell opens the song it shows now.
    /// </summary>
    public void OnClickInfoButton() => Dialogs.Show<MusicShopDetailDialog>().Init(MusicData);
}

/// <summary>The layout that all offers share, and their right end: the price over its button, or the sold-out mark.</summary>
sealed class OfferRow(string soldOutKey)
{
    public const float Width = 860, Height = 128, PictureSide = 112, TextLeft = -292;

    /// <summary>
    /// With ButtonX as its centre, the button of width 172 spans 240 to 412, which stays inside the
    /// tray's right edge at 430. Text gets 460 from TextLeft, up to 168, before the info button
    /// centred at 202.
    /// </summary>
    const float TextWidth = 460, ButtonX = 326;

    readonly PriceTag price = PriceTag.Template("Price");
    readonly VaskUIButton buyButton = Button("Buy", Look.Gold, "", 172, 54);
    readonly SceneObject soldOutContainer = Group("SoldOut",
        Picture("Check", "thin_check", 40, 40).Tinted(Palette.Mint).At(0, 16),
        Label("Text", Type.Strong.In(Palette.Ink2), Word(soldOutKey)).Within(170).At(0, -22));

    public SceneObject Template(SceneObject picture, Label name, Label second, Label third, VaskUIButton info)
    {
        // Both buttons lie inside a scrolling list, so each carries a DragToScroll for drags that
        // begin on it.
        info.Object.Add(new DragToScroll());
        buyButton.Object.Add(new DragToScroll());
        return Picture("Cell", "tray", Width, Height).Object.AddChildren(
            picture.At(-364, 0),
            name.Within(TextWidth).At(TextLeft, 34),
            second.Within(TextWidth).At(TextLeft, -2),
            third.At(TextLeft, -38),
            info.At(202, 0),
            price.At(ButtonX, 34),
            buyButton.At(ButtonX, -20),
            soldOutContainer.At(ButtonX, 0));
    }

    /// <param name="cost">None for an offer that is sold out.</param>
    /// <param name="hasMaterials">Whether the player has what it costs besides.</param>
    public void Show(Price? cost, string buttonKey, Action onBuy, bool hasMaterials = true)
    {
        (price.Object.Active, buyButton.Object.Active, soldOutContainer.Active) = (cost != null, cost != null, cost == null);
        (buyButton.Label!.Text, buyButton.OnClickEvent) = (Word(buttonKey), onBuy);
        // A sold-out row may keep an old price and look, since both objects have just been made
        // inactive.
        if (cost is not { } asked)
            return;
        price.Show(asked, isShort: !asked.CanBePaid);
        // With enough coins but a material missing, the price keeps its usual colour and only the
        // button turns quiet. The click handler set above stays in place either way.
        buyButton.Look = asked.CanBePaid && hasMaterials ? Look.Gold : Look.Quiet;
    }
}
