namespace Lanelight.Client;

/// <summary>The server asks for a newer program, which its button leads to.</summary>
public sealed class AppUpdateDialog : ConfirmCommonDialog, ITemplate
{
    public static new SceneObject Template()
    {
        var text = Label("Text", Type.Body, Word("dialog_appUpdate_message")).Within(560, 4);
        return Window(new AppUpdateDialog(), DialogSize.S, "dialog_appUpdate_title", text, "dialog_appUpdate_button");
    }

    protected override void onPressConfirmButton()
    {
        base.onPressConfirmButton();
        PluginInterface.Open(ClientConfig.STORE_PAGE_URL);
    }
}
