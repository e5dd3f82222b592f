using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class WorldTests : ServerTest
{
    [Fact]
    public async Task Something_is_always_on()
    {
        var caller = new Caller(Server.Address);
        var master = await caller.Master();
        var now = master.system!.serverDate;
        Assert.Contains(master.masterEventMap!.entries!.Values, item => item.publicStartAt <= now && now <= item.publicEndAt);
        Assert.Contains(master.masterGachaMap!.entries!.Values, gacha => gacha.publishedAt <= now && now <= gacha.closedAt);

        var (_, status) = await caller.Get<AppGetResponse>("application");
        Assert.EndsWith($"-{Season.At(DateTime.UtcNow)}", status!.masterDataVersion);
    }

    [Fact]
    public async Task A_machine_that_has_lost_its_date_lets_players_in()
    {
        using var server = LocalServer.Start(new(Path.Combine(Folder, "1970"), ServerOptions.BuiltContent) { Clock = new LostDate() });
        var caller = await Caller.Register(server.Address);
        Assert.Equal(HttpStatusCode.OK, (await caller.LogIn()).Status);
        Assert.NotEmpty((await caller.Tables()).userLoginBonusMap!.entries!);
    }

    sealed class LostDate : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch.AddMinutes(5);
    }
}
