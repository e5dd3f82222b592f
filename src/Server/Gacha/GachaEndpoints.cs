/*
 * Handles one spin: it checks that the gacha is open and offers the payment method, counts the
 * spin against its limit, takes the price, and then draws and gives the cards. DrawLedger keeps
 * the limits and Lottery picks the cards.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Players;
using static Lanelight.Protocol.GameDefine;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Gacha;

/// <summary>The spin of a gacha. It is paid, drawn and given in one call, so either all of that happens or nothing.</summary>
sealed class GachaEndpoints : EndpointGroup
{
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Put<UserGachaRequest, SuiteUserGachaResponse>("suite/user/{user}/gacha/{gacha}", Spin),
    ];

    static SuiteUserGachaResponse Spin(Call call, UserGachaRequest request)
    {
        if (call.World.Status.gacha == nameof(AppStatus.maintenance))
            throw new Refusal(503, "gacha_maintenance");
        var (player, gacha) = (call.Player, call.Master.masterGachaMap!.Get(call.Number("gacha")));
        if (gacha?.IsOpen(call.Now, player.Registration.tutorialEndedAt) != true)
            throw Refusal.NotFound("gacha");
        var method = Array.Find(gacha.paymentMethods!, offered => offered.paymentMethodId == request.paymentMethodId)
            ?? throw new Refusal(400, "bad_payment_method");

        // Throws if the limit is used up, before anything is taken: with a limit of 1 and one spin
        // booked, the next would be the second and is refused.
        new DrawLedger(call).Book(gacha, method);
        Pay(call, method);
        // Select is lazy, so nothing is drawn until the spread below runs through it. Each card is
        // given before the next is drawn, which lets Give recognise a duplicate. Going through it
        // twice would draw and give again.
        var cards = Lottery.Spin(gacha, method, call.World.Random).Select(card => Give(player, card.situationId));
        return new() { gachaResults = new() { entries = [.. cards] } };
    }

    static void Pay(Call call, MasterGachaPaymentMethod method)
    {
        var (type, id) = method.paymentMethod switch
        {
            MasterGachaPaymentMethod.METHOD_FREE_STAR => (ResourceType.star, 0u),
            MasterGachaPaymentMethod.METHOD_PAID_STAR => (ResourceType.paid_star, 0u),
            var kind => (ResourceType.gacha_ticket,
                call.Master.masterGachaTicketMap!.entries!.Values.First(ticket => ticket.gachaTicketType == kind).gachaTicketId),
        };
        // A price that doesn't fit into a uint throws here instead of wrapping round to another
        // amount.
        call.Player.Take($"{type}", id, checked((uint)method.Price));
    }

    /// <summary>A card that comes twice in one spin is new only the first time.</summary>
    static UserGachaResponse Give(Player player, uint cardId)
    {
        // Must be looked up before the card is given, or no card would count as new.
        var isNew = !player.Tables.userSituationMap!.IsExist(cardId);
        player.Give(nameof(ResourceType.situation), cardId, 1);
        return new() { situationId = cardId, isFirstGet = isNew };
    }
}
