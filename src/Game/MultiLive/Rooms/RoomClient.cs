using Lanelight.Protocol.Rooms;

namespace Lanelight.MultiLive.Rooms;

public enum RoomClientState { Created = 1, Connecting, ConnectedToMaster, InLobby, Joining, Leaving, InRoom = 9 }

/// <summary>
/// The game's side of the room service, for one thread. Operations return at once and do nothing in a state that doesn't
/// allow them; listeners hear of the outcome in a later <see cref="Dispatch"/>.
/// </summary>
public sealed partial class RoomClient
{
    readonly Dictionary<string, RoomListing> listings = [];
    RoomConnection? connection;
    Task lastEnded = Task.CompletedTask;
    string? lobby;

    public RoomClientState State { get; private set; } = RoomClientState.Created;

    public bool IsConnected => State is not (RoomClientState.Created or RoomClientState.Connecting);

    /// <summary>Its name and properties may be set at any time, and travel with each join.</summary>
    public RoomPlayer LocalPlayer { get; } = new();

    public JoinedRoom? Room { get; private set; }

    public bool IsMaster => Room?.Master == LocalPlayer;

    /// <summary>The visible rooms of the lobby, kept up to date while the player is in it.</summary>
    public IReadOnlyCollection<RoomListing> RoomList => listings.Values;

    bool IsOutside => State is RoomClientState.ConnectedToMaster or RoomClientState.InLobby;

    Introduction Introduction => new(LocalPlayer.Name, LocalPlayer.Properties.Copy());

    /// <param name="version">Only players of the same version meet.</param>
    /// <param name="headers">Those by which a request proves its account.</param>
    public void Connect(Uri server, string version, IReadOnlyDictionary<string, string> headers)
    {
        if (State != RoomClientState.Created)
            return;
        connection = new(new Uri(server, $"{RoomWire.Path}?version={Uri.EscapeDataString(version)}"), headers, lastEnded);
        lastEnded = connection.Ended;
        State = RoomClientState.Connecting;
    }

    /// <summary>Nothing more is heard of this connection but its end, and a new one can be made at once.</summary>
    public void Disconnect()
    {
        if (connection == null)
            return;
        Close();
        notices.Clear();
        Raise(listener => listener.OnDisconnected());
    }

    /// <summary>Asking again for the same lobby does nothing. The empty name is the default lobby.</summary>
    public void JoinLobby(string name = "")
    {
        if (IsOutside && lobby != name)
            connection!.Send(new RoomRequest.JoinLobby(lobby = name));
    }

    public void CreateRoom(string name, RoomOptions options) => Join(new RoomRequest.CreateRoom(name, options, Introduction));

    public void JoinRoom(string name, RoomOptions? orCreate = null) => Join(new RoomRequest.JoinRoom(name, orCreate, Introduction));

    public void JoinRandomRoom(Dictionary<string, RoomValue> expected, int maxPlayers) =>
        Join(new RoomRequest.JoinRandomRoom(new(expected), maxPlayers, Introduction));

    public void LeaveRoom()
    {
        if (SendInRoom(new RoomRequest.LeaveRoom()))
            State = RoomClientState.Leaving;
    }

    /// <summary>Sends the local player's whole table. What is written into another player's copy stays on this machine.</summary>
    public void PushPlayerProperties()
    {
        if (State is RoomClientState.InRoom or RoomClientState.Joining)
            connection!.Send(new RoomRequest.PushPlayer(LocalPlayer.Properties.Copy()));
    }

    public void PushRoomProperties()
    {
        if (State == RoomClientState.InRoom)
            connection!.Send(new RoomRequest.PushRoom(Room!.Properties.Push()));
    }

    public void SetOpen(bool isOpen) => SendInRoom(new RoomRequest.SetDoor(isOpen, null));

    public void SetVisible(bool isVisible) => SendInRoom(new RoomRequest.SetDoor(null, isVisible));

    /// <summary>The service obeys only the master.</summary>
    public void Kick(RoomPlayer player) => SendInRoom(new RoomRequest.Kick(player.Number));

    public void Call(CallTarget target, int view, string method, params IEnumerable<object?> arguments) =>
        SendInRoom(new RoomRequest.Call(target, view, method, [.. arguments.Select(RoomValue.Of)]));

    void Join(RoomRequest request)
    {
        if (!IsOutside)
            return;
        connection!.Send(request);
        State = RoomClientState.Joining;
    }

    bool SendInRoom(RoomRequest request)
    {
        if (State == RoomClientState.InRoom)
            connection!.Send(request);
        return State == RoomClientState.InRoom;
    }

    void Close()
    {
        connection?.Dispose();
        (connection, Room, lobby, State) = (null, null, null, RoomClientState.Created);
        listings.Clear();
    }
}
