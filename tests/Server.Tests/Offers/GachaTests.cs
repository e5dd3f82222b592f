/*
 * Checks the draws in two ways: by calling Lottery.Spin directly for the rates, and by requests to
 * the server for prices, limits, guarantees and repeated answers. Most tests register a caller on
 * day 10, adjust its stars or tickets with Server.Order and draw through the local Spin helper.
 * That helper derives the gacha from the way to pay, so a single number names both. Results are
 * compared with the player's tables, where Copies counts the cards with their duplicates.
 */
using System.Net;
using Lanelight.Protocol;
using Lanelight.Server.Gacha;

namespace Lanelight.Server.Tests;

public sealed class GachaTests : ServerTest
{
    const uint Single = 11, Ten = 12, Daily = 13, FirstRow = 21, StageTicket = 43, GoldTicket = 61, PrismTicket = 51;
    const uint NewcomersBanner = 3;

    public GachaTests() => GoTo(10);

    /// <summary>The percentages are those that the rates dialog shows for the first gacha, on its two tabs.</summary>
    [Theory]
    [InlineData(Single, 85, 11.5, 3.5)]
    [InlineData(Ten, 0, 96.5, 3.5)]
    public async Task A_million_draws_agree_with_the_published_rates(uint methodId, double two, double three, double four)
    {
        const int Draws = 1_000_000;
        var master = await new Caller(Server.Address).Master();
        var gacha = master.masterGachaMap!.Get(1)!;
        // With a count of one, the card drawn is also the last of its spin, the one that carries
        // the guarantee. For Ten this gives the rates of the guaranteed card, hence no two-star
        // cards in its row.
        MasterGachaPaymentMethod lastCard =
            new() { count = 1, behavior = gacha.paymentMethods!.Single(method => method.paymentMethodId == methodId).behavior };
        // A fixed seed makes the run repeatable, so the statistical check does not fail by chance
        // from one run to the next.
        var random = new Random(7);

        var counts = Enumerable.Range(0, Draws).SelectMany(_ => Lottery.Spin(gacha, lastCard, random))
            .CountBy(card => card.situationId).ToDictionary();

        foreach (var rarity in gacha.rates!)
        {
            // The rarities run from 2 to 4, so subtracting 2 turns one into an index into the
            // three percentages.
            var rate = new[] { two, three, four }[rarity.rarityIndex - 2] / 100;
            var cards = gacha.details!.Where(card => card.rarityIndex == rarity.rarityIndex).ToList();
            AssertChance(rate, cards.Sum(card => counts.GetValueOrDefault(card.situationId)));
            // Within its rarity a card has a share of weight / weightTotal. A card that was never
            // drawn is missing from the counts and is taken as 0.
            foreach (var card in cards)
                AssertChance(rate * card.weight / rarity.weightTotal, counts.GetValueOrDefault(card.situationId));
        }

        static void AssertChance(double chance, int count)
        {
            // Four standard deviations of a binomial count. For 3.5 percent that is about 735
            // around 35,000; for a chance of 0 the tolerance is 0 too, and a single such card
            // fails.
            var tolerance = 4 * Math.Sqrt(Draws * chance * (1 - chance));
            Assert.InRange(count, (Draws * chance) - tolerance, (Draws * chance) + tolerance);
        }
    }

