/*
 * Spreads a gacha's ways to pay over two groups of three spin buttons, stars and tickets, and
 * shows one group at a time with what the player holds of it. Setup binds the buttons and ends in
 * Show, which the two change buttons also call. A group counts as present when its first button
 * has a PaymentMethod, so Show depends on an earlier Setup. The star amounts are compared on each
 * update, while the ticket amount is written only in Setup.
 */
using Lanelight.Protocol;
using static Lanelight.Gacha.ScreenLayerGachaTop;

namespace Lanelight.Gacha;

/// <summary>The right side of a gacha's page: its spin buttons and what the player holds, either of stars or of tickets.</summary>
public sealed class GachaPayments : Component
{
    const int ButtonsPerGroup = 3;
    const float RightmostButton = 507, ButtonStep = GachaSpinButton.Width + 12, ButtonY = -316, HoldingsRight = 627, HoldingsY = 256;
    /// <summary>
    /// Half of the 146 wide change button is 73, so its right edge meets that of the holdings: 627
    /// - 73 = 554.
    /// </summary>
    const float RightmostChange = HoldingsRight - 73, ChangeY = HoldingsY - 52;

    /// <summary>
    /// Both groups take the same places on the page, so only one of them may be active at a time.
    /// </summary>
    readonly GachaSpinButton[] spinStarButtons = Buttons("Star");
    readonly GachaSpinButton[] spinTicketButtons = Buttons("Ticket");
    readonly GachaSpinButtonSpecialBalloon specialBalloon = GachaSpinButtonSpecialBalloon.Template().At(RightmostButton, -178);
    readonly SceneObject haveStarContainer = Holdings("HaveStars", 372);
    readonly Label labelFreeStar = Amount("Free").At(-4, 0);
    readonly Label labelPaidStar = Amount("Paid").At(170, 0);
    readonly SceneObject haveTicketContainer = Holdings("HaveTickets", 300);
    readonly Sprite iconTicket = Picture("Icon", "", 34, 34).At(-120, 0);
    readonly Label labelTicketName = Caption("Name", "").Within(160).At(-94, 0);
    readonly Label labelTicket = Amount("Count").At(134, 0);
    readonly VaskUIButton changeStarButton = GroupButton("UseStars", "gacha_top_useStars");
    readonly VaskUIButton changeTicketButton = GroupButton("UseTickets", "gacha_top_useTickets").At(RightmostChange, ChangeY);
    readonly VaskUIBadge haveTicketBadge = Badge("Badge").At(66, 16);
    (uint Free, uint Paid)? shownStars;

    public static GachaPayments Template()
    {
        var page = new GachaPayments();
        page.haveStarContainer.AddChildren(
            Picture("Icon", "icon_header_star", 28, 28).At(-162, 0),
            Caption("FreeCaption", Word("gacha_top_freeStars")).At(-142, 0),
            page.labelFreeStar,
            Fill("Rule", Palette.Paper.WithAlpha(0.3f), 2, 20).At(12, 0),
            Caption("PaidCaption", Word("gacha_top_paidStars")).At(28, 0),
            page.labelPaidStar);
        return Group("Payments",
            Group("Holdings",
                page.haveStarContainer,
                page.haveTicketContainer.AddChildren(page.iconTicket, page.labelTicketName, page.labelTicket),
                page.changeStarButton.Calls(page.OnClickChangeStar),
                page.changeTicketButton.Calls(page.OnClickChangeTicket).Object.AddChild(page.haveTicketBadge)).KeepsTop(),
            Group("Buttons", [.. page.spinStarButtons.Concat(page.spinTicketButtons).Select(button => button.Object)]).KeepsBottom(),
            page.specialBalloon.KeepsBottom()).Put(page);
    }

