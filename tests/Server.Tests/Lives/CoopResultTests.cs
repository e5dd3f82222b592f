/*
 * Plays co-op lives over HTTP and checks who is paid, how much and how often. Begin gathers a
 * room, registers a live under a sequence number and starts the song for the master; other members
 * start it through Join, and Finish sends a result for that number. The server remembers rooms,
 * lives and players between calls, so a test that plays several lives gives each its own number.
 * Result claims more than was earned, which shows that the pay rests on the registered live and
 * not on the request.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class CoopResultTests : ServerTest
{
    const uint Song = 24, Street = 1, Lighthouse = 4, Wednesday = 104, OpenEvent = 1;

    /// <summary>
    /// xUnit makes a new instance for each test, so each starts at noon on a Wednesday, when the
    /// Wednesday room is open.
    /// </summary>
    public CoopResultTests() => Server.Order("time 2026-12-30T12:00:00");

    [Fact]
    public async Task A_live_is_paid_once_to_each_of_its_members_and_to_nobody_else()
    {
        var (master, member, stranger) = (await Register(), await Register(), await Register());
        await Begin(master, seq: 1, member: member, boosts: 1);
        await Join(member);

        var paid = await Finish(master, Result(seq: 1), id: "once");
        Assert.Equal((1u, 5u), (paid.Answer!.lbUseCount, paid.Answer.lbBonus));
        Assert.NotNull(paid.Answer.updateResources!.userDegreeMap!.Get(19));
        // The same id brings the same answer again, while a request without that id counts as a
        // second result for a paid live and is refused.
        Assert.Equal(Coins(paid.Answer), Coins((await Finish(master, Result(seq: 1), id: "once")).Answer!));
        Assert.Equal(HttpStatusCode.Conflict, (await Finish(master, Result(seq: 1))).Status);
        await Join(master);
        Assert.Equal(HttpStatusCode.Conflict, (await Finish(master, Result(seq: 1))).Status);

        Assert.Equal(HttpStatusCode.Conflict, (await Finish(stranger, Result(seq: 1))).Status);
        // No live 2 has been registered. The refusal must not cost the member the pay for live 1,
        // which is claimed next.
        Assert.Equal(HttpStatusCode.Conflict, (await Finish(member, Result(seq: 2))).Status);
        Assert.Equal(HttpStatusCode.OK, (await Finish(member, Result(seq: 1))).Status);
    }

    [Fact]
    public async Task A_late_result_is_paid_whatever_was_played_since_but_only_to_a_member_who_began_the_live()
    {
        var (master, member) = (await Register(), await Register());
        // The member is registered for live 1 but never starts it and joins live 2 only, so the
        // member's result for live 1 is refused at the end. The master started both and is paid
        // for both, even in reverse order and three days late.
        await Begin(master, seq: 1, member: member);
        Server.Order("time +3d");
        await Begin(master, seq: 2, member: member);
        await Join(member);
        Assert.Equal(HttpStatusCode.OK, (await Finish(master, Result(seq: 2))).Status);

        Assert.Equal(HttpStatusCode.OK, (await Finish(master, Result(seq: 1))).Status);
        Assert.Equal(HttpStatusCode.Conflict, (await Finish(member, Result(seq: 1))).Status);
    }

    [Fact]
    public async Task The_hundredth_live_together_brings_its_title()
    {
        var caller = await Register();
        for (var seq = 1u; seq <= 100; seq++)
        {
            await Begin(caller, seq);
            var titles = (await Finish(caller, Result(seq))).Answer!.updateResources!.userDegreeMap;
            Assert.Equal(seq == 100, titles?.IsExist(20) == true);
        }
    }

    [Fact]
    public async Task The_pay_follows_from_the_total_and_the_registered_level_whatever_the_request_says()
    {
        var caller = await Register();
        var seq = 0u;
        async Task<long> Pay(uint level, uint total)
        {
            // The number goes up before use, so Begin and Finish name the same new live and none
            // is refused as already paid.
            await Begin(caller, ++seq, level);
            return Coins((await Finish(caller, Result(seq, total))).Answer!);
        }

        var leastS = (await caller.Master()).masterMusicDifficultyList!.entries!
            .First(chart => chart is { musicId: Song, difficulty: "easy" }).multiLiveScoreMap![Street].scoreS;
        // A total at the threshold earns the most in this room, one point less earns less, and
        // even a total of 1 earns something. If the claimed rank or the claimed Lighthouse
        // counted, all three would pay the same.
        var best = await Pay(Street, leastS);
        Assert.InRange(await Pay(Street, leastS - 1), 1, best - 1);
        Assert.InRange(await Pay(Street, 1), 1, best - 1);
        Assert.Equal(best * 2, await Pay(Lighthouse, 9_000_000));
        // The multiplication has to come first because these are whole numbers: 3 / 2 alone would
        // be 1.
        Assert.Equal(best * 3 / 2, await Pay(Wednesday, 9_000_000));
    }

    [Fact]
    public async Task A_player_whom_the_team_has_carried_keeps_the_mark_of_an_earlier_clear()
    {
        var caller = await Register();
        var marks = new List<string?>();
        foreach (var status in (string[])["not_cleared", "cleared", "not_cleared"])
        {
            // The list grows only at the end of the round, so its count gives both calls the same
            // sequence number: 0, then 1, then 2.
            await Begin(caller, (uint)marks.Count);
            Assert.Equal(HttpStatusCode.OK, (await Finish(caller, Result((uint)marks.Count, status: status))).Status);
            var best = Assert.Single((await caller.Tables()).userMusicScoreList!.entries!);
            // A co-op result sets the clear mark but leaves the song's own high score empty.
            Assert.Null(best.highScore);
            marks.Add(best.clearStatus);
        }
        Assert.Equal(["not_cleared", "cleared", "cleared"], marks);
    }

    [Fact]
    public async Task Three_idle_lives_in_a_day_bar_the_rooms_for_a_while()
    {
        var caller = await Register();
        var seq = 0u;
        async Task<bool> IsWarned(uint missCount)
        {
            // Asserting the start here also shows that the idle lives so far have not yet barred
            // the player.
            Assert.Equal(HttpStatusCode.OK, await Begin(caller, ++seq));
            return (await Finish(caller, Result(seq, missCount: missCount))).Answer!.storyEventResponse!.isBadUser;
        }

        Assert.True(await IsWarned(9999));
        // After 25 hours the first idle live no longer counts. If it did, two more would make
        // three, and the last start in the loop below would be refused.
        Server.Order("time +25h");
        Assert.False(await IsWarned(20));
        for (var strike = 0; strike < 3; strike++)
            Assert.True(await IsWarned(9999));

        Assert.NotEqual(0u, (await caller.Tables()).userBadPenalty!.penaltyDate);
        Assert.Equal(HttpStatusCode.Conflict, await Begin(caller, ++seq));
        Server.Order("time +11m");
        Assert.False(await IsWarned(0));
    }

    Task<Caller> Register() => Caller.Register(Server.Address);

    static long Coins(SuiteUserMultiRoom paid) =>
        paid.drops!.entries!.Where(drop => drop.resourceType == "coin").Sum(drop => drop.quantity);

    static string TypeOf(uint level) => level == Wednesday ? "weekly_private" : "private";

    async Task<HttpStatusCode> Begin(Caller master, uint seq, uint level = Street, Caller? member = null, uint boosts = 0)
    {
        Gather("room", member == null ? [master] : [master, member]);
        await master.Call<EmptyResponse>(HttpMethod.Post, "multiroom", new MultiRoom
        {
            roomId = "room",
            seq = seq,
            liveType = TypeOf(level),
            musicId = Song,
            multiDifficulty = level,
            master = master.Account.userId,
            member1 = member?.Account.userId,
        });
        // The caller gets the status of the master's start; the answer to the registration is not
        // looked at.
        return await Join(master, level, boosts);
    }

    /// <summary>
    /// The level only decides the live type here, which has to match that of the registered live,
    /// so it must be the level that was given to Begin.
    /// </summary>
    static async Task<HttpStatusCode> Join(Caller caller, uint level = Street, uint boosts = 0) =>
        (await caller.Call<EmptyResponse>(HttpMethod.Post, $"user/{caller.Account.userId}/music/{Song}",
            new UserMusicPreProcessRequest { liveType = TypeOf(level), roomId = "room", eventId = OpenEvent, liveBoostUseCount = boosts }))
        .Status;

    /// <summary>It claims the best rank in the richest room.</summary>
    static UserMultiRoomRequest Result(uint seq, uint total = 1000, string status = "cleared", uint missCount = 0) => new()
    {
        roomId = "room",
        seq = seq,
        musicId = Song,
        musicDifficulty = "easy",
        multiDifficulty = Lighthouse,
        multiClearRank = "s",
        multiScore = total,
        score = 1,
        clearStatus = status,
        missCount = missCount,
    };

    static Task<(HttpStatusCode Status, SuiteUserMultiRoom? Answer)> Finish(
        Caller caller, UserMultiRoomRequest result, string? id = null) =>
        caller.Call<SuiteUserMultiRoom>(HttpMethod.Post, $"suite/user/{caller.Account.userId}/multiroom/room", result, id);
}
