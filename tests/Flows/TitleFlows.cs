/*
 * Takes players through the title screen: a first start, a return, the move of an account to
 * another device, and the answers that keep the game from going on. Start restarts the game as the
 * device it names; the same name finds its saved player again, and a new name has none.
 * Server.Order changes how the server answers, and lasts or is used up independently of the game's
 * restarts. Begin and ComeBack are the two ways in, with and without the terms of service.
 */
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Play;
using Lanelight.Protocol;

namespace Lanelight.Flows;

public sealed class TitleFlows : FlowTest
{
    /// <summary>
    /// For a device without a player, which must agree to the terms before it gets in.
    /// </summary>
    const string Begin = """
        wait 1.5
        tap Title/Touch
        wait for TermsOfServiceFirstDialog
        tap "I agree"
        wait for ScreenLayerHeader
        """;

    /// <summary>
    /// For a known player. It doesn't tap the terms away, so it would be stuck if they were asked
    /// for again.
    /// </summary>
    const string ComeBack = """
        wait 1.5
        tap Title/Touch
        wait for ScreenLayerHeader
        """;

    /// <summary>
    /// Belongs to the game that is running now, so tests copy it before the next Start in order to
    /// compare.
    /// </summary>
    static ulong PlayerId => UserDataManager.Instance.UserInfo!.userId;

    /// <summary>
    /// Begins as a new player, returns with the same id and settings, returns once more with a
    /// damaged table cache, and at last starts as another device.
    /// </summary>
    [Fact]
    public void A_player_begins_and_is_known_from_then_on()
    {
        Start("first");
        // Reads the rules and then cancels. That must lead back to the title, from which Begin
        // starts over as if nothing had happened.
        Play("""
            wait 1.5
            tap Title/Touch
            tap "Read the rules"
            tap Thanks
            tap Close
            tap Cancel
            gone TermsOfServiceFirstDialog
            """);
        Play(Begin);
        Play("expect Header 30,000");
        var player = PlayerId;
        // Saved to the device rather than set in the running game, so that only a restart which
        // loads the settings can bring 8.5 back.
        var settings = PersistentDataUtility.LoadLiveSettingsData()!;
        settings.hiSpeed = 8.5f;
        PersistentDataUtility.SaveLiveSettingsData(settings);

        Start("first");
        Play(ComeBack);
        Assert.Equal(player, PlayerId);
        Assert.Equal(8.5f, RhythmGameStartData.Instance.HiSpeed);

        // Tables that got lost or damaged are fetched again.
        File.WriteAllText(Path.Combine(PlayerFolder.Path, "master", "cache"), "damaged");
        // The cache was overwritten before this start, and the game must still get in. Finding
        // band 1 afterwards shows that the tables are whole again.
        Start("first");
        Play("allow master data load error");
        Play(ComeBack);
        Assert.NotNull(MasterDataManager.Instance.GetMasterBand(1));

        Start("second");
        Play(Begin);
        Assert.NotEqual(player, PlayerId);
    }

    /// <summary>
    /// Looks right after the start, with no script in between that would let the notes move on from
    /// their first places.
    /// </summary>
    [Fact]
    public void The_first_picture_has_its_notes_on_the_road()
    {
        Start("device");
        var notes = Scene.Find("Title/Road")!.Children.Where(child => child.Name == "Note").ToArray();
        Assert.NotEmpty(notes);
        Assert.All(notes, static note => Assert.InRange(note.Y, -500, -80));
    }