    /// <summary>Begins with the group of the gacha's first way to pay.</summary>
    public void Setup(GachaElement element, Action<GachaSpinButton> onSpin)
    {
        var methods = element.master.paymentMethods ?? [];
        // FindAll keeps the order of the master data, which becomes the order of the buttons from
        // left to right.
        Bind(spinStarButtons, Array.FindAll(methods, method => method.IsPaidWithStars));
        Bind(spinTicketButtons, Array.FindAll(methods, method => method.IsPaidWithTickets));
        // The first ticket method alone decides which ticket is shown. Without one the old texts
        // stay, but Show hides their container.
        if (spinTicketButtons[0].PaymentMethod is { } byTicket)
            ShowTickets(Purse.Of(byTicket));
        (changeStarButton.Object.Active, changeTicketButton.Object.Active) = (Has(spinStarButtons), Has(spinTicketButtons));
        // Makes room for the ticket button: 146 for its width and 8 for the gap, so the star
        // button moves from 554 to 400.
        changeStarButton.At(Has(spinTicketButtons) ? RightmostChange - 154 : RightmostChange, ChangeY);
        specialBalloon.Setup(element);
        // An empty list falls to the star mode, where Show then finds no group and hides both.
        Show(methods is [{ IsPaidWithTickets: true }, ..] ? ShowMode.ticket : ShowMode.star);

        void Bind(GachaSpinButton[] buttons, MasterGachaPaymentMethod[] group)
        {
            // Aligns the used buttons to the right. With two methods last is 1, so button 0 stands
            // one step left of 507 and button 1 at 507; button 2 gets null and is hidden later.
            // Methods beyond the third get no button.
            var last = Math.Min(group.Length, buttons.Length) - 1;
            foreach (var (i, button) in buttons.Index())
                button.At(RightmostButton - (last - i) * ButtonStep, ButtonY).Setup(element, group.ElementAtOrDefault(i), onSpin);
        }
    }

    public void OnClickChangeStar() => Show(ShowMode.star);

    public void OnClickChangeTicket() => Show(ShowMode.ticket);

    /// <summary>A page that lacks the group shows the other one.</summary>
    public void Show(ShowMode mode)
    {
        // Tickets win if they are asked for or if there are no stars. With neither group this is
        // false, and the second Has below keeps the star holdings hidden too.
        var showsTickets = Has(spinTicketButtons) && (mode == ShowMode.ticket || !Has(spinStarButtons));
        ShowGroup(spinStarButtons, haveStarContainer, changeStarButton, !showsTickets && Has(spinStarButtons));
        ShowGroup(spinTicketButtons, haveTicketContainer, changeTicketButton, showsTickets);
    }

    /// <summary>The header sells live boosts for stars while the page is open.</summary>
    protected override void OnUpdate()
    {
        var (free, paid) = (Purse.FreeStars, Purse.PaidStars);
        // shownStars starts as null, which differs even from (0, 0), so the first update writes
        // the labels. After that they are formatted only when an amount changes.
        if (shownStars == (free, paid))
            return;
        shownStars = (free, paid);
        (labelFreeStar.Text, labelPaidStar.Text) = ($"{free:#,##0}", $"{paid:#,##0}");
    }

    void ShowTickets(Purse tickets)
    {
        (iconTicket.ImageName, labelTicketName.Text, labelTicket.Text) = (tickets.Icon, tickets.Name, $"{tickets.Held:N0}");
        haveTicketBadge.SetText(labelTicket.Text);
    }

    static void ShowGroup(GachaSpinButton[] buttons, SceneObject holdings, VaskUIButton groupButton, bool isShown)
    {
        // A group with fewer than three methods leaves its spare buttons hidden even while it is
        // shown.
        foreach (var button in buttons)
            button.Object.Active = isShown && button.PaymentMethod != null;
        holdings.Active = isShown;
        groupButton.Look = isShown ? Look.Second : Look.Quiet;
    }

    /// <summary>
    /// Bind fills from index 0, so an empty first button means an empty group.
    /// </summary>
    static bool Has(GachaSpinButton[] group) => group[0].PaymentMethod != null;

    static GachaSpinButton[] Buttons(string group) =>
        [.. Enumerable.Range(0, ButtonsPerGroup).Select(i => GachaSpinButton.Template($"{group}Button{i}"))];

    /// <summary>
    /// Pills of both widths end at the same right edge: 372 puts the middle at 441, 300 at 477.
    /// </summary>
    static SceneObject Holdings(string name, float width) =>
        Picture(name, "pill", width, 40).Tinted(Palette.Night.WithAlpha(0.8f)).At(HoldingsRight - width / 2, HoldingsY);

    static Label Caption(string name, string text) => Label(name, Type.Caption.In(Palette.Line), text).ToTheRight();

    static Label Amount(string name) => Label(name, Type.Strong.In(Palette.Paper)).ToTheLeft().Within(88);

    static VaskUIButton GroupButton(string name, Phrase text) => Button(name, Look.Quiet, text.Text, 146, SmallButtonHeight);
}
