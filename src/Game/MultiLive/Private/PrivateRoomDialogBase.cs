using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>
/// A dialog whose OK lists the private rooms and then enters one. It has the lobby's handlers until it closes, and stays open for
/// another try after every refusal.
/// </summary>
public abstract class PrivateRoomDialogBase : SelectableCommonDialog
{
    /// <summary>Of a room's number.</summary>
    public const int Digits = GameDefine.PRIVATE_ROOM_PASSWORD_DIGIT;

    Action? restorationRelayCallback;
    bool isEntering;

    protected LobbyManager lobbyNetworkManager { get; private set; } = null!;

    protected uint mainDeckTotalParam { get; private set; }

    public void Init(LobbyManager lobby, uint totalParam)
    {
        (lobbyNetworkManager, mainDeckTotalParam) = (lobby, totalParam);
        var successes = (lobby.onJoinedLobby, lobby.onJoinedRoom);
        var failures = (lobby.onRelayJoinRoomFailed, lobby.onErrorDisconnected, lobby.onErrorCreateRoom);
        restorationRelayCallback = () =>
        {
            (lobby.onJoinedLobby, lobby.onJoinedRoom) = successes;
            (lobby.onRelayJoinRoomFailed, lobby.onErrorDisconnected, lobby.onErrorCreateRoom) = failures;
        };
        lobby.onJoinedLobby = () => lobby.SearchRooms(onFinishSearchRoom, ShowRelayError);
        lobby.onJoinedRoom = onJoinedRoom;
        lobby.onRelayJoinRoomFailed = _ => Refuse("multiPlay_roomEntryFailed_message");
        lobby.onErrorDisconnected = lobby.onErrorCreateRoom = _ => ShowRelayError();
    }

    public override void Close()
    {
        ScreenManager.Instance.ReleaseTransmittingScreen(this);
        restorationRelayCallback?.Invoke();
        restorationRelayCallback = null;
        base.Close();
    }

    /// <summary>The list of the private rooms is there: create or join one, or refuse.</summary>
    protected abstract void onFinishSearchRoom();

    protected virtual void onJoinedRoom() => CloseAfter(() => ScreenManager.Instance.PushUIScreen(MenuScreenType.MultiPlayMatching));

    protected override void OnPressCancelButton() => CloseAfter(GiveUp);

    protected void SearchPrivateRooms()
    {
        if (isEntering || CurrentState >= DialogState.PlayCloseAnimation)
            return;
        isEntering = true;
        ScreenManager.Instance.ShowTransmittingScreen(this);
        lobbyNetworkManager.ConnectRelayLobby(LobbyNames.PRIVATE_ROOM_LOBBY_NAME);
    }

    protected void Refuse(Phrase message)
    {
        GiveUp();
        Dialogs.Tell("word_error", message, layer: DisplayLayerType.Layer_DialogTop);
    }

    protected void RefuseWeakDeck(MasterMultiLiveDifficulty level)
    {
        GiveUp();
        Dialogs.Show<PrivateRoomTotalParamShortageDialog>(layer: DisplayLayerType.Layer_DialogTop)
            .Init(level.requiredTotalParam, level.difficulty ?? "");
    }

    void ShowRelayError()
    {
        GiveUp();
        LobbyManager.TellFailure();
    }

    /// <summary>No connection outlasts its attempt, so nothing that comes late can start or fail another.</summary>
    void GiveUp()
    {
        isEntering = false;
        ScreenManager.Instance.ReleaseTransmittingScreen(this);
        lobbyNetworkManager.StopSearchRooms();
        lobbyNetworkManager.DisconnectRelay(true);
    }
}
