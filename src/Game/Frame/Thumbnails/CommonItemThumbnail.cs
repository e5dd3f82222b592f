using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Frame;

/// <summary>Coins, stars, tickets and all else that has no kind of thumbnail of its own, with how many there are.</summary>
public sealed class CommonItemThumbnail : ThumbnailBase, ITemplate
{
    const float Side = 120;

    ResourceType resourceType;
    uint itemId;
    Action<CommonItemThumbnail>? onClick;
    Action<CommonItemThumbnail>? onLongTap;

    public required Label QuantityLabel { get; init; }

    public bool IsShowQuantity
    {
        get;
        set
        {
            field = value;
            QuantityLabel.Object.Active = value;
        }
    } = true;

    public long Quantity { get; private set; }

    public static SceneObject Template()
    {
        var tray = Picture("Thumbnail", "tray", Side, Side);
        var picture = new SceneObject("Picture") { Layer = RenderLayer.UI }.Put(new Image { Width = 92, Height = 92 });
        var quantity = Label("Quantity", Type.Strong).ToTheLeft().Within(Side - 16).At(Side / 2 - 8, 16 - Side / 2);
        (quantity.Effect, quantity.EffectColor, quantity.EffectDistance) = (TextEffect.Outline, Palette.Paper, 2);
        var lanes = LoadingLanes("Loading", 0.6f);
        tray.Object.AddChildren(picture, lanes, quantity).Add(new BoxCollider()).Add(new VaskUIButton());
        return tray.Object.Add(new CommonItemThumbnail { Texture = picture, QuantityLabel = quantity, LoadingContainer = lanes });
    }

    public void Setup(ResourceType resourceType, uint itemId = 0, Action<CommonItemThumbnail>? onClick = null, Action<CommonItemThumbnail>? onLongTap = null) =>
        (this.resourceType, this.itemId, this.onClick, this.onLongTap) = (resourceType, itemId, onClick, onLongTap);

    public override void LoadThumbnail(Action? onFinish = null)
    {
        if (resourceType is ResourceType.degree or ResourceType.stamp)
            IsShowQuantity = false;
        var (bundle, file) = PlayerResourceUtility.PictureOf(resourceType, itemId);
        LoadPicture(bundle, file, onFinish);
    }

    public void SetQuantity(long quantity)
    {
        if (!IsShowQuantity)
            return;
        Quantity = quantity;
        QuantityLabel.Text = $"x {quantity:#,##0}";
    }

    public void SetColorQuantityLabel(Color fontColor) => QuantityLabel.Color = fontColor;

    /// <summary>The number pops.</summary>
    public void SetAnimationQuantityLabel()
    {
        QuantityLabel.Object.Sized(1.5f);
        QuantityLabel.Object.ScaleTo(1, 0.25f, Ease.BackIn);
    }

    public void SetCountUpAnimationQuantityLabel(int quantity)
    {
        var from = Quantity;
        Object.Animate(0, 1, 0.15f, share => SetQuantity(from + (long)((quantity - from) * (double)share)), Ease.Linear).Named("CountUp");
    }

    protected override void onClickThumbnail() => onClick?.Invoke(this);

    protected override void onLongTapThumbnail() => onLongTap?.Invoke(this);
}
