/*
 * Carries a quick match from a pressed level to a joined room. OnClickRankButton shows the dialog
 * and connects to the level's lobby, and from there the callbacks set by ListenToLobby lead on: a
 * joined lobby starts the search, the search's callback tries to join, and a failed random join
 * creates a room instead. A searchRoomDialog that isn't null marks a match as running, so
 * onJoinedLobby and showRelayErrorDialog do nothing without it.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.MultiLive.VaskRoomProperties;

namespace Lanelight.MultiLive;

/// <summary>The quick match: into the level's lobby, then into a waiting room or a new one. It runs while its dialog shows.</summary>
partial class ScreenLayerMultiPlayLiveLevelSelect
{
    RoomType selectedRoomType;
    uint selectedLiveDifficultyId;
    SearchRoomDialog? searchRoomDialog;

    /// <summary>
    /// Level and short client version are both part of the name, so players on different versions
    /// wait in different lobbies.
    /// </summary>
    public static string GetLobbyName(uint roomDifficultyId) =>
        $"{LobbyNames.PUBLIC_ROOM_LOBBY_NAME}_{roomDifficultyId}_{ClientConfig.ClientVersionShort}";

    public void OnClickRankButton(RoomType roomType, uint id)
    {
        if (!DeviceUtility.IsNetworkReachable)
        {
            Dialogs.Tell("word_error", "multiPlay_roomEntryFailed_message", layer: DisplayLayerType.Layer_TopMost);
            return;
        }
        (selectedRoomType, selectedLiveDifficultyId) = (roomType, id);
        Screens.DisableHeaderButton();
        // A second press during a search keeps the dialog that is already up.
        searchRoomDialog ??= Dialogs.Show<SearchRoomDialog>(cancel: onCancelSearchRoomDialog);
        lobbyManager.ConnectRelayLobby(GetLobbyName(id));
    }

    void ListenToLobby()
    {
        lobbyManager.onJoinedLobby = onJoinedLobby;
        lobbyManager.onJoinedRoom = onJoinedRoom;
        lobbyManager.onRelayRandomJoinFailed = onRelayRandomJoinFailed;
        // A failed random join is left out here, because it is the usual way to a new room.
        lobbyManager.onErrorDisconnected = lobbyManager.onErrorCreateRoom = lobbyManager.onRelayJoinRoomFailed = showRelayErrorDialog;
    }

    void onJoinedLobby()
    {
        if (searchRoomDialog != null)
            lobbyManager.SearchRoomsQuick(() => lobbyManager.JoinRoomQuickMatch(selectedRoomType, selectedLiveDifficultyId));
    }

    void onRelayRandomJoinFailed(RealTimeNetworkErrorInfo error) =>
        lobbyManager.CreateRoom(MatchingMode.RANDOM_MATCH, "", selectedRoomType, selectedLiveDifficultyId, "",
            RoomLevels.LiveDifficultyTypeOf(selectedRoomType, selectedLiveDifficultyId));

    void onJoinedRoom()
    {
        // Clears the dialog before the screen changes, so that a later relay error finds none and
        // stays silent here.
        closeSearchRoomDialog();
        PersistentDataUtility.ChangeInAppCacheData(cache => cache.lastRoomTypeRandom = (uint)lastUsedTab);
        Screens.PushUIScreen(MenuScreenType.MultiPlayMatching);
    }

    void onCancelSearchRoomDialog()
    {
        closeSearchRoomDialog();
        if (ScreenLayerState == State.Playing)
            lobbyManager.DisconnectRelay(true);
    }

    /// <summary>A failure after the room was joined is the matching screen's to tell.</summary>
    void showRelayErrorDialog(RealTimeNetworkErrorInfo error)
    {
        if (searchRoomDialog == null)
            return;
        // Goes the way of a cancel, which also clears the dialog, so further errors of the same
        // failure tell nothing more.
        onCancelSearchRoomDialog();
        LobbyManager.TellFailure();
    }

    void closeSearchRoomDialog()
    {
        if (searchRoomDialog == null)
            return;
        searchRoomDialog.Close();
        searchRoomDialog = null;
        Screens.EnableHeaderButton();
    }
}
