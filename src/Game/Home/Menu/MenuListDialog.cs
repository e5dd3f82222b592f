/*
 * Wraps the list of menu entries in a window and ties the two together: the list closes the window
 * through a callback, and the list's state decides whether the back key may close it.
 */
namespace Lanelight.Home;

/// <summary>The header's menu. It stays open beneath the dialogs that it opens, and closes when an entry leads to a screen.</summary>
public sealed class MenuListDialog : ConfirmCommonDialog, ITemplate
{
    public required MenuListScrollViewController menuListScrollViewController { get; init; }

    public static new SceneObject Template()
    {
        var list = MenuListScrollViewController.Template();
        return Window(new MenuListDialog { menuListScrollViewController = list }, DialogSize.L, "menuList_title", list);
    }

    public override void InitConfirmDialog(string title, string contentsText, Action? onPressConfirm, string confirmButtonLabel,
        DialogManager.eDialogSize dialogSize)
    {
        base.InitConfirmDialog(title, contentsText, onPressConfirm, confirmButtonLabel, dialogSize);
        // Registered before Init starts building cells, so no entry can be tapped while the
        // callback is still missing.
        menuListScrollViewController.RegisterCallbackTransitionButtonPressed(onPressConfirmButton);
        menuListScrollViewController.Init();
    }

    protected override void onHardwareBackKeyProcess()
    {
        // While the entries load or a dialog opened through the list's ShowDialog is up, the back
        // key leaves the menu alone.
        if (menuListScrollViewController.CurrentState == MenuListScrollViewController.State.Idle)
            base.onHardwareBackKeyProcess();
    }
}
