/*
 * Shows pictures page by page, with a title, a page number and buttons to move. Callers fill the
 * window through AddPage; that and each button go through Turn, which makes the change and then
 * brings the labels and buttons into line with the current page.
 */
using Lanelight.Tutorial;
using static Lanelight.DevTools.DebugParts;

namespace Lanelight.DevTools;

/// <summary>Pictures to leaf through, each under its own title.</summary>
public sealed class DebugComicSlideWindow : ConfirmCommonDialog, ITemplate
{
    readonly TutorialSlideScrollViewController scrollViewController = TutorialSlideScrollViewController.Template(new(600, 440));
    readonly Label pageNumberLabel = Label("PageNumber", Type.Strong, "0/0").At(0, -60);
    readonly List<string> titles = [];
    VaskUIButton buttonPrev = null!, buttonNext = null!;

    public static new SceneObject Template()
    {
        var window = new DebugComicSlideWindow();
        var pages = window.scrollViewController;
        window.buttonPrev = Key("Previous", () => window.Turn(pages.PrevPage)).Hidden();
        window.buttonNext = Key("Next", () => window.Turn(pages.NextPage)).Hidden();
        var contents = Group("Contents",
            pages,
            Group("Left", window.buttonPrev, Key("First", () => window.Turn(pages.FirstPage)).At(0, -60)).At(-440, 0),
            Group("Right", window.buttonNext, window.pageNumberLabel).At(440, 0));
        return Window(window, DialogSize.XL, null, contents);
    }

    public void AddPage(string bundleName, string fileName, string title)
    {
        // The title is added first because Turn takes the page count from the titles. Pages must
        // only come in through here, or count and pictures drift apart.
        titles.Add(title);
        Turn(() => scrollViewController.AddPage(bundleName, fileName));
    }

    /// <summary>
    /// Unloading waits for the closing animation, during which the pictures can still be seen.
    /// </summary>
    protected override void onFinishCloseAnimationCallback() => scrollViewController.Unload();

    void Turn(Action change)
    {
        change();
        // Pages count from 1: page 2 of 3 shows titles[1] and both buttons. Page 0 finds no title
        // and gets an empty one.
        var page = scrollViewController.GetCurrentPage();
        (pageNumberLabel.Text, TitleLabel.Text) = ($"{page}/{titles.Count}", titles.ElementAtOrDefault(page - 1) ?? "");
        (buttonPrev.Object.Active, buttonNext.Object.Active) = (page > 1, page < titles.Count);
    }
}
