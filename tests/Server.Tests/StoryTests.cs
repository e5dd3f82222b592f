/*
 * Tests when main, band, event and card stories open, what they pay and that they pay once.
 * InitializeAsync sets the clock before it registers the caller, and the helpers then post to
 * story paths through that caller. Tests that need an advanced player start a second server in a
 * subfolder and replace the caller, so that User, Post and Stars follow to the new account. Stars
 * and items are read before and after, because reading a chapter again succeeds and only the
 * balance tells whether it paid again.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class StoryTests : ServerTest, IAsyncLifetime
{
    Caller caller = null!;

    string User => $"user/{caller.Account.userId}";

    public async Task InitializeAsync()
    {
        // Day 10 falls into the season whose event the event test uses. The clock must be set
        // first, so that the account begins at that time.
        GoTo(10);
        caller = await Caller.Register(Server.Address);
    }

    public Task DisposeAsync() => Task.CompletedTask;

    [Fact]
    public async Task Only_an_open_chapter_can_be_read_and_it_pays_once()
    {
        var before = await Stars();
        // A chapter that exists but isn't open yet gives a bad request. One that doesn't exist, or
        // is asked for under another band, gives not found.
        foreach (var locked in (string[])["mainstory/2", "bandstory/1/id/102"])
            Assert.Equal(HttpStatusCode.BadRequest, (await Post<EmptyResponse>($"suite/{User}/{locked}")).Status);
        foreach (var unknown in (string[])["mainstory/99", "bandstory/1/id/201", "bandstory/6/id/101", "episode/9"])
            Assert.Equal(HttpStatusCode.NotFound, (await Post<EmptyResponse>($"suite/{User}/{unknown}")).Status);

        // The tuple is evaluated from left to right, so the second answer is the one to the
        // repeated reading.
        var (first, again) = (await ReadMain(1), await ReadMain(1));
        await Post<SuiteUserBandStoryResponse>($"suite/{User}/bandstory/3/id/301");
        await Post<SuiteUserBandStoryResponse>($"suite/{User}/bandstory/3/id/301");

        // The newest chapter comes first, and reading chapter 1 has already added chapter 2 as
        // unread.
        Assert.Equal([(2u, "unread"), (1u, "already_read")],
            first.updateResources!.userMainStoryList!.entries!.Select(own => (own.storyId, own.status!)));
        Assert.Empty(again.rewards?.entries ?? []);
        Assert.Empty(Opened(again));
        // The main and the band chapter pay 75 together. Each was read twice, so a double payment
        // would show as 150.
        Assert.Equal(before + 50 + 25, await Stars());
        Assert.Equal("already_read", (await caller.Get<UserBandStoryList>($"{User}/bandstory/3")).Answer!.entries!.Single().status);
    }

    [Fact]
    public async Task However_high_the_rank_a_chapter_opens_when_the_one_before_it_was_read()
    {
        // With rank out of the way, only the reading of the chapter before can hold the next one
        // back.
        Server.Order("give rank_exp 0 100000000");
        Server.Order("give band_exp 4 100000000");

        // Contains is used because a main chapter may open other things too. The band chapters
        // below must open exactly the next one. Chapter 11 is the last and opens nothing.
        for (var chapter = 1u; chapter < 11; chapter++)
            Assert.Contains(chapter + 1, Opened(await ReadMain(chapter)));
        Assert.Empty(Opened(await ReadMain(11)));
        for (var chapter = 401u; chapter < 406; chapter++)
            Assert.Equal([chapter + 1], (await Post<SuiteUserBandStoryResponse>($"suite/{User}/bandstory/4/id/{chapter}"))
                .Answer!.newlyOpenedContents!.entries!.Select(content => content.contentId));
    }

    [Fact]
    public async Task What_is_open_stays_open()
    {
        // The second server keeps its players in a subfolder of Folder, which the base class
        // deletes at the end. The using ends the server before that.
        using var server = LocalServer.Start(new(Path.Combine(Folder, "regular"), ServerOptions.BuiltContent) { DemoPlayer = "regular" });
        caller = await Caller.Register(server.Address);
        Assert.Equal(11u, (await caller.Get<UserStoryList>($"{User}/story/main")).Answer!.entries![0].storyId);
    }

    [Fact]
    public async Task The_tutorial_opens_its_chapters_and_is_moved_on_by_them()
    {
        Server.Order($"tutorial {caller.Account.userId} start");
        // At this step of the tutorial, reading a chapter opens nothing, unlike after the
        // tutorial, when chapter 1 opens chapter 2.
        Assert.Empty(Opened(await ReadMain(1)));

        Server.Order($"tutorial {caller.Account.userId} read_story_1");
        // Reading the chapter that the tutorial waits for moves its status on: from read_story_1
        // to area_talk, and from read_story_2 to end.
        var second = await ReadMain(2);
        Assert.Equal("area_talk", second.updateResources!.user!.userRegistration!.tutorialStatus);
        Assert.Empty(Opened(second));

        Server.Order($"tutorial {caller.Account.userId} read_story_2");
        Assert.Equal("end", (await ReadMain(3)).updateResources!.user!.userRegistration!.tutorialStatus);
    }

    [Fact]
    public async Task An_episode_needs_its_level_and_costs_and_raises_its_card_once()
    {
        using var server = LocalServer.Start(new(Path.Combine(Folder, "regular"), ServerOptions.BuiltContent) { DemoPlayer = "regular" });
        caller = await Caller.Register(server.Address);
        var master = await caller.Master();
        var episode = master.masterCharacterSituationMap!.Get(22)!.episodes!.entries![0];
        var (path, cost) = ($"suite/{User}/episode/{episode.episodeId}", episode.costs!.entries!.Single());
        var held = (await caller.Tables()).userItemList!.entries!.Single(item => item.itemId == cost.resourceId).quantity;

        Assert.Equal(HttpStatusCode.Conflict, (await Post<EmptyResponse>($"suite/{User}/episode/111")).Status);
        // PUT is refused as long as the episode hasn't been obtained with POST.
        Assert.Equal(HttpStatusCode.BadRequest, (await caller.Call<EmptyResponse>(HttpMethod.Put, path, new EmptyRequest())).Status);
        // Leaves one less than the price: with 10 held and a price of 3 it takes 8 and leaves 2.
        // The single item given back then makes the exact price.
        server.Order($"take item {cost.resourceId} {held - cost.quantity + 1}");
        Assert.Equal(HttpStatusCode.Conflict, (await Post<EmptyResponse>(path)).Status);
        server.Order($"give item {cost.resourceId} 1");

        // The card may have no added parameters yet, which counts as zero.
        var (stars, added) = (await Stars(), (await caller.Tables()).userAppendParameterMap?.Get(22)?.visual ?? 0);
        // Repeats of both calls must succeed without effect. The item count of zero, the single
        // rise in visual and the 25 stars show that price, gain and reward came once.
        foreach (var method in (HttpMethod[])[HttpMethod.Post, HttpMethod.Post, HttpMethod.Put, HttpMethod.Post, HttpMethod.Put])
            Assert.Equal(HttpStatusCode.OK, (await caller.Call<EmptyResponse>(method, path, new EmptyRequest())).Status);

        var after = await caller.Tables();
        Assert.Equal(0u, after.userItemList!.entries!.Single(item => item.itemId == cost.resourceId).quantity);
        Assert.Equal(added + episode.appendVisual, after.userAppendParameterMap!.Get(22)!.visual);
        Assert.Equal(stars + 25, await Stars());
    }

    [Fact]
    public async Task An_event_chapter_needs_its_points_and_pays_once()
    {
        var (path, before) = ($"{User}/event/1/story/readstory/2", await Stars());
        // Without points the chapter exists but is closed, hence a bad request and not a not
        // found.
        Assert.Equal(HttpStatusCode.BadRequest, (await Post<EmptyResponse>(path)).Status);

        // Gives 3000 points in event 1 to every player in the database, here only the caller. The
        // 300 is the same count of seasons that GoTo adds to the first.
        Sql("INSERT INTO event_points SELECT 300, 1, id, 3000 FROM players");
        await Post<UserStoryEventReadStoryResponse>(path);
        await Post<UserStoryEventReadStoryResponse>(path);

        var (_, list) = await caller.Get<UserStoryEventStoryList>($"{User}/event/1/story/storylist");
        Assert.Equal(["unread", "already_read"], list!.entries!.Select(own => own.status));
        Assert.Equal(before + 25, await Stars());
    }

    /// <summary>
    /// Returns the ids of opened content of whatever type, so an id alone doesn't tell a chapter
    /// from a shop item.
    /// </summary>
    static IEnumerable<uint> Opened(SuiteUserMainStoryResponse answer) =>
        answer.newlyOpenedContents?.entries?.Select(content => content.contentId) ?? [];

    Task<(HttpStatusCode Status, T? Answer)> Post<T>(string path) where T : class =>
        caller.Call<T>(HttpMethod.Post, path, new EmptyRequest());

    /// <summary>
    /// Ignores the status, so tests that expect a refusal call Post directly.
    /// </summary>
    async Task<SuiteUserMainStoryResponse> ReadMain(uint chapter) =>
        (await Post<SuiteUserMainStoryResponse>($"suite/{User}/mainstory/{chapter}")).Answer!;

    async Task<uint> Stars() => (await caller.Tables()).user!.userGamedata!.freeStar;
}
