/*
 * Spends tickets, materials or duplicates to make a player's card grow. FindCard gives the
 * player's row and the master card, and CardGrowth takes both to tell the present level, skill and
 * readiness. Train and PractiseSkill add up experience through SpendTickets and SpendDuplicates,
 * let Raise turn the sum into a new level, and write that into the row. TrainSpecially counts no
 * experience: it takes the costs, then marks the row as trained and gives the rewards.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Protocol.GameDefine;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Cards;

/// <summary>How cards grow: their level with tickets, their limit with materials, their skill with tickets or duplicates.</summary>
sealed class TrainingEndpoints : EndpointGroup
{
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Post<UserPracticeTicketList, UserSituation>("user/{user}/situation/{card}", Train),
        Put("suite/user/{user}/situation/{card}", TrainSpecially),
        Post<UserSkillPracticeList, SkillPracticeUserSituation>("suite/user/{user}/situation/skill/{card}", PractiseSkill),
    ];

    static UserSituation Train(Call call, UserPracticeTicketList request)
    {
        var (owned, card) = call.Player.FindCard(call.Number("card"));
        // A missing or empty list, or quantities of 0, leave this at 0, which Raise refuses.
        var gained = 0ul;
        foreach (var ticket in request.entries ?? [])
            gained += SpendTickets(call, PracticeTicketType.practice, ticket.practiceTicketId, ticket.quantity);
        // Raise can refuse only after the tickets were taken, so it relies on a Refusal undoing
        // the whole call.
        var reached = Raise(new CardGrowth(call.Master, card, owned).Level, gained);
        (owned.level, owned.exp) = (reached.Level, reached.Exp);
        return owned;
    }

    static TrainingUserSituationResponse TrainSpecially(Call call)
    {
        var (owned, card) = call.Player.FindCard(call.Number("card"));
        // Checked before anything is taken or changed.
        if (!new CardGrowth(call.Master, card, owned).CanTrainSpecially)
            throw new Refusal(409, "not_ready");
        var training = card.training!;
        call.Player.Take(training.costs);
        owned.trainingStatus = nameof(SituationSpecialTrainingStatus.done);
        // The trained picture is shown at once; AlbumEndpoints lets the player go back to the
        // normal one.
        owned.illust = nameof(SituationSpecialTrainingResourceStatus.after_training);
        call.Player.Strengthen(card.situationId, training.trainingPerformance, training.trainingTechnique, training.trainingVisual);
        // An id of 0 means that this training brings no costume.
        if (training.trainingCostumeId != 0)
            call.Player.Give(nameof(ResourceType.costume), training.trainingCostumeId, 1);
        return new() { userSituation = owned };
    }

    static SkillPracticeUserSituation PractiseSkill(Call call, UserSkillPracticeList request)
    {
        var (owned, card) = call.Player.FindCard(call.Number("card"));
        var growth = new CardGrowth(call.Master, card, owned);
        var gained = 0ul;
        // An entry names either a card or a ticket, and the other id is 0. With both set it is
        // refused; with both 0 it counts as a ticket with id 0, which is looked up like any other.
        foreach (var spent in request.entries ?? [])
            gained += (spent.situationId, spent.skillPracticeTicketId) switch
            {
                (0, var ticket) => SpendTickets(call, PracticeTicketType.skill_practice, ticket, spent.quantity),
                (var duplicate, 0) => SpendDuplicates(call, growth, duplicate, spent.quantity),
                _ => throw new Refusal(400, "card_or_ticket"),
            };
        var reached = Raise(growth.Skill, gained);
        (owned.skillLevel, owned.skillExp) = (reached.Level, reached.Exp);
        return new() { userSituation = owned };
    }

    /// <summary>Refuses a practice that would bring nothing.</summary>
    static LevelProgress Raise(LevelProgress progress, ulong gained) =>
        gained == 0 ? throw new Refusal(400, "nothing_chosen")
        : progress.IsAtLimit ? throw new Refusal(409, "at_limit")
        : progress.Plus(gained);

    /// <summary>Returns the experience that the tickets give.</summary>
    static ulong SpendTickets(Call call, PracticeTicketType kind, uint id, uint quantity)
    {
        var ticket = call.Master.masterPracticeTicketMap!.Get(id) ?? throw Refusal.NotFound("ticket");
        // Both kinds of ticket share one table, so without this check a skill ticket could raise a
        // card's level, or the reverse.
        if (ticket.ticketType != kind.ToString())
            throw new Refusal(400, "wrong_ticket");
        call.Player.Take(nameof(ResourceType.practice_ticket), id, quantity);
        // The cast makes the product 64 bits wide: 100,000 experience times 50,000 tickets is
        // 5,000,000,000, more than 32 bits hold.
        return (ulong)ticket.exp * quantity;
    }

    /// <summary>Returns the skill experience that the duplicates give.</summary>
    static ulong SpendDuplicates(Call call, CardGrowth pupil, uint id, uint quantity)
    {
        var (owned, card) = call.Player.FindCard(id);
        // Must come before the subtraction, which would otherwise go below zero.
        if (owned.duplicateCount < quantity)
            throw new Refusal(409, "not_enough");
        owned.duplicateCount -= quantity;
        // The card being trained decides what a duplicate of the other card is worth to it.
        return (ulong)pupil.SkillExpFrom(card) * quantity;
    }
}
