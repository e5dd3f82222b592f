/*
 * Checks the story event: its opening chapter and reward, its ranking and the phases it goes
 * through. The constructor sets the server's clock into a season before each test, because the
 * event and its points depend on the date. The tests then register callers and read the event's
 * pages, and compare them with the player's stars, with points written straight into the database
 * or with the clock.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

/// <summary>
/// xUnit makes a new instance for each test, so the clock is set anew each time.
/// </summary>
public sealed class EventTests : ServerTest
{
    /// <summary>In the middle of a season, whenever the tests run.</summary>
    public EventTests() => Server.Order($"time {Season.First.AddDays((300 * Season.Days) + 10):s}");

    [Fact]
    public async Task The_first_visit_opens_the_story_and_pays_for_it_once()
    {
        var caller = await Caller.Register(Server.Address);
        // Read ahead of the first visit, since that visit already pays the reward.
        var (_, before) = await caller.Get<UserGetResponse>($"user/{caller.Account.userId}");
        var (_, first) = await caller.Get<UserStoryEventTopResponse>($"user/{caller.Account.userId}/event/1/story/top");
        var (_, second) = await caller.Get<UserStoryEventTopResponse>($"user/{caller.Account.userId}/event/1/story/top");
        var (_, after) = await caller.Get<UserGetResponse>($"user/{caller.Account.userId}");

        Assert.Equal((uint?)null, first!.eventRank);
        Assert.Equal(UserStory.STATUS_ALREADY_READ, first.userStoryEventStories!.entries!.Single().status);
        Assert.Null(second!.openingReadStoryResponse);
        // The reward of the chapter is added exactly once, although the page was opened twice.
        Assert.Equal(before!.userGamedata!.freeStar + first.openingReadStoryResponse!.rewards!.entries!.Single().quantity, after!.userGamedata!.freeStar);
        Assert.Equal(HttpStatusCode.NotFound, (await caller.Get<UserStoryEventTopResponse>($"user/{caller.Account.userId}/event/99/story/top")).Status);
    }

    [Fact]
    public async Task The_ranking_shows_the_best_and_who_is_around_the_player()
    {
        List<Caller> callers = [];
        for (var i = 0; i < 30; i++)
            callers.Add(await Caller.Register(Server.Address));
        // Three players to each rank.
        Sql($"INSERT INTO event_points SELECT 300, 1, id, 100 - (id - 1) / 3 FROM players");

        // The caller with index 14 is player 15 and has 100 - 14 / 3 = 96 points. Twelve players
        // have more, so the rank is 13.
        var (_, ranking) =
            await callers[14].Get<UserStoryEventRankingResponse>($"user/{callers[14].Account.userId}/event/1/story/ranking");
        var (best, near) = (ranking!.topUsers!.entries!, ranking.nearUsers!.entries!);
        Assert.Equal([1u, 1, 1, 4], best[..4].Select(row => row.rank));
        // The list starts ten places above the player, at the fifth: places 5 and 6 share rank 4,
        // 7 to 9 share rank 7, and the tenth has rank 10.
        Assert.Equal([4u, 4, 7, 7, 7, 10], near[..6].Select(row => row.rank));
        // Ten rows above, the player's own at index 10, and ten below make 21.
        Assert.Equal((21, 13u, true), (near.Length, near[10].rank, near[10].ownFlg));
        Assert.Equal(5, best[0].userSituationList!.Length);
    }

    [Fact]
    public async Task The_opening_chapter_is_not_lost_with_an_answer()
    {
        var caller = await Caller.Register(Server.Address);
        var top = $"user/{caller.Account.userId}/event/1/story/top";
        Server.Order("fail GET user/{user}/event/{event}/story/top cut");
        await Assert.ThrowsAsync<HttpRequestException>(() => caller.Call<UserStoryEventTopResponse>(HttpMethod.Get, top, null, "once"));
        // A second visit would normally bring no opening chapter; the repeated id gets the answer
        // that was lost.
        Assert.NotNull((await caller.Call<UserStoryEventTopResponse>(HttpMethod.Get, top, null, "once")).Answer!.openingReadStoryResponse);
    }

    [Theory]
    [InlineData("+1h", "preopen")]
    [InlineData("+1d", "open")]
    [InlineData("+27.6d", "aggregate")]
    [InlineData("+27.9d", "result")]
    public async Task An_event_follows_the_worlds_clock(string later, string phase)
    {
        var caller = await Caller.Register(Server.Address);
        // Goes back to the very start of the season, because the relative order that follows
        // counts from the time set here.
        Server.Order($"time {Season.First.AddDays(300 * Season.Days):s}");
        Server.Order($"time {later}");
        Assert.Equal(phase,
            (await caller.Get<UserStoryEventTopResponse>($"user/{caller.Account.userId}/event/1/story/top")).Answer!.eventStatus);
    }
}
