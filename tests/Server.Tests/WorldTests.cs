/*
 * Tests how the server copes with changes in its world: the passing of time, a wrong clock, and
 * content that is added or removed between versions. Some tests only read the master data, while
 * others alter saved tables with Save and log in to have them brought up to date. The longest runs
 * two servers in turn on the same players, the second with a world that Build has thinned out.
 * Most asserts therefore compare the player's tables before and after a log-in.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class WorldTests : ServerTest
{
    [Fact]
    public async Task Something_is_always_on()
    {
        // This caller isn't registered, since the master data and the application status are asked
        // for without an account.
        var caller = new Caller(Server.Address);
        var master = await caller.Master();
        var now = master.system!.serverDate;
        // One event and one gacha that are open at the server's own date are enough. Both ends of
        // the period count as open.
        Assert.Contains(master.masterEventMap!.entries!.Values, item => item.publicStartAt <= now && now <= item.publicEndAt);
        Assert.Contains(master.masterGachaMap!.entries!.Values, gacha => gacha.publishedAt <= now && now <= gacha.closedAt);

        var (_, status) = await caller.Get<AppGetResponse>("application");
        Assert.EndsWith($"-{Season.At(DateTime.UtcNow)}", status!.masterDataVersion);
    }

    [Fact]
    public async Task A_machine_that_has_lost_its_date_lets_players_in()
    {
        // The clock stands right after the Unix epoch, and registration, log-in and login bonuses
        // must work all the same.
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
        // Puts the player into an outdated state: an unknown look in a single category, no profile
        // looks, and one bond alone, but with progress.
        Save(caller, "userCommonsLookMap", new UserCommonsLookMap
        {
            entries = new() { ["band_menu"] = new() { entries = [new() { lookId = 999_999, lookCategory = "band_menu" }] } },
        });
        Save(caller, "userCharacterProfileLookMap", new UserCharacterProfileLookMap());
        Save(caller, "userBondsList", new UserBondsList { entries = [new() { bondsId = bonds[1].bondsId, bonds = 12, level = 2 }] });

        // Logging in is what brings the tables up to date.
        await caller.LogIn();

        var later = await caller.Tables();
        Assert.Equivalent(now.userCommonsLookMap, later.userCommonsLookMap);
        Assert.Equivalent(now.userCharacterProfileLookMap, later.userCharacterProfileLookMap);
        // The missing bonds return with 0, while the one with progress keeps its 12. Both sides
        // are sorted, as the order of the bonds doesn't matter here.
        Assert.Equal(bonds.Select(bond => (bond.bondsId, bond == bonds[1] ? 12u : 0)).Order(),
            later.userBondsList!.entries!.Select(bond => (bond.bondsId, bond.bonds)).Order());
    }

    [Fact]
    public async Task What_a_version_takes_away_bars_nobody_who_had_it()
    {
        const uint Card = 164, Title = 5, Chapter = 11, Thing = 43;
        var (players, later) = (Path.Combine(Folder, "regular"), Path.Combine(Folder, "later"));
        Caller caller;
        // The block ends the first server before the next one opens the same players folder.
        using (var server = LocalServer.Start(new(players, ServerOptions.BuiltContent) { DemoPlayer = "regular" }))
        {
            caller = await Caller.Register(server.Address);
            server.Order($"give situation {Card} 1");
        }
        // Removes one card, title, chapter and thing that the player may hold or be about to
        // reach. The thing leaves the shop list too.
        Build(later, master =>
        {
            master.masterCharacterSituationMap!.entries!.Remove(Card);
            master.masterDegreeMap!.entries!.Remove(Title);
            master.masterMainStoryMap!.entries!.Remove(Chapter);
            master.masterAreaItemMap!.entries!.Remove(Thing);
            master.masterShopListMap!.entries!.Remove(Thing);
        });

        using var next = LocalServer.Start(new(players, later) { DemoPlayer = "regular" });
        // The same account goes on at the address of the second server.
        caller = caller.At(next.Address);
        Assert.Equal(HttpStatusCode.OK, (await caller.LogIn()).Status);

        // The card led the main band.
        var cards = (await caller.Master()).masterCharacterSituationMap!;
        // A card the world no longer knows gives null, which OfType drops. Five distinct
        // characters thus mean that the band was filled up with known cards.
        var band = DeckRules.CardsOf((await caller.Tables()).userDeckMap!.Get(1)!).Select(id => cards.Get(id)?.characterId);
        Assert.Equal(5, band.OfType<uint>().Distinct().Count());

        // A rank that earned the title.
        next.Order("give rank_exp 0 4000000");
        Assert.True((await caller.Tables()).user!.userGamedata!.rank > 50);
        // The chapter was unread.
        Assert.DoesNotContain((await caller.Tables()).userMainStoryList!.entries!, chapter => chapter.storyId == Chapter);

        var user = $"suite/user/{caller.Account.userId}";
        var duplicate = new UserSituationExchangeList { entries = [new() { situationId = Card, quantity = 1 }] };
        Assert.Equal(HttpStatusCode.NotFound, (await caller.Call<EmptyResponse>(HttpMethod.Put, $"{user}/situation", duplicate)).Status);
        // Item 41 shares its tens with the removed 43 and can still be bought, but only once.
        foreach (var status in (HttpStatusCode[])[HttpStatusCode.OK, HttpStatusCode.Conflict])
            Assert.Equal(status, (await caller.Call<EmptyResponse>(HttpMethod.Post, $"{user}/shop/2/list/41", null)).Status);
    }

    /// <summary>Makes a world of its own from the built one.</summary>
    static void Build(string folder, Action<SuiteMasterGetResponse> change)
    {
        // Works on a copy, so the built content that other tests use stays as it is. The folder
        // must be new, because File.Copy refuses to overwrite.
        var (serializer, world) = (new QovSerializer(), Directory.CreateDirectory(Path.Combine(folder, "world")).FullName);
        File.Copy(Path.Combine(ServerOptions.BuiltContent, "catalogue.bin"), Path.Combine(folder, "catalogue.bin"));
        // Takes only the files directly in the folder and doesn't go into subfolders.
        foreach (var file in Directory.GetFiles(Path.Combine(ServerOptions.BuiltContent, "world")))
            File.Copy(file, Path.Combine(world, Path.GetFileName(file)));
        var tables = Path.Combine(world, "master.bin");
        var master = serializer.Deserialize<SuiteMasterGetResponse>(File.ReadAllBytes(tables));
        // The change is made in place on the loaded tables, which are then written over the copied
        // file.
        change(master);
        File.WriteAllBytes(tables, serializer.Serialize(master));
    }

    sealed class LostDate : TimeProvider
    {
        /// <summary>
        /// Returns the same moment at every call, so time doesn't pass for this server.
        /// </summary>
        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch.AddMinutes(5);
    }
}
