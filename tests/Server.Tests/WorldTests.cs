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
}
