/*
 * Lets one tab of a row be chosen by a press or by code. A press goes from the button to
 * onClickTab, which turns the tabs off, reports a change and lights the pressed one. Init has to
 * run before presses reach the controller, since it hooks the tabs to it.
 */
namespace Lanelight.Frame;

/// <summary>One of the tabs over a window.</summary>
public sealed class TabButton : Component
{
    public int TabIndex { get; set; }

    public required VaskUIButton Button { get; init; }

    public Action<TabButton>? OnClickTabButton { get; set; }

    public bool IsActive { get; private set; }

    public System.Numerics.Vector2 Size => Get<Sprite>()!.Size;

    public void OnClickButton() => OnClickTabButton?.Invoke(this);

    public void ActiveTab() => Show(true);

    public void DeactiveTab() => Show(false);

    protected override void OnWake() => Button.Calls(OnClickButton);

    void Show(bool isActive)
    {
        IsActive = isActive;
        Button.Look = isActive ? Look.TabOn : Look.TabOff;
    }
}

/// <summary>A row of tabs, one of them active.</summary>
public sealed class TabController : Component
{
    public required IReadOnlyList<TabButton> Tabs { get; init; }

    /// <summary>Called when another tab is chosen, before <see cref="CurrentActiveTab"/> changes.</summary>
    public Action<TabButton>? OnActiveTab { get; set; }

    public TabButton? CurrentActiveTab { get; private set; }

    public int TabCount => Tabs.Count;

    /// <summary>Chooses a tab without calling anybody.</summary>
    public void Init(int selectTabIndex)
    {
        CurrentActiveTab = null;
        foreach (var tab in Tabs)
        {
            tab.OnClickTabButton = onClickTab;
            tab.DeactiveTab();
            // If no tab has this TabIndex, all stay off and CurrentActiveTab stays null.
            if (tab.TabIndex == selectTabIndex)
                CurrentActiveTab = tab;
        }
        CurrentActiveTab?.ActiveTab();
    }

    /// <summary>Only makes a tab look active or not.</summary>
    public void SetEnableTab(int tabIndex, bool isEnable)
    {
        // The index is a place in Tabs here, not a TabIndex. One past the end is ignored, and
        // CurrentActiveTab doesn't follow.
        if (tabIndex >= Tabs.Count)
            return;
        if (isEnable)
            Tabs[tabIndex].ActiveTab();
        else
            Tabs[tabIndex].DeactiveTab();
    }

    void onClickTab(TabButton tab)
    {
        // Read before the loop, which turns this tab off too; otherwise a press on the lit tab
        // would count as a change.
        var wasActive = tab.IsActive;
        foreach (var other in Tabs)
            other.DeactiveTab();
        if (!wasActive)
            OnActiveTab?.Invoke(tab);
        tab.ActiveTab();
        CurrentActiveTab = tab;
    }
}
