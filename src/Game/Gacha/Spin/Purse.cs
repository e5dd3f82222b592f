using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Protocol.MasterGachaPaymentMethod;

namespace Lanelight.Gacha;

/// <summary>What the player holds of the stars or tickets that a way to pay takes. One that isn't known has no name.</summary>
readonly record struct Purse(string Name, string Icon, long Held)
{
    const string StarIcon = "icon_header_star";

    public static uint FreeStars => UserDataManager.Instance.UserInfo?.freeStar ?? 0;

    public static uint PaidStars => UserDataManager.Instance.UserInfo?.paidStar ?? 0;

    /// <summary>Bought stars also pay where free ones do.</summary>
    public static Purse Of(MasterGachaPaymentMethod method) => method switch
    {
        { paymentMethod: METHOD_FREE_STAR } => new(Word("word_star"), StarIcon, UserDataManager.Instance.UserInfo?.Stars ?? 0),
        { paymentMethod: METHOD_PAID_STAR } => new(Word("word_paidstar"), StarIcon, PaidStars),
        { IsPaidWithTickets: true } => OfTickets(method.paymentMethod!),
        _ => new("", "", 0),
    };

    /// <summary>False while the method's limit is used up.</summary>
    public static bool CanSpin(MasterGachaPaymentMethod method) =>
        UserDataManager.Instance.GetGachaPaymentMethodStatus(method.paymentMethodId) is not { canSpin: false };

    static Purse OfTickets(string kind)
    {
        var ticket = MasterDataManager.Instance.GetMasterGachaTicket(kind);
        return new(ticket?.name ?? "", UserGameDataUtility.GetGachaTicketSpriteName(kind),
            ticket == null ? 0 : UserDataManager.Instance.GetGachaTicketQuantity(ticket.gachaTicketId));
    }
}
