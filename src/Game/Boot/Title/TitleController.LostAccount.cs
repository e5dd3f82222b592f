using System.Collections;
using Lanelight.Client;
using Lanelight.Protocol;
using Lanelight.Server;

namespace Lanelight.Boot;

/// <summary>What the title offers when the player's account doesn't open.</summary>
partial class TitleController
{
    /// <summary>An account that can't be read is never replaced by a new one unasked.</summary>
    bool IsAccountDamaged()
    {
        if (Account.GetUserAccountLoadState is UserAccountLoadState.None or UserAccountLoadState.Succeeded)
            return false;
        StartRoutine(OfferWaysOn("dialog_error_loadAccountDataFailed"));
        return true;
    }

    /// <summary>The built-in server still has its players, whatever became of the key to one. Only its own game may ask.</summary>
    IEnumerator OfferWaysOn(Phrase reason)
    {
        processState = TitleProcessState.GetAdId;
        var server = Scene.Find<BuiltInServer>()?.Server;
        var known = Background.Run(() => server?.FindPlayers(LostAccountDialog.MostPlayers) ?? []);
        while (!known.IsCompleted)
            yield return null;
        var dialog = Dialogs.Show<LostAccountDialog>(BringAccount, callbackCancel);
        dialog.Setup(reason, onDeleteAccount);
        if (known is { IsCompletedSuccessfully: true, Result: [_, ..] players })
            dialog.Offer(players, player => StartRoutine(Recover(server!, player)));
    }

    IEnumerator Recover(LocalServer server, InheritResponse player)
    {
        var account = Background.Run(() => server.GiveNewKey(player.userId).Result);
        while (!account.IsCompleted)
            yield return null;
        if (!account.IsCompletedSuccessfully)
        {
            Log.Error("The account can't be given a new key", account.Exception);
            Fail(SaveTrouble.Reason);
            yield break;
        }
        Account.TakeOverUser(account.Result);
        BeginAgain();
    }

    /// <summary>For a device without an account: welcomes whoever is new, unless they have played here on a server of their own.</summary>
    IEnumerator BeginFirst()
    {
        processState = TitleProcessState.GetAdId;
        var server = Scene.Find<BuiltInServer>()?.Server;
        var isBrought = Background.Run(() => server != null && PlayerFolder.BringAccountHome(server.Knows));
        while (!isBrought.IsCompleted)
            yield return null;
        processState = TitleProcessState.None;
        if (isBrought is { IsCompletedSuccessfully: true, Result: true })
        {
            ReadRecords();
            playTouch();
        }
        else
        {
            Dialogs.Show<TermsOfServiceFirstDialog>(playTouch);
        }
    }

    void BringAccount()
    {
        callbackCancel();
        Dialogs.Show<TakeoverInputDialog>(layer: DisplayLayerType.Layer_DialogTop);
    }
}
