/*
 * Offers two buttons and passes the lobby and the deck's total on to the dialog of the chosen one.
 * Template only places the buttons; they get their actions in Init, which has to follow.
 */
using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>The choice between opening a private room and joining one.</summary>
public sealed class PrivateRoomTopDialog : ConfirmCommonDialog, ITemplate
{
    readonly VaskUIButton createButton = Button("Create", Look.Primary, Word("privateRoom_create"), 260, 72);
    readonly VaskUIButton joinButton = Button("Join", Look.Second, Word("privateRoom_join"), 260, 72);

    public static new SceneObject Template()
    {
        var dialog = new PrivateRoomTopDialog();
        var about = Label("About", Type.Body, Word("privateRoom_about")).Within(560, 2);
        var choices = Row(24, dialog.joinButton, dialog.createButton);
        return Window(dialog, new DialogSize(640, 420), "privateRoom_title", Column(24, about, choices));
    }

    /// <param name="weeklyLevels">Those of today.</param>
    public void Init(LobbyManager lobby, IReadOnlyList<MasterWeeklyMultiLiveDifficulty> weeklyLevels, uint totalParam)
    {
        // The next dialog is opened through CloseAfter, as part of closing this one. Only the
        // create dialog takes weeklyLevels; the join dialog looks its level up in RoomLevels.
        createButton.Calls(() => CloseAfter(() => Dialogs.Show<PrivateRoomCreateDialog>().Init(lobby, weeklyLevels, totalParam)));
        joinButton.Calls(() => CloseAfter(() => Dialogs.Show<PrivateRoomJoinDialog>().Init(lobby, totalParam)));
    }
}
