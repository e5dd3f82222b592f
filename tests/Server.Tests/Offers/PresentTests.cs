/*
 * Tests the present box of a player: what waits, what is received, what expires and what operator
 * orders may add. A test registers a caller, changes the world through Server.Order or raw SQL,
 * then compares the waiting list, the history and the player's tables. Waiting and History read
 * pages through Read, while Receive posts ids and insists on an OK status. Counts and balances are
 * taken before the act, so the asserts check differences and not fixed totals.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class PresentTests : ServerTest
{
    [Fact]
    public async Task Tickets_stand_by_their_ids_whenever_they_came()
    {
        // Ticket 13 is given before 3, yet the list must come back in ascending order of id, not
        // in order of arrival.
        var caller = await Caller.Register(Server.Address);
        Server.Order("give practice_ticket 13 1");
        Server.Order("give practice_ticket 3 1");
        Assert.Equal([1u, 2, 3, 11, 13], (await caller.Tables()).userPracticeTicketList!.entries!.Select(ticket => ticket.practiceTicketId));
    }

    [Fact]
    public async Task A_present_is_received_once_and_only_by_its_owner()
    {
        var (owner, other) = (await Caller.Register(Server.Address), await Caller.Register(Server.Address));
        // Single also demands that a new account has exactly one star present waiting.
        var stars = (await Waiting(owner)).entries!.Single(present => present.resourceType == "star");
        var before = await owner.Tables();

        // A stranger's request is answered with OK and an empty list, because Receive itself fails
        // on another status.
        Assert.Empty((await Receive(other, stars.presentId)).resources!.entries ?? []);
        // Eight calls run at once and each names the id twice, so the present is asked for sixteen
        // times. Exactly one entry may come back over all the answers together.
        var answers = await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => Receive(owner, stars.presentId, stars.presentId)));

        Assert.Equal(stars.quantity, Assert.Single(answers.SelectMany(answer => answer.resources!.entries ?? [])).quantity);
        var after = await owner.Tables();
        Assert.Equal(before.user!.userGamedata!.freeStar + stars.quantity, after.user!.userGamedata!.freeStar);
        Assert.Equal(before.userResourceCount!.present - 1, after.userResourceCount!.present);
        Assert.Equal(stars.reason, Assert.Single((await History(owner)).entries!).reason);
    }

    [Fact]
    public async Task Pages_follow_their_cursor_also_when_its_present_has_gone()
    {
        var caller = await Caller.Register(Server.Address);
        // A new account has four presents waiting, so 146 more make the 150 that the first page
        // reports as its record.
        Server.Order("presents 146");
        // A limit of 1000 is cut to 100 entries, while the record still counts all that wait.
        var first = await Waiting(caller, "limit=1000");
        Assert.Equal((100, 150ul), (first.entries!.Length, first.pagination!.record));

        await Receive(caller, [.. first.entries.Select(present => present.presentId)]);
        // The cursor is the id of a present that was just received and no longer waits. The page
        // must still go on behind it with the remaining 50.
        var second = await Waiting(caller, $"start={first.entries[^1].presentId}&limit=100");
        Assert.Equal((50, 50ul), (second.entries!.Length, second.pagination!.record));

        // The history runs from newest to oldest and its cursor row is left out of the next page:
        // 60 rows and then 40 make up the 100 received, in reverse order.
        var latest = await History(caller, "limit=60");
        var earlier = await History(caller, $"start={latest.entries![^1].presentHistoryId}&limit=60");
        Assert.Equal(first.entries.Select(present => present.reason).Reverse(),
            latest.entries.Concat(earlier.entries!).Select(row => row.reason));
        Assert.Empty((await Waiting(caller, $"start={ulong.MaxValue}")).entries ?? []);
    }

    [Fact]
    public async Task What_has_expired_is_given_at_the_next_log_in()
    {
        var caller = await Caller.Register(Server.Address);
        var (old, stars) = ((await Waiting(caller)).entries!, (await caller.Tables()).user!.userGamedata!.freeStar);
        // These two must leave the box at log-in without a row in the history and without stopping
        // the others.
        SendWhatTheWorldHasLost(caller);
        // The coins are sent on day 20 and the log-in comes on day 31. By then the first presents
        // have expired, but the coins are only 11 days old and must still wait.
        Server.Order("time +20d");
        Server.Order("present coin 0 7");
        Server.Order("time +11d");
        Assert.Equal(HttpStatusCode.OK, (await caller.LogIn()).Status);

        Assert.Equal(7u, Assert.Single((await Waiting(caller)).entries!).quantity);
        // The history is reversed to match the order of the waiting list. It holds the old
        // presents only, not the two lost ones.
        Assert.Equal(old.Select(present => present.reason), (await History(caller)).entries!.Select(row => row.reason).Reverse());
        var tables = await caller.Tables();
        Assert.Equal(1ul, tables.userResourceCount!.present);
        Assert.Equal(stars + old.Where(present => present.resourceType == "star").Sum(present => present.quantity),
            tables.user!.userGamedata!.freeStar);
    }

    [Fact]
    public async Task What_the_world_has_lost_holds_up_no_other_present()
    {
        var caller = await Caller.Register(Server.Address);
        SendWhatTheWorldHasLost(caller);
        var waiting = (await Waiting(caller)).entries!;

        var received = await Receive(caller, [.. waiting.Select(present => present.presentId)]);

        // The two lost presents yield nothing, yet the count of zero below shows that they leave
        // the box with the rest.
        Assert.Equal(waiting.Length - 2, received.resources!.entries!.Length);
        Assert.Equal(0u, (await caller.Tables()).userResourceCount!.present);
    }

    [Fact]
    public async Task An_order_sends_gives_and_takes_only_what_it_can()
    {
        var caller = await Caller.Register(Server.Address);
        var before = (await Waiting(caller)).entries!.Length;
        string[] hopeless =
        [
            "present situation 99999 1", "present none 0 1", "present 2 0 1", "give none 0 1", "give stamp 99999 1", "give music 99999 1",
            "take stamp 1 1", "take situation 11 1", "take coin 0 4000000000", "presents 4000000000", "guests choose 99999",
        ];
        // A refusal must throw and quote the order. The count after the loop shows that no refused
        // order left a present behind, since only the valid costume adds one.
        foreach (var order in hopeless)
            Assert.StartsWith($"The server can't '{order}'", Assert.Throws<FormatException>(() => Server.Order(order)).Message);
        Server.Order("present costume 163 1");
        Assert.Equal(before + 1, (await Waiting(caller)).entries!.Length);
    }

    /// <summary>
    /// Copies the sent and expiry times of the present with id 1, once for each of the two lost
    /// kinds. A player must be registered first: without that row the SELECT finds nothing and
    /// inserts nothing.
    /// </summary>
    void SendWhatTheWorldHasLost(Caller caller) => Sql($"""
        INSERT INTO presents SELECT NULL, {caller.Account.userId}, lost.column1, 999999, 1, 'For you', sent, expires
        FROM presents, (VALUES ('situation'), ('ribbon')) lost WHERE id = 1
        """);

    static Task<UserPresentList> Waiting(Caller caller, string query = "") =>
        Read<UserPresentList>(caller, $"user/{caller.Account.userId}/present?{query}");

    static Task<UserPresentHistoryList> History(Caller caller, string query = "") =>
        Read<UserPresentHistoryList>(caller, $"user/{caller.Account.userId}/presenthistory?{query}");

    /// <summary>
    /// Drops the status, so a caller that cares about a refusal can't use this helper.
    /// </summary>
    static async Task<T> Read<T>(Caller caller, string path) where T : class => (await caller.Get<T>(path)).Answer!;

    /// <summary>
    /// Fills in nothing but the ids. What can't be received shows as a missing entry in the answer,
    /// not as an error status.
    /// </summary>
    static async Task<ObtainPresentResponse> Receive(Caller caller, params ulong[] ids)
    {
        var request = new UserPresentList { entries = [.. ids.Select(id => new UserPresent { presentId = id })] };
        var (status, answer) =
            await caller.Call<ObtainPresentResponse>(HttpMethod.Post, $"suite/user/{caller.Account.userId}/present", request);
        Assert.Equal(HttpStatusCode.OK, status);
        return answer!;
    }
}
