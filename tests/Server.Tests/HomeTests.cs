/*
 * Checks what greets a player at home: log-in bonuses, titles and the member page. The bonus tests
 * move the server's clock, let Due log in and read what is listed, and take it with Receive, so
 * the order of clock, log-in and receipt decides each result. The title tests earn titles with
 * orders and played songs, or with stories, conversations and purchases, and look for them in the
 * tables or in the answers themselves. The last test opens the member page over plain HTTP with
 * signed addresses.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class HomeTests : ServerTest
{
    const uint Daily = 1, Lanterns = 2;

    [Fact]
    public async Task A_bonus_is_given_once_a_day_and_only_the_daily_one_begins_again_at_once()
    {
        // The first event has every third season.
        Server.Order($"time {Season.First.AddDays((300 * Season.Days) + 0.5):s}");
        var caller = await Caller.Register(Server.Address);
        List<(uint?, uint?)> days = [];
        // The clock moves on after each round, the last one included, so eleven days have passed
        // when the loop ends.
        for (var day = 0; day < 11; day++, Server.Order("time +1d"))
        {
            var due = await Due(caller);
            days.Add((due.Get(Daily)?.days, due.Get(Lanterns)?.days));
            // The two requests for the daily bonus run at the same time, so that they compete for
            // it.
            var answers = await Task.WhenAll(Receive(caller, Daily), Receive(caller, Daily), Receive(caller, Lanterns));
            // Only one of the two may bring the bonus; the other is answered with none, yet both
            // must show it as no longer waiting.
            Assert.Single(answers[..2].SelectMany(answer => answer.bonus!.entries ?? []));
            Assert.All(answers[..2], answer => Assert.Null(answer.updateResources!.userLoginBonusMap!.Get(Daily)));
            // Due logs in again, and a second log-in on the same day must not list the bonuses
            // anew.
            Assert.Empty((await Due(caller)).entries ?? []);
        }
        // The daily bonus runs from 1 to 7 and starts over on the eighth day. The lanterns run
        // from 1 to 10 and have nothing left on the eleventh.
        Assert.Equal([(1, 1), (2, 2), (3, 3), (4, 4), (5, 5), (6, 6), (7, 7), (1, 8), (2, 9), (3, 10), (4, null)], days);

        // Three seasons on, the first event is back. The lanterns begin again at 1, while the
        // daily count goes from 4 to 5 in spite of the long absence.
        Server.Order($"time +{3 * Season.Days}d");
        var later = await Due(caller);
        Assert.Equal((5u, 1u), (later.Get(Daily)!.days, later.Get(Lanterns)!.days));
    }

    [Fact]
    public async Task A_clock_that_was_ahead_stops_no_bonus()
    {
        var caller = await Caller.Register(Server.Address);
        Server.Order("time 2106-02-08");
        await Due(caller);
        await Receive(caller, Daily);
        // The last receipt now lies in the future. The bonus must still come as day 2, be gone
        // once received, and come as day 3 on the next date.
        GoTo(10);
        Assert.Equal(2u, (await Due(caller)).Get(Daily)!.days);
        await Receive(caller, Daily);
        Assert.False((await Due(caller)).IsExist(Daily));
        GoTo(11);
        Assert.Equal(3u, (await Due(caller)).Get(Daily)!.days);
    }

    [Fact]
    public async Task Who_plays_on_into_a_new_day_gets_what_a_log_in_would_bring()
    {
        GoTo(10);
        var caller = await Caller.Register(Server.Address);
        await Due(caller);
        await Receive(caller, Daily);
        Assert.Null((await caller.Tables()).userLoginBonusMap!.Get(Daily));
        GoTo(11);
        // No log-in happens on the new day; reading the tables alone has to list the bonus.
        Assert.Equal(2u, (await caller.Tables()).userLoginBonusMap!.Get(Daily)!.days);
        await Receive(caller, Daily);
        Assert.Null((await caller.Tables()).userLoginBonusMap!.Get(Daily));
    }

    [Fact]
    public async Task The_date_changes_at_four_and_an_event_that_opened_before_that_goes_on_with_its_second_day()
    {
        Server.Order($"time {Season.First.AddDays(300 * Season.Days).AddHours(3):s}");
        var caller = await Caller.Register(Server.Address);
        Assert.Equal(1u, (await Due(caller)).Get(Lanterns)!.days);
        await Receive(caller, Lanterns);
        Server.Order("time +30m");
        Assert.Null((await Due(caller)).Get(Lanterns));
        // It is now four o'clock exactly, which already belongs to the new date, so the second day
        // comes one hour after the first.
        Server.Order("time +30m");
        Assert.Equal(2u, (await Due(caller)).Get(Lanterns)!.days);
    }

    [Fact]
    public async Task A_bonus_that_is_received_after_the_date_has_changed_counts_for_the_day_of_its_log_in()
    {
        // The fraction 0.16 of a day is about 3 h 50 min, so the 30 minutes below lead past the
        // change of date at four.
        GoTo(1.16);
        var caller = await Caller.Register(Server.Address);
        Assert.Equal(1u, (await Due(caller)).Get(Daily)!.days);
        Server.Order("time +30m");
        await Receive(caller, Daily);
        // Had the late receipt been booked on the new date, nothing would be due until the next
        // one.
        Assert.Equal(2u, (await Due(caller)).Get(Daily)!.days);
    }

    [Fact]
    public async Task A_bonus_that_an_older_server_has_listed_is_received_once()
    {
        var caller = await Caller.Register(Server.Address);
        Assert.True((await Due(caller)).IsExist(Daily));
        // Leaves a bonus that is listed for the player but has no record of its log-in day.
        Sql("DELETE FROM login_days");
        await Receive(caller, Daily);
        Assert.False((await Due(caller)).IsExist(Daily));
    }

    [Fact]
    public async Task Titles_come_with_what_earns_them_and_only_those_can_be_worn()
    {
        var caller = await Caller.Register(Server.Address);
        Assert.Equal(HttpStatusCode.NotFound, (await Wear(caller, 3)).Status);

        Server.Order("give rank_exp 0 100000000");
        // Experience brings the titles 3, 4 and 5 in one go, and number 3, refused above, can now
        // be worn.
        Assert.Equal([1, 3, 4, 5], await Titles(caller));
        Assert.Equal(3u, (await Wear(caller, 3)).Answer!.degree);

        // One in the morning by the clock of the machine that runs the tests; the format "o"
        // writes the offset along, so the order names one exact moment.
        Server.Order($"time {new DateTimeOffset(new DateTime(2031, 5, 4, 1, 0, 0, DateTimeKind.Local)):o}");
        for (var live = 0; live < 19; live++)
            await Finish(caller, 24, "easy", 1000, "cleared");
        Assert.Equal([1, 2, 3, 4, 5, 8], await Titles(caller));

        var master = await caller.Master();
        foreach (var song in master.masterMusicList!.entries!)
        {
            // A song has to be owned before it can be finished, and Finish insists on an OK.
            Server.Order($"give music {song.musicId} 1");
            await Finish(caller, song.musicId, "expert", 9_000_000, "full_combo");
        }
        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11], await Titles(caller));
    }

    [Fact]
    public async Task The_titles_of_stories_and_town_come_in_the_answer_that_earns_them()
    {
        var caller = await Caller.Register(Server.Address);
        var (user, master) = ($"user/{caller.Account.userId}", await caller.Master());
        // Rank, coins and band experience are given up front, so that none of them stands in the
        // way of the stories and purchases below.
        Server.Order("give rank_exp 0 100000000");
        Server.Order("give coin 0 100000");
        foreach (var band in (uint[])[1, 2, 3, 4, 5])
            Server.Order($"give band_exp {band} 100000000");
        foreach (var chapter in master.masterMainStoryMap!.entries!.Values.OrderBy(chapter => chapter.seq))
            await Post<SuiteUserMainStoryResponse>($"mainstory/{chapter.mainStoryId}");

        // Each band has six stories, whose ids are the band, a zero and the place: the third of
        // band 2 is 203. The titles don't follow the order of the bands.
        foreach (var (band, title) in ((int, uint)[])[(1, 13), (2, 12), (3, 14), (4, 15), (5, 16)])
            await Earn<SuiteUserBandStoryResponse>(title, Enumerable.Range(1, 6).Select(seq => $"bandstory/{band}/id/{band}0{seq}"));
        // Takes ten conversations between at least two characters that need no area item; the
        // tenth must bring the title.
        await Earn<SuitePlayActionSetResponse>(17, master.masterActionSetMap!.entries!.Values
            .Where(set => set is { areaItemId: 0, characterIds.Length: > 1 }).Take(10)
            .Select(talk => $"area/{talk.areaId}/actionset/{talk.actionSetId}"));
        await Earn<SuiteUserShoplistResponse>(18, master.masterShopListMap!.entries!.Values
            .Where(offer => master.masterAreaItemMap!.Get(offer.areaItemId)!.level == 1).Take(10)
            .Select(offer => $"shop/{offer.shopId}/list/{offer.shopListId}"));

        // Notes for each answer whether it holds the title and demands that the first to do so is
        // the last one sent. With six stories, IndexOf must give 5; a title that comes early, late
        // or never fails.
        async Task Earn<T>(uint title, IEnumerable<string> paths) where T : class, IUpdatesResources
        {
            List<bool> brought = [];
            foreach (var path in paths)
                brought.Add((await Post<T>(path)).updateResources!.userDegreeMap?.IsExist(title) == true);
            Assert.Equal(brought.Count - 1, brought.IndexOf(true));
        }

        async Task<T> Post<T>(string path) where T : class =>
            (await caller.Call<T>(HttpMethod.Post, $"suite/{user}/{path}", new EmptyRequest())).Answer!;
    }

    [Fact]
    public async Task The_member_page_needs_the_signature_and_the_accounts_own_token()
    {
        var (caller, other) = (await Caller.Register(Server.Address), await Caller.Register(Server.Address));
        var (id, token) = ($"{caller.Account.userId}", caller.Token!);
        using var web = new HttpClient { BaseAddress = Server.Address };

        Assert.Contains($"member number {id}.", await (await Open(token, token)).Content.ReadAsStringAsync());
        // The token sent is right, but the signature was made with another one.
        Assert.Equal(HttpStatusCode.Forbidden, (await Open(token, "another")).StatusCode);
        // Here token and signature agree, but the token belongs to a different account than the
        // id.
        Assert.Equal(HttpStatusCode.Forbidden, (await Open(other.Token!, other.Token!)).StatusCode);
        await caller.LogIn();
        // The new log-in has replaced the token, so the address that worked at first is now
        // refused.
        Assert.Equal(HttpStatusCode.Forbidden, (await Open(token, token)).StatusCode);

        // Takes the token for the address and the one for the signature apart, so that a test can
        // let them differ. The date is escaped in the address but signed as plain text.
        Task<HttpResponseMessage> Open(string sent, string signed) => web.GetAsync(
            $"{Portal.Path}?action=6&gamecd={Portal.GameCode}&accttype=0&account={id}&token={sent}&datetime=2031-05-04%2009%3A00%3A00" +
            $"&signature={Portal.Sign("6", "0", id, signed, "2031-05-04 09:00:00")}");
    }

    /// <summary>
    /// The log-in must come first, since it is what lists the bonuses of the day.
    /// </summary>
    static async Task<UserLoginBonusMap> Due(Caller caller)
    {
        await caller.LogIn();
        return (await caller.Tables()).userLoginBonusMap!;
    }

    /// <summary>
    /// Sorted, because the order of the keys in the map says nothing about the titles.
    /// </summary>
    static async Task<uint[]> Titles(Caller caller) => [.. (await caller.Tables()).userDegreeMap!.entries!.Keys.Order()];

    static async Task<SuiteUserLoginBonus> Receive(Caller caller, uint bonus) =>
        (await caller.Call<SuiteUserLoginBonus>(HttpMethod.Put, $"suite/user/{caller.Account.userId}/loginbonus/{bonus}",
            new EmptyRequest())).Answer!;

    static Task<(HttpStatusCode Status, UserGamedata? Answer)> Wear(Caller caller, uint title) =>
        caller.Call<UserGamedata>(HttpMethod.Put, $"user/{caller.Account.userId}/degree/{title}", new EmptyRequest());

    /// <summary>
    /// Checks the status itself, so that a song that wasn't accepted shows up here and not later as
    /// a missing title.
    /// </summary>
    static async Task Finish(Caller caller, uint song, string difficulty, uint score, string status) =>
        Assert.Equal(HttpStatusCode.OK,
            (await caller.Call<SuiteUserMusic>(HttpMethod.Put, $"suite/user/{caller.Account.userId}/music/{song}",
            new MusicClearRequest { musicDifficulty = difficulty, score = score, clearStatus = status })).Status);
}
