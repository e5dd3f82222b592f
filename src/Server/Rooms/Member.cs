using Lanelight.Protocol.Rooms;

namespace Lanelight.Server.Rooms;

/// <summary>Somebody who uses the room service, over a connection or from inside the server.</summary>
sealed class Member(ulong userId, string version, Action<RoomEvent> hear)
{
    public ulong UserId => userId;

    /// <summary>Only members of the same version meet.</summary>
    public string Version => version;

    /// <summary>False for a member whom an <see cref="IRoomAttendant"/> has seated.</summary>
    public bool IsPerson { get; init; } = true;

    /// <summary>The lobby in which the member waits; none while in a room.</summary>
    public Lobby? Lobby { get; set; }

    public Room? Room { get; set; }

    /// <summary>The member as its room knows it.</summary>
    public PlayerEntry Player { get; set; } = new(0, userId, "", []);

    public void Hear(RoomEvent news) => hear(news);
}