    [Theory]
    [InlineData(Single, "star 0 250", 1, 2)]
    [InlineData(Ten, "star 0 2500", 10, 3)]
    [InlineData(Ten, "paid_star 0 2500", 10, 3)]
    [InlineData(Daily, "paid_star 0 60", 1, 2)]
    [InlineData(FirstRow, "star 0 1500", 10, 3)]
    [InlineData(StageTicket, "gacha_ticket 1 1", 1, 2)]
    [InlineData(GoldTicket, "gacha_ticket 2 1", 1, 3)]
    [InlineData(PrismTicket, "gacha_ticket 3 1", 1, 4)]
    public async Task A_spin_takes_exactly_its_price_and_keeps_its_guarantee(uint method, string price, int count, uint leastStars)
    {
        var caller = await Caller.Register(Server.Address);
        // A new account has 3000 free stars and a ticket. Taking both away makes the first spin
        // fail for want of payment, and the exact price given afterwards must then be used up.
        Server.Order("take star 0 3000");
        Server.Order("take gacha_ticket 1 1");
        var owned = (await caller.Tables()).userSituationMap!.entries!.Keys.ToHashSet();
        var copies = Copies(await caller.Tables());
        Assert.Equal(HttpStatusCode.Conflict, (await Spin(caller, method)).Status);

        Server.Order($"give {price}");
        var cards = (await Spin(caller, method)).Answer!.gachaResults!.entries!;

        var after = await caller.Tables();
        Assert.Equal((count, copies + count), (cards.Length, Copies(after)));
        // The last digit of a card's id is its number of stars, and the guarantee is checked on
        // the last card.
        Assert.InRange(cards[^1].situationId % 10, leastStars, 4u);
        // Add returns true for an id not yet in the set, so a card drawn twice in one spin must be
        // marked as new the first time and not the second.
        Assert.All(cards, card => Assert.Equal(owned.Add(card.situationId), card.isFirstGet));
        Assert.Equal(0u, after.user!.userGamedata!.freeStar + after.user.userGamedata.paidStar);
        Assert.All(after.userGachaTicketList!.entries!, ticket => Assert.Equal(0u, ticket.quantity));
    }

    [Fact]
    public async Task A_spin_whose_answer_was_cut_is_neither_lost_nor_made_again()
    {
        var caller = await Caller.Register(Server.Address);
        var copies = Copies(await caller.Tables());
        Server.Order("fail PUT suite/user/{user}/gacha/{gacha} cut");
        await Assert.ThrowsAsync<HttpRequestException>(() => Spin(caller, 42, "once"));
        // The restart comes before the repeat, so an answer held just in memory would not be
        // enough. The address is taken anew from the restarted server.
        Restart();
        GoTo(10);
        caller = caller.At(Server.Address);
        var kept = await caller.Tables();

        var again = (await Spin(caller, 42, "once")).Answer!.gachaResults!.entries!;

        var after = await caller.Tables();
        // The ten cards are there before the repeat and do not grow with it, and 3000 - 2500 = 500
        // stars show a single payment.
        Assert.Equal((copies + 10, copies + 10, 500u), (Copies(kept), Copies(after), after.user!.userGamedata!.freeStar));
        Assert.All(again, card => Assert.True(kept.userSituationMap!.IsExist(card.situationId)));
    }

    [Fact]
    public async Task The_daily_draw_returns_the_next_day_and_the_one_for_newcomers_never()
    {
        var caller = await Caller.Register(Server.Address);
        // Leaves enough stars for a second try at either draw, so the conflicts below come from
        // the limits and not from the price.
        Server.Order("give paid_star 0 600");
        Assert.Contains(NewcomersBanner, await Banners());
        foreach (var method in new[] { Daily, FirstRow })
        {
            Assert.False((await Spin(caller, method)).Answer!.updateResources!.userGachaStatusMap!.Get(method)!.canSpin);
            Assert.Equal(HttpStatusCode.Conflict, (await Spin(caller, method)).Status);
        }

        // The date changes at four, as for the daily present.
        GoTo(10.1);
        Assert.Equal(HttpStatusCode.Conflict, (await Spin(caller, Daily)).Status);
        GoTo(10.2);
        await caller.LogIn();

        // After the change of day the daily draw has dropped out of the status map, while the used
        // newcomers' draw stays in it.
        Assert.Equal([FirstRow], (await caller.Tables()).userGachaStatusMap!.entries!.Keys);
        Assert.Equal(HttpStatusCode.OK, (await Spin(caller, Daily)).Status);
        Assert.Equal(HttpStatusCode.Conflict, (await Spin(caller, FirstRow)).Status);
        Assert.DoesNotContain(NewcomersBanner, await Banners());

        async Task<IEnumerable<uint>> Banners() =>
            (await caller.Tables()).userHomeBannerList!.entries!.Select(banner => banner.homeBannerId);
    }

