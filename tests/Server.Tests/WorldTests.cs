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

    [Fact]
    public async Task What_a_version_changes_for_everybody_reaches_who_plays_already()
    {
        var caller = await Caller.Register(Server.Address);
        var now = await caller.Tables();
        var bonds = now.userBondsList!.entries!;
        Save(caller, "userCommonsLookMap", new UserCommonsLookMap
        {
            entries = new() { ["band_menu"] = new() { entries = [new() { lookId = 999_999, lookCategory = "band_menu" }] } },
        });
        Save(caller, "userCharacterProfileLookMap", new UserCharacterProfileLookMap());
        Save(caller, "userBondsList", new UserBondsList { entries = [new() { bondsId = bonds[1].bondsId, bonds = 12, level = 2 }] });

        await caller.LogIn();

        var later = await caller.Tables();
        Assert.Equivalent(now.userCommonsLookMap, later.userCommonsLookMap);
        Assert.Equivalent(now.userCharacterProfileLookMap, later.userCharacterProfileLookMap);
        Assert.Equal(bonds.Select(bond => (bond.bondsId, bond == bonds[1] ? 12u : 0)).Order(),
            later.userBondsList!.entries!.Select(bond => (bond.bondsId, bond.bonds)).Order());
    }

    sealed class LostDate : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch.AddMinutes(5);
    }
}
