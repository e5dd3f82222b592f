using System.Text.Json.Serialization;
using Table = System.Collections.Generic.Dictionary<string, Lanelight.Protocol.Rooms.RoomValue>;

namespace Lanelight.Protocol.Rooms;

/// <summary>What the room service tells a member. All members of a room hear its events in the same order.</summary>
[JsonDerivedType(typeof(Connected), "connected")]
[JsonDerivedType(typeof(Dropped), "dropped")]
[JsonDerivedType(typeof(LobbyJoined), "lobby")]
[JsonDerivedType(typeof(ListChanged), "list")]
[JsonDerivedType(typeof(RoomJoined), "joined")]
[JsonDerivedType(typeof(JoinFailed), "failed")]
[JsonDerivedType(typeof(RoomLeft), "left")]
[JsonDerivedType(typeof(PlayerJoined), "playerJoined")]
[JsonDerivedType(typeof(PlayerLeft), "playerLeft")]
[JsonDerivedType(typeof(PlayerChanged), "player")]
[JsonDerivedType(typeof(RoomChanged), "room")]
[JsonDerivedType(typeof(DoorChanged), "door")]
[JsonDerivedType(typeof(Called), "call")]
[JsonDerivedType(typeof(BeatAnswered), "beat")]
public abstract record RoomEvent
{
    /// <param name="WantsBeats">Whether the member is to send <see cref="RoomRequest.Beat"/>.</param>
    public sealed record Connected(bool WantsBeats = false) : RoomEvent;

    /// <summary>Comes after everything that the beat, and the requests before it, have caused.</summary>
    public sealed record BeatAnswered : RoomEvent;

    /// <summary>The last event of a connection.</summary>
    public sealed record Dropped(DisconnectCause Cause) : RoomEvent;

    public sealed record LobbyJoined(RoomListing[] Rooms) : RoomEvent;

    /// <summary>Without a listing, the room is no longer shown.</summary>
    public sealed record ListChanged(string Name, RoomListing? Listing) : RoomEvent;

    public sealed record RoomJoined(string Name, RoomOptions Room, PlayerEntry[] Players, int You, int Master, bool IsNew) : RoomEvent;

    /// <summary>The member is still where it was.</summary>
    public sealed record JoinFailed(JoinKind Kind) : RoomEvent;

    public sealed record RoomLeft : RoomEvent;

    public sealed record PlayerJoined(PlayerEntry Player) : RoomEvent;

    /// <param name="Master">Who is the master from now on.</param>
    public sealed record PlayerLeft(int Player, int Master) : RoomEvent;

    public sealed record PlayerChanged(int Player, Table Properties) : RoomEvent;

    /// <summary>Answers every push. After one that was refused, the writer alone hears it, with the table as it stands.</summary>
    public sealed record RoomChanged(int Writer, Table Properties) : RoomEvent;

    public sealed record DoorChanged(bool IsOpen, bool IsVisible) : RoomEvent;

    public sealed record Called(int Sender, int View, string Method, RoomValue[] Arguments) : RoomEvent;
}

public enum JoinKind { Create, Named, Random }

/// <param name="Number">Counts a room's players from 1 as they come, and is never given twice.</param>
/// <param name="UserId">The account that the player proved, whatever its properties claim.</param>
public sealed record PlayerEntry(int Number, ulong UserId, string Name, Table Properties);

public sealed record RoomListing(string Name, int PlayerCount, int MaxPlayers, bool IsOpen, Table Properties);
