/*
 * Fetches the server's web pages, both at fixed addresses and at those that the master data leads
 * to.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class PageTests : ServerTest
{
    /// <summary>
    /// Uri resolves the plain "../" before sending, while "%2f" stays encoded and reaches the
    /// server.
    /// </summary>
    [Theory]
    [InlineData("information/", HttpStatusCode.OK)]
    [InlineData("maintenance/1.0.0.html", HttpStatusCode.OK)]
    [InlineData("gacha/99/pickup.html", HttpStatusCode.NotFound)]
    [InlineData("gacha/pickup.template", HttpStatusCode.NotFound)]
    [InlineData("../Lanelight.Server.dll", HttpStatusCode.NotFound)]
    [InlineData("..%2fLanelight.Server.dll", HttpStatusCode.NotFound)]
    public async Task Pages_have_their_addresses(string page, HttpStatusCode status)
    {
        using var http = new HttpClient();
        Assert.Equal(status, (await http.GetAsync(new Uri(Server.Address, "webview/" + page))).StatusCode);
    }

    [Fact]
    public async Task Every_draw_event_and_banner_has_its_page()
    {
        var master = await new Caller(Server.Address).Master();
        string[] pages =
        [
            .. master.masterGachaMap!.entries!.Keys.Select(id => $"/gacha/{id}/pickup.html"),
            .. master.masterEventMap!.entries!.Keys.Select(id => $"/event/{id}/pickup.html"),
            .. master.masterHomeBannerList!.entries!.Select(banner => banner.url).OfType<string>().Where(url => url != ""),
        ];
        using var http = new HttpClient();
        // A brace that is left over would be a placeholder nobody filled in. A missing page fails
        // too, since GetStringAsync throws on 404.
        foreach (var page in pages)
            Assert.DoesNotContain("{", await http.GetStringAsync($"{Server.Address}webview{page}"));
        Assert.Contains("Zenith Solo", await http.GetStringAsync($"{Server.Address}webview/gacha/1/pickup.html"));
    }
}
