/*
 * Lets a developer pick one of ten development servers and delete the device's account. Open marks
 * the saved server and keeps its index; the confirm button saves the choice and compares it with
 * that index to decide whether the account goes and the title loads.
 */
using Lanelight.Client;
using static Lanelight.DevTools.DebugParts;

namespace Lanelight.DevTools;

/// <summary>Notes which development server is meant. A new choice deletes the device's account and begins at the title.</summary>
public sealed class DebugChangeAPIDialog : ConfirmCommonDialog, ITemplate
{
    /// <summary>
    /// A name's place here is also its radio button's index, so the order must match the group's.
    /// </summary>
    static readonly string[] table = [.. Enumerable.Range(1, 10).Select(number => $"dev{number}")];

    readonly VaskUIRadioButtonManager radioButtonManager = RadioGroup("Servers", 5, 160, table).At(-370, 110);
    readonly Label userIdLabel = Value();
    int startIndex;

    public static new SceneObject Template()
    {
        var dialog = new DebugChangeAPIDialog();
        var contents = Group("Contents",
            dialog.radioButtonManager,
            dialog.userIdLabel.At(0, -40),
            Key("Delete the account", dialog.OnClickDeleteUserButton, 300).At(0, -110));
        return Window(dialog, DialogSize.L, "debug_serverTitle", contents, "dialog_button_ok");
    }

    public override void Open()
    {
        base.Open();
        radioButtonManager.Init(null);
        // A saved "dev3" gives 2. A missing or unknown name gives -1, which Max turns into 0, the
        // first server.
        startIndex = Math.Max(0, Array.IndexOf(table, PersistentDataUtility.LoadInAppCacheData()?.debugDevelopAPIServerSetting));
        radioButtonManager.ClickRadioButton(startIndex);
        ShowUser();
    }

    public void OnClickDeleteUserButton()
    {
        UserAccountManager.Instance.DeleteAccountData();
        ShowUser();
    }

    protected override void onPressConfirmButton()
    {
        base.onPressConfirmButton();
        var chosen = radioButtonManager.GetCheckedRadioButtonIndex();
        // Saved before the comparison, so that confirming the preselected first server also
        // records it when nothing was saved yet.
        PersistentDataUtility.ChangeInAppCacheData(cache => cache.debugDevelopAPIServerSetting = table[chosen]);
        if (chosen == startIndex)
            return;
        // The account goes before the title loads, so the title starts without it.
        UserAccountManager.Instance.DeleteAccountData();
        Scene.Load(SceneNames.Title);
    }

    /// <summary>Escape only closes it: it must not cost the account.</summary>
    protected override void onHardwareBackKeyProcess()
    {
        if (BackKeyProcess.Accepts(ConfirmButton))
            Close();
    }

    void ShowUser() =>
        userIdLabel.Text = UserAccountManager.Instance.LoadAccountData() is { } account ? $"user id = {account.userId}" : "no user id";
}
