namespace Lanelight.Frame;

/// <summary>The four sizes of windows.</summary>
public readonly record struct DialogSize(float Width, float Height)
{
    public static readonly DialogSize S = new(640, 320);
    public static readonly DialogSize M = new(640, 480);
    public static readonly DialogSize L = new(900, 600);
    public static readonly DialogSize XL = new(1180, 680);
}

partial class Templates
{
    /// <summary>
    /// The whole template of a dialog with one button, "Close" unless another is named. No title: whoever shows it names one.
    /// </summary>
    public static SceneObject Window(ConfirmCommonDialog dialog, DialogSize size, Phrase? title, SceneObject contents,
        Phrase? button = null)
    {
        var words = button ?? "dialog_button_close";
        dialog.ConfirmButton.Label!.Text = words.Text;
        if (words == "dialog_button_close" || words == "dialog_button_cancel")
            dialog.ConfirmButton.Look = Look.Quiet;
        return Window(dialog, size, title, contents, [dialog.ConfirmButton]);
    }

    /// <summary>The whole template of a dialog with two buttons, "Cancel" and "OK" unless others are named.</summary>
    public static SceneObject Window(SelectableCommonDialog dialog, DialogSize size, Phrase? title, SceneObject contents,
        Phrase? ok = null, Phrase? cancel = null)
    {
        WidgetUtil.SetTextSafety(dialog.OkButtonLabel, ok?.Text ?? "");
        WidgetUtil.SetTextSafety(dialog.CancelButtonLabel, cancel?.Text ?? "");
        return Window(dialog, size, title, contents, [dialog.CancelButton, dialog.OkButton]);
    }

    /// <summary>
    /// The whole template of a dialog with any buttons, or none: a window over a dimmed screen, the title in its band, the
    /// buttons in a row at the lower edge, the contents in the middle of what is left.
    /// </summary>
    public static SceneObject Window(AbstractDialog dialog, DialogSize size, Phrase? title, SceneObject contents, SceneObject[] buttons)
    {
        var heading = dialog.TitleLabel;
        heading.Text = title?.Text ?? "";
        var window = Picture("Window", "window", size.Width, size.Height);
        var band = Picture("Header", "window_header", size.Width - 80, 48);
        band.Object.AddChild(heading).Add(new DialogHeader { BaseSprite = window, HeaderImageSprite = band, TextLabel = heading });

        // The row hangs 65 above the lower edge of the window; windows that shrink lift it.
        var row = Group("Buttons", Row(24, buttons).At(0, 65 - size.Height / 2));
        contents.Y += buttons.Length > 0 ? 14 : -41;

        window.Object.Add(new Panel()).Add(new BoxCollider()).AddChildren(band, contents, row);
        var dimming = Fill("Background", Palette.Night.WithAlpha(0.5f), 1500, 1500);
        dimming.Object.Add(new BoxCollider());
        return Group(dialog.GetType().Name, dimming, window).Add(new Panel()).Add(dialog);
    }
}
