/*
 * Checks the rules for decks: which cards may stand together, which names and numbers are allowed,
 * that the main deck stays complete, and which bonds an answer reports. Newcomer supplies a
 * registered caller with its first deck, and Edit and Delete send the changes. Later steps in a
 * test build on the decks and cards that earlier ones have left behind.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class DeckTests : ServerTest
{
    [Fact]
    public async Task A_deck_that_breaks_a_rule_is_refused_and_changes_nothing()
    {
        var (caller, main) = await Newcomer();
        var master = await caller.Master();
        var cards = master.masterCharacterSituationMap!;
        var owned = (await caller.Tables()).userSituationMap!;
        // Another card of the same character as the leader, not owned yet. It serves first as a
        // card the player lacks and, once given, as a second card of one character.
        var twin = cards.entries!.Values.First(card =>
            card.characterId == cards.Get(main.leader)!.characterId && !owned.IsExist(card.situationId));
        async Task Refused(HttpStatusCode status, uint id, EditUserDeckRequest request)
        {
            // Comparing the serialized tables byte for byte finds a change anywhere in the
            // player's data, not only in the deck.
            var before = new QovSerializer().Serialize(await caller.Tables());
            Assert.Equal(status, (await Edit(caller, id, request)).Status);
            Assert.Equal(before, new QovSerializer().Serialize(await caller.Tables()));
        }

        await Refused(HttpStatusCode.Conflict, 2, new() { leader = twin.situationId });
        await Refused(HttpStatusCode.Conflict, 2, new() { leader = main.leader, member4 = main.leader });
        Server.Order($"give situation {twin.situationId} 1");
        // Both cards are owned now, so what remains to refuse is the same character standing
        // twice.
        await Refused(HttpStatusCode.Conflict, 2, new() { leader = main.leader, member4 = twin.situationId });
        // Alone the twin is accepted, which shows that the pairing was at fault. It also shows
        // that a deck other than the main one may have empty places.
        Assert.Equal(HttpStatusCode.OK, (await Edit(caller, 2, new() { member4 = twin.situationId })).Status);
        await Refused(HttpStatusCode.BadRequest, 2, new() { deckName = "123456789" });
        // Has only five characters, so length is not the only rule for a name.
        await Refused(HttpStatusCode.BadRequest, 2, new() { deckName = "1d10t" });
        await Refused(HttpStatusCode.NotFound, 0, new() { deckName = "None" });
        await Refused(HttpStatusCode.NotFound, 11, new() { deckName = "Eleven" });
    }

    [Fact]
    public async Task The_main_deck_is_always_complete()
    {
        var (caller, main) = await Newcomer();
        var user = caller.Account.userId;
        Task<(HttpStatusCode Status, UserPutResponse?)> Choose(uint id) =>
            caller.Call<UserPutResponse>(HttpMethod.Put, $"user/{user}/", new UserPutRequest { mainDeck = id });

        // Deck 1 is the main deck of a new account, so it can be neither left with a gap nor
        // deleted.
        Assert.Equal(HttpStatusCode.Conflict, (await Edit(caller, 1, new() { leader = main.leader, member1 = 0 })).Status);
        Assert.Equal(HttpStatusCode.Conflict, (await Delete(caller, 1)).Status);
        // A deck with only a leader can exist but can't become the main deck.
        await Edit(caller, 2, new() { leader = main.leader });
        Assert.Equal(HttpStatusCode.Conflict, (await Choose(2)).Status);

        // Once deck 2 is complete and chosen, deck 1 is no longer protected and can go.
        await Edit(caller, 2, Like(main));
        Assert.Equal(HttpStatusCode.OK, (await Choose(2)).Status);
        Assert.False((await Delete(caller, 1)).Answer!.userDeckMap!.IsExist(1));
        var (_, page) = await caller.Get<UserDeckMapGetResponse>($"user/{user}/deck.map?offset=1&limit=2");
        // With deck 1 gone the list starts at 2; offset 1 skips that one and limit 2 leaves 3 and
        // 4.
        Assert.Equal([3u, 4], page!.entries!.Keys.ToArray());
        // Editing a deleted deck brings it back, even when the request holds nothing but a name.
        Assert.Equal("Again",
            (await Edit(caller, 1, new() { deckName = "Again" })).Answer!.updateResources!.userDeckMap!.Get(1)!.deckName);
    }

    [Fact]
    public async Task Every_answer_brings_the_decks_with_the_bonds_of_those_who_stand_in_them()
    {
        var (caller, main) = await Newcomer();
        async Task<uint[]> Bonds(uint id, EditUserDeckRequest request) =>
            (await Edit(caller, id, request)).Answer!.updateResources!.userDeckMap!.Get(id)!.bondsEffectIds ?? [];

        Assert.Empty(await Bonds(1, Like(main)));
        // The characters of these two cards share the first bond, whose effect at level 1 is number 11.
        Server.Order("give situation 31 1");
        // Card 11 is not given here, so a new account must own it already.
        Assert.Equal(11u, Assert.Single(await Bonds(2, new() { leader = 11, member3 = 31 })));
        // Leaving out member3 empties that place and the bond goes with it: a request replaces the
        // line-up instead of adding to it.
        Assert.Empty(await Bonds(2, new() { leader = 11 }));
    }

    static EditUserDeckRequest Like(UserDeck deck) =>
        new() { leader = deck.leader, member1 = deck.member1, member2 = deck.member2, member3 = deck.member3, member4 = deck.member4 };

    static Task<(HttpStatusCode Status, EditUserDeckResponse? Answer)> Edit(Caller caller, uint id, EditUserDeckRequest request) =>
        caller.Call<EditUserDeckResponse>(HttpMethod.Put, $"suite/user/{caller.Account.userId}/deck/{id}", request);

    static Task<(HttpStatusCode Status, SuiteUserGetResponse? Answer)> Delete(Caller caller, uint id) =>
        caller.Call<SuiteUserGetResponse>(HttpMethod.Delete, $"suite/user/{caller.Account.userId}/deck/{id}", null);

    async Task<(Caller, UserDeck)> Newcomer()
    {
        var caller = await Caller.Register(Server.Address);
        return (caller, (await caller.Tables()).userDeckMap!.Get(1)!);
    }
}
