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
        foreach (var (area, set) in new[] { (4, 31), (1, 4), (1, 999) })
            Assert.Equal(HttpStatusCode.NotFound, (await Read(area, set)).Status);
        foreach (var (area, set) in new[] { (5, 43), (4, 1011) })
            Assert.Equal(HttpStatusCode.BadRequest, (await Read(area, set)).Status);

        var (first, again) = ((await Read(1, 31)).Answer!, (await Read(1, 31)).Answer!);

        Assert.Equal([(1u, 15u), (4u, 15u)], first.userBandRankList!.entries!.Select(band => (band.bandId, band.addExp)));
        Assert.Empty(again.userBandRankList?.entries ?? []);
        Assert.All([first, again], answer => Assert.Equal(20u, answer.updateResources!.user!.userGamedata!.exp));
    }

    [Fact]
    public async Task A_band_at_its_last_rank_wins_nothing_more()
    {
        Server.Order("give band_exp 1 9000000");

        Assert.Equal([4u], (await Read(1, 31)).Answer!.userBandRankList!.entries!.Select(band => band.bandId));
    }

    [Fact]
    public async Task Every_talk_comes_up_in_time_and_nobody_is_in_two_at_once()
    {
        HashSet<uint> met = [];
        var master = new QovSerializer().Deserialize<SuiteMasterGetResponse>(
            File.ReadAllBytes(Path.Combine(ServerOptions.BuiltContent, "world", "master.bin")));
        Server.Order("give area_item 13 1");
        Sql("INSERT INTO placed_things (player, spawn_point, category) SELECT id, 'studio_booth', 1 FROM players");

        for (var round = 0; round < 10; round++)
        {
            var studio = await Area(4);
            var cast = studio.actionSets!.SelectMany(set => master.masterActionSetMap!.Get(set.actionSetId)!.characterIds!).ToList();
            Assert.Equal(cast.Distinct(), cast);
            Assert.Equal([13u], studio.areaItemIds!);
            foreach (var set in studio.actionSets!.Where(set => set.status == UserActionSet.ACTION_SET_STATUS_UNREAD))
                Assert.True(met.Add((await Read(4, (int)set.actionSetId)).Answer!.userActionSet!.actionSetId));
        }

        Assert.Equal([40u, 41, 42, 47, 1011, 1012, 1013], met.Order().ToArray());
    }

    [Fact]
    public async Task The_tutorial_has_one_talk_which_moves_it_on_and_its_last_chapter_opens_an_area()
    {
        Server.Order($"tutorial {caller.Account.userId} area_talk");
        await ReadChapter(1);
        await ReadChapter(2);
        Assert.Equal(99901u, Assert.Single((await Area(1)).actionSets!, set => set.status == "unread").actionSetId);

        Assert.Equal("read_story_2", (await Read(1, 99901)).Answer!.updateResources!.user!.userRegistration!.tutorialStatus);

        var last = await ReadChapter(3);
        Assert.Contains(last.newlyOpenedContents!.entries!, content => content is { contentType: NewlyOpenedContent.AREA, contentId: 3 });
        Assert.Equal([1u, 3, 4], last.updateResources!.userAreaStatusMap!.entries!.Keys.Order().ToArray());
    }

    async Task<SuiteUserMainStoryResponse> ReadChapter(int chapter) =>
        (await caller.Call<SuiteUserMainStoryResponse>(HttpMethod.Post, $"{User}/mainstory/{chapter}", new EmptyRequest())).Answer!;

    async Task<UserAreaResponse> Area(uint id) =>
        (await caller.Get<UserAreaCharacterResponse>($"{User}/area")).Answer!.userAreaMap!.Get(id)!;

    Task<(HttpStatusCode Status, SuitePlayActionSetResponse? Answer)> Read(int area, int set) =>
        caller.Call<SuitePlayActionSetResponse>(HttpMethod.Post, $"{User}/area/{area}/actionset/{set}", new EmptyRequest());
}
