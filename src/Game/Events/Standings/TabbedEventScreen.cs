/*
 * Lays out a screen with tabs above its lists and shows one list at a time. A subclass calls Page
 * in its template, which keeps the tabs and the lists for later. OnInitComponent then opens the
 * tab in cachedTabIndex, and changeTab stores each new choice there. Tabs and lists are matched by
 * index alone, so they share one order.
 */
namespace Lanelight.Events;

/// <summary>A screen with two lists of an event, each on its tab.</summary>
public abstract class TabbedEventScreen : ScreenLayer
{
    TabController tabController = null!;
    EventList[] pages = [];

    /// <summary>The tab that was chosen last; it outlives the menus.</summary>
    protected abstract int cachedTabIndex { get; set; }

    /// <summary>The whole template of a screen.</summary>
    protected SceneObject Page(string name, float width, (string Key, EventList List)[] tabs, params SceneObject[] parts)
    {
        tabController = Tabs("Tabs", 480, [.. tabs.Select(tab => Word(tab.Key))]).At(268 - (width / 2), 237).KeepsTop();
        pages = [.. tabs.Select(tab => tab.List)];
        // Only the first list is measured, so the lists of a screen need the same height. For 524
        // the bottom is 194 - 524 - 25 = -355, which makes the plate 634 high.
        var (top, bottom) = (279, EventList.Top - pages[0].ViewHeight - 25);
        var plate = Plate("Plate", width, top - bottom).At(0, (top + bottom) / 2).Grows();
        SceneObject[] contents = [plate, tabController, .. pages.Select(page => page.Object), .. parts];
        return Group(name, Group("Contents", contents)).Add(this);
    }

    protected override void OnInitComponent()
    {
        ScreenManager.Instance.SetBackButtonEventToDefault();
        tabController.OnActiveTab = tab => changeTab(tab.TabIndex);
        tabController.Init(cachedTabIndex);
        // Called directly as well, so the right list shows whether or not Init raises the event.
        changeTab(cachedTabIndex);
    }

    protected override void OnExit() => ClearLists();

    protected void ClearLists()
    {
        // Initialize also stops a build that is still running, so no rows arrive after the
        // clearing.
        foreach (var page in pages)
            page.Initialize();
    }

    void changeTab(int tabIndex)
    {
        cachedTabIndex = tabIndex;
        foreach (var (index, page) in pages.Index())
            page.Object.Active = index == tabIndex;
    }
}
