/*
 * Plays until life runs out, then buys another one from a real local server. A test begins a
 * chart, logs in and takes away the whole life at one stroke, which brings up the offer to play
 * on; then it taps buttons or strokes keys and compares the stars before and after. Logging in has
 * to come before the first look at the stars, since they are read from the user data. Taps go
 * through screen positions and so meet whatever lies there, as a finger would.
 */
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Server;

namespace Lanelight.Game.Tests.Play;

/// <summary>A life that has run out, with a server that sells another one.</summary>
public sealed class ContinueTests : LivePlayTest
{
    readonly LocalServer server;

    public ContinueTests()
    {
        // Runs for each test, as xUnit makes a new instance for each. The client's settings are
        // static and outlive a test, so the address of the new server is set and the old status
        // cleared every time.
        server = LocalServer.Start(
            new(Path.Combine(App.DataFolder, "server"), ServerOptions.BuiltContent) { Tutorial = TutorialState.end });
        ClientConfig.ServerAddress = server.Address;
        ClientConfig.CurrentAppStatus = null;
    }

    /// <summary>
    /// Reads the count afresh at each use, so a test that wants to compare has to keep the earlier
    /// value in a local.
    /// </summary>
    static uint Stars => UserDataManager.Instance.UserInfo!.freeStar;

    static SelectableCommonDialog Dialog => Scene.Find<SelectableCommonDialog>()!;

    /// <summary>
    /// Undoes things in the reverse order of construction, where the base constructor ran before
    /// the server started.
    /// </summary>
    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// The order to the server makes the first purchase fail, which must cost nothing and bring up
    /// a different dialog whose OK button tries again. The second try succeeds, so the order is
    /// spent after one request.
    /// </summary>
    [Fact]
    public void Stars_buy_a_full_life_even_after_the_first_try_failed()
    {
        Begin(["#00111:01010101"]);
        LogIn();
        var stars = Stars;
        server.Order("fail POST user/{user}/music/{music}/continue cut");

        Record.AddIPower(-Record.iPower);
        StepUntil(() => Dialog is RhythmGameContinueDialog { CurrentState: AbstractDialog.DialogState.Show });
        Press(Dialog.OkButton);
        StepUntil(() => Dialog is { CurrentState: AbstractDialog.DialogState.Show } and not RhythmGameContinueDialog);
        Assert.Equal(stars, Stars);
        Press(Dialog.OkButton);

        StepUntil(() => Game.GameStateCurrent_ == GameState.PlayingSound);
        Assert.Equal((stars - GameDefine.CONTINUE_STAR, 1000), (Stars, Record.iPower));
        // Life stays at 1000 although 100 are taken: damage has no effect straight after a
        // continue.
        Record.AddIPower(-100);
        Assert.Equal(1000, Record.iPower);
    }

    /// <summary>Returns the offer to play on, and the stars that the player has then.</summary>
    (SelectableCommonDialog Offer, uint Stars) LoseAllLife()
    {
        Begin(["#00111:01010101"]);
        LogIn();
        Record.AddIPower(-Record.iPower);
        // Waits just until the offer exists, not until it is shown, so that the strokes which
        // follow also fall into its opening.
        StepUntil(() => Dialog is RhythmGameContinueDialog);
        return (Dialog, Stars);
    }

    /// <summary>
    /// Thirty rounds of two taps, two steps apart, make 120 steps, far more than the 45 that Press
    /// waits. The offer must hold out as long as the taps go on, and take one after a quiet spell.
    /// </summary>
    [Fact]
    public void Fingers_that_still_hammer_on_the_lanes_buy_nothing()
    {
        var (offer, stars) = LoseAllLife();
        for (var tap = 0; tap < 30; tap++)
        {
            Tap(offer.OkButton);
            Tap(offer.CancelButton);
        }

        Assert.Equal((AbstractDialog.DialogState.Show, stars), (offer.CurrentState, Stars));
        Press(offer.OkButton);
        StepUntil(() => Stars < stars);
    }

    /// <summary>
    /// Seventy strokes go over the seven lanes ten times. Afterwards Tap is used without the wait
    /// of Press: strokes on keys, unlike taps, mustn't hold up the button.
    /// </summary>
    [Fact]
    public void Lane_keys_press_no_button_that_lies_over_their_lanes()
    {
        var (offer, stars) = LoseAllLife();
        for (var stroke = 0; stroke < 70; stroke++)
        {
            Input.KeyDown(LaneKeys.KeyOf(stroke % 7));
            Step(3);
            Input.KeyUp(LaneKeys.KeyOf(stroke % 7));
            Step(3);
        }

        // Makes sure that the OK button really lies over a lane; otherwise the test would pass
        // without showing anything.
        Assert.Contains(offer.OkButton.Object, Enumerable.Range(0, 7).Select(lane => Scene.ObjectAt(Lane(lane))));
        Assert.Equal((AbstractDialog.DialogState.Show, stars), (offer.CurrentState, Stars));
        Tap(offer.OkButton);
        StepUntil(() => Stars < stars);
    }

    /// <summary>
    /// The hold runs from bar 3 to bar 4. The key goes up while the offer is open and comes back
    /// once the song plays, and both head and end must still be perfect.
    /// </summary>
    [Fact]
    public void A_long_note_goes_on_under_the_key_that_comes_back_after_a_continue()
    {
        Begin(["#00351:01", "#00451:01"]);
        LogIn();
        StepTo(3 * BarSteps);
        Input.KeyDown(LaneKeys.KeyOf(1));
        Step(30);
        Record.AddIPower(-Record.iPower);
        StepUntil(() => Dialog is RhythmGameContinueDialog { CurrentState: AbstractDialog.DialogState.Show });
        Input.KeyUp(LaneKeys.KeyOf(1));
        Press(Dialog.OkButton);

        StepUntil(() => Game.GameStateCurrent_ == GameState.PlayingSound);
        Input.KeyDown(LaneKeys.KeyOf(1));
        StepTo(4 * BarSteps);
        Input.KeyUp(LaneKeys.KeyOf(1));
        Step(2);

        Assert.Equal(2, Record.perfectCount);
    }

    /// <summary>
    /// The order matters: the account must be made and saved before the login that follows, and the
    /// user's data come last.
    /// </summary>
    static void LogIn()
    {
        Ask(new PostUserAPI(new()), account => UserAccountManager.Instance.SaveAccountData(account, isAPI: true));
        Ask(new UserAuthAPI(), _ => { });
        Ask(new SuiteUserAPI(), _ => { });
    }

    /// <summary>
    /// Turns a request into a blocking call by stepping the scene until it is done. A request that
    /// fails never sets isDone, so the wait isn't fulfilled.
    /// </summary>
    static void Ask<A, B>(APICaller<A, B> caller, Action<B> take)
    {
        var isDone = false;
        VaskAPIExecutor.Instance.Execute(caller, request => isDone = request.CurrentState == APIState.SuccessComplete);
        caller.AddCallback(request => take(request.Response!));
        StepUntil(() => isDone);
    }

    /// <summary>Offers take no taps at first.</summary>
    static void Press(VaskUIButton button)
    {
        Step(45);
        Tap(button);
    }

    /// <summary>
    /// Press and lift fall into the same step, the shortest tap there is; two more steps let it
    /// take effect.
    /// </summary>
    static void Tap(VaskUIButton button)
    {
        var place = Game.UICamera_.ToScreen(button.Object.WorldPosition);
        Input.Press(99, new(place.X, place.Y));
        Input.Lift(99);
        Step(2);
    }
}
