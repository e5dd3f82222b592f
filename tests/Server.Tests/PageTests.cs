/*
 * Checks that the web pages are served and that paths leading out of their folder are not found.
 */
using System.Net;

namespace Lanelight.Server.Tests;

public sealed class PageTests : ServerTest
{
    [Theory]
    [InlineData("information/", HttpStatusCode.OK)]
    [InlineData("maintenance/1.0.0.html", HttpStatusCode.OK)]
    [InlineData("../schema.sql", HttpStatusCode.NotFound)]
    [InlineData("..%2fLanelight.Server.dll", HttpStatusCode.NotFound)]
    public async Task Pages_have_their_addresses(string page, HttpStatusCode status)
    {
        using var http = new HttpClient();
        // Uri resolves a plain ".." before sending, but leaves "%2f" encoded for the server.
        Assert.Equal(status, (await http.GetAsync(new Uri(Server.Address, "webview/" + page))).StatusCode);
    }
}
