using static Lanelight.Frame.DialogManager;

namespace Lanelight.Boot;

/// <summary>What can be done before the game begins.</summary>
public sealed class TitleMenuDialog : ConfirmCommonDialog, ITemplate
{
    static SceneObject? layerObject => ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_DialogTop);

    public static new SceneObject Template()
    {
        var title = Label("Title", Type.Heading, Word("titleMenu_title"));
        var takeOver = Button("TakeOverButton", Look.Second, Word("titleMenu_takeOver_button"), 400).Calls(OnClickTakeOver);
        var close = Button("ConfirmButton", Look.Quiet, Word("dialog_button_close"));
        return Window("TitleMenuDialog", DialogSize.S, title, takeOver, close)
            .Add(new TitleMenuDialog { TitleLabel = title, ConfirmButton = close });
    }

    static void OnClickTakeOver() => DialogManager.Instance.ShowSelectableDialog(layerObject, Word("dialog_takeOver_titleInput"), "", null, null,
        dialogType: eDialogType.TakeoverInputDialog);
}
