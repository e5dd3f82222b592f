/*
 * Shows one payment method of a gacha as a button and passes taps on to whoever bound it. Template
 * builds the widgets once; Setup can then be called again to bind another gacha and method, after
 * which it refreshes price, face, lock and balloons. Whether the method can be spun now is decided
 * by Purse.CanSpin, and that single answer drives the tap handling, the lock cover and both
 * balloons. ShowBonus is also open to other classes for showing the same bonus picture elsewhere.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Gacha.ScreenLayerGachaTop;
using static Lanelight.Protocol.MasterGachaPaymentMethod;

namespace Lanelight.Gacha;

/// <summary>The button of one way to pay: its price, what it promises, and a lock once its limit is used up.</summary>
public sealed class GachaSpinButton : Component
{
    public const float Width = 240, Height = 76;

    readonly Sprite buttonSprite = Face("Face");
    readonly Label spinText = Label("Label", Type.Page.Sized(28)).Within(Width - 44).At(0, -4);
    readonly Sprite iconSprite = Picture("Icon", "").At(-38, 0);
    readonly Label requireCount = Label("Count", Type.Strong.Sized(22).In(Palette.Paper)).Within(70).At(18, 0);
    readonly Sprite balloonDailySprite = Picture("Daily", "leaning_small", 150, 30).Tinted(Palette.Mint).At(0, 84);
    readonly Image balloonBonusTex = Group("Bonus").At(0, 86).Put(new Image());
    readonly Sprite lockCover = Face("Lock").Tinted(Palette.Dusk);
    readonly Label lockText = Label("Text", Type.Heading.In(Palette.OffInk)).Within(Width - 44).At(0, -3);
    /// <summary>
    /// The click handler made in Template reads this field at the moment of the tap, so a new Setup
    /// takes effect without wiring the button again.
    /// </summary>
    Action<GachaSpinButton>? onClick;

    public GachaElement? GachaElement { get; private set; }

    public MasterGachaPaymentMethod? PaymentMethod { get; private set; }

    public static GachaSpinButton Template(string name)
    {
        var button = new GachaSpinButton();
        var pressed = Face("Pressed").Tinted(Palette.Night.WithAlpha(0.2f)).Hidden();
        var daily = Label("Text", Type.Strong.Sized(17).In(Palette.Paper), Word("gacha_top_daily")).Within(130);
        // The colour of the outline is set later, together with the face.
        button.spinText.Effect = TextEffect.Outline;
        button.buttonSprite.Object.Name = name;
        return button.buttonSprite.Object.AddChildren(
                button.spinText,
                pressed,
                button.lockCover.Object.AddChild(button.lockText),
                Group("Price", Picture("Plate", "pill", 132, 36).Tinted(Palette.Night), button.iconSprite, button.requireCount).At(0, 46),
                button.balloonDailySprite.Object.AddChild(daily),
                button.balloonBonusTex)
            .Add(new BoxCollider())
            .Add(new VaskUIButton { EnableWidget = pressed, ClickSE = ClickSEType.Decide1 }.Calls(() => button.onClick?.Invoke(button)))
            .Put(button);
    }

    /// <summary>Binds the button and shows it. Without a gacha or a method it only forgets what it was bound to.</summary>
    public void Setup(GachaElement? element, MasterGachaPaymentMethod? method, Action<GachaSpinButton>? onClick)
    {
        (GachaElement, PaymentMethod, this.onClick) = (element, method, onClick);
        // Visibility, texts and pictures stay as they were, so a caller that wants an unbound
        // button gone has to hide it itself.
        if (element == null || method == null)
            return;
        Object.Active = true;
        ShowPrice(method);
        ShowFace(method.pickup);

        var isOpen = Purse.CanSpin(method);
        // Button and collider are switched together, so a locked button takes no taps.
        Get<VaskUIButton>()!.Enabled = Get<BoxCollider>()!.Enabled = isOpen;
        (lockCover.Object.Active, lockText.Text) = (!isOpen, LockTextOf(method));
        balloonDailySprite.Object.Active = isOpen && method.behavior == BEHAVIOR_ONCE_A_DAY;
        // Passing null for the gacha clears the bonus picture. That happens when the button is
        // locked or when the special balloon is available for this gacha.
        ShowBonus(balloonBonusTex, isOpen && !GachaSpinButtonSpecialBalloon.CheckAvailable(element) ? element : null, method);
    }

    /// <summary>Shows the picture that a gacha's page has for a method's behaviour, or nothing.</summary>
    internal static void ShowBonus(Image image, GachaElement? element, MasterGachaPaymentMethod method)
    {
        // The page is asked only while its screen exists, as an element can outlive it. A method
        // without a behaviour is looked up under an empty name.
        image.Texture = element != null && element.screen.Exists() ? element.screen.GetResource(method.behavior ?? "") : null;
        // The size is in layout units: a picture of 300 by 60 at scale 2 is shown at 150 by 30.
        // Without a picture the old size stays and nothing is drawn from it.
        if (image.Texture is { } picture)
            (image.Width, image.Height) = (picture.Width / picture.Scale, picture.Height / picture.Scale);
    }

    void ShowPrice(MasterGachaPaymentMethod method)
    {
        requireCount.Text = $"{method.Price:#,##0}";
        // The paid-star method is tested first so that it keeps its own wording even if it also
        // counts as paid with stars. Methods outside stars and tickets get no text.
        spinText.Text = method.paymentMethod == METHOD_PAID_STAR ? Word("gacha_top_spinButtonPaid", method.count)
            : method.IsPaidWithStars || method.IsPaidWithTickets ? Word("gacha_top_spinButton", method.count)
            : "";
        iconSprite.ImageName = Purse.Of(method).Icon;
        iconSprite.AtNaturalSize();
    }

    /// <summary>
    /// Face, text and outline change as a set: white text outlined in pink on the pink face, black
    /// outlined in white on the white one. Changing one alone can make the label hard to read.
    /// </summary>
    void ShowFace(bool isPickup) => (buttonSprite.ImageName, spinText.Color, spinText.EffectColor) = isPickup
        ? ("button_gacha_pink", ColorUtility.WHITE_ALPHA_1, ColorUtility.GetVaskPinkColor())
        : ("button_gacha_white", ColorUtility.GetVaskBlack(), ColorUtility.WHITE_ALPHA_1);

    /// <summary>
    /// The first match wins, so a limited spin reads as executed whatever its behaviour. A lock for
    /// some other reason shows the cover without words.
    /// </summary>
    static string LockTextOf(MasterGachaPaymentMethod method) => method switch
    {
        { IsLimitedSpin: true } => Word("gacha_top_spinExecuted"),
        { behavior: BEHAVIOR_ONCE_A_DAY } => Word("gacha_top_spinButtonLock_once_a_day", MasterDataManager.Instance.NextDay.TimeOfDay),
        { behavior: BEHAVIOR_ONE_TIME_ONLY } => Word("gacha_top_spinButtonLock_one_time_only"),
        _ => "",
    };

    /// <summary>
    /// The button, its pressed tint and its lock share this picture and size, so the overlays match
    /// the outline of the face.
    /// </summary>
    static Sprite Face(string name) => Picture(name, "button_gacha_white", Width, Height);
}
