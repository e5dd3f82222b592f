/*
 * Builds a small window with a title, a message and one button; a press runs the base dialog's own
 * handling first and then opens the store page.
 */
using Lanelight.Client;

namespace Lanelight.Boot;

/// <summary>The server asks for a newer program, which its button leads to.</summary>
public sealed class AppUpdateDialog : ConfirmCommonDialog, ITemplate
{
    public static new SceneObject Template()
    {
        var title = Label("Title", Type.Heading, Word("dialog_appUpdate_title"));
        var text = Label("Text", Type.Body, Word("dialog_appUpdate_message")).Within(560, 4);
        var confirm = Button("ConfirmButton", Look.Primary, Word("dialog_appUpdate_button"));
        // The dialog gets the very title and button that stand in the window, not copies.
        return Window("AppUpdateDialog", DialogSize.S, title, text, confirm)
            .Add(new AppUpdateDialog { TitleLabel = title, ConfirmButton = confirm });
    }

    protected override void onPressConfirmButton()
    {
        base.onPressConfirmButton();
        PluginInterface.Open(ClientConfig.STORE_PAGE_URL);
    }
}
