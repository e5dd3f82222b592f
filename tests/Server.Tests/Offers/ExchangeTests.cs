/*
 * Checks the exchanges, where badges or seals buy offers with limits that run for a week, a month,
 * a season or for good. Begin must come first in a test: it sets day 2, registers the caller that
 * the other helpers use and hands out badges. An offer is named by the tail of its request path,
 * which Take and At pass on to Send. Tests then compare the status of the answer and the tables
 * that the player is left with.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class ExchangeTests : ServerTest
{
    const string Stars = "eventexchanges/1/7", Coins = "eventexchanges/1/10", Stamp = "eventexchanges/1/11", Costume = "eventexchanges/1/1";

    /// <summary>
    /// Set by Begin and used by Send and GetSeals, so it is null until then. xUnit makes a new
    /// instance for each test, which keeps one test's caller out of another.
    /// </summary>
    Caller caller = null!;

    [Fact]
    public async Task A_limit_runs_out_and_starts_anew_with_its_week()
    {
        // Enough for eleven purchases at 100 badges, so the refusal on day 7.1 comes from the
        // limit of ten and not from an empty purse.
        await Begin(badges: 5000);
        var stars = (await caller.Tables()).user!.userGamedata!.freeStar;
        for (var i = 0; i < 10; i++)
            Assert.Equal(HttpStatusCode.OK, await Take(Stars));
        // With the game's day, at four.
        GoTo(7.1);
        Assert.Equal(HttpStatusCode.Conflict, await Take(Stars));
        // Day 7.1 is 02:24 and day 7.2 is 04:48, on either side of the change at four.
        GoTo(7.2);
        Assert.Equal(HttpStatusCode.OK, await Take(Stars));

        var tables = await caller.Tables();
        // Eleven purchases went through: 11 * 10 = 110 stars gained and 5000 - 11 * 100 = 3900
        // badges left. The last one opened the new week, which leaves 9 of 10.
        Assert.Equal((stars + 110, 3900u), (tables.user!.userGamedata!.freeStar, tables.userEventItemList!.entries!.Single().quantity));
        Assert.Equal(9u, tables.userEventExchangesList!.entries!.Single().remain);
    }

    [Theory]
    [InlineData(Stars, 2, HttpStatusCode.BadRequest)]
    [InlineData("exchanges/9", 2, HttpStatusCode.BadRequest)]
    [InlineData("exchanges/10", 7.1, HttpStatusCode.Conflict)]
    [InlineData(Stamp, 14.1, HttpStatusCode.Conflict)]
    [InlineData(Coins, 35.1, HttpStatusCode.Conflict)]
    [InlineData("eventexchanges/2/8", 10, HttpStatusCode.Conflict)]
    [InlineData("eventexchanges/1/99", 2, HttpStatusCode.NotFound)]
    public async Task What_cannot_be_paid_or_had_changes_nothing(string offer, double day, HttpStatusCode status)
    {
        // One badge short of the 100 that Stars costs.
        await Begin(badges: 99);
        GoTo(day);
        // Taken after the clock has moved, so that a difference can come from the refused purchase
        // alone. Comparing the serialized tables covers their whole content, not a few chosen
        // fields.
        var before = new QovSerializer().Serialize(await caller.Tables());
        Assert.Equal(status, await Take(offer));
        Assert.Equal(before, new QovSerializer().Serialize(await caller.Tables()));
    }

    [Fact]
    public async Task What_is_owned_only_once_stays_sold_out_in_the_next_turn()
    {
        await Begin(badges: 800);
        Assert.Equal(HttpStatusCode.OK, await Take(Costume));
        GoTo(86);
        await caller.LogIn();
        // Badges do not carry over into a new turn, so the price is given again. Conflict then
        // means sold out, where a lack of badges would be BadRequest.
        Server.Order("give event_item 1 800");
        Assert.Equal(HttpStatusCode.Conflict, await Take(Costume));
    }

    [Fact]
    public async Task What_comes_as_a_present_is_sold_out_by_the_same_answer()
    {
        await Begin(badges: 0);
        Server.Order("present costume 13 1");
        Server.Order("present stamp 16 1");
        var presents = $"user/{caller.Account.userId}/present";
        var waiting = (await caller.Get<UserPresentList>(presents)).Answer;
        // The whole list from the box goes back as the request to receive it, and the sold-out
        // offers must already be in this answer, without another fetch of the tables.
        var received = await caller.Call<ObtainPresentResponse>(HttpMethod.Post, $"suite/{presents}", waiting);

        var tables = received.Answer!.updateResources!;
        Assert.Equal([(1u, 1u, 0u)], tables.userEventExchangesList!.entries!.Select(own => (own.eventId, own.seq, own.remain)));
        Assert.Equal([(7u, 0u)], tables.userExchangesList!.entries!.Select(own => (own.exchangesId, own.remain)));
    }

    [Fact]
    public async Task Seals_pay_for_an_offer_whose_limit_starts_anew_with_the_season()
    {
        const string Books = "exchanges/10";
        await Begin(badges: 0);
        await GetSeals();
        var seals = (await caller.Tables()).user!.userGamedata!.seal;

        // The elements are evaluated from left to right, each awaited before the next is sent, so
        // the fourth is the one over the limit.
        HttpStatusCode[] answers = [await Take(Books), await Take(Books), await Take(Books), await Take(Books)];
        Assert.Equal([HttpStatusCode.OK, HttpStatusCode.OK, HttpStatusCode.OK, HttpStatusCode.Conflict], answers);
        GoTo(29);
        Assert.Equal(HttpStatusCode.OK, await Take(Books));
        // Four purchases at 8 seals make 32; the refused one took nothing.
        Assert.Equal(seals - 32, (await caller.Tables()).user!.userGamedata!.seal);
    }

    /// <summary>The first season that begins in 2024 does so on the first of January.</summary>
    [Fact]
    public async Task A_monthly_limit_starts_anew_with_the_month_alone_and_after_a_clock_that_was_ahead()
    {
        const string Ticket = "exchanges/2";
        await Begin(badges: 0);
        await GetSeals();
        Assert.Equal(HttpStatusCode.OK, await At("2024-01-10", Ticket));
        // A season has 28 days, so by January 30 a new one has begun. The refusal shows that the
        // month counts and not the season.
        Assert.Equal(HttpStatusCode.Conflict, await At("2024-01-30", Ticket));
        Assert.Equal(HttpStatusCode.Conflict, await At("2024-02-01T03:59", Ticket));
        Assert.Equal(HttpStatusCode.OK, await At("2024-02-01T04:00", Ticket));
        // This date lies just past the range of an unsigned 32-bit count of seconds since 1970.
        // Back in February 2024 the purchase made in that future must not block the offer, but the
        // one on the 10th counts again for the 11th.
        Assert.Equal(HttpStatusCode.OK, await At("2106-02-08", Ticket));
        Assert.Equal(HttpStatusCode.OK, await At("2024-02-10", Ticket));
        Assert.Equal(HttpStatusCode.Conflict, await At("2024-02-11", Ticket));
    }

    [Fact]
    public async Task An_answer_that_comes_again_brings_the_tables_of_today()
    {
        await Begin(badges: 300);
        await Send(Coins, "lost");
        await Take(Stars);
        var again = (await Send(Coins, "lost")).Answer!.updateResources!;
        // Coins cost 30 and stars 100, so 300 - 130 = 170. A replay of the old tables would show
        // 270, and paying twice would leave 140.
        Assert.Equal(170u, again.userEventItemList!.entries!.Single().quantity);
        Assert.Equal((await caller.Tables()).user!.userGamedata!.coin, again.user!.userGamedata!.coin);
    }

    async Task Begin(int badges)
    {
        GoTo(2);
        caller = await Caller.Register(Server.Address);
        Server.Order($"give event_item 1 {badges}");
    }

    /// <summary>
    /// Turns 200 spare copies of the deck's leader into seals; they are given first, so the
    /// exchange has copies to take.
    /// </summary>
    async Task GetSeals()
    {
        var card = (await caller.Tables()).userDeckMap!.Get(1)!.leader;
        Server.Order($"give situation {card} 200");
        await caller.Call<ExchangeUserSituation>(HttpMethod.Put, $"suite/user/{caller.Account.userId}/situation",
            new UserSituationExchangeList { entries = [new() { situationId = card, quantity = 200 }] });
    }

    async Task<HttpStatusCode> At(string date, string offer)
    {
        Server.Order($"time {date}");
        return await Take(offer);
    }

    async Task<HttpStatusCode> Take(string offer) => (await Send(offer)).Status;

    /// <summary>
    /// Sends a purchase of one offer. Repeating an id asks for the answer to the earlier request
    /// instead of buying again.
    /// </summary>
    Task<(HttpStatusCode Status, SuiteUserExchanges? Answer)> Send(string offer, string? id = null) =>
        caller.Call<SuiteUserExchanges>(HttpMethod.Put, $"suite/user/{caller.Account.userId}/{offer}", new EmptyRequest(), id);
}