    [Fact]
    public void An_account_moves_to_another_device()
    {
        Start("old");
        Play(Begin);
        var player = PlayerId;
        // Filled by the callback once the server has answered. The wait below gives it time, and
        // the later script needs the id from it.
        UserInherit? takeOver = null;
        VaskAPIExecutor.Instance.Execute(
            new PostTakeOverSettingAPI(new() { inheritId = "", password = "rehearsal7" }), request => takeOver = request.Response);
        Play("wait 0.5");

        Start("new");
        Play(Begin);
        // The new device gets a player of its own first, so that the move has somebody to replace
        // and must ask about them.
        var present = PlayerId;
        Start("new");
        // A wrong password is refused first. The five Backspaces then remove the five letters of
        // "wrong" before the right one is typed. The present player is given a password before
        // being let go, and after that the title is entered again as the player who moved.
        Play($"""
            wait 1.5
            tap MenuButton
            tap "Bring your account here"
            tap TakeoverInputDialog/Id
            type {takeOver!.inheritId}
            tap TakeoverInputDialog/Password
            type wrong
            tap "Find my account"
            wait for ConfirmCommonDialog
            expect ConfirmCommonDialog "No account has this id and password."
            tap ConfirmCommonDialog/ConfirmButton
            tap TakeoverInputDialog/Password
            key Backspace
            key Backspace
            key Backspace
            key Backspace
            key Backspace
            type rehearsal7
            tap "Find my account"
            wait for TakeoverInputConfirmDialog
            expect TakeoverInputConfirmDialog "Rank 1"
            tap "Yes. Bring it here"
            expect PresentPlayerLeavesDialog "Minato"
            tap "Set a password"
            expect Setting/Description "*with the same --server line*"
            tap Setting/Password
            type comeback8
            tap Setting/OkButton
            expect Finished/Password "comeback8"
            tap FinishButton
            shot present-player-leaves
            tap "Let it go"
            wait for ConfirmCommonDialog
            expect ConfirmCommonDialog "Welcome back"
            tap ConfirmCommonDialog/ConfirmButton
            wait 1.5
            tap Title/Touch
            tap VoiceDLConfirmDialog/CancelButton
            wait for ScreenLayerHeader
            """);
        Assert.Equal(player, PlayerId);
        Assert.NotEqual(player, present);

        // The old device still remembers the account that has moved. It is told so and can only
        // begin with a new player.
        Start("old");
        Play("""
            allow login error
            wait 1.5
            tap Title/Touch
            expect LostAccountDialog "*on another device now*"
            tap "Begin anew"
            wait for ScreenLayerHeader
            """);
        Assert.NotEqual(player, PlayerId);
    }

    /// <summary>
    /// Goes through an outdated game, a server that answers 503 and a server that can't be reached.
    /// Only the first needs a restart; the others come up at the title of the same running game.
    /// </summary>
    [Fact]
    public void The_title_tells_why_it_goes_no_further()
    {
        Start("first");
        Play(Begin);

        Server.Order("set clientStatus obsolete");
        Start("first");
        Play("""
            wait 1.5
            tap Title/Touch
            wait for AppUpdateDialog
            tap "Show me how"
            """);
        Play($"opened {ClientConfig.STORE_PAGE_URL}");

        // The status is put right before the next failure is ordered, as the dialog about the
        // update would otherwise come up again.
        Server.Order("set clientStatus latest");
        Server.Order("fail GET application 503");
        Play("""
            allow master data version download error
            tap Title/Touch
            wait for WebViewDialog
            wait 1
            expect WebViewDialog "Back in a moment"
            tap WebViewDialog/Window/Buttons/Row/ConfirmButton
            """);

        Play("gone WebViewDialog");
        Server.Order("off");
        Play("""
            allow ConnectFailure
            allow login error
            wait 1.5
            tap Title/Touch
            wait for Layer_TopMost/SelectableCommonDialog
            """);
        // The server has to be back before "Try again" is tapped, and that one retry must then
        // lead all the way in.
        Server.Order("on");
        Play("""
            tap "Try again"
            wait for ScreenLayerHeader
            """);
    }

    /// <summary>
    /// Two different refusals, 403 for a moved account and 401 for a lost login, must end in the
    /// same message and at the title.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_game_whose_account_is_played_elsewhere_goes_back_to_the_title(bool hasMoved)
    {
        Start("first");
        Play(Begin);
        Server.Order(hasMoved ? "fail * * 403 account_moved" : "fail * * 401 not_logged_in");
        // Any request would do here; it is only sent to run into the refusal. Nothing lifts the
        // order before ComeBack, which has to get in again all the same.
        VaskAPIExecutor.Instance.Execute(new SuiteUserAPI());
        Play("""
            expect ConfirmCommonDialog "*played somewhere else*"
            tap ConfirmCommonDialog/ConfirmButton
            """);
        Play(ComeBack);
    }
}
