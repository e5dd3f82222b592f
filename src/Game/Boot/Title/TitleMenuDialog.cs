namespace Lanelight.Boot;

/// <summary>What can be done before the game begins.</summary>
public sealed class TitleMenuDialog : ConfirmCommonDialog, ITemplate
{
    public static new SceneObject Template()
    {
        var takeOver = Button("TakeOverButton", Look.Second, Word("titleMenu_takeOver_button"), 400).Calls(OnClickTakeOver);
        return Window(new TitleMenuDialog(), DialogSize.S, "titleMenu_title", takeOver);
    }

    static void OnClickTakeOver() => Dialogs.Show<TakeoverInputDialog>();
}
