using static Lanelight.Frame.DialogManager;

namespace Lanelight.Frame;

/// <summary>
/// The short way to every dialog. Each call returns the dialog for its set-up. What a button calls runs before the window closes.
/// Without a layer a dialog comes in front of the other dialogs.
/// </summary>
public static class Dialogs
{
    /// <summary>Opens a dialog of this class. One with a single button calls <paramref name="ok"/>.</summary>
    /// <param name="title">In place of the template's.</param>
    public static T Show<T>(Action? ok = null, Action? cancel = null, Phrase? title = null, DisplayLayerType? layer = null)
        where T : AbstractDialog, ITemplate => Opened(Make<T>(typeof(T).Name, layer, title, ok, cancel));

    /// <summary>Opens a dialog of this class as soon as those that were queued before it have closed.</summary>
    public static T Queue<T>(Action? ok = null, Action? cancel = null, Phrase? title = null, DisplayLayerType? layer = null)
        where T : AbstractDialog, ITemplate => Queued(Make<T>(typeof(T).Name, layer, title, ok, cancel));

    /// <summary>Queues a dialog whose class the caller may not know, and returns it as the interface that it is set up through.</summary>
    public static T Queue<T>(eDialogType type, Action? ok = null, Phrase? title = null, DisplayLayerType? layer = null)
        where T : class => Queued(Make<T>(type.ToString(), layer, title, ok, null));

    /// <summary>A message with one button, "OK" unless another is named, in the smallest window that holds it.</summary>
    public static ConfirmCommonDialog Tell(Phrase title, Phrase text, Action? then = null, Phrase? button = null,
        DisplayLayerType? layer = null) => Opened(Message(title, text, then, button, layer));

    /// <summary>As <see cref="Tell"/>, after the dialogs that were queued before it.</summary>
    public static ConfirmCommonDialog QueueTell(Phrase title, Phrase text, Action? then = null, Phrase? button = null,
        DisplayLayerType? layer = null) => Queued(Message(title, text, then, button, layer));

    /// <summary>A question with two buttons, "OK" and "Cancel" unless others are named, in the smallest window that holds it.</summary>
    public static SelectableCommonDialog Ask(Phrase title, Phrase text, Action? ok, Action? cancel = null,
        Phrase? okButton = null, Phrase? cancelButton = null, DisplayLayerType? layer = null)
    {
        var dialog = Instantiate<SelectableCommonDialog>(nameof(SelectableCommonDialog), layer);
        var size = SizeFor(dialog.ContentsText!, text);
        dialog.InitSelectableDialog(title.Text, text.Text, ok, cancel, okButton?.Text ?? "", cancelButton?.Text ?? "", size);
        return Opened(dialog);
    }

    static ConfirmCommonDialog Message(Phrase title, Phrase text, Action? then, Phrase? button, DisplayLayerType? layer)
    {
        var dialog = Instantiate<ConfirmCommonDialog>(nameof(ConfirmCommonDialog), layer);
        dialog.InitConfirmDialog(title.Text, text.Text, then, button?.Text ?? "", SizeFor(dialog.ContentsText!, text));
        return dialog;
    }

    /// <summary>Keeps the texts that the template wrote.</summary>
    static T Make<T>(string name, DisplayLayerType? layer, Phrase? title, Action? ok, Action? cancel) where T : class
    {
        var made = Instantiate<T>(name, layer);
        var dialog = (AbstractDialog)(object)made;
        var (heading, text) = (title?.Text ?? dialog.TitleLabel.Text, dialog.ContentsText?.Text ?? "");
        if (dialog is SelectableCommonDialog)
            dialog.InitSelectableDialog(heading, text, ok, cancel, "", "", eDialogSize.Default);
        else
            dialog.InitConfirmDialog(heading, text, ok, "", eDialogSize.Default);
        return made;
    }

    static T Instantiate<T>(string name, DisplayLayerType? layer) where T : class
    {
        var template = Catalogue.Dialogs.GetValueOrDefault(name)
            ?? throw new InvalidOperationException($"The dialog {name} has no template");
        return WidgetUtil.InstantiateTemplate(template, ParentFor(layer), name).Get<AbstractDialog>() as T
            ?? throw new InvalidOperationException($"The template of {name} makes no {typeof(T).Name}");
    }

    static SceneObject ParentFor(DisplayLayerType? layer) =>
        (layer is { } named ? Find(named) : TopLayerWithDialog)
        ?? Find(DisplayLayerType.Layer_Dialog)
        ?? throw new InvalidOperationException($"The scene {Scene.Name} has no layer for dialogs");

    static SceneObject? TopLayerWithDialog =>
        Find(DisplayLayerType.Layer_DialogTop) is { } top && top.Children.Any(child => child.Get<AbstractDialog>() != null) ? top : null;

    /// <summary>A scene without menus, such as the play's, has fewer layers, under the same names.</summary>
    static SceneObject? Find(DisplayLayerType layer) =>
        ScreenManager.Instance.Exists() ? ScreenManager.Instance.GetLayerObject(layer) : Scene.Find(layer.ToString());

    static eDialogSize SizeFor(Label label, Phrase text)
    {
        var (width, lines) = (label.Width, label.MaxLines);
        label.Within(AbstractDialog.SmallTextWidth, 99).Text = text.Text;
        var needed = MathF.Round(label.PrintedSize.Y / (label.FontSize * 1.25f));
        label.Within(width, lines);
        return needed <= AbstractDialog.VerySmallLines ? eDialogSize.VerySmall
            : needed <= AbstractDialog.SmallLines ? eDialogSize.Small
            : eDialogSize.Default;
    }

    static T Opened<T>(T dialog) where T : AbstractDialog
    {
        dialog.Open();
        dialog.SetupGestureState();
        return dialog;
    }

    static T Queued<T>(T dialog) where T : class
    {
        DialogQueueManager.Instance.Enqueue((AbstractDialog)(object)dialog);
        DialogQueueManager.Instance.Play();
        return dialog;
    }
}
