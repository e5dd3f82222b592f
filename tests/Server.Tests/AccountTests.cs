/*
 * Registers two players on the server under test and checks that one gets an answer with no table
 * missing from suite/user, while the other is refused the same data.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class AccountTests : ServerTest
{
    [Fact]
    public async Task A_new_player_has_all_tables_and_only_they_can_read_them()
    {
        var (one, other) = (await Caller.Register(Server.Address), await Caller.Register(Server.Address));
        var (_, tables) = await one.Get<SuiteUserGetResponse>($"suite/user/{one.Account.userId}");
        Assert.Equal(one.Account.userId, tables!.user!.userGamedata!.userId);
        // Goes through the properties by reflection, so a table added to the response is checked
        // without a change here.
        Assert.All(typeof(SuiteUserGetResponse).GetProperties(), table => Assert.NotNull(table.GetValue(tables)));

        Assert.Equal(HttpStatusCode.Forbidden, (await other.Get<SuiteUserGetResponse>($"suite/user/{one.Account.userId}")).Status);
    }
}
