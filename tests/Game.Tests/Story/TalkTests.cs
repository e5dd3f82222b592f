/*
 * Drives the talk window through simulated time and taps, first alone and then as part of a
 * costume viewer that loads a member's model. Say starts a page whose callbacks raise the
 * counters, and the tests compare these with what is visible after a given number of seconds. The
 * viewer tests go through Viewer, which gives the player the lines before initializing, and Show,
 * which steps frames until the model is there. xUnit makes a new instance for each test, so
 * counters and window start fresh.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Game.Tests.Frame;
using Lanelight.Protocol;
using Lanelight.Story;
using static Lanelight.Cards.CharacterCostumeViewer;

namespace Lanelight.Game.Tests.Story;

/// <summary>The talk window, by itself and below a member in a menu.</summary>
public sealed class TalkTests : FrameTest
{
    readonly SceneObject layer;
    readonly TalkWindow window = TalkWindow.StoryTemplate();
    /// <summary>
    /// Raised only by the callbacks given in Say, and not reset between pages, so a test with
    /// several pages expects running totals.
    /// </summary>
    int letters, halves, ends;

    public TalkTests()
    {
        Scene.Add(new SceneObject("Managers", new SoundManager(), new MasterDataManager(), new UserDataManager()));
        MasterDataManager.Instance.UseBuiltTables();
        Open();
        layer = Screens.GetLayerObject(DisplayLayerType.Layer_UI)!;
        layer.AddChild(window.Object.SetLayerBelow(layer.Layer));
    }

    /// <summary>
    /// Plays one page under a voice name that is not to be found, so the letters set the pace. The
    /// name is passed empty, yet the label is expected to read Isolde.
    /// </summary>
    void Say(string words, bool closes = false)
    {
        window.SetWordsInfo(1, "", words, "no such voice", EmotionType.Normal,
            () => ends++, (_, _) => letters++, (_, _) => halves++, closes);
        window.Play();
    }

    CharacterCostumeViewer Viewer(params uint[] lines)
    {
        UserCommonsLook[] owned = [.. lines.Select(id => new UserCommonsLook { lookId = id })];
        // The entry's key must be the one given to Initialize below, and the map must be filled
        // first, because the viewer picks its line from it there.
        UserDataManager.Instance.UpdateCommonsLookMap(new() { entries = new() { ["menu"] = new() { entries = owned } } });
        var viewer = InstantiateViewer(layer);
        viewer.Initialize("menu", Side.Right);
        return viewer;
    }

    /// <summary>
    /// Waits for the callback instead of a fixed time, since the model is loaded in the background.
    /// </summary>
    static void Show(CharacterCostumeViewer viewer)
    {
        var isShown = false;
        viewer.ShowModel(() => isShown = true);
        StepUntil(() => isShown);
    }

    static TalkWindow WindowOf(CharacterCostumeViewer viewer) => viewer.frontLayer.Children[0].Get<TalkWindow>()!;

    [Fact]
    public void Letters_come_at_their_pace_and_the_page_waits_for_a_tap()
    {
        Say("0123456789");
        // At 0.88 s nine of the ten letters stand, and at 0.95 s all of them. The half-step
        // callback comes 19 times for ten letters, one short of two for each.
        Seconds(0.2 + 0.68);
        Assert.Equal(("012345678", "Isolde"), (window.GetVisibleWords(), window.nameLabel.Text));
        Assert.Equal(("text_window_corv", "name_plate_corv"), (window.frameSprite.Image?.Name, window.nameFrameSprite.Image?.Name));
        Seconds(0.07);
        Assert.Equal((10, 19, true), (letters, halves, window.endIconObj.Active));

        Seconds(5);
        Assert.Equal(0, ends);
        Tap(window.Object);
        // The first tap has already ended the page, so this one must not count again.
        Tap(window.Object);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void A_first_tap_shows_all_and_a_page_that_follows_a_closing_window_opens_it_again()
    {
        Say("Not all of this is written yet", closes: true);
        Seconds(0.4);
        // After 0.4 s the text is still being written, so this tap only completes it and the end
        // waits for the next one.
        Tap(window.Object);
        Assert.Equal((window.Words, 0), (window.GetVisibleWords(), ends));
        Tap(window.Object);
        Say("Next");
        Seconds(1);
        Assert.Equal(("Next", 1, 1), (window.GetVisibleWords(), ends, window.WindowObject.Scale.X));
    }

    [Fact]
    public void Automatic_and_skipped_pages_end_by_themselves_and_only_once()
    {
        window.SetAutoMode(true);
        Say("Hi");
        // An automatic page of two letters ends between 3.1 and 3.5 s after it starts.
        Seconds(3.1);
        Assert.Equal(0, ends);
        Seconds(0.4);
        Assert.Equal(1, ends);

        Say("Hi");
        Seconds(1);
        Tap(window.Object);
        // Runs well past the moment of the automatic end, so a timer left over from before the tap
        // would raise the count to three.
        Seconds(4);
        Assert.Equal(2, ends);

        // Turned off meanwhile, the page shows at once that it waits for a tap.
        Say("Hi");
        Seconds(1);
        window.SetAutoMode(false);
        Seconds(0.05);
        Assert.Equal((2, true), (ends, window.endIconObj.Active));
        // The page is already waiting, so turning the mode on ends it within the call, with no
        // frame stepped.
        window.SetAutoMode(true);
        Assert.Equal(3, ends);

        window.SetSkipMode(true);
        // In skip mode the end is called back inside Play, before any frame.
        Say("A long page that nobody reads");
        Assert.Equal(4, ends);
    }

    [Fact]
    public void A_member_appears_at_their_side_and_without_a_voice_speaks_with_the_letters()
    {
        var viewer = Viewer(42);
        Show(viewer);
        viewer.Talk();
        var figure = viewer.Object.GetBelow<VaskDeformModel>()!;
        // Max runs through the whole sequence at once, so 600 frames pass here. The mouth must
        // have opened fully at some point and be closed again after the last one.
        var widest = Enumerable.Range(0, 600).Max(_ =>
        {
            Step();
            return figure.Parameters![VaskDeformVoice.Mouth];
        });

        var line = MasterDataManager.Instance.GetMasterCommonsLook(42)!;
        Assert.Equal((4u, "004_casual", 385), (viewer.CharacterId, viewer.CurrentLoadingLookResourceKey, figure.Object.X));
        // The window breaks the line to fit its width, so line breaks are turned back into spaces
        // before comparing with the table.
        Assert.Equal((line.serif, line.motion),
            (WindowOf(viewer).GetVisibleWords().Replace('\n', ' '), figure.Motion!.currentMotion.name));
        Assert.Equal((1, 0), (widest, figure.Parameters![VaskDeformVoice.Mouth]));

        // The same model is still loaded, so the state is complete at once, without a step.
        viewer.Initialize("menu", Side.Left);
        Assert.Equal(State.LoadComplete, viewer.CurrentState);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Neither_an_unknown_line_nor_a_missing_model_keeps_a_screen_waiting()
    {
        // An unknown line falls back to character 1 in casual dress and logs one error; the
        // missing model below adds the second, and the callback that Show waits for still comes.
        var viewer = Viewer(99999);
        Assert.Equal((1u, "001_casual", 1), (viewer.CharacterId, viewer.CurrentLoadingLookResourceKey, Errors.Count));
        viewer.ReloadModel("001_missing");
        Show(viewer);
        viewer.Talk();
        Seconds(1);
        Assert.Equal((State.Show, "Hello!", 2), (viewer.CurrentState, WindowOf(viewer).GetVisibleWords(), Errors.Count));
    }

    [Fact]
    public void A_screen_that_has_left_is_not_called_back()
    {
        var (viewer, calls) = (Viewer(42), 0);
        viewer.ShowModel(() => calls++);
        viewer.Exit();
        viewer.Initialize("menu", Side.Left);
        // Each round lets the background work finish before the frame that can pick it up. The new
        // load thus completes, while the callback dropped by Exit gets every chance to come and
        // must not.
        for (var i = 0; i < 30; i++, Step())
            Background.WaitForIdle(TimeSpan.FromSeconds(5));
        Assert.Equal((0, State.LoadComplete), (calls, viewer.CurrentState));
    }
}
