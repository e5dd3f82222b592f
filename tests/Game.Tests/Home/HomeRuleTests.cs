/*
 * Tests rules of the home screen that need neither scene nor server: when a banner shows, what is
 * wrong with a takeover password, and how the address of the member page is built and signed.
 */
using System.Net;
using Lanelight.Frame;
using Lanelight.Home;
using Lanelight.Protocol;

namespace Lanelight.Game.Tests.Home;

public sealed class HomeRuleTests
{
    const ulong Week = 604_800_000;

    /// <summary>
    /// Both ends of 100 to 200 count. For rookies the start must lie in that period, and seven days
    /// run from there, so a start at 200 shows until 200 + Week.
    /// </summary>
    [Theory]
    [InlineData(null, null, 100ul, true)]
    [InlineData(null, null, 200ul, true)]
    [InlineData(null, null, 99ul, false)]
    [InlineData(null, null, 201ul, false)]
    [InlineData(7u, 200ul, 200 + Week, true)]
    [InlineData(7u, 200ul, 201 + Week, false)]
    [InlineData(7u, 99ul, 150ul, false)]
    [InlineData(7u, null, 150ul, false)]
    public void A_banner_shows_in_its_period_or_in_a_rookies_first_days(uint? rookieDays, ulong? began, ulong now, bool shows) =>
        Assert.Equal(shows, HomeBanner.IsOpen(new() { publishedAt = 100, closedAt = 200, rookieAt = rookieDays }, now, began));

    /// <summary>
    /// Eight to sixteen characters are allowed. "ab-12" breaks both rules and gets the length
    /// message; "abcd-1234" is long enough, so its hyphen is named.
    /// </summary>
    [Theory]
    [InlineData("abcd1234", null)]
    [InlineData("abcd1234ABCD5678", null)]
    [InlineData("abcd123", "dialog_takeOver_errorPasswordLimit")]
    [InlineData("abcd1234ABCD56789", "dialog_takeOver_errorPasswordLimit")]
    [InlineData("ab-12", "dialog_takeOver_errorPasswordLimit")]
    [InlineData("abcd-1234", "dialog_takeOver_errorInvalidPassword")]
    public void A_password_is_checked_for_its_length_first(string password, string? fault) =>
        Assert.Equal(fault, TakeoverSettingDialog.FaultOf(password));

    /// <summary>
    /// The time is moved eight hours ahead, here into the next day. The signature is taken over the
    /// unescaped time and token, while the address carries them escaped.
    /// </summary>
    [Fact]
    public void The_member_address_signs_the_plain_time_and_escapes_every_value()
    {
        var address = new DarukinWeb(12, "t+k", "A & B", 5, "1.0.0").genUrl("6", new DateTime(2031, 5, 4, 20, 1, 2), IPAddress.Loopback);
        Assert.EndsWith(
            $"/portal/auth/InfoAuthPageV2?action=6&gamecd={Portal.GameCode}&accttype=0&account=12&clientip=127.0.0.1" +
            "&datetime=2031-05-05%2004%3A01%3A02&token=t%2Bk&param1=12&param2=1&param3=1&param4=A%20%26%20B&param5=5&param6=12" +
            $"&page=1.0.0&signature={MD5.Hash("6700107012t+k7a9e11c4d22031-05-05 04:01:02")}", address);
    }
}
