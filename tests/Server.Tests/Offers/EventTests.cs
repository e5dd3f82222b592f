/*
 * Exercises the story event over HTTP against a running server: its opening chapter, its ranking,
 * the points from lives, the rewards for places and the turns in which events come and go. A test
 * registers callers, moves the clock with GoTo, sets up points, items or failures with
 * Server.Order, and compares the typed answers. Play, Top, Box and Prizes wrap the requests that
 * several tests share. The order of steps matters, since points belong to the turn in which they
 * are given and places are paid after it has ended. The two tests with guests start a LocalServer
 * of their own and set its clock by order instead.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class EventTests : ServerTest
{
    /// <summary>In the middle of a season, whenever the tests run.</summary>
    public EventTests() => GoTo(10);

    /// <summary>
    /// The stars are read before the first visit and after the second, so the difference must be
    /// exactly one opening reward; paying on both visits would double it. The first answer already
    /// shows the chapter as read.
    /// </summary>
    [Fact]
    public async Task The_first_visit_opens_the_story_and_pays_for_it_once()
    {
        var caller = await Caller.Register(Server.Address);
        var (_, before) = await caller.Get<UserGetResponse>($"user/{caller.Account.userId}");
        var (_, first) = await caller.Get<UserStoryEventTopResponse>($"user/{caller.Account.userId}/event/1/story/top");
        var (_, second) = await caller.Get<UserStoryEventTopResponse>($"user/{caller.Account.userId}/event/1/story/top");
        var (_, after) = await caller.Get<UserGetResponse>($"user/{caller.Account.userId}");

        Assert.Equal((uint?)null, first!.eventRank);
        Assert.Equal(UserStory.STATUS_ALREADY_READ, first.userStoryEventStories!.entries!.Single().status);
        Assert.Null(second!.openingReadStoryResponse);
        Assert.Equal(before!.userGamedata!.freeStar + first.openingReadStoryResponse!.rewards!.entries!.Single().quantity,
            after!.userGamedata!.freeStar);
        Assert.Equal(HttpStatusCode.NotFound,
            (await caller.Get<UserStoryEventTopResponse>($"user/{caller.Account.userId}/event/99/story/top")).Status);
    }

    [Fact]
    public async Task The_ranking_shows_the_best_and_who_is_around_the_player()
    {
        // Players must be registered before the insert, which selects its rows from their table.
        // Integer division gives ids 1 to 3 100 points, ids 4 to 6 99 and so on, so ties share a
        // rank and the next rank skips: 1, 1, 1, 4.
        List<Caller> callers = [];
        for (var i = 0; i < 30; i++)
            callers.Add(await Caller.Register(Server.Address));
        // Three players to each rank.
        Sql($"INSERT INTO event_points SELECT 300, 1, id, 100 - (id - 1) / 3 FROM players");

        var (_, ranking) =
            await callers[14].Get<UserStoryEventRankingResponse>($"user/{callers[14].Account.userId}/event/1/story/ranking");
        var (best, near) = (ranking!.topUsers!.entries!, ranking.nearUsers!.entries!);
        Assert.Equal([1u, 1, 1, 4], best[..4].Select(row => row.rank));
        // The caller at index 14 has id 15 and 100 - 14 / 3 = 96 points; twelve players have more,
        // hence rank 13. Ten neighbours stand on either side of the own row, which makes 21, so
        // near[0] is id 5 with rank 4 and near[5] is id 10 with rank 10.
        Assert.Equal([4u, 4, 7, 7, 7, 10], near[..6].Select(row => row.rank));
        Assert.Equal((21, 13u, true), (near.Length, near[10].rank, near[10].ownFlg));
        Assert.Equal(5, best[0].userSituationList!.Length);
    }

    [Fact]
    public async Task The_opening_chapter_is_not_lost_with_an_answer()
    {
        var caller = await Caller.Register(Server.Address);
        var top = $"user/{caller.Account.userId}/event/1/story/top";
        // Both calls carry the id "once". A plain second visit has no openingReadStoryResponse, so
        // finding one here shows that a repeated id still brings what the cut answer held.
        Server.Order("fail GET user/{user}/event/{event}/story/top cut");
        await Assert.ThrowsAsync<HttpRequestException>(() => caller.Call<UserStoryEventTopResponse>(HttpMethod.Get, top, null, "once"));
        Assert.NotNull((await caller.Call<UserStoryEventTopResponse>(HttpMethod.Get, top, null, "once")).Answer!.openingReadStoryResponse);
    }

    /// <summary>
    /// A null status stands for a top without an answer or without a status. Days 27.9 and 28.1 lie
    /// on either side of the end of event 1, day 35 is past its results, and day 85 is in its next
    /// turn. Event 3 follows the same course at other days, open on -3 and again on 56.
    /// </summary>
    [Theory]
    [InlineData(-3, null, "open")]
    [InlineData(-1, "preopen", "open")]
    [InlineData(0, "open", "aggregate")]
    [InlineData(27.9, "open", null)]
    [InlineData(28.1, "aggregate", null)]
    [InlineData(29, "result", null)]
    [InlineData(35, null, null)]
    [InlineData(56, null, "open")]
    [InlineData(85, "open", "result")]
    public async Task The_events_take_turns_by_the_worlds_clock(double day, string? first, string? third)
    {
        var caller = await Caller.Register(Server.Address);
        GoTo(day);
        Assert.Equal((first, third), ((await Top(caller))?.eventStatus, (await Top(caller, 3))?.eventStatus));
    }

    [Fact]
    public async Task A_live_brings_points_with_their_bonuses_and_all_that_they_pass()
    {
        var caller = await Caller.Register(Server.Address);
        var deck = (await caller.Tables()).userDeckMap!.Get(1)!;
        var master = await caller.Master();
        var story = master.masterStoryEventMap!.Get(1)!;
        // Works out the expected bonus from the master tables: a card adds 50 if its character
        // belongs to the event and 20 if it is "happy", so one that is both adds 70.
        var rate = DeckRules.CardsOf(deck)
            .Select(id => master.masterCharacterSituationMap!.Get(id)!)
            .Sum(card => (story.characters!.Any(bonus => bonus.characterId == card.characterId) ? 50 : 0)
                + (card.attribute == "happy" ? 20 : 0));
        // Starting at 2990 lets a single live cross the marks for the second chapter and for a
        // point reward.
        Server.Order($"points {caller.Account.userId} 1 2990");

        var counted = (await Play(caller, boosts: 2))!;

        Assert.Equal((rate, 3u), ((int)counted.memberBonusRate, counted.scoreBonus));
        // The percentage is applied and rounded down before the factor of ten. With a basePoint of
        // 100 and a rate of 50, 103 * 150 / 100 gives 154, and the live 1540 points.
        Assert.Equal((counted.basePoint + 3) * (100 + rate) / 100 * 10, counted.point);
        Assert.Equal(2990 + counted.point, counted.eventPoint);
        Assert.Equal(2u, counted.releasedUserStoryEventStories!.entries!.Single().seq);
        Assert.Equal("practice_ticket", counted.pointRewards!.entries!.Single().resourceType);
        // Badges come for each full 20 points of the total, not of the live. The 2990 points set
        // by order already hold 149 such steps, so a total of 3110 would leave 155 - 149 = 6
        // badges.
        Assert.Equal((counted.eventPoint / 20) - 149, (await caller.Tables()).userEventItemList!.entries!.Single().quantity);
        // The second live passes no new mark, so the reward must not come again.
        Assert.Null((await Play(caller))!.pointRewards!.entries);
    }

    /// <summary>The event returns on day 84.</summary>
    [Theory]
    [InlineData(28, true)]
    [InlineData(28.24, true)]
    [InlineData(28.26, false)]
    [InlineData(85, false)]
    public async Task A_live_counts_for_the_event_that_it_began_in_until_the_places_are_final(double day, bool counts)
    {
        // The version is fixed before the clock moves, so an ordinary request is refused with
        // UpgradeRequired afterwards. The clear inside Play must still be answered, or a live
        // begun in time would be lost.
        var caller = await Caller.Register(Server.Address);
        caller.MasterDataVersion = (await caller.Get<AppGetResponse>("application")).Answer!.masterDataVersion;
        GoTo(27.999);
        var counted = await Play(caller, meanwhile: () => GoTo(day));
        Assert.Equal(counts, counted != null);
        Assert.Equal(HttpStatusCode.UpgradeRequired, (await caller.Get<UserGetResponse>($"user/{caller.Account.userId}")).Status);

        caller.MasterDataVersion = null;
        // Without a version the request is accepted again. A live that did not count must leave 0
        // points, also on day 85, when the event is open once more and could wrongly take them.
        Assert.Equal(counted?.eventPoint ?? 0, (await Top(caller))!.eventPoint);
    }

    /// <summary>
    /// Day 28.1 still accepts a live that began before the end, as the test above shows at 28.24,
    /// so the refusal here depends on when the live began.
    /// </summary>
    [Fact]
    public async Task A_live_that_begins_after_the_event_does_not_count()
    {
        var caller = await Caller.Register(Server.Address);
        GoTo(28.1);
        Assert.Null(await Play(caller));
    }

    [Theory]
    [InlineData(28.3)]
    [InlineData(200)]
    public async Task The_rewards_of_a_place_come_once_however_late_the_player_returns(double day)
    {
        // The idler has no points and so must get no prize, although the event ends for both. On
        // day 28.2 the places are not final yet and the winner's box must hold no prize either.
        var (winner, idler) = (await Caller.Register(Server.Address), await Caller.Register(Server.Address));
        Server.Order($"points {winner.Account.userId} 1 100");
        GoTo(28.2);
        Assert.Empty(await Prizes(winner));
        GoTo(day);
        Assert.Equal(["gacha_ticket", "star", "degree"], await Prizes(winner));
        // A further visit and the login inside Prizes are two more chances to pay; the count must
        // stay at three.
        await Top(winner);
        Assert.Equal(3, (await Prizes(winner)).Length);
        Assert.Empty(await Prizes(idler));
    }

    /// <summary>
    /// On day -50 nothing is due, and the true end must still pay; on day 30 the prizes come early,
    /// and the true end must not add to them. Either way the box holds three at last.
    /// </summary>
    [Theory]
    [InlineData(-50, 0)]
    [InlineData(30, 3)]
    public async Task A_wrong_clock_pays_for_a_place_once_at_most(double wrong, int early)
    {
        var caller = await Caller.Register(Server.Address);
        Server.Order($"points {caller.Account.userId} 1 100");
        GoTo(wrong);
        Assert.Equal(early, (await Prizes(caller)).Length);
        GoTo(11);
        await caller.LogIn();
        Server.Order($"points {caller.Account.userId} 1 100");
        GoTo(29);
        Assert.Equal(3, (await Prizes(caller)).Length);
    }

    [Fact]
    public async Task What_an_event_has_opened_is_open_again_when_it_returns()
    {
        var caller = await Caller.Register(Server.Address);
        var chapters = (await caller.Master()).masterStoryEventMap!.Get(1)!.stories!;
        // The points reach the third chapter, but just the second is read by request; the first is
        // opened by visiting the top. That leaves the third open and unread for the next turn.
        Server.Order($"points {caller.Account.userId} 1 {chapters[2].releasePt}");
        await Top(caller);
        Assert.NotNull((await Read(2)).rewards);

        GoTo(85);
        var again = (await Top(caller))!;
        Assert.Equal((0ul, null), (again.eventPoint, again.openingReadStoryResponse));
        Assert.Equal([UserStory.STATUS_ALREADY_READ, UserStory.STATUS_ALREADY_READ, UserStory.STATUS_UNREAD],
            again.userStoryEventStories!.entries!.Select(chapter => chapter.status));
        // A chapter pays once across turns: the second was read in the last turn and has no
        // rewards now, while the third still has them because it was never read.
        Assert.Null((await Read(2)).rewards);
        Assert.NotNull((await Read(3)).rewards);

        // Nor is it new again, while the rewards for points are.
        Server.Order($"points {caller.Account.userId} 1 {chapters[1].releasePt - 1}");
        // Starting one point below the second chapter makes this live pass its mark, which would
        // report a release if the chapter were not open already.
        var counted = (await Play(caller))!;
        Assert.Empty(counted.releasedUserStoryEventStories!.entries ?? []);
        Assert.NotEmpty(counted.pointRewards!.entries!);

        async Task<UserStoryEventReadStoryResponse> Read(int chapter) => (await caller.Call<UserStoryEventReadStoryResponse>(
            HttpMethod.Post, $"user/{caller.Account.userId}/event/1/story/readstory/{chapter}", new EmptyRequest())).Answer!;
    }

    /// <summary>
    /// The badges are still there on day 30, after the end, and go with the new turn. They are
    /// bought back at 60 apiece, 70 * 60 = 4200, and the additional login before the box is read
    /// must not bring a second present.
    /// </summary>
    [Fact]
    public async Task The_next_turn_begins_points_and_badges_anew_and_buys_old_badges_back()
    {
        var caller = await Caller.Register(Server.Address);
        Server.Order($"points {caller.Account.userId} 1 100");
        Server.Order("give event_item 1 70");
        GoTo(30);
        await caller.LogIn();
        var before = await caller.Tables();
        GoTo(85);
        await caller.LogIn();
        var after = await caller.Tables();

        Assert.Equal(70u, before.userEventItemList!.entries!.Single().quantity);
        Assert.Empty(after.userEventItemList!.entries ?? []);
        Assert.Equal(0ul, (await Top(caller))!.eventPoint);
        await caller.LogIn();
        Assert.Equal(70u * 60, Assert.Single(await Box(caller), present => present.reason == "For 70 left over: Lantern Badge").quantity);
    }

    [Fact]
    public async Task Guests_stand_among_the_players()
    {
        using var server = LocalServer.Start(new(Path.Combine(Folder, "guests"), ServerOptions.BuiltContent) { HasGuests = true });
        server.Order($"time {Season.First.AddDays((300 * Season.Days) + 29):s}");
        var caller = await Caller.Register(server.Address);
        var path = $"user/{caller.Account.userId}/event/1/story/ranking";
        // Index 19 is the twentieth row of the best. Giving the caller the same points makes a tie
        // at that place.
        var rival = (await caller.Get<UserStoryEventRankingResponse>(path)).Answer!.topUsers!.entries![19];
        server.Order($"points {caller.Account.userId} 1 {rival.point}");

        var near = (await caller.Get<UserStoryEventRankingResponse>(path)).Answer!.nearUsers!.entries!;
        // The caller and the rival share rank 20, so the next one is 22. Ten rows precede the own
        // one, ranks 10 to 19, and the tied rival follows it at index 11.
        Assert.Equal([10u, 19, 20, 20, 22, 30], new[] { 0, 9, 10, 11, 12, 20 }.Select(row => near[row].rank));
        Assert.Equal((true, rival.name, 20u), (near[10].ownFlg, near[11].name, (await Top(caller))!.eventRank));
    }

    /// <summary>The tables have the dates of the event's next turn from day 56 on.</summary>
    [Theory]
    [InlineData(57)]
    [InlineData(200)]
    public async Task The_guests_keep_their_final_points_until_the_places_are_paid(double day)
    {
        using var server = LocalServer.Start(new(Path.Combine(Folder, "guests"), ServerOptions.BuiltContent) { HasGuests = true });
        var start = Season.First.AddDays(300 * Season.Days);
        server.Order($"time {start.AddDays(10):s}");
        List<Caller> callers = [];
        // Widely spread points put the callers at different places among the guests, so a shift in
        // the guests' points has several chances to show.
        foreach (var points in new[] { 400_000, 300_000, 200_000, 100_000, 50_000 })
        {
            callers.Add(await Caller.Register(server.Address));
            server.Order($"points {callers[^1].Account.userId} 1 {points}");
        }
        server.Order($"time {start.AddDays(29):s}");
        // The places are noted on day 29, when the results stand, and compared with the text of
        // the presents later. Working out guests' points from the later date could change a place
        // and miss the expected reason.
        List<uint?> places = [];
        foreach (var caller in callers)
            places.Add((await caller.Get<UserStoryEventRankingResponse>($"user/{caller.Account.userId}/event/1/story/ranking"))
                .Answer!.nearUsers!.entries!.Single(row => row.ownFlg).rank);

        server.Order($"time {start.AddDays(day):s}");
        foreach (var (caller, place) in callers.Zip(places))
        {
            await caller.LogIn();
            Assert.Contains(await Box(caller), present => present.reason == $"For place {place} in Lantern Tide");
        }
    }

    /// <summary>
    /// Logs in before it looks, so that a reward due by now can arrive. The filter on the reason
    /// leaves out other presents, and also a prize for any place but the first.
    /// </summary>
    static async Task<string[]> Prizes(Caller caller)
    {
        await caller.LogIn();
        return [.. from present in await Box(caller)
                   where present.reason == "For place 1 in Lantern Tide"
                   select present.resourceType];
    }

    /// <summary>
    /// An empty box may come with null entries, which become an empty array so that tests can count
    /// and filter.
    /// </summary>
    static async Task<UserPresent[]> Box(Caller caller) =>
        (await caller.Get<UserPresentList>($"user/{caller.Account.userId}/present?limit=100")).Answer!.entries ?? [];

    /// <summary>
    /// Not a mere read: the first visit opens and pays for the opening chapter, so calling this
    /// changes a new player's state.
    /// </summary>
    static async Task<UserStoryEventTopResponse?> Top(Caller caller, int id = 1) =>
        (await caller.Get<UserStoryEventTopResponse>($"user/{caller.Account.userId}/event/{id}/story/top")).Answer;

    /// <summary>
    /// Begins a free live for event 1 and clears it, returning the event's part of the answer, or
    /// null if the live did not count. The clear itself must be answered in either case.
    /// </summary>
    static async Task<UserStoryEventLiveClearResponse?> Play(Caller caller, uint boosts = 0, Action? meanwhile = null)
    {
        await caller.Call<EmptyResponse>(HttpMethod.Post, $"user/{caller.Account.userId}/music/24",
            new UserMusicPreProcessRequest { liveType = "free_live", eventId = 1, liveBoostUseCount = boosts });
        // Runs between start and clear, which lets a test move the clock while the live is under
        // way.
        meanwhile?.Invoke();
        var (_, paid) = await caller.Call<SuiteUserMusic>(HttpMethod.Put, $"suite/user/{caller.Account.userId}/music/24",
            new MusicClearRequest { musicDifficulty = "easy", score = 35000, combo = 10, clearStatus = "cleared" });
        return paid!.storyEventResponse;
    }
}
