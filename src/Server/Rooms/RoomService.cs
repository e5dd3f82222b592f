/*
 * Tracks who is connected and where, and turns requests into changes of rooms and lobbies. Ask
 * passes a request to AskInside or AskOutside, depending on whether the member has a room; Enter,
 * JoinLobby and Leave move members, and the events go out through each member's callback. One
 * lock, gate, guards the dictionaries and the rooms and lobbies in them: public methods that use
 * these take it, and private ones rely on its being held.
 */
using Lanelight.Protocol.Rooms;

namespace Lanelight.Server.Rooms;

/// <summary>
/// Lobbies and rooms, and who is in which. It knows no connection: a member is whoever sends requests and hears events.
/// Safe on any thread. A request that is malformed or not the member's to make changes nothing.
/// </summary>
sealed class RoomService
{
    /// <summary>
    /// The thread that holds it may enter it again, so an attendant, which is called under it, can
    /// call back into the service on that thread.
    /// </summary>
    readonly Lock gate = new();
    readonly Dictionary<ulong, Member> members = [];
    readonly Dictionary<(string Version, string Name), Lobby> lobbies = [];
    /// <summary>
    /// Room names are unique within a version, across its lobbies, so a room can be joined by name
    /// from any of them.
    /// </summary>
    readonly Dictionary<(string Version, string Name), Room> rooms = [];

    IRoomAttendant? attendant;

    /// <summary>Lets somebody look after the rooms.</summary>
    public void Employ(IRoomAttendant newAttendant) => attendant = newAttendant;

    /// <summary>An account is here once: its earlier member is dropped.</summary>
    /// <param name="hear">Runs under the service's lock, so it may only queue the event.</param>
    public Member Connect(ulong userId, string version, Action<RoomEvent> hear, bool isPerson = true)
    {
        lock (gate)
        {
            // The earlier member must go before the new one is stored: Forget removes by account,
            // and would otherwise take out the new entry.
            if (members.TryGetValue(userId, out var earlier))
                Attended(earlier, () => Drop(earlier));
            var member = members[userId] = new Member(userId, version, hear) { IsPerson = isPerson };
            member.Hear(new RoomEvent.Connected(WantsBeats: attendant != null));
            return member;
        }
    }

    public bool IsConnected(ulong userId)
    {
        lock (gate)
            return members.ContainsKey(userId);
    }

    /// <summary>Who is in the room of this name, guests too; none unless this account is its master.</summary>
    public ulong[] MembersLedBy(ulong userId, string? roomName)
    {
        lock (gate)
            return members.GetValueOrDefault(userId) is { Room: { } room } member && room.Name == roomName && room.Master == member
                ? [.. room.Members.Select(each => each.UserId)]
                : [];
    }

    public void Disconnect(Member member)
    {
        lock (gate)
        {
            // A connection may end after its account has connected again. Its member is then no
            // longer the stored one, and forgetting it would remove its successor.
            if (IsHere(member))
                Attended(member, () => Forget(member));
        }
    }

    public void Ask(Member member, RoomRequest? request)
    {
        lock (gate)
        {
            if (!IsHere(member))
                return;
            if (request is RoomRequest.Beat)
                Beat(member);
            else if (member.Room is { } room)
                Attended(member, () => AskInside(member, room, request));
            else
                AskOutside(member, request);
        }
    }

    void Beat(Member member)
    {
        // Only the master's beat counts for the room: one beat each from four people makes one
        // call of Attend, not four.
        if (member.Room is { } room && room.Master == member)
            attendant?.Attend(this, room, RoomWire.BeatSeconds);
        member.Hear(new RoomEvent.BeatAnswered());
    }

    /// <summary>The attendant sees the room after the deed, also when the member has left it.</summary>
    void Attended(Member member, Action deed)
    {
        // Read before the deed, because leaving clears member.Room. Deeds of members who are no
        // persons don't call the attendant, so its own guests don't set it off again.
        var room = member.Room;
        deed();
        if (room != null && member.IsPerson)
            attendant?.Attend(this, room, 0);
    }

    void AskOutside(Member member, RoomRequest? request)
    {
        // A null request or a refused lobby name matches no case and gets no answer, whereas a
        // failed create or join is answered with JoinFailed.
        switch (request)
        {
            case RoomRequest.JoinLobby join when Limits.Allow(join.Name):
                JoinLobby(member, join.Name);
                break;
            case RoomRequest.CreateRoom create:
                Enter(member, create.Player, JoinKind.Create, () => Create(member, create.Name, create.Options));
                break;
            case RoomRequest.JoinRoom join:
                Enter(member, join.Player, JoinKind.Named, () => FindNamed(member, join));
                break;
            case RoomRequest.JoinRandomRoom wish:
                Enter(member, wish.Player, JoinKind.Random, () => !Limits.Allow(wish.Expected) ? null
                    : FindMatch(member, wish) ?? Create(member, wish.Name, wish.OrCreate));
                break;
        }
    }

