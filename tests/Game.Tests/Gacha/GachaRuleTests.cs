/*
 * Pins down three gacha rules at their limits: the crowd's colour for a drawn rarity, the period
 * in which a gacha is open, and the choice of the one that the home badge advertises. The cases
 * sit on both sides of each limit.
 */
using Lanelight.Client;
using Lanelight.Gacha;
using Lanelight.Game.Tests.Client;
using Lanelight.Protocol;
using static Lanelight.Gacha.GachaPsylliumManager;

namespace Lanelight.Game.Tests.Gacha;

public sealed class GachaRuleTests : ClientTest
{
    const ulong Day = 86_400_000;

    /// <summary>
    /// For rarity 3, gold starts above a roll of 1000; for rarity 4, rainbow starts above 2200.
    /// Rarities 2 and 5 stay white even at 9999.
    /// </summary>
    [Theory]
    [InlineData(2, 9999, PsylliumColor.White)]
    [InlineData(3, 1000, PsylliumColor.White)]
    [InlineData(3, 1001, PsylliumColor.Gold)]
    [InlineData(4, 2200, PsylliumColor.Gold)]
    [InlineData(4, 2201, PsylliumColor.Rainbow)]
    [InlineData(5, 9999, PsylliumColor.White)]
    public void The_crowd_never_promises_more_than_was_drawn(uint topRarity, int roll, PsylliumColor color) =>
        Assert.Equal(color, GachaSpinController.OmenOf(topRarity, roll));

    /// <summary>
    /// With three rookie days and a tutorial ended on day 19, it is open up to and including day
    /// 22, past the normal close on day 20. The tutorial must have ended within the normal period:
    /// day 9 and day 21 both fail, as does no end at all.
    /// </summary>
    [Theory]
    [InlineData(null, 10 * Day, null, true)]
    [InlineData(null, (20 * Day) + 1, null, false)]
    [InlineData(3u, 15 * Day, null, false)]
    [InlineData(3u, 22 * Day, 19 * Day, true)]
    [InlineData(3u, (22 * Day) + 1, 19 * Day, false)]
    [InlineData(3u, 11 * Day, 9 * Day, false)]
    [InlineData(3u, 22 * Day, 21 * Day, false)]
    public void A_gacha_for_newcomers_counts_from_the_end_of_the_tutorial(uint? rookieDays, ulong now, ulong? tutorialEnd, bool isOpen) =>
        Assert.Equal(isOpen,
            new MasterGacha { publishedAt = 10 * Day, closedAt = 20 * Day, rookieAt = rookieDays }.IsOpen(now, tutorialEnd));

    /// <summary>
    /// The first three drop out for one reason each: no spin left, no slogan, no priority. Of the
    /// rest, two share the lowest priority 2, and the earlier one in the list wins.
    /// </summary>
    [Fact]
    public void The_badge_pushes_the_first_gacha_of_lowest_priority_that_has_a_slogan_and_can_be_spun()
    {
        UserDataManager.Instance.UpdateUesrGachaStatus(new() { entries = new() { [1] = new() { canSpin = false } } });
        MasterGacha[] gachas =
        [
            Gacha(1, 1, "used up"), Gacha(2, 1, ""), Gacha(3, null, "no priority"),
            Gacha(4, 5, "later"), Gacha(5, 2, "this"), Gacha(6, 2, "second"),
        ];

        Assert.Equal("this", HomeGachaBadge.PickupOf(gachas)?.gachaSubName);
        Assert.Null(HomeGachaBadge.PickupOf(gachas[..3]));

        static MasterGacha Gacha(uint id, uint? priority, string slogan) =>
            new() { priority = priority, gachaSubName = slogan, paymentMethods = [new() { paymentMethodId = id }] };
    }
}
