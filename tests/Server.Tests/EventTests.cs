using System.Net;
using Lanelight.Protocol;
using Microsoft.Data.Sqlite;

namespace Lanelight.Server.Tests;

public sealed class EventTests : ServerTest
{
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
        Assert.Equal(before!.userGamedata!.freeStar + first.openingReadStoryResponse!.rewards!.entries!.Single().quantity, after!.userGamedata!.freeStar);
        Assert.Equal(HttpStatusCode.NotFound, (await caller.Get<UserStoryEventTopResponse>($"user/{caller.Account.userId}/event/99/story/top")).Status);
    }

    [Fact]
    public async Task The_ranking_shows_the_best_and_who_is_around_the_player()
    {
        List<Caller> callers = [];
        for (var i = 0; i < 3; i++)
            callers.Add(await Caller.Register(Server.Address));
        using (var players = new SqliteConnection($"Data Source={Path.Combine(Folder, "players.db")};Pooling=False"))
        {
            players.Open();
            var command = players.CreateCommand();
            command.CommandText = string.Join(';', callers.Select((caller, i) =>
                $"INSERT INTO event_points VALUES ({Season.At(DateTime.UtcNow)}, 1, {caller.Account.userId}, {(i == 0 ? 10 : 500)})"));
            command.ExecuteNonQuery();
        }

        var (_, ranking) = await callers[0].Get<UserStoryEventRankingResponse>($"user/{callers[0].Account.userId}/event/1/story/ranking");
        Assert.Equal([(1u, false), (1u, false), (3u, true)], ranking!.topUsers!.entries!.Select(row => (row.rank, row.ownFlg)));
        Assert.Equal(ranking.topUsers.entries!.Length, ranking.nearUsers!.entries!.Length);
        Assert.Equal(5, ranking.topUsers.entries[0].userSituationList!.Length);
    }
}
