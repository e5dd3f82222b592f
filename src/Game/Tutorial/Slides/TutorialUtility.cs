namespace Lanelight.Tutorial;

/// <summary>Opens slide windows, in the menus and in a play.</summary>
public static class TutorialUtility
{
    /// <summary>The short way to a window with pages of the tutorial's own bundle.</summary>
    public static TutorialSlideWindow ShowSlides(Phrase title, Action? onFinish, params ReadOnlySpan<string> pages)
    {
        var window = CreateSlideWindow(title.Text, onFinish);
        foreach (var page in pages)
            window.AddPage(page);
        return window;
    }

    /// <summary>A window without pages, among the dialogs. <paramref name="onFinish"/> runs when the player closes it.</summary>
    public static TutorialSlideWindow CreateSlideWindow(string title, Action? onFinish)
    {
        var layer = ScreenManager.Instance.Exists()
            ? ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_Dialog)
            : Scene.Find("UI_Root/Layer_Dialog");
        return layer != null
            ? CreateSlideWindow(title, layer, onFinish)
            : throw new InvalidOperationException($"The scene {Scene.Name} has no layer for dialogs");
    }

    public static TutorialSlideWindow CreateSlideWindow(string title, SceneObject parent, Action? onFinish)
    {
        var window = WidgetUtil.InstantiateTemplate(TutorialSlideWindow.Template, parent, "TutorialSlide").Get<TutorialSlideWindow>()!;
        window.Init(title, parent, onFinish);
        return window;
    }
}
