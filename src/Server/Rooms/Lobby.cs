using Lanelight.Protocol;
using Lanelight.Protocol.Rooms;

namespace Lanelight.Server.Rooms;

/// <summary>A list of rooms, oldest first, and the members who watch it.</summary>
sealed class Lobby(string version, string name)
{
    RoomEvent.LobbyJoined? welcome;

    public (string Version, string Name) Key => (version, name);

    public List<Room> Rooms { get; } = [];

    public HashSet<Member> Waiting { get; } = [];

    /// <summary>The list for who comes. It is made once for all who come before a room changes, however often they ask.</summary>
    public RoomEvent.LobbyJoined Welcome() =>
        welcome ??= new([.. Rooms.Select(room => room.Listing()).OfType<RoomListing>()]);

    /// <summary>
    /// Whether these properties name a number by which friends find another room here. It belongs to the room that had it first, while
    /// that room lives. Public rooms have an empty one, which is none.
    /// </summary>
    /// <param name="room">Whose properties they are; none for a room that is yet to be made.</param>
    public bool HasNumberOfAnother(IReadOnlyDictionary<string, RoomValue> properties, Room? room = null) =>
        NumberIn(properties) is { Length: > 0 } number && Rooms.Exists(other => other != room && NumberIn(other.Properties) == number);

    public void Announce(Room room)
    {
        welcome = null;
        if (Waiting.Count == 0)
            return;
        var news = new RoomEvent.ListChanged(room.Name, room.Listing());
        foreach (var member in Waiting)
            member.Hear(news);
    }

    static string? NumberIn(IReadOnlyDictionary<string, RoomValue> properties) => properties.GetValueOrDefault(RoomKeys.KEY_PASSWORD)?.Text;
}
