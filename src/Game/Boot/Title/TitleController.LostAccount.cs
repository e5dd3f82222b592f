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
        StartRoutine(OfferKnownPlayers());
        return true;
    }

    /// <summary>The built-in server still has everything. Only the game that it runs in may ask it for its players.</summary>
    IEnumerator OfferKnownPlayers()
    {
        processState = TitleProcessState.GetAdId;
        var server = Scene.Find<BuiltInServer>()?.Server;
        var known = Background.Run(() => server?.FindPlayers(LostAccountDialog.MostPlayers) ?? []);
        while (!known.IsCompleted)
            yield return null;
        var players = known.IsCompletedSuccessfully ? known.Result : [];
        OfferWaysOn(players.Count > 0 ? "dialog_lostAccount_whoAreYou" : "dialog_error_loadAccountDataFailed")
            .Offer(players, player => StartRoutine(Recover(server!, player)));
    }

    IEnumerator Recover(LocalServer server, InheritResponse player)
    {
        var account = Background.Run(() => server.GiveNewKey(player.userId).Result);
        while (!account.IsCompleted)
            yield return null;
        Account.TakeOverUser(account.Result);
        BeginAgain();
    }

    LostAccountDialog OfferWaysOn(Phrase reason)
    {
        var dialog = Dialogs.Show<LostAccountDialog>(BringAccount, callbackCancel);
        dialog.Setup(reason, onDeleteAccount);
        return dialog;
    }

    void BringAccount()
    {
        callbackCancel();
        Dialogs.Show<TakeoverInputDialog>(layer: DisplayLayerType.Layer_DialogTop);
    }
}
