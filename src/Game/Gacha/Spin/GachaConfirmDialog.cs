/*
 * Asks the player to confirm a spin, or shows that the purse can't pay for it. Init compares the
 * held amount with the price, fills one of two hidden pages that share a layout, and on a shortage
 * also takes away the OK button. Both buttons run the stored callback, so the caller has to read
 * Result to tell a spin from a cancel.
 */
using Lanelight.Protocol;
using static Lanelight.Gacha.ScreenLayerGachaTop;

namespace Lanelight.Gacha;

/// <summary>Tells what a spin costs and what will be left, or what the player lacks for it.</summary>
public sealed class GachaConfirmDialog : SelectableCommonDialog, ITemplate
{
    /// <summary>
    /// Cancel comes first and so is the default of Result, which only the OK button changes.
    /// </summary>
    public enum ActionResult { Cancel, Spin }

    readonly Page confirmPage = new("ConfirmPage", "dialog_gachaConfirm_left");
    readonly Page shortagePage = new("ShortagePage", "dialog_gachaShortage_needed");
    Action? onPressConfirmOK;

    public ActionResult Result { get; private set; }

    public static new SceneObject Template()
    {
        var dialog = new GachaConfirmDialog();
        var pages = Group("Pages", dialog.confirmPage.Object, dialog.shortagePage.Object);
        return Window(dialog, DialogSize.M, "dialog_gachaConfirm_title", pages, ok: "dialog_gachaConfirm_draw");
    }

    /// <param name="onResult">Called by either button, before the dialog closes; <see cref="Result"/> tells which.</param>
    public void Init(GachaElement element, MasterGachaPaymentMethod method,
        Action<GachaConfirmDialog, GachaElement, MasterGachaPaymentMethod> onResult)
    {
        onPressConfirmOK = () => onResult(this, element, method);
        var purse = Purse.Of(method);
        // Methods paid with neither stars nor tickets count as needing 0, so they pass the test
        // below with any holding from 0 up and show nothing deducted.
        var needed = method.IsPaidWithStars || method.IsPaidWithTickets ? method.Price : 0;
        // With a price of 3,000, holding 3,200 opens the confirmation with 200 left; holding 2,500
        // opens the shortage page, which names the whole 3,000 and not the missing 500. An exact
        // match can still be spun.
        if (purse.Held >= needed)
        {
            // Only a star price is written with its amount; for the rest the name of the purse
            // stands alone.
            var price = method.IsPaidWithStars ? $"{needed:#,##0} {purse.Name}" : purse.Name;
            confirmPage.Show(Word("dialog_gachaConfirm_body", price, element.master.gachaName, method.count), purse, purse.Held - needed);
            return;
        }
        var text = Word(method.IsPaidWithStars ? "dialog_gachaShortageStar_body" : "dialog_gachaShortageTicket_body", purse.Name);
        shortagePage.Show(text, purse, needed);
        TitleLabel.Text = Word("dialog_gachaShortage_title", purse.Name);
        // With OK gone, cancelling is the one button left, so it moves to the middle and reads as
        // a close button.
        OkButton.Object.Active = false;
        (CancelButton.Object.X, CancelButtonLabel!.Text) = (0, Word("dialog_button_close"));
    }

    protected override void OnPressOKButton()
    {
        Result = ActionResult.Spin;
        CloseAfter(onPressConfirmOK);
    }

    /// <summary>
    /// Result is left alone, and the callback still runs and finds Cancel there.
    /// </summary>
    protected override void OnPressCancelButton() => CloseAfter(onPressConfirmOK);

    /// <summary>A text over a tray with the paying material, the amount that is held and one more amount.</summary>
    sealed class Page
    {
        readonly Label text = Label("Text", Type.Body).Within(560, 3).At(0, 84);
        readonly Sprite materialIcon = Picture("Icon", "").At(-170, -28);
        readonly Label materialLabel = Label("Material", Type.Strong.Sized(18)).Within(170).At(-170, -76);
        readonly Label held = Label("Held", Type.Heading).ToTheLeft().At(236, -22);
        readonly Label other = Label("Other", Type.Heading.In(Palette.Pink)).ToTheLeft().At(236, -70);

        public Page(string name, Phrase otherCaption) => Object = Group(name,
            text,
            Picture("Tray", "tray", 540, 128).At(0, -46),
            materialIcon,
            materialLabel,
            Label("HeldCaption", Type.Row.In(Palette.Ink2), Word("dialog_gachaConfirm_held")).ToTheRight().At(-50, -22),
            held,
            Label("OtherCaption", Type.Row.In(Palette.Ink2), otherCaption.Text).ToTheRight().At(-50, -70),
            other).Hidden();

        public SceneObject Object { get; }

        /// <summary>
        /// A purse with an empty name blanks the message too, since its text is built around that
        /// name.
        /// </summary>
        public void Show(string message, Purse purse, long amount)
        {
            (text.Text, materialLabel.Text) = (purse.Name == "" ? "" : message, purse.Name);
            (held.Text, other.Text, materialIcon.ImageName) = ($"{purse.Held:#,##0}", $"{amount:#,##0}", purse.Icon);
            // Has to follow the change of ImageName, because the size is taken from the new
            // picture.
            materialIcon.AtNaturalSize();
            Object.Active = true;
        }
    }
}
