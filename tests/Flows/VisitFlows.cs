/*
 * Plays scripted sessions of one player's game against its built-in server and against extra
 * servers started in the test, and checks which account and local data each server brings back. A
 * test starts the game, plays a script to enter, then changes the server in the game's program and
 * starts again, mostly through PlayOn. Server folders lie under the test's own folder, so two
 * servers given the same path in turn hold the same players. Where a folder is handed on, the
 * server that holds it is closed first.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Server;
using Microsoft.Extensions.Configuration;

namespace Lanelight.Flows;

/// <summary>One player with one folder, at home and on servers that run by themselves.</summary>
public sealed class VisitFlows : BuiltInServerTest
{
    const string Begin = """
        wait 1.5
        tap Title/Touch
        tap "I agree"
        wait for ScreenLayerHeader
        """;

    const string Refused = """
        allow SecureChannelFailure
        allow account data register error
        wait 1.5
        tap Title/Touch
        tap "I agree"
        """;

    /// <summary>
    /// Lacks the agreement step, so it works only in a folder where Begin was played before; a
    /// server that is new to the player does not ask again.
    /// </summary>
    const string Enter = """
        wait 1.5
        tap Title/Touch
        wait for ScreenLayerHeader
        """;

    /// <summary>
    /// Read anew at each use, so a test must keep a copy before it changes servers if it wants to
    /// compare.
    /// </summary>
    static string Account => UserAccountManager.Instance.UserHashCode;

    [Fact]
    public void A_visit_to_a_friend_changes_nothing_at_home()
    {
        Start("--tutorial", "end");
        Play(Begin);
        var home = Account;
        PersistentDataUtility.SaveLiveSettingsData(new() { hiSpeed = 8.5f });
        // The entry for user 99 is a marker: it must be out of sight on the friend's server and
        // still there on the return.
        PersistentDataUtility.SaveUnsentResults(new() { entries = [new() { userId = 99 }] });

        using (var friend = LocalServer.Start(new(Path.Combine(Folder, "friend"), ContentFolder.Path) { DemoPlayer = "newcomer" }))
        {
            var visitor = "";
            for (var visit = 0; visit < 2; visit++)
            {
                PlayOn(friend);
                Assert.NotEqual(home, Account);
                // The first visit has no earlier account to match, so it compares the account with
                // itself; the second must get the account that the first one left in visitor.
                Assert.Equal(visit == 0 ? Account : visitor, Account);
                // Settings go along with the player to another server, while unsent results stay
                // with the account that they belong to.
                Assert.Equal(8.5f, PersistentDataUtility.LoadLiveSettingsData()!.hiSpeed);
                Assert.Null(PersistentDataUtility.LoadUnsentResults());
                visitor = Account;
            }
        }

        PlayOn(null);
        Assert.Equal(home, Account);
        Assert.Single(PersistentDataUtility.LoadUnsentResults()!.entries!);
    }

    [Fact]
    public void A_host_is_known_on_the_server_that_holds_the_players_from_home()
    {
        Start("--tutorial", "end");
        Play(Begin);
        var home = Account;
        // The game's own server must let go of its players before another one opens the same
        // folder.
        Game.Session.Server!.Dispose();
        using var own = LocalServer.Start(new(Path.Combine(Folder, "server"), ContentFolder.Path));
        PlayOn(own);
        Assert.Equal(home, Account);
    }

    [Fact]
    public void A_host_who_began_on_a_server_of_their_own_goes_on_at_home()
    {
        string host;
        // Kept in a variable because the server is started twice from it, and the second start
        // must find the players of the first.
        var players = new ServerOptions(Path.Combine(Folder, "server"), ContentFolder.Path) { DemoPlayer = "newcomer" };
        using (var own = LocalServer.Start(players))
        {
            Start("--server", $"{own.Address}");
            Play(Begin);
            host = Account;
            PersistentDataUtility.SaveUnsentResults(new() { entries = [new() { userId = 99 }] });
        }

        PlayOn(null);
        Assert.Equal(host, Account);
        // Unlike on a visit to a friend, results left unsent on this server are found at home,
        // since both serve the same players.
        Assert.Single(PersistentDataUtility.LoadUnsentResults()!.entries!);
        Game.Session.Server!.Dispose();
        using var again = LocalServer.Start(players);
        PlayOn(again);
        Assert.Equal(host, Account);
    }

    [Fact]
    public void Only_the_server_with_the_named_fingerprint_is_believed()
    {
        // Port 0 lets the system pick a free port, so the real address must be asked of the
        // running server.
        var hosting = new ConfigurationBuilder().AddInMemoryCollection([new("urls", "https://127.0.0.1:0")]).Build();
        using var server = LocalServer.Start(
            new(Path.Combine(Folder, "friend"), ContentFolder.Path) { Hosting = hosting, DemoPlayer = "newcomer" });
        // The port is known once it takes orders.
        server.Order("seed 1");
        var invitation = server.Invitation;
        // Changes just the last digit of the fingerprint, and surely to another one: a final 0
        // becomes 1, anything else becomes 0.
        Start("--server", invitation[..^1] + (invitation[^1] == '0' ? '1' : '0'));
        Play($"{Refused}\nexpect SelectableCommonDialog \"*another server*\"");
        // Gives the address without a fingerprint, which must be refused with a different message
        // than a wrong fingerprint.
        Game.Program = Game.Program with { Server = new(server.Address) };
        Play($"restart\n{Refused}\nexpect SelectableCommonDialog \"*Nobody vouches*\"");
        Game.Program = Game.Program with { Server = NamedServer.Parse(invitation) };
        Play($"restart\n{Begin}");
        // The last 64 characters of the invitation are the fingerprint, and the player's folder
        // for this server ends with them.
        Assert.EndsWith(invitation[^64..], PlayerFolder.Path);
    }

    [Fact]
    public void An_account_of_the_built_in_server_moves_with_its_folder()
    {
        Device = "old";
        Start("--tutorial", "end");
        Play(Begin);
        var account = Account;
        // The game is closed before its folder is moved, and Device must name the new folder
        // before the next start.
        Game.Dispose();
        Directory.Move(Path.Combine(Folder, "old"), Path.Combine(Folder, "new"));
        Device = "new";
        Start();
        Play(Enter);
        Assert.Equal(account, Account);
    }

    /// <summary>
    /// Restarts the game on the given server, or on the built-in one for null. The program is
    /// replaced by a changed copy, which counts from Game.Start on. It plays Enter, so Begin must
    /// have been played before.
    /// </summary>
    void PlayOn(LocalServer? server)
    {
        Game.Program = Game.Program with { Server = server == null ? null : new(server.Address) };
        Game.Start();
        Play(Enter);
    }
}
