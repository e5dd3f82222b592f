/*
 * Holds the dialogs for a player who is short of boosts or of stars. CheckBeforeLive is the way in
 * before a live: it fetches the boosts, compares them with the saved setting, and either goes on
 * or shows LiveBoostLackDialog. The other two dialogs take no part in that check and are shown by
 * other code. The rows with a caption and an amount come from AmountRow, which keeps them alike.
 */
using Lanelight.Protocol;

namespace Lanelight.Events;

/// <summary>Asks whether to play with fewer boosts than the setting says, or to change the setting.</summary>
public sealed class LiveBoostLackDialog : SelectableCommonDialog, ITemplate
{
    /// <summary>
    /// Set after the dialog is shown, and handed over when the player presses the change button.
    /// </summary>
    Action? onClickChangeButton;

    public required Label SettingValueLabel { get; init; }
    public required Label CurrentLBLabel { get; init; }
    public required SceneObject Signs { get; init; }

    /// <summary>Fetches the player's boosts and goes on to the live: at once if they are enough, else when the player agrees.</summary>
    public static void CheckBeforeLive(Action goOn) => StaminaView.Refresh(held =>
    {
        // Holding exactly the set number is enough. The setting is at least 1, so a player with no
        // boosts gets the dialog too. If the fetch fails, this callback doesn't run, and neither
        // the live nor the dialog comes.
        if (held >= LiveBoostExpendDialog.SavedUseCount)
        {
            goOn();
            return;
        }
        // The way on to the live is the dialog's own callback, while the change button leads to
        // the settings instead. That path doesn't call goOn, so the live has to be started again
        // afterwards.
        var dialog = Dialogs.Show<LiveBoostLackDialog>(goOn);
        dialog.RegisterChangeButtonHandler(() => Dialogs.Show<LiveBoostExpendDialog>());
        dialog.Setup(held);
    });

    public static new SceneObject Template()
    {
        var dialog = new LiveBoostLackDialog
        {
            SettingValueLabel = Label("Setting", Type.Page),
            CurrentLBLabel = Label("Held", Type.Page.In(Palette.Pink)),
            Signs = StaminaObject.Signs(LiveBoostRules.MostPerLive, 44),
        };
        var change = Button("Change", Look.Second, Word("dialog_liveBoostLack_change"), 140, SmallButtonHeight)
            .Calls(dialog.OnClickChangeButton);
        var contents = Column(
            Label("Text", Type.Body, Word("dialog_liveBoostLack_message")),
            AmountRow("dialog_liveBoostLack_setting", dialog.SettingValueLabel).AddChild(change.At(186, 2)),
            AmountRow("dialog_liveBoostLack_held", dialog.CurrentLBLabel).AddChild(dialog.Signs.At(186, 0)));
        return Window(dialog, DialogSize.M, "dialog_liveBoostLack_title", contents);
    }

    /// <summary>A tray across a middle-sized window, with a caption and a number.</summary>
    internal static SceneObject AmountRow(string caption, Label amount) => Picture("Row", "tray", 548, 76).Object.AddChildren(
        Label("Caption", Type.Strong.In(Palette.Ink2), Word(caption)).ToTheRight().At(-250, 0),
        amount);

    public void Setup(uint lbCount)
    {
        var setting = LiveBoostExpendDialog.SavedUseCount;
        (SettingValueLabel.Text, CurrentLBLabel.Text) = ($"{setting}", $"{lbCount}");
        // Shows as many signs as the setting asks for and empties those that the player can't
        // fill. With a setting of 3 and 1 boost held, three signs show and the last two are empty.
        // Signs are only switched off here, so Setup counts on them being lit as Template made
        // them.
        foreach (var (i, sign) in Signs.Children.Index())
        {
            sign.Active = i < setting;
            if (i >= lbCount)
                sign.Get<StaminaObject>()!.Off();
        }
    }

    public void RegisterChangeButtonHandler(Action callback) => onClickChangeButton = callback;

    /// <summary>
    /// The handler is passed to the closing step instead of being called here, so that the next
    /// dialog doesn't open over this one.
    /// </summary>
    public void OnClickChangeButton() => CloseAfter(onClickChangeButton);
}

/// <summary>Asks whether to play without any boost.</summary>
public sealed class LiveBoostEmptyDialog : SelectableCommonDialog, ITemplate
{
    public static new SceneObject Template() => Window(new LiveBoostEmptyDialog(), DialogSize.S, "dialog_liveBoostEmpty_title",
        Label("Text", Type.Body, Word("dialog_liveBoostEmpty_message")).Within(540, 2));
}

/// <summary>Shows the stars that boosts would cost beside those that the player has.</summary>
public sealed class LiveBoostLackStarDialog : SelectableCommonDialog, ITemplate
{
    /// <summary>
    /// Both amounts start without a number; the code that shows the dialog writes them.
    /// </summary>
    public Label NeedStarLabel { get; } = Label("Needed", Type.Page);
    public Label PossessionStarLabel { get; } = Label("Held", Type.Page.In(Palette.Pink));

    public static new SceneObject Template()
    {
        var dialog = new LiveBoostLackStarDialog();
        return Window(dialog, DialogSize.M, "dialog_liveBoostRecoverNotEnoughStar_title", Column(
            LiveBoostLackDialog.AmountRow("dialog_liveBoostLackStar_needed", dialog.NeedStarLabel),
            LiveBoostLackDialog.AmountRow("dialog_liveBoost_stars", dialog.PossessionStarLabel)));
    }
}
