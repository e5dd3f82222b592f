using Lanelight.Engine;
using Lanelight.Frame;
using static Lanelight.Frame.DialogManager;

namespace Lanelight.Game.Tests.Frame;

public sealed class DialogTests : FrameTest
{
    public DialogTests() => Open();

    static SceneObject Layer => Screens.GetLayerObject(DisplayLayerType.Layer_Dialog)!;

    static ConfirmCommonDialog Tell(Action? onPress = null, eDialogSize size = eDialogSize.Default) =>
        (ConfirmCommonDialog)Dialogs.ShowConfirmCommonDialog(Layer, "Title", "Text", onPress, "OK", dialogSize: size)!;

    [Fact]
    public void Stacked_dialogs_close_one_at_a_time_by_the_back_key()
    {
        AbstractDialog[] dialogs = [Tell(), Tell(), Tell()];
        Seconds(0.3);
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
        dialog = Tell(() => states.Add(dialog.CurrentState), eDialogSize.VerySmall);
        Seconds(0.3);
        Tap(dialog.ConfirmButton);
        Tap(dialog.ConfirmButton);
        Seconds(0.5);
        Assert.Equal([AbstractDialog.DialogState.Show], states);
        Assert.False(dialog.Exists());
    }

    [Fact]
    public void The_back_key_cancels_unless_told_to_agree()
    {
        List<string> told = [];
        foreach (var agrees in (bool[])[false, true])
        {
            var dialog = Dialogs.ShowSelectableDialog(Layer, "", "", () => told.Add("ok"), () => told.Add("cancel"))!.Get<SelectableCommonDialog>()!;
            if (agrees)
                dialog.SetReplaceBackKeyTargetButtonFlag();
            Seconds(0.3);
            Back();
            Seconds(0.3);
        }
        Assert.Equal(["cancel", "ok"], told);
    }

    [Fact]
    public void A_scene_that_ends_under_a_dialog_gives_gestures_back()
    {
        Tell();
        Tell();
        Scene.Register("next", () => []);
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
            .Select(_ => Dialogs.InstantiateConfirmCommonDialog(null, eDialogType.ConfirmCommonDialog)!).ToList();
        foreach (var dialog in dialogs)
            queue.Enqueue(dialog);
        Seconds(0.5);
        Assert.All(dialogs, dialog => Assert.Equal(AbstractDialog.DialogState.Initialized, dialog.CurrentState));

        queue.Play();
        foreach (var dialog in dialogs)
        {
            Seconds(0.3);
            Assert.Equal(AbstractDialog.DialogState.Show, dialog.CurrentState);
            Assert.Single(dialogs, other => other.CurrentState == AbstractDialog.DialogState.Show);
            dialog.Close();
            Seconds(0.3);
        }
        Assert.Equal((DialogQueueManager.QueueState.Stop, 0), (queue.CurrentState, queue.QueueCount));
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
        Assert.Equal(65 - height / 2, button.Y, 0.5f);
    }
}
