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
    bool sendsBeats;
    float sinceBeat;

    public RoomClientState State { get; private set; } = RoomClientState.Created;

    public bool IsConnected => State is not (RoomClientState.Created or RoomClientState.Connecting);

    /// <summary>Its name and properties may be set at any time, and travel with each join.</summary>
    public RoomPlayer LocalPlayer { get; } = new();

    public JoinedRoom? Room { get; private set; }

    public bool IsMaster => Room?.Master == LocalPlayer;

    /// <summary>The visible rooms of the lobby, kept up to date while the player is in it.</summary>
    public IReadOnlyCollection<RoomListing> RoomList => listings.Values;

    /// <summary>Whether the player is in a lobby, or has asked for one.</summary>
    public bool HasLobby => lobby != null;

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
        (State, IsPaused, sendsBeats) = (RoomClientState.Connecting, false, false);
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

    /// <summary>Gives the connection up as if it had timed out: listeners hear of a failure.</summary>
    public void Abandon()
    {
        if (connection != null)
            Fail(DisconnectCause.ClientTimeout);
    }

    /// <summary>Lets a service that asks for it know how the game's time passes.</summary>
    public void Advance(float seconds)
    {
        if (!sendsBeats || connection == null)
            return;
        for (sinceBeat += seconds; sinceBeat >= RoomWire.BeatSeconds; sinceBeat -= RoomWire.BeatSeconds)
            connection.Beat();
    }

    /// <summary>Is answered also when the player is in that lobby already. The empty name is the default lobby.</summary>
    public void JoinLobby(string name = "")
    {
        if (!IsOutside)
            return;
        connection!.Send(new RoomRequest.JoinLobby(lobby = name));
        State = RoomClientState.ConnectedToMaster;
    }

    public void CreateRoom(string name, RoomOptions options) => Join(new RoomRequest.CreateRoom(name, options, Introduction));

    public void JoinRoom(string name, RoomOptions? orCreate = null) => Join(new RoomRequest.JoinRoom(name, orCreate, Introduction));

    /// <summary>With <paramref name="orCreate"/>, a room of that name is made where none fits.</summary>
    public void JoinRandomRoom(Dictionary<string, RoomValue> expected, int maxPlayers, string name = "", RoomOptions? orCreate = null) =>
        Join(new RoomRequest.JoinRandomRoom(new(expected), maxPlayers, Introduction, name, orCreate));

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

    /// <summary>The service obeys only the master; another member's table is set right again by the answer.</summary>
    public void PushRoomProperties()
    {
        if (State == RoomClientState.InRoom)
            connection!.Send(new RoomRequest.PushRoom(Room!.Properties.Push()));
    }

    /// <summary>As <see cref="PushRoomProperties"/>, but however many changes come while a push is unanswered, one more tells of all.</summary>
    public void PushRoomPropertiesOnce()
    {
        Room?.Properties.WantPush();
        PushIfDue();
    }

    public void SetOpen(bool isOpen) => SendInRoom(new RoomRequest.SetDoor(isOpen, null));

    public void SetVisible(bool isVisible) => SendInRoom(new RoomRequest.SetDoor(null, isVisible));

    /// <summary>The service obeys only the master.</summary>
    public void Kick(RoomPlayer player) => SendInRoom(new RoomRequest.Kick(player.Number));

    public void Call(CallTarget target, int view, string method, params IEnumerable<object?> arguments) =>
        Call(new RoomRequest.Call(target, view, method, [.. arguments.Select(RoomValue.Of)]));

    public void Call(RoomRequest.Call call) => SendInRoom(call);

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

    void PushIfDue()
    {
        if (Room is { Properties.IsPushDue: true })
            PushRoomProperties();
    }

    void Close()
    {
        connection?.Dispose();
        (connection, Room, lobby, State) = (null, null, null, RoomClientState.Created);
        listings.Clear();
    }
}
