using Lanelight.Protocol.Rooms;

namespace Lanelight.Server.Rooms;

/// <summary>A list of rooms, oldest first, and the members who watch it.</summary>
sealed class Lobby(string version, string name)
{
    public (string Version, string Name) Key => (version, name);

    public List<Room> Rooms { get; } = [];

    public HashSet<Member> Waiting { get; } = [];

    public RoomListing[] Listings() => [.. Rooms.Select(room => room.Listing()).OfType<RoomListing>()];

    public void Announce(Room room)
    {
        if (Waiting.Count == 0)
            return;
        var news = new RoomEvent.ListChanged(room.Name, room.Listing());
        foreach (var member in Waiting)
            member.Hear(news);
    }
}
