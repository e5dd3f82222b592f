/*
 * Lets a player choose the picture that a card shows, and trade duplicates for seals. Both
 * handlers find the card through call.Player.FindCard, change the player's row in place and answer
 * with what they changed.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Cards;

/// <summary>The player's cards as a collection: which picture a card shows, and duplicates for seals.</summary>
sealed class AlbumEndpoints : EndpointGroup
{
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Put("user/{user}/situation/{card}/illust/{illust}", ChoosePicture) with { Access = Access.PlayerInLive, IsIdempotent = true },
        Put<UserSituationExchangeList, ExchangeUserSituation>("suite/user/{user}/situation", Exchange),
    ];

    static UserSituation ChoosePicture(Call call)
    {
        var card = call.Player.FindCard(call.Number("card")).Owned;
        // The text must equal one of two enum names exactly, and that name is what gets stored.
        // The trained picture also needs a finished special training.
        card.illust = call.Text("illust") switch
        {
            nameof(SituationSpecialTrainingResourceStatus.normal) and var illust => illust,
            nameof(SituationSpecialTrainingResourceStatus.after_training) and var illust =>
                card.trainingStatus == nameof(SituationSpecialTrainingStatus.done) ? illust : throw new Refusal(400, "not_trained"),
            _ => throw Refusal.NotFound("illust"),
        };
        return card;
    }

    static ExchangeUserSituation Exchange(Call call, UserSituationExchangeList request)
    {
        if (request.entries is not { Length: > 0 } offered)
            throw new Refusal(400, "nothing_chosen");
        HashSet<UserSituation> changed = [];
        foreach (var duplicates in offered)
        {
            var (owned, card) = call.Player.FindCard(duplicates.situationId);
            // An entry is held against what earlier ones have left: with 3 duplicates, two entries
            // of 2 for one card fail at the second, as 1 is left.
            if (duplicates.quantity > owned.duplicateCount)
                throw new Refusal(409, "not_enough");
            owned.duplicateCount -= duplicates.quantity;
            // The card's rarity sets the seals for one duplicate: at 10 seals each, 3 duplicates
            // bring 30.
            call.Player.Gamedata.seal += call.Master.masterCharacterRarityMap!.Get(card.rarity)!.seal * duplicates.quantity;
            changed.Add(owned);
        }
        return new() { userSituationList = new() { entries = [.. changed] } };
    }
}
