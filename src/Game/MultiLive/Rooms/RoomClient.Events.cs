/*
 * Turns what the service sends into state, and state into callbacks. Each turn of the loop in
 * Dispatch handles either one queued notice or one received event. Apply changes the state at once
 * but only queues notices through Raise, and Tell passes them on in a later turn. A listener
 * therefore sees the room as it is after the whole event, not halfway through it.
 */
using Lanelight.Protocol.Rooms;

namespace Lanelight.MultiLive.Rooms;

public sealed partial class RoomClient
{
    readonly List<IRoomListener> listeners = [];
    /// <summary>
    /// Told in the order raised. Disconnect empties the queue, while Fail leaves it alone so that
    /// its own notices are still heard.
    /// </summary>
    readonly Queue<Action<IRoomListener>> notices = [];

    /// <summary>Holds events back, while a scene loads. None is lost, and the connection stays alive.</summary>
    public bool IsPaused { get; set; }

    /// <summary>A component listens while it is enabled, and stops when it is disabled.</summary>
    public void Listen(IRoomListener listener)
    {
        if (!listeners.Contains(listener))
            listeners.Add(listener);
    }

    public void StopListening(IRoomListener listener) => listeners.Remove(listener);

    /// <summary>Applies what has arrived and tells the listeners, one event after another.</summary>
    public void Dispatch()
    {
        while (!IsPaused)
        {
            // Notices go before news, so all that one event raised is heard before the next event
            // changes the state. IsPaused is read again each turn: a listener that pauses from a
            // callback stops the loop there, and the rest stays queued.
            if (notices.TryDequeue(out var notice))
                Tell(notice);
            else if (connection?.Receive() is { } news)
                Apply(news);
            else
                return;
        }
    }

    void Raise(Action<IRoomListener> notice) => notices.Enqueue(notice);

    void Tell(Action<IRoomListener> notice)
    {
        // The copy lets a listener join or leave during a callback. The second check skips one
        // that an earlier listener has just removed.
        foreach (var listener in listeners.ToArray())
            if (listeners.Contains(listener))
                notice(listener);
    }

    void Apply(RoomEvent news)
    {
        switch (news)
        {
            case RoomEvent.Connected connected:
                sendsBeats = connected.WantsBeats;
                ReachMaster();
                break;
            case RoomEvent.Dropped dropped:
                Fail(dropped.Cause);
                break;
            case RoomEvent.LobbyJoined joined:
                EnterLobby(joined.Rooms);
                break;
            case RoomEvent.ListChanged { Listing: { } listing }:
                listings[listing.Name] = listing;
                break;
            // Reached only without a listing, which means that the room has left the list.
            case RoomEvent.ListChanged gone:
                listings.Remove(gone.Name);
                break;
            case RoomEvent.JoinFailed failed:
                // The lobby is remembered while joining, so a failed join returns there.
                State = lobby == null ? RoomClientState.ConnectedToMaster : RoomClientState.InLobby;
                Raise(listener => listener.OnJoinFailed(failed.Kind));
                break;
            case RoomEvent.RoomJoined joined:
                EnterRoom(joined);
                break;
            case RoomEvent.RoomLeft:
                // Both notices are told after ReachMaster has run, so Room is already null in
                // OnLeftRoom.
                Raise(listener => listener.OnLeftRoom());
                ReachMaster();
                break;
            // Room news that arrives in another state, such as Leaving, is dropped. InRoom is set
            // only together with Room, so Room isn't null here.
            case not null when State == RoomClientState.InRoom:
                Apply(news, Room!);
                break;
        }
    }

    void Apply(RoomEvent news, JoinedRoom room)
    {
        switch (news)
        {
            case RoomEvent.PlayerJoined joined:
                var newcomer = room.Add(joined.Player);
                Raise(listener => listener.OnPlayerJoined(newcomer));
                break;
            case RoomEvent.PlayerLeft left:
                SeeOff(room, room.Find(left.Player), room.Find(left.Master));
                break;
            case RoomEvent.PlayerChanged changed:
                // Nobody else writes the local player's table, so it is never older than its echo.
                var player = room.Find(changed.Player);
                if (player != LocalPlayer)
                    player.Properties.Merge(changed.Properties);
                Raise(listener => listener.OnPlayerPropertiesChanged(player, changed.Properties.Keys));
                break;
            case RoomEvent.RoomChanged changed:
                // The echo of an own push removes it from the unanswered ones. This must come
                // before PushIfDue, which sends the next push only when none is left.
                room.Properties.Merge(changed.Properties, answersPush: changed.Writer == LocalPlayer.Number);
                PushIfDue();
                Raise(listener => listener.OnRoomPropertiesChanged(changed.Properties.Keys));
                break;
            case RoomEvent.DoorChanged door:
                (room.IsOpen, room.IsVisible) = (door.IsOpen, door.IsVisible);
                break;
            case RoomEvent.Called call:
                var (sender, arguments) = (room.Find(call.Sender), Array.ConvertAll(call.Arguments, argument => argument.Value));
                Raise(listener => listener.OnCall(sender, call.View, call.Method, arguments));
                break;
        }
    }

    void ReachMaster()
    {
        (Room, State) = (null, RoomClientState.ConnectedToMaster);
        Raise(listener => listener.OnConnectedToMaster());
    }

    void EnterLobby(RoomListing[] rooms)
    {
        listings.Clear();
        foreach (var room in rooms)
            listings[room.Name] = room;
        // A join sent before the lobby answered has already set Joining. The list is still taken
        // over, but the state must not fall back.
        if (!IsOutside)
            return;
        State = RoomClientState.InLobby;
        Raise(listener => listener.OnJoinedLobby());
    }

    void EnterRoom(RoomEvent.RoomJoined joined)
    {
        (Room, lobby, State) = (new(joined, LocalPlayer), null, RoomClientState.InRoom);
        listings.Clear();
        if (joined.IsNew)
            Raise(listener => listener.OnCreatedRoom());
        Raise(listener => listener.OnJoinedRoom());
    }

    void SeeOff(JoinedRoom room, RoomPlayer leaver, RoomPlayer master)
    {
        room.Remove(leaver);
        // If the master leaves, listeners hear of the successor first and of the leaver second. By
        // then both changes have been made.
        if (room.Master != master)
            Raise(listener => listener.OnMasterSwitched(master));
        room.Master = master;
        Raise(listener => listener.OnPlayerLeft(leaver));
    }

    void Fail(DisconnectCause cause)
    {
        // The callback is chosen here, before Close resets the state: after Close, IsConnected
        // would be false for each failure.
        Raise(IsConnected ? listener => listener.OnConnectionFailed(cause) : listener => listener.OnFailedToConnect(cause));
        Raise(listener => listener.OnDisconnected());
        Close();
    }
}
