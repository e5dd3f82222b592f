/*
 * Shows a balloon above the rightmost spin button while a gacha has exactly one way to pay, a
 * limited one without tickets that can still be spun. Template builds it once; Setup runs for each
 * gacha, settles the visibility first and only then fills the count and the bonus picture.
 */
using Lanelight.Client;
using static Lanelight.Gacha.ScreenLayerGachaTop;

namespace Lanelight.Gacha;

/// <summary>Tells how many spins are left of a gacha whose only way to pay is a limited one with stars.</summary>
public sealed class GachaSpinButtonSpecialBalloon : Component
{
    readonly Label labelTop = Label("Top", Type.Heading.Sized(28).In(Palette.Pink)).Within(210).At(0, 22);
    readonly Image behaviorTexture = Group("Behaviour").At(0, -20).Put(new Image());

    public static GachaSpinButtonSpecialBalloon Template()
    {
        var balloon = new GachaSpinButtonSpecialBalloon();
        var tip = Fill("Tip", Palette.Paper, 20, 20).At(0, -50);
        tip.Object.Rotation = 45;
        return Group("SpecialBalloon", Picture("Plate", "plate", 248, 100), tip, balloon.labelTop, balloon.behaviorTexture).Put(balloon);
    }

    public static bool CheckAvailable(GachaElement element) =>
        element.master.paymentMethods is [{ IsLimitedSpin: true, IsPaidWithTickets: false } only] && Purse.CanSpin(only);

    public void Setup(GachaElement element)
    {
        Object.Active = CheckAvailable(element);
        if (!Object.Active)
            return;
        // CheckAvailable has matched a list of exactly one, so neither null nor an empty array
        // gets here.
        var method = element.master.paymentMethods![0];
        // Without a status the full limit counts as left.
        var left = UserDataManager.Instance.GetGachaPaymentMethodStatus(method.paymentMethodId)?.canSpinLimit ?? method.maxSpinLimit;
        labelTop.Text = method.maxSpinLimit == 1 ? Word("gacha_top_oneTimeOnly") : Word("gacha_top_restCount", left);
        GachaSpinButton.ShowBonus(behaviorTexture, element, method);
    }
}