    void AskInside(Member member, Room room, RoomRequest? request)
    {
        switch (request)
        {
            case RoomRequest.Call call:
                room.Relay(member, call);
                break;
            case RoomRequest.PushPlayer push:
                room.Push(member, push);
                break;
            case RoomRequest.PushRoom push:
                room.Push(member, push);
                break;
            case RoomRequest.SetDoor door when member == room.Master:
                room.Set(door);
                break;
            case RoomRequest.Kick kick when room.Kickable(member, kick.Player) is { } kicked:
                // A kick ends more than the stay in the room: the member is forgotten by the
                // service, and its later requests are ignored.
                Drop(kicked);
                break;
            case RoomRequest.LeaveRoom:
                Leave(member);
                member.Hear(new RoomEvent.RoomLeft());
                break;
        }
    }

    void JoinLobby(Member member, string name)
    {
        // Leaving may delete the lobby, so the new one is looked up afterwards. A lone watcher of
        // a lobby without rooms who joins it again gets a new Lobby object.
        Leave(member);
        var lobby = member.Lobby = LobbyOf(member.Version, name);
        lobby.Waiting.Add(member);
        member.Hear(lobby.Welcome());
    }

    void Enter(Member member, Introduction player, JoinKind kind, Func<Room?> find)
    {
        // The room is found before the member leaves, because FindMatch and Create read its lobby,
        // and on failure it stays where it was. A room just created also keeps that lobby alive
        // when its last watcher leaves it to enter.
        if (Limits.Allow(player) && find() is { } room)
        {
            Leave(member);
            room.Add(member, player);
        }
        else
        {
            member.Hear(new RoomEvent.JoinFailed(kind));
        }
    }

    /// <summary>
    /// OrCreate matters only when no room has the name; a full or closed one gives null.
    /// </summary>
    Room? FindNamed(Member member, RoomRequest.JoinRoom join) =>
        rooms.TryGetValue((member.Version, join.Name), out var room)
            ? room.HasPlace ? room : null
            : Create(member, join.Name, join.OrCreate);

    Room? FindMatch(Member member, RoomRequest.JoinRandomRoom wish) =>
        (member.Lobby ?? lobbies.GetValueOrDefault((member.Version, "")))?.Rooms.Find(room => room.Matches(wish));

    Room? Create(Member member, string name, RoomOptions? options)
    {
        if (!Limits.Allow(name) || !Limits.Allow(options) || rooms.ContainsKey((member.Version, name)))
            return null;
        var lobby = member.Lobby ?? LobbyOf(member.Version, "");
        // A lobby that LobbyOf has just made has no rooms, so this can't refuse and leave an empty
        // lobby behind.
        if (lobby.HasNumberOfAnother(options!.Properties))
            return null;
        var room = new Room(name == "" ? Guid.NewGuid().ToString() : name, lobby, options);
        lobby.Rooms.Add(room);
        // Stored under the room's own name, which differs from the one asked for when a Guid
        // stands in.
        return rooms[(member.Version, room.Name)] = room;
    }

    Lobby LobbyOf(string version, string name) =>
        lobbies.GetValueOrDefault((version, name)) ?? (lobbies[(version, name)] = new Lobby(version, name));

    bool IsHere(Member member) => members.GetValueOrDefault(member.UserId) == member;

    void Drop(Member member)
    {
        // Once forgotten, the member is in no list that gets news, so Dropped comes last.
        Forget(member);
        member.Hear(new RoomEvent.Dropped(DisconnectCause.DisconnectedByServer));
    }

    void Forget(Member member)
    {
        Leave(member);
        members.Remove(member.UserId);
    }

    /// <summary>Takes the member out of its room or lobby; neither outlasts its last user.</summary>
    void Leave(Member member)
    {
        // Both are read before they are cleared; a seated member has no lobby of its own, so its
        // room supplies it.
        var (room, lobby) = (member.Room, member.Room?.Lobby ?? member.Lobby);
        member.Lobby = null;
        lobby?.Waiting.Remove(member);
        room?.Remove(member);
        // The room must go before the lobby is judged: when the last member leaves the only room
        // and nobody waits, both counts are then 0 and the lobby goes too.
        if (room is { IsEmpty: true })
        {
            rooms.Remove((member.Version, room.Name));
            room.Lobby.Rooms.Remove(room);
        }
        if (lobby is { Rooms.Count: 0, Waiting.Count: 0 })
            lobbies.Remove(lobby.Key);
    }
}
