/*
 * Checks the two ways to raise a card, levels through practice tickets and skill through
 * duplicates and tickets, and the special training that lifts the level limit. Each test calls
 * Begin first, which registers the caller and hands out cards and tickets in known amounts. Train,
 * TrainSpecially and Practise send the requests, and AssertRefused compares the player's whole
 * tables before and after, so a refusal that still costs something is found.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

/// <summary>The player has card 233, of three stars and at level 1, with one duplicate; and card 11, of one star, with two.</summary>
public sealed class TrainingTests : ServerTest
{
    /// <summary>
    /// Cards and tickets are numbered apart, so Other and Metronome can both be 11.
    /// </summary>
    const uint Card = 233, Other = 11, Book = 3, Metronome = 11;

    /// <summary>
    /// Set by Begin; User and the helpers below can't work before that.
    /// </summary>
    Caller caller = null!;

    string User => $"user/{caller.Account.userId}";

    [Fact]
    public async Task Tickets_raise_a_card_to_its_limit_and_materials_raise_the_limit_once()
    {
        await Begin();
        var master = await caller.Master();
        var training = master.masterCharacterSituationMap!.Get(Card)!.training!;
        Assert.True((await Train(Card, (1, 1))).Answer is { level: 4, exp: > 0 });
        // Twenty books are worth more than the card can take: it stops at level 40 and the surplus
        // is dropped, hence exp 0.
        Assert.True((await Train(Card, (Book, 20))).Answer is { level: 40, exp: 0 });
        await AssertRefused(HttpStatusCode.Conflict, async () => (await Train(Card, (Book, 1))).Status);

        var costs = training.costs!.entries!;
        // Emptying the store first makes sure that the gifts below are all the player has to pay
        // with.
        foreach (var item in (await caller.Tables()).userItemList!.entries ?? [])
            Server.Order($"take item {item.itemId} {item.quantity}");
        // Gives the full price of each material except the last, which stays one short. The
        // refusal must then leave the others untouched too.
        foreach (var cost in costs)
            Server.Order($"give item {cost.resourceId} {(cost == costs.Last() ? cost.quantity - 1 : cost.quantity)}");
        await AssertRefused(HttpStatusCode.Conflict, async () => (await TrainSpecially(Card)).Status);

        // The last material now stands at its price less 1 plus 100; paying the price leaves the
        // 99 that is checked below.
        foreach (var cost in costs)
            Server.Order($"give item {cost.resourceId} 100");
        var changed = (await TrainSpecially(Card)).Answer!.updateResources!;
        Assert.True(changed.userSituationMap!.Get(Card) is { trainingStatus: "done", illust: "after_training", level: 40 });
        Assert.Equal(training.trainingTechnique, changed.userAppendParameterMap!.Get(Card)!.technique);
        Assert.Contains(changed.userItemList!.entries!, item => item.itemId == costs.Last().resourceId && item.quantity == 99);

        // The level stayed at 40 through the training; more books now carry it to the new limit of
        // 50. With these, 40 of the 60 books are spent.
        Assert.Equal(50u, (await Train(Card, (Book, 20))).Answer!.level);
        await AssertRefused(HttpStatusCode.Conflict, async () => (await TrainSpecially(Card)).Status);
    }

    [Fact]
    public async Task A_copy_of_the_card_itself_teaches_more_than_other_duplicates()
    {
        await Begin();
        var others = (await caller.Tables()).userSituationMap!.Get(Other)!.duplicateCount;
        // The points make 1060 in all; the two levels take 540 and the other 520 remain as
        // skillExp.
        var (_, answer) = await Practise(Card, Copies(Card, 1), Copies(Other, 2),
            new() { skillPracticeTicketId = Metronome, quantity = 1 });

        // 900 + 2 × 30 + 100, of which the levels 2 and 3 take 180 and 360.
        Assert.True(answer!.userSituation is { skillLevel: 3, skillExp: 520, duplicateCount: 0 });
        Assert.Equal(others - 2, answer.updateResources!.userSituationMap!.Get(Other)!.duplicateCount);
    }

    [Fact]
    public async Task What_the_player_cannot_pay_or_does_not_own_is_refused_and_changes_nothing()
    {
        await Begin();
        const uint NotOwned = 224;
        // The second call asks for 80 books where 60 are there, though each entry alone would fit,
        // and the third spends the only duplicate twice. The quantity uint.MaxValue would wrap
        // round in a 32-bit sum or product and could then look affordable.
        await AssertRefused(HttpStatusCode.Conflict,
            async () => (await Train(Card, (1, 1), (Book, uint.MaxValue))).Status,
            async () => (await Train(Card, (Book, 40), (Book, 40))).Status,
            async () => (await Practise(Card, Copies(Card, 1), Copies(Card, 1))).Status,
            async () => (await TrainSpecially(Card)).Status);
        await AssertRefused(HttpStatusCode.NotFound,
            async () => (await Train(NotOwned, (Book, 1))).Status,
            async () => (await Train(Card, (999, 1))).Status,
            async () => (await Practise(Card, Copies(Other, 1), Copies(NotOwned, 1))).Status,
            async () => (await TrainSpecially(NotOwned)).Status);
        // An empty list is no request, and the two kinds of ticket can't stand in for each other:
        // the metronome is for skills, the book for levels.
        await AssertRefused(HttpStatusCode.BadRequest,
            async () => (await Train(Card)).Status,
            async () => (await Train(Card, (Metronome, 1))).Status,
            async () => (await Practise(Card, new UserSkillPractice { skillPracticeTicketId = Book, quantity = 1 })).Status);
    }

    static UserSkillPractice Copies(uint card, uint quantity) => new() { situationId = card, quantity = quantity };

    async Task Begin()
    {
        caller = await Caller.Register(Server.Address);
        foreach (var gift in (string[])[$"situation {Card} 2", $"situation {Other} 3", "practice_ticket 1 4", $"practice_ticket {Book} 60",
            $"practice_ticket {Metronome} 1"])
            Server.Order($"give {gift}");
    }

    /// <summary>
    /// Takes functions and not started tasks, so that the tables are read before the first call
    /// goes out and the calls run one after another.
    /// </summary>
    async Task AssertRefused(HttpStatusCode expected, params Func<Task<HttpStatusCode>>[] calls)
    {
        async Task<byte[]> Holdings() => new QovSerializer().Serialize(await caller.Tables());

        var before = await Holdings();
        foreach (var call in calls)
            Assert.Equal(expected, await call());
        Assert.Equal(before, await Holdings());
    }

    /// <summary>
    /// Ordinary practice is a POST; the special training below is a PUT to nearly the same path,
    /// under "suite/".
    /// </summary>
    Task<(HttpStatusCode Status, UserSituation? Answer)> Train(uint card, params (uint Id, uint Quantity)[] tickets) =>
        caller.Call<UserSituation>(HttpMethod.Post, $"{User}/situation/{card}", new UserPracticeTicketList
        {
            entries = [.. tickets.Select(ticket => new UserPracticeTicket { practiceTicketId = ticket.Id, quantity = ticket.Quantity })],
        });

    Task<(HttpStatusCode Status, TrainingUserSituationResponse? Answer)> TrainSpecially(uint card) =>
        caller.Call<TrainingUserSituationResponse>(HttpMethod.Put, $"suite/{User}/situation/{card}", new TrainingUserSituationRequest());

    Task<(HttpStatusCode Status, SkillPracticeUserSituation? Answer)> Practise(uint card, params UserSkillPractice[] spent) =>
        caller.Call<SkillPracticeUserSituation>(HttpMethod.Post, $"suite/{User}/situation/skill/{card}",
            new UserSkillPracticeList { entries = spent });
}
