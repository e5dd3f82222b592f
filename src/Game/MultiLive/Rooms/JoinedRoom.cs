using Lanelight.Protocol.Rooms;

namespace Lanelight.MultiLive.Rooms;

/// <summary>The local copy of the room that the player is in.</summary>
public sealed class JoinedRoom
{
    readonly List<RoomPlayer> players = [];

    internal JoinedRoom(RoomEvent.RoomJoined joined, RoomPlayer local)
    {
        (Name, MaxPlayers, IsOpen, IsVisible) = (joined.Name, joined.Room.MaxPlayers, joined.Room.IsOpen, joined.Room.IsVisible);
        Properties.Merge(joined.Room.Properties);
        foreach (var entry in joined.Players)
            Add(entry, entry.Number == joined.You ? local : null);
        Master = Find(joined.Master);
    }

    public string Name { get; }

    public int MaxPlayers { get; }

    public bool IsOpen { get; internal set; }

    public bool IsVisible { get; internal set; }

    public RoomProperties Properties { get; } = new();

    /// <summary>In the order of their coming, the local player among them.</summary>
    public IReadOnlyList<RoomPlayer> Players => players;

    public RoomPlayer Master { get; internal set; }

    internal RoomPlayer Find(int number) => players.First(player => player.Number == number);

    internal RoomPlayer Add(PlayerEntry entry, RoomPlayer? local = null)
    {
        var player = local ?? new() { Name = entry.Name };
        (player.Number, player.UserId) = (entry.Number, entry.UserId);
        if (local == null)
            player.Properties.Merge(entry.Properties);
        players.Add(player);
        return player;
    }

    internal void Remove(RoomPlayer player) => players.Remove(player);
}

public sealed class RoomPlayer
{
    public int Number { get; internal set; }

    /// <summary>The account that the player proved to the service; known from the first room on.</summary>
    public ulong UserId { get; internal set; }

    public string Name { get; set; } = "";

    public RoomProperties Properties { get; } = new();
}
