/*
 * Checks how dialogs open, stack, close and queue, and which of them gets the back key, Enter and
 * Space. The constructor opens the screen, and Tell shows a plain message on the dialog layer.
 * Opening and closing take game time, so the tests wait between actions, mostly 0.3 seconds. While
 * a dialog is open Gestures is disabled, and several tests check that it comes back once the last
 * one is gone.
 */
using Lanelight.Engine;
using Lanelight.Frame;
using static Lanelight.Frame.DialogManager;

namespace Lanelight.Game.Tests.Frame;

public sealed class DialogTests : FrameTest
{
    public DialogTests() => Open();

    static SceneObject Layer => Screens.GetLayerObject(DisplayLayerType.Layer_Dialog)!;

    static ConfirmCommonDialog Tell(Action? onPress = null, eDialogSize size = eDialogSize.Default) =>
        (ConfirmCommonDialog)DialogManager.Instance.ShowConfirmCommonDialog(Layer, "Title", "Text", onPress, "OK", dialogSize: size)!;

    [Fact]
    public void Stacked_dialogs_close_one_at_a_time_by_the_back_key()
    {
        AbstractDialog[] dialogs = [Tell(), Tell(), Tell()];
        Seconds(0.3);
        // Goes from the top of the stack down: each press of the back key closes just the front
        // dialog, and gestures stay off until all three are gone.
        for (var open = 3; open > 0; open--)
        {
            Assert.Equal(open, Layer.Children.Count);
            Assert.False(Gestures.Enabled);
            Back();
            Seconds(0.3);
            Assert.Equal(AbstractDialog.DialogState.Closed, dialogs[open - 1].CurrentState);
        }
        Assert.Empty(Layer.Children);
        Assert.True(Gestures.Enabled);
    }

    [Fact]
    public void What_a_button_calls_runs_before_the_window_closes_and_only_once()
    {
        List<AbstractDialog.DialogState> states = [];
        ConfirmCommonDialog dialog = null!;
        // The callback reads the variable, not the value it has now. It runs only on a tap, long
        // after Tell has returned and set it.
        dialog = Tell(() => states.Add(dialog.CurrentState), eDialogSize.VerySmall);
        Seconds(0.3);
        Tap(dialog.ConfirmButton);
        Tap(dialog.ConfirmButton);
        Seconds(0.5);
        // A single Show means that the callback ran once, before the dialog began to close.
        Assert.Equal([AbstractDialog.DialogState.Show], states);
        Assert.False(dialog.Exists());
    }

    [Fact]
    public void Enter_and_Space_press_the_main_button_in_front_once_it_may_be_pressed()
    {
        Scene.Add(new SceneObject("Keys", new MainButtonKey()));
        List<string> told = [];
        _ = Tell(() => told.Add("lower"));
        // This one gives fingers half a second to let go.
        Dialogs.Show<Lanelight.Events.ItemExchangeConfirmDialog>(() => told.Add("upper"), () => told.Add("cancel"));
        // At 0.3 seconds the upper dialog doesn't accept keys yet. The next wait brings it to 0.6,
        // past its half second.
        Seconds(0.3);
        Press(Key.Enter);
        Assert.Empty(told);

        Seconds(0.3);
        Press(Key.Space);
        Assert.Equal(["upper"], told);

        // The second half of a double press isn't for the next dialog.
        Seconds(0.3);
        Press(Key.Space);
        Assert.Equal(["upper"], told);
        Seconds(0.3);
        // The lower dialog gets this key only now that the upper one is gone and the keys have
        // been quiet for a while.
        Press(Key.Enter);
        Assert.Equal(["upper", "lower"], told);
    }

    [Fact]
    public void A_dialog_that_comes_by_itself_takes_no_key_that_was_meant_for_what_lay_there_before()
    {
        Scene.Add(new SceneObject("Keys", new MainButtonKey()));
        List<string> told = [];
        Seconds(1);
        _ = Tell(() => told.Add("ok"));
        // Keys at 0.2 and 0.5 seconds are both dropped, and the one at 0.8 is taken.
        Seconds(0.2);
        Press(Key.Enter);
        // Nor the next of somebody who keeps pressing.
        Seconds(0.3);
        Press(Key.Enter);
        Assert.Empty(told);
        Seconds(0.3);
        Press(Key.Enter);
        Assert.Equal(["ok"], told);

        // With no key pressed in between, 0.6 seconds are enough.
        _ = Tell(() => told.Add("seen"));
        Seconds(0.6);
        Press(Key.Enter);
        Assert.Equal(["ok", "seen"], told);
    }

    [Fact]
    public void The_back_key_cancels_unless_told_to_agree()
    {
        List<string> told = [];
        foreach (var agrees in (bool[])[false, true])
        {
            var dialog = DialogManager.Instance
                .ShowSelectableDialog(Layer, "", "", () => told.Add("ok"), () => told.Add("cancel"))!
                .Get<SelectableCommonDialog>()!;
            // The flag moves the back key from the cancel button to the OK button, so the two
            // rounds give "cancel" and then "ok".
            if (agrees)
                dialog.SetReplaceBackKeyTargetButtonFlag();
            Seconds(0.3);
            Back();
            Seconds(0.3);
        }
        Assert.Equal(["cancel", "ok"], told);
    }