    /// <summary>
    /// In the first row the account is made by a clock that is ahead, in the second a login happens
    /// with one far behind. Neither may use up the newcomers' time once the date is right.
    /// </summary>
    [Theory]
    [InlineData("2040-01-01", "2030-06-01")]
    [InlineData("2030-06-01", "2001-01-02")]
    public async Task A_wrong_clock_takes_nobodys_draw_for_newcomers(string began, string then)
    {
        Server.Order($"time {began}");
        var caller = await Caller.Register(Server.Address);
        Server.Order($"time {then}");
        await caller.LogIn();
        Server.Order("time 2030-06-02");
        await caller.LogIn();
        Assert.Equal(HttpStatusCode.OK, (await Spin(caller, FirstRow)).Status);
    }

    [Fact]
    public async Task Closed_unknown_and_maintained_gachas_refuse_each_in_their_way()
    {
        var caller = await Caller.Register(Server.Address);
        // Way 19 belongs to gacha 1, which exists, so the request is bad; 91 points to gacha 9,
        // which is not found. After 15 days the newcomers' gacha is answered as if unknown too.
        Assert.Equal(HttpStatusCode.BadRequest, (await Spin(caller, 19)).Status);
        Assert.Equal(HttpStatusCode.NotFound, (await Spin(caller, 91)).Status);
        Server.Order("time +15d");
        Assert.Equal(HttpStatusCode.NotFound, (await Spin(caller, FirstRow)).Status);
        Server.Order("set gacha maintenance");
        Assert.Equal(HttpStatusCode.ServiceUnavailable, (await Spin(caller, Single)).Status);
        Assert.Equal(3000u, (await caller.Tables()).user!.userGamedata!.freeStar);
    }

    [Fact]
    public async Task Bought_stars_come_with_the_first_draw_and_then_once_a_week()
    {
        var caller = await Caller.Register(Server.Address);
        // The numbers are running totals, as no present is taken from the box. The two draws bring
        // one gift between them, and the second comes 6 days and 23 hours later, an hour short of
        // a full week.
        Assert.Equal(0, await GiftsAfter("+0d"));
        await Spin(caller, Single);
        await Spin(caller, Single);
        Assert.Equal(1, await GiftsAfter("+6d"));
        // Days count, not hours: the next ones come on the same weekday.
        Assert.Equal(2, await GiftsAfter("+23h"));
        Assert.Equal(2, await GiftsAfter("+6d"));
        Assert.Equal(3, await GiftsAfter("+1d"));
        // A clock that was ahead keeps nobody waiting.
        Assert.Equal(4, await GiftsAfter("+10d"));
        Assert.Equal(4, await GiftsAfter("-10d"));
        // The fourth gift was dated ahead of this day, less than a week away in the future, yet
        // the fifth must come.
        Assert.Equal(5, await GiftsAfter("+7d"));

        async Task<int> GiftsAfter(string time)
        {
            Server.Order($"time {time}");
            await caller.LogIn();
            var box = (await caller.Get<UserPresentList>($"user/{caller.Account.userId}/present")).Answer!;
            return box.entries!.Count(present => present.resourceType == "paid_star");
        }
    }

    /// <summary>
    /// duplicateCount leaves out the first copy, so a card with a count of 2 stands for three.
    /// </summary>
    static long Copies(SuiteUserGetResponse tables) => tables.userSituationMap!.entries!.Values.Sum(card => 1 + card.duplicateCount);

    /// <summary>The tens of a way to pay are the id of its gacha.</summary>
    static Task<(HttpStatusCode Status, SuiteUserGachaResponse? Answer)> Spin(Caller caller, uint method, string? id = null) =>
        caller.Call<SuiteUserGachaResponse>(HttpMethod.Put, $"suite/user/{caller.Account.userId}/gacha/{method / 10}",
            new UserGachaRequest { gachaId = method / 10, paymentMethodId = method }, id);
}
