using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>An amount of coins, or of the item with this id.</summary>
public readonly record struct Price(ulong Amount, uint? ItemId = null)
{
    /// <summary>What the player has of the same currency.</summary>
    public Price Held => this with
    {
        Amount = ItemId is { } item ? UserDataManager.Instance.GetItemQuantity(item) : UserDataManager.Instance.UserInfo?.coin ?? 0,
    };

    public bool CanBePaid => Held.Amount >= Amount;

    /// <summary>A song costs its first item, or coins if it names none.</summary>
    public static Price Of(MasterMusicShop offer) =>
        offer.costs?.entries is [var cost, ..] ? new(cost.quantity, cost.resourceId) : new(offer.amount);

    /// <summary>Whether the player has every item that an offer costs beside its coins.</summary>
    public static bool AreMaterialsHeld(MasterShoplist? offer) => (offer?.costs?.entries ?? [])
        .Where(static cost => cost.resourceType == nameof(GameDefine.ResourceType.item))
        .All(static cost => new Price(cost.quantity, cost.resourceId).CanBePaid);
}

/// <summary>A price with the sign of its currency before it, the two around the tag's place.</summary>
sealed class PriceTag : Component
{
    const float IconWidth = 32, Space = 6;

    readonly Sprite icon = Picture("Icon", "icon_money_middle", IconWidth, IconWidth);
    readonly Label amount = Label("Amount", Type.Heading.Sized(24)).At((IconWidth + Space) / 2, 0);

    public static PriceTag Template(string name)
    {
        var tag = new PriceTag();
        return Group(name, tag.icon, tag.amount).Put(tag);
    }

    public void Show(Price price, bool isShort = false)
    {
        (amount.Text, amount.Color) = ($"{price.Amount:#,##0}", isShort ? ColorUtility.GetParameterNegativeRed() : Palette.Ink);
        icon.Object.X = -(amount.PrintedSize.X + Space) / 2;
        icon.Object.DestroyChildren();
        icon.Enabled = price.ItemId == null;
        if (price.ItemId is not { } item)
            return;
        var material = ThumbnailFactory.Instantiate<Cards.MaterialThumbnail>(icon, "Material");
        material.Object.Sized(IconWidth / ThumbnailBase.Side);
        material.Setup(item);
        material.LoadThumbnail();
        material.DisableCollider();
    }
}

/// <summary>In a confirmation: the price beside what the player has, which is red when it is too little.</summary>
sealed class Bill : Component
{
    readonly PriceTag require = PriceTag.Template("Price"), have = PriceTag.Template("Held");
    readonly Label priceWord = Label("PriceWord", Type.Caption);

    public static Bill Template(float width)
    {
        var bill = new Bill();
        return Group("Bill",
            Picture("Tray", "tray", width, 84),
            Fill("Divider", Palette.Line, 2, 56),
            bill.priceWord.Within(width / 2 - 20).At(-width / 4, 22),
            bill.require.At(-width / 4, -11),
            Label("HeldWord", Type.Caption, Word("areaShop_held")).At(width / 4, 22),
            bill.have.At(width / 4, -11)).Put(bill);
    }

    public void Show(Price price)
    {
        priceWord.Text = price.ItemId is { } item
            ? Word("areaShop_priceIn", MasterDataManager.Instance.GetMasterItem(item)?.itemName)
            : Word("areaShop_price");
        require.Show(price);
        have.Show(price.Held, isShort: !price.CanBePaid);
    }
}
