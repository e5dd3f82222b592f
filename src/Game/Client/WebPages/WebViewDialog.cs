using System.Collections;

namespace Lanelight.Client;

/// <summary>A page of the game's server in a window.</summary>
public sealed class WebViewDialog : ConfirmCommonDialog, ITemplate
{
    /// <summary>The page comes when the window has opened.</summary>
    const float Delay = 0.25f;

    public required UIWebView WebView { get; init; }

    public static new SceneObject Template()
    {
        var waiting = LoadingLanes("Waiting");
        var view = ScrollArea("Page", 1060, 470);
        var page = view.Object.Put(new UIWebView { Waiting = waiting });
        return Window(new WebViewDialog { WebView = page }, DialogSize.XL, null, Group("Contents", view.Object.Parent!, waiting));
    }

    public void Init(string url) => StartRoutine(ShowPage(url));

    /// <summary>A page that says what is closed for now: the player doesn't close it, but says "OK".</summary>
    public void InitMaintenance(string url)
    {
        ConfirmButtonLabel!.Text = Word("dialog_button_ok");
        Init(url);
    }

    IEnumerator ShowPage(string url)
    {
        yield return Wait.Seconds(Delay);
        WebView.LoadURL(url);
    }
}
