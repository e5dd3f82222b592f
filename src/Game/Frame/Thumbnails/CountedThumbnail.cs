namespace Lanelight.Frame;

/// <summary>A thumbnail of something that comes in numbers, with how many there are in its lower right corner.</summary>
public abstract class CountedThumbnail<TSelf> : ThumbnailBase<TSelf> where TSelf : CountedThumbnail<TSelf>
{
    public Label QuantityLabel { get; } = QuantityTemplate();

    public bool IsShowQuantity
    {
        get;
        set
        {
            field = value;
            QuantityLabel.Object.Active = value;
        }
    } = true;

    /// <summary>The last one that was shown.</summary>
    public long Quantity { get; private set; }

    public void SetQuantity(long quantity)
    {
        if (!IsShowQuantity)
            return;
        Quantity = quantity;
        QuantityLabel.Text = $"×{quantity:N0}";
    }

    public override ThumbnailBase WithoutQuantity()
    {
        IsShowQuantity = false;
        return this;
    }

    public void SetColorQuantityLabel(Color fontColor) => QuantityLabel.Color = fontColor;

    /// <summary>The number pops.</summary>
    public void SetAnimationQuantityLabel()
    {
        QuantityLabel.Object.Sized(1.5f);
        QuantityLabel.Object.ScaleTo(1, 0.25f, Ease.BackIn);
    }

    public void SetCountUpAnimationQuantityLabel(long quantity)
    {
        var from = Quantity;
        Object.Animate(0, 1, 0.15f, share => SetQuantity(from + (long)((quantity - from) * (double)share)), Ease.Linear).Named("CountUp");
    }

    /// <summary>Large enough to be read when the thumbnail is small.</summary>
    static Label QuantityTemplate()
    {
        var label = Label("Quantity", Type.Strong.Sized(30)).ToTheLeft().Within(Side - 20).At(Side / 2 - 12, 28 - Side / 2);
        return label.Outlined(Palette.Paper, 3);
    }
}
