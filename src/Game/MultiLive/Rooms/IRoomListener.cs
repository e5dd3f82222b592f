using Lanelight.Protocol.Rooms;

namespace Lanelight.MultiLive.Rooms;

/// <summary>Hears a <see cref="RoomClient"/>, whose state already shows what each event tells.</summary>
public interface IRoomListener
{
    /// <summary>Ready to join a lobby: after connecting, and again after leaving a room.</summary>
    void OnConnectedToMaster() { }

    void OnJoinedLobby() { }

    void OnCreatedRoom() { }

    void OnJoinedRoom() { }

    void OnJoinFailed(JoinKind kind) { }

    void OnLeftRoom() { }

    void OnPlayerJoined(RoomPlayer player) { }

    /// <summary>Comes before the <see cref="OnPlayerLeft"/> of the former master.</summary>
    void OnMasterSwitched(RoomPlayer master) { }

    void OnPlayerLeft(RoomPlayer player) { }

    /// <summary>Follows every push, at the writer too, also when no value changed.</summary>
    void OnPlayerPropertiesChanged(RoomPlayer player, IReadOnlyCollection<string> keys) { }

    void OnRoomPropertiesChanged(IReadOnlyCollection<string> keys) { }

    /// <summary>The method and its arguments are whatever the sender chose: check them before use.</summary>
    void OnCall(RoomPlayer sender, int view, string method, object?[] arguments) { }

    void OnFailedToConnect(DisconnectCause cause) { }

    /// <summary>The connection broke, or the player was kicked.</summary>
    void OnConnectionFailed(DisconnectCause cause) { }

    /// <summary>Follows either failure, and a disconnect that was asked for.</summary>
    void OnDisconnected() { }
}
