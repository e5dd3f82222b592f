/*
 * Runs the game with its built-in server in a temporary folder and puts obstacles in its way: a
 * dead proxy, a taken port, damaged or locked files, a newer database. A test usually lets the
 * game reach a certain point, spoils something on disk or in the network, and plays on to see what
 * the player is told and whether "Try again" or a restart helps. Dispose restores the shared proxy
 * and removes the folder.
 */
using System.Net;
using System.Net.Sockets;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Drive;
using Lanelight.Engine;
using Lanelight.Server;
using Microsoft.Data.Sqlite;
using Web = System.Net.Http.HttpClient;

namespace Lanelight.Flows;

/// <summary>The game with its own server, on a machine that makes trouble.</summary>
public sealed class TroubleFlows : IDisposable
{
    const string Begin = """
        wait 1.5
        tap Title/Touch
        tap "I agree"
        wait for MenuContoller
        """;

    readonly string folder = Directory.CreateTempSubdirectory("lanelight-flow-").FullName;
    /// <summary>
    /// Taken before a test can replace it, since the default proxy is shared by the whole process
    /// and has to be put back.
    /// </summary>
    readonly IWebProxy systemProxy = Web.DefaultProxy;
    readonly Driver game;

    public TroubleFlows() => game = NewGame();

    string ServerFolder => Path.Combine(folder, "server");

    [Fact]
    public void A_proxy_is_not_asked_for_this_machine()
    {
        // Nothing is expected to answer at this proxy, and local addresses are not exempt, so the
        // page appears only if the game goes past it.
        Web.DefaultProxy = new WebProxy("http://127.0.0.1:1", BypassOnLocal: false);
        Play(Begin);
        Frame.Dialogs.Show<WebViewDialog>().Init(ClientConfig.FAQ_URL);
        Play("""expect WebViewDialog "Questions and answers" """);
    }

    [Fact]
    public void Pages_of_a_server_that_no_browser_trusts_are_shown_by_the_game_also_on_the_way_to_the_title()
    {
        Play("""
            player regular
            expect Home/Live
            """);
        ClientConfig.Server = new(ClientConfig.ServerAddress, fingerprint: new('0', 64));
        Play("""
            server set clientStatus obsolete
            tap "Presents"
            tap "Show me how"
            expect WebViewDialog "Fetch a new version"
            expect Title/Touch
            shot update-at-title
            """);
    }

    [Fact]
    public async Task A_page_is_shown_without_a_picture_that_is_missing()
    {
        // Port 0 lets the system choose a free one, which LocalEndpoint then gives for the page's
        // address.
        using var site = new TcpListener(IPAddress.Loopback, 0);
        site.Start();
        var served = Task.Run(() =>
        {
            using var visitor = site.AcceptSocket();
            visitor.Receive(new byte[4096]);
            // The answer names no length, so the page ends when the connection closes, which
            // happens as visitor is disposed. The picture's address has nobody to answer it.
            visitor.Send("HTTP/1.0 200 OK\r\n\r\n<img src='http://127.0.0.1:1/gone.png'><p>Still here</p>"u8);
        });
        Play("wait 1.5");
        Frame.Dialogs.Show<WebViewDialog>().Init($"http://{site.LocalEndpoint}/");
        Play("""expect WebViewDialog "Still here" """);
        await served;
    }

    [Fact]
    public void A_server_that_cannot_save_says_so_until_it_can()
    {
        // A file under the name of the server's folder keeps that folder from being made.
        File.WriteAllText(ServerFolder, "in the way");
        Play("""
            allow The server can't start
            tap "Try again"
            wait 1
            errors 2
            expect ConfirmCommonDialog "*allow the game to write there*"
            """);
        File.Delete(ServerFolder);
        // With the folder free, the next obstacle is the port, held by another listener until the
        // end of this block.
        using (var other = new TcpListener(IPAddress.Loopback, game.Session.Server!.Address.Port))
        {
            other.Start();
            Play("""
                allow The server can't 'on'
                tap "Try again"
                wait 1
                errors 3
                expect ConfirmCommonDialog "*couldn't be saved*"
                """);
        }
        // The server can start now, but registering the player fails once with status 507; the
        // second try has to get through.
        Play("""
            tap "Try again"
            allow account data register error
            server fail POST user 507
            tap Title/Touch
            tap "I agree"
            expect SelectableCommonDialog "*couldn't be saved*"
            tap "Try again"
            wait for MenuContoller
            """);
    }

    [Fact]
    public void Who_runs_a_server_on_the_players_from_home_is_told_to_join_it()
    {
        // This server holds the folder until the block ends. Only then can "Try again" start the
        // built-in one.
        using (var own = LocalServer.Start(new(ServerFolder, ContentFolder.Path)))
        {
            own.Order("seed 1");
            Play("""
                allow The server can't start
                expect ConfirmCommonDialog "*players from home*"
                """);
        }
        Play("""
            tap "Try again"
            wait 1.5
            tap Title/Touch
            tap "I agree"
            wait for MenuContoller
            """);
    }

