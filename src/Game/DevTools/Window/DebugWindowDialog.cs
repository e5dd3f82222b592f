/*
 * Opens the developers' window and puts its pages together. Template builds the outer tabs, one of
 * which holds a second row for the API pages; both rows come from Tabbed, which keeps one page
 * active and reports the choice. Pages that need a player are replaced by a hint when there is
 * none.
 */
using Lanelight.Client;
using static Lanelight.DevTools.DebugParts;

namespace Lanelight.DevTools;

/// <summary>Opens the debug window.</summary>
public static class DebugWindowButton
{
    public static SceneObject Template() => EdgeButton("DBG", -40, OnClick);

    public static void OnClick() => Dialogs.Show<DebugWindowDialog>();
}

/// <summary>The developers' window. It opens on the tab that was chosen last; each page sets itself up when first shown.</summary>
public sealed class DebugWindowDialog : ConfirmCommonDialog, ITemplate
{
    public enum DebugWindowTab { DebugLog, API, ValueCheck, DebugCommand, SoundTest }

    /// <summary>
    /// Static, so the tab is remembered after the window closes. Tabbed writes it at each choice,
    /// and Template reads it for the next window.
    /// </summary>
    static DebugWindowTab selectedDebugWindowTab;

    public static new SceneObject Template()
    {
        var window = new DebugWindowDialog();
        var pages = Tabbed("Pages", 1060, 216, (int)selectedDebugWindowTab, tab => selectedDebugWindowTab = (DebugWindowTab)tab,
            ("Log", DebugWindowDebugLogScrollWindow.Template()),
            ("API", DebugWindowDialogPageAPI()),
            ("Values", DebugWindowDialogPageValueCheck.Template()),
            ("Commands", DebugWindowDialogPageDebugCommand.Template(window)),
            ("Sounds", DebugWindowDialogPageSoundTest.Template()));
        return Window(window, DialogSize.XL, "debug_title", pages);
    }

    /// <summary>
    /// Gives code outside the dialog the same way out as the confirm button.
    /// </summary>
    public void ForceClose() => onPressConfirmButton();

    /// <summary>
    /// The inner tabs have no callback to remember a choice, so they start on Date each time.
    /// </summary>
    static SceneObject DebugWindowDialogPageAPI() => Tabbed("API", 760, 150, 0, null,
        ("Date", ForAPlayer(DebugWindowDialogPageAPIDateTime.Template)),
        ("Status code", DebugWindowDialogPageAPIStatusCode.Template()),
        ("Tutorial", ForAPlayer(DebugWindowDialogPageAPITutorial.Template)),
        ("Measuring", Key("Send tutorial clear", AdMeasureInterface.SendLTV_TutorialClear, 300)));

    /// <summary>
    /// Takes the page as a function so that without a player it is not even built, and its OnStart
    /// cannot send calls.
    /// </summary>
    static SceneObject ForAPlayer(Func<SceneObject> page) => HasPlayer ? page() : Label("NoPlayer", Type.Body, "Log in first").Object;

    /// <summary>A row of tabs at this height, and their pages, of which one shows.</summary>
    static SceneObject Tabbed(string name, float width, float y, int first, Action<int>? onChosen,
        params (string Title, SceneObject Page)[] pages)
    {
        var tabs = Tabs("Tabs", width, [.. pages.Select(page => page.Title)]).At(0, y);
        tabs.Init(first);
        tabs.OnActiveTab = tab => Show(tab.TabIndex);
        // The handler is attached after Init, so the first page is shown by this direct call. It
        // also reports the first tab, which just stores the same value again.
        Show(first);
        return Group(name, [tabs, .. pages.Select(page => page.Page)]);

        void Show(int chosen)
        {
            // Goes through all pages, so the one shown before is hidden in the same pass.
            foreach (var (index, (_, page)) in pages.Index())
                page.Active = index == chosen;
            onChosen?.Invoke(chosen);
        }
    }
}

/// <summary>A few values of the device and the account.</summary>
public sealed class DebugWindowDialogPageValueCheck : Component
{
    readonly Label values = Label("Values", Type.Body).AsWritten().Within(900, 9);

    public static SceneObject Template()
    {
        var page = new DebugWindowDialogPageValueCheck();
        return Group("Values", page.values).Add(page);
    }

    /// <summary>
    /// Put together once on start; the free storage shown does not follow later changes.
    /// </summary>
    protected override void OnStart() => values.Text = string.Join("\n\n",
        "SCENARIO ID = \n", "BuildFlags = ", $"{PluginInterface.GetStorageAvailableMB()} MB", UserAccountManager.Instance.AdId);
}
