namespace Lanelight.Home;

/// <summary>
/// Asks the player to say what they think of the game. It comes right after a live's windows, so Enter answers nothing: who hurries
/// through those doesn't mean to open a browser.
/// </summary>
public sealed class ReviewRequestDialog : SelectableCommonDialog, ITemplate
{
    public static new SceneObject Template()
    {
        var dialog = new ReviewRequestDialog();
        dialog.OkButton.Look = Look.Second;
        var stars = Row(6, [.. Enumerable.Range(1, 5).Select(star => Picture($"Star{star}", "icon_header_star").Object.Sized(1.3f))]);
        var text = Label("Text", Type.Body, Word("dialog_review_message")).Within(540, 3);
        return Window(dialog, new DialogSize(640, 400), "dialog_review_title", Column(20, stars, text),
            "dialog_review_ok", "dialog_review_cancel");
    }
}