    [Fact]
    public void Who_starts_an_older_version_is_told_to_update_it()
    {
        Play(Begin);
        // The server has to let go of the database before it is changed from outside.
        game.Session.Server!.Dispose();
        // Without pooling the file is closed at the end of the block, and no kept connection is in
        // the way of the restart.
        using (var players = new SqliteConnection($"Data Source={Path.Combine(ServerFolder, "players.db")};Pooling=False"))
        {
            players.Open();
            new SqliteCommand("UPDATE versions SET version = 999; PRAGMA application_id = 0", players).ExecuteNonQuery();
        }
        Play("""
            allow The server can't start
            restart
            expect ConfirmCommonDialog "*Please update the game*"
            """);
    }

    [Fact]
    public void A_player_who_was_lost_with_damaged_data_is_told_so_and_can_begin_anew()
    {
        Play(Begin);
        game.Session.Server!.Dispose();
        File.WriteAllText(Path.Combine(ServerFolder, "players.db"), "damaged");
        // The copy goes too, so that there is nothing from which the players could be restored.
        File.Delete(Path.Combine(ServerFolder, "players.copy"));
        Play("""
            allow saved players
            allow login error
            restart
            wait 1.5
            tap Title/Touch
            expect LostAccountDialog "*saved data was damaged*"
            tap "Begin anew"
            wait for MenuContoller
            """);
        Assert.Single(Directory.GetFiles(folder, "*.old"));
    }

    [Fact]
    public void A_player_whose_account_file_is_lost_is_still_known_to_the_built_in_server()
    {
        Play(Begin);
        var player = UserDataManager.Instance.UserInfo!.userId;
        game.Session.Dispose();
        // Overwrites each file whose name begins like this, so that none keeps its content. The
        // session was ended first and can't write them again.
        foreach (var file in Directory.GetFiles(folder, "EhNfQ7brV3f3cCIcW9O4OaZxwC0V6UH1*"))
            File.WriteAllBytes(file, new byte[17]);
        Play("""
            allow AccountData
            restart
            wait 1.5
            tap Title/Touch
            expect LostAccountDialog "*can't be read*one of these*"
            shot account-lost
            tap LostAccountDialog/Player0
            wait for MenuContoller
            """);
        Assert.Equal(player, UserDataManager.Instance.UserInfo!.userId);
        // A second restart without the dialog shows that the chosen account was saved and not just
        // used once.
        Play("""
            restart
            wait 1.5
            tap Title/Touch
            wait for MenuContoller
            """);
        Assert.Equal(player, UserDataManager.Instance.UserInfo!.userId);
    }

    [Fact]
    public void A_song_that_was_damaged_in_the_cache_is_fetched_again_before_it_is_played()
    {
        const string PlaySong = """
            live 24 easy
            wait 1
            """;
        Play($"player regular\nallow Delete Cache\n{PlaySong}");
        var chart = File.ReadAllBytes(ContentFolder.FileOf(AssetBundleNames.GetMusicScoreBundleName(24)));
        // The cached file is found by its content, which must match exactly one file.
        var cached = Directory.GetFiles(Path.Combine(folder, "data")).Single(file => File.ReadAllBytes(file).SequenceEqual(chart));
        // The length stays the same, so a look at the size alone would not reveal the damage. The
        // restart makes the game open the file anew.
        File.WriteAllBytes(cached, new byte[chart.Length]);
        Play($"restart\n{PlaySong}");
        Assert.Equal(chart, File.ReadAllBytes(cached));
    }

    [Fact]
    public void A_second_program_on_a_folder_says_so_and_touches_nothing()
    {
        // Plays the part of the first program: the lock stays open, shared with nobody, until the
        // test ends. It must remain the only entry in the folder.
        using var first = File.OpenHandle(Path.Combine(folder, "lock"), FileMode.Create, FileAccess.Write, FileShare.None);
        Play("""
            expect ConfirmCommonDialog "*already running*"
            shot folder-in-use
            tap "Close"
            wait end
            """);
        Assert.Single(Directory.GetFileSystemEntries(folder));
    }

    /// <summary>
    /// The game is disposed before the folder is deleted, because files that are still open could
    /// prevent that.
    /// </summary>
    public void Dispose()
    {
        Web.DefaultProxy = systemProxy;
        game.Dispose();
        App.Begin();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Pictures go beside the test program and not into the temporary folder, so they outlive the
    /// test.
    /// </summary>
    Driver NewGame() => new(new DriveOptions("") { Out = Path.Combine(AppContext.BaseDirectory, "pictures"), Data = folder });

    void Play(string script) => game.Play(script.Split('\n'));
}