    [Fact]
    public void A_dialog_that_needs_no_button_for_the_back_key_hears_it_only_in_front()
    {
        var lower = Dialogs.Show<Lanelight.Cards.TotalParamDetailDialog>();
        var upper = Tell();
        Seconds(0.3);
        // Only the front dialog may react. If the lower one listened too, a single press would
        // close both.
        Back();
        Seconds(0.3);
        Assert.Equal((true, false), (lower.Exists(), upper.Exists()));

        var opening = Dialogs.Show<Lanelight.Cards.TotalParamDetailDialog>();
        // This press comes with no wait, while the dialog is still opening. It must close that
        // dialog and not fall through to the lower one.
        Back();
        Seconds(0.3);
        Assert.Equal((true, false), (lower.Exists(), opening.Exists()));
    }

    [Fact]
    public void A_scene_that_ends_under_a_dialog_gives_gestures_back()
    {
        Tell();
        Tell();
        Scene.Register("next", () => []);
        // The scene goes away with two dialogs still open and never closed. Both must give up
        // their hold on gestures, or these would stay disabled for good.
        Scene.Load("next");
        Step();
        Assert.True(Gestures.Enabled);
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_queue_shows_one_dialog_after_another_and_stops()
    {
        var queue = DialogQueueManager.Instance;
        var dialogs = Enumerable.Range(0, 3)
            .Select(_ => DialogManager.Instance.InstantiateConfirmCommonDialog(null, eDialogType.ConfirmCommonDialog)!).ToList();
        foreach (var dialog in dialogs)
            queue.Enqueue(dialog);
        // Enqueueing alone starts nothing; the dialogs stay Initialized until Play.
        Seconds(0.5);
        Assert.All(dialogs, dialog => Assert.Equal(AbstractDialog.DialogState.Initialized, dialog.CurrentState));

        queue.Play();
        foreach (var dialog in dialogs)
        {
            Seconds(0.3);
            Assert.Equal(AbstractDialog.DialogState.Show, dialog.CurrentState);
            // Closing one dialog brings up the next, so no two are ever in the Show state here.
            Assert.Single(dialogs, other => other.CurrentState == AbstractDialog.DialogState.Show);
            dialog.Close();
            Seconds(0.3);
        }
        Assert.Equal((DialogQueueManager.QueueState.Stop, 0), (queue.CurrentState, queue.QueueCount));
    }

    [Fact]
    public void A_queued_dialog_that_goes_before_its_turn_is_passed_over()
    {
        var dialogs = Enumerable.Range(0, 4).Select(_ => Dialogs.QueueTell("word_confirm", new("Text"))).ToList();
        // The second dialog is closed and the third destroyed while the first still shows. When
        // that one closes, the queue must skip both and reach the fourth instead of waiting for
        // them.
        dialogs[1].Close();
        dialogs[2].Object.Destroy();
        dialogs[0].Close();
        Seconds(0.5);
        Assert.Equal(AbstractDialog.DialogState.Show, dialogs[3].CurrentState);

        dialogs[3].Close();
        Seconds(0.3);
        Assert.True(Gestures.Enabled);
        Assert.Equal(DialogQueueManager.QueueState.Stop, DialogQueueManager.Instance.CurrentState);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_dialog_closes_although_its_callback_fails()
    {
        static void Fail() => throw new InvalidOperationException();
        var message = Dialogs.Tell("word_confirm", new("Text"), Fail);
        var question = Dialogs.Ask("word_confirm", new("Text"), Fail, Fail);
        // The question opened last and lies in front, so it goes first. Both dialogs must close
        // and each failure must leave one error line.
        foreach (var button in (VaskUIButton[])[question.CancelButton, message.ConfirmButton])
        {
            Seconds(0.3);
            button.OnClick();
        }
        Seconds(0.3);
        Assert.False(message.Exists() || question.Exists());
        Assert.Equal(2, Errors.Count);
    }

    /// <summary>
    /// The steps lie between 4 and 5 lines and between 9 and 10. The heights are those of
    /// VerySmall, Small and Default.
    /// </summary>
    [Theory]
    [InlineData(1, 320)]
    [InlineData(4, 320)]
    [InlineData(5, 480)]
    [InlineData(9, 480)]
    [InlineData(10, 600)]
    public void A_message_gets_the_smallest_window_that_holds_it(int lines, float height)
    {
        var dialog = Dialogs.Tell("word_confirm", new(string.Join('\n', Enumerable.Repeat("A line", lines))));
        Assert.Equal(height, dialog.Object.Child("Window")!.Get<Sprite>()!.Height);
    }

    [Fact]
    public void A_dialog_keeps_its_template_s_texts_and_opens_in_front_of_the_others()
    {
        // This message is on a higher layer than a dialog gets by default, so the next one has to
        // be placed above it to be foremost.
        Dialogs.Tell("word_confirm", new("Text"), layer: DisplayLayerType.Layer_DialogTop);
        var dialog = Dialogs.Show<Boot.TakeoverInputConfirmDialog>();
        Seconds(0.3);
        Assert.Equal(Templates.Word("dialog_takeOver_titleConfirm"), dialog.TitleLabel.Text);
        Assert.True(SceneObjectUtility.IsForemostObject(dialog.OkButton));
    }

    [Theory]
    [InlineData(eDialogSize.Default, 600)]
    [InlineData(eDialogSize.Small, 480)]
    [InlineData(eDialogSize.VerySmall, 320)]
    public void Buttons_keep_their_distance_to_the_edge(eDialogSize size, float height)
    {
        var dialog = Tell(size: size);
        Seconds(0.3);
        var window = dialog.Object.Child("Window")!;
        var button = window.ToLocal(dialog.ConfirmButton.Object.WorldPosition);
        Assert.Equal(height, window.Get<Sprite>()!.Height);
        // The window's origin is its centre, so its lower edge lies at -height / 2 and the button
        // 65 above that: for 600 this gives 65 - 300 = -235.
        Assert.Equal(65 - height / 2, button.Y, 0.5f);
    }
}
