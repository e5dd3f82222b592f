/*
 * Checks what players may write about themselves and how the opening moves on. ForbiddenWords is
 * tested directly with texts; the other tests send requests as a game would and then read the
 * registration back, because the server must decide by itself whatever the game claims. Put and
 * Registration are the two calls they share.
 */
using System.Net;
using Lanelight.Protocol;
using Lanelight.Server.Players;

namespace Lanelight.Server.Tests;

public sealed class ProfileTextTests : ServerTest
{
    [Fact]
    public void Forbidden_words_are_found_in_disguise_but_not_within_harmless_ones()
    {
        // One disguise each: capitals, digits for letters, dots in between, full-width letters,
        // and other letters around the word. The text is passed as the message too, so a failure
        // names it.
        Assert.All(["IDIOT", "you 1d10t!", "i.d.i.o.t", "ｉｄｉｏｔ", "xXhitlerXx"],
            text => Assert.True(ForbiddenWords.AreIn(text), text));
        Assert.All(["", "Cassie", "Bass player", "A bit chilly", "Rank 455", "みなと"],
            text => Assert.False(ForbiddenWords.AreIn(text), text));
    }

    /// <summary>
    /// The snowman is no word but a character that isn't accepted. In the last two rows the name is
    /// fine and the introduction isn't, and the name must not be stored either.
    /// </summary>
    [Theory]
    [InlineData("Moron", null)]
    [InlineData("Snow ☃", null)]
    [InlineData("Hana", "What a moron")]
    [InlineData("Hana", "Snow ☃")]
    public async Task A_game_that_skips_the_check_stores_nothing(string name, string? introduction)
    {
        var caller = await Caller.Register(Server.Address);
        var before = await Registration(caller);
        Assert.Equal(HttpStatusCode.BadRequest, await Put(caller, new() { userName = name, introduction = introduction }));
        var after = await Registration(caller);
        Assert.Equal((before.userName, before.introduction), (after.userName, after.introduction));
    }

    /// <summary>
    /// Status before, name sent, status after. A name moves "start" on to "live"; without one it
    /// stays, and later statuses don't change with a name.
    /// </summary>
    [Theory]
    [InlineData("start", "Hana", "live")]
    [InlineData("start", null, "start")]
    [InlineData("area_talk", "Hana", "area_talk")]
    [InlineData("end", "Hana", "end")]
    public async Task Only_a_name_ends_the_opening_whatever_status_the_game_claims(string status, string? name, string expected)
    {
        var caller = await Caller.Register(Server.Address);
        Server.Order($"tutorial {caller.Account.userId} {status}");
        // The claimed status is the same in each row and turns up in no expected result, so the
        // server ignores it.
        await Put(caller, new() { userName = name, tutorialStatus = "read_story_2" });
        var registration = await Registration(caller);
        // The end time must be set exactly when the status is "end", so "live" doesn't count as
        // ended.
        Assert.Equal((expected, expected == "end"), (registration.tutorialStatus, registration.tutorialEndedAt != null));
    }

    static async Task<HttpStatusCode> Put(Caller caller, UserPutRequest request) =>
        (await caller.Call<UserPutResponse>(HttpMethod.Put, $"user/{caller.Account.userId}/", request)).Status;

    static async Task<UserRegistration> Registration(Caller caller) =>
        (await caller.Get<UserGetResponse>($"user/{caller.Account.userId}/")).Answer!.userRegistration!;
}
