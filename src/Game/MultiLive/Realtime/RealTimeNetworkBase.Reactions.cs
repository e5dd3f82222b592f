/*
 * Turns the events of the shared room client into overridable hooks for the managers. A manager is
 * subscribed only while enabled, so it misses whatever happens while it is inactive. Failures are
 * recorded before a subclass reacts, and a player's leaving updates the shared state before its
 * hook runs.
 */
using Lanelight.MultiLive.Rooms;
using Lanelight.Protocol.Rooms;

namespace Lanelight.MultiLive;

/// <summary>What a manager may react to. One that overrides a failure calls the base first, which makes the error record.</summary>
public abstract partial class RealTimeNetworkBase : IRoomListener
{
    public virtual void OnConnectedToMaster()
    {
        // The event comes again after a room is left, so this also leads back to a lobby.
        if (!Client.HasLobby)
            Client.JoinLobby();
    }

    public virtual void OnJoinedLobby() { }

    public virtual void OnCreatedRoom() { }

    public virtual void OnJoinedRoom() { }

    public virtual void OnLeftRoom() { }

    public virtual void OnPlayerJoined(RoomPlayer player) { }

    public virtual void OnMasterSwitched(RoomPlayer master) { }

    public virtual void OnPlayerPropertiesChanged(RoomPlayer player, IReadOnlyCollection<string> keys) { }

    public virtual void OnRoomPropertiesChanged(IReadOnlyCollection<string> keys) { }

    /// <summary>
    /// Setting errorInfo sets LastError too, which outlives the event for later readers.
    /// </summary>
    public virtual void OnJoinFailed(JoinKind kind) => errorInfo = RealTimeNetworkErrorInfo.Of(kind);

    public virtual void OnFailedToConnect(DisconnectCause cause) => errorInfo = RealTimeNetworkErrorInfo.Of(cause);

    public virtual void OnConnectionFailed(DisconnectCause cause) => errorInfo = RealTimeNetworkErrorInfo.Of(cause);

    public virtual void OnDisconnected() { }

    /// <summary>
    /// Explicit, so subclasses extend the callback below and the bookkeeping stays ahead of it.
    /// </summary>
    void IRoomListener.OnPlayerLeft(RoomPlayer player)
    {
        IsAnyUserDisconnected = true;
        // KickPlayer ignores anyone still in this set.
        kicked.Remove(player);
        onRelayPlayerDisconnectedCallback(player);
    }

    protected virtual void onRelayPlayerDisconnectedCallback(RoomPlayer player) { }

    /// <summary>This client, as the master, has kicked a player.</summary>
    protected virtual void OnKickPlayer(RoomPlayer player) { }

    protected override void OnEnable() => Client.Listen(this);

    protected override void OnDisable() => Client.StopListening(this);
}
