/*
 * Tests the talks that characters hold in the areas of the town: who stands where, which talks can
 * be read, and what they pay. Areas fetches the current casting, and Read plays one talk in one
 * area. The casting depends on the server's clock, so the long test moves the clock step by step
 * and collects each unread talk as it turns up. The tutorial test takes the same calls through the
 * scripted talk and the chapters around it.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class TownTests : ServerTest, IAsyncLifetime
{
    Caller caller = null!;

    string User => $"suite/user/{caller.Account.userId}";

    public async Task InitializeAsync() => caller = await Caller.Register(Server.Address);

    public Task DisposeAsync() => Task.CompletedTask;

    [Fact]
    public async Task A_talk_pays_once_and_only_where_the_player_could_have_met_it()
    {
        // Not found is for a talk that doesn't belong to the area or doesn't exist: 31 is read in
        // area 1 below, so asking for it in area 4 fails.
        foreach (var (area, set) in new[] { (4, 31), (1, 4), (1, 999) })
            Assert.Equal(HttpStatusCode.NotFound, (await Read(area, set)).Status);
        // These talks exist in their areas, but this player couldn't have met them, which gives a
        // bad request.
        foreach (var (area, set) in new[] { (5, 43), (4, 1011) })
            Assert.Equal(HttpStatusCode.BadRequest, (await Read(area, set)).Status);

        // The first reading pays 15 to bands 1 and 4. The repeat succeeds but lists no band, and
        // the player's experience stands at 20 in both answers.
        var (first, again) = ((await Read(1, 31)).Answer!, (await Read(1, 31)).Answer!);

        Assert.Equal([(1u, 15u), (4u, 15u)], first.userBandRankList!.entries!.Select(band => (band.bandId, band.addExp)));
        Assert.Empty(again.userBandRankList?.entries ?? []);
        Assert.All([first, again], answer => Assert.Equal(20u, answer.updateResources!.user!.userGamedata!.exp));
    }

    [Fact]
    public async Task A_band_at_its_last_rank_wins_nothing_more()
    {
        // Enough experience to bring band 1 to its last rank. The talk that pays bands 1 and 4
        // must then list band 4 alone.
        Server.Order("give band_exp 1 9000000");

        Assert.Equal([4u], (await Read(1, 31)).Answer!.userBandRankList!.entries!.Select(band => band.bandId));
    }

    [Theory]
    [InlineData("newcomer", new uint[] { 1, 4 })]
    [InlineData("regular", new uint[] { 1, 2, 3, 4, 5 })]
    public async Task Everybody_is_in_one_place_at_a_time_every_place_has_company_and_every_talk_comes_up(string kind, uint[] open)
    {
        using var server = LocalServer.Start(new(Path.Combine(Folder, kind), ServerOptions.BuiltContent) { DemoPlayer = kind });
        caller = await Caller.Register(server.Address);
        // Whose turn it is to choose first depends on the time. From here on, few orders leave company for every place.
        server.Order("time 2026-12-29 09:00");
        var (talks, met) = ((await caller.Master()).masterActionSetMap!.entries!, new HashSet<uint>());

        // 150 turns of 20 minutes make 50 hours, in which every talk that can be met has to come
        // up.
        for (var turn = 0; turn < 150; turn++)
        {
            server.Order("time +20m");
            var areas = (await Areas()).Values.Where(area => area.actionSets is { Length: > 0 }).ToList();
            // For each area, the casts of its talks, so that one entry is the array of characters
            // in one talk.
            var casts = areas.ConvertAll(area => area.actionSets!.Select(set => talks[set.actionSetId].characterIds!).ToList());

            Assert.Equal(open, areas.Select(area => area.areaId));
            // Flattened over all areas and talks, no character may appear twice, or it would stand
            // in two places at once.
            Assert.Distinct(casts.SelectMany(area => area).SelectMany(cast => cast));
            // Company means at least one talk between two or more characters, and more than two
            // characters in the area altogether.
            Assert.All(casts, area => Assert.True(area.Exists(cast => cast.Length > 1) && area.Sum(cast => cast.Length) > 2));
            // Reading an unread talk must mark it as read. Were it offered as unread again, Add
            // would return false and the test would fail.
            foreach (var set in areas.SelectMany(area => area.actionSets!).Where(set => set.status == UserActionSet.ACTION_SET_STATUS_UNREAD))
                Assert.True(met.Add((await Read((int)talks[set.actionSetId].areaId, (int)set.actionSetId)).Answer!.userActionSet!.actionSetId));
        }

        var things = (await Areas()).Values.SelectMany(area => area.areaItemIds ?? []).ToList();
        // Talks of a single character are left out. A talk tied to a thing needs that thing at its
        // level or higher: for 102, a 103 in the town will do, but 101 is too low and 112 is
        // another thing, since id / 10 names the thing.
        Assert.Equal(talks.Values.Where(talk => open.Contains(talk.areaId) && talk.characterIds!.Length > 1
                && (talk.areaItemId == 0 || things.Exists(thing => thing / 10 == talk.areaItemId / 10 && thing >= talk.areaItemId)))
            .Select(talk => talk.actionSetId).Order(), met.Order());
    }

    [Fact]
    public async Task The_tutorial_has_one_talk_which_moves_it_on_and_its_last_chapter_opens_an_area()
    {
        // The status is set by order, so the chapters before it are read here to catch up.
        Server.Order($"tutorial {caller.Account.userId} area_talk");
        await ReadChapter(1);
        await ReadChapter(2);
        // The index is the key of the area, not a position. Read talks may stand beside it, but
        // 99901 must be the only unread one.
        Assert.Equal(99901u, Assert.Single((await Areas())[1].actionSets!, set => set.status == "unread").actionSetId);

        Assert.Equal("read_story_2", (await Read(1, 99901)).Answer!.updateResources!.user!.userRegistration!.tutorialStatus);

        var last = await ReadChapter(3);
        Assert.Contains(last.newlyOpenedContents!.entries!, content => content is { contentType: NewlyOpenedContent.AREA, contentId: 3 });
        // Area 3 joins 1 and 4. The keys are sorted, because their order in the map isn't what is
        // tested.
        Assert.Equal([1u, 3, 4], last.updateResources!.userAreaStatusMap!.entries!.Keys.Order().ToArray());
    }

    async Task<SuiteUserMainStoryResponse> ReadChapter(int chapter) =>
        (await caller.Call<SuiteUserMainStoryResponse>(HttpMethod.Post, $"{User}/mainstory/{chapter}", new EmptyRequest())).Answer!;

    async Task<OrderedDictionary<uint, UserAreaResponse>> Areas() =>
        (await caller.Get<UserAreaCharacterResponse>($"{User}/area")).Answer!.userAreaMap!.entries!;

    /// <summary>
    /// Hands back the status as well, so that the same helper serves for refusals and for talks
    /// that pay.
    /// </summary>
    Task<(HttpStatusCode Status, SuitePlayActionSetResponse? Answer)> Read(int area, int set) =>
        caller.Call<SuitePlayActionSetResponse>(HttpMethod.Post, $"{User}/area/{area}/actionset/{set}", new EmptyRequest());
}
