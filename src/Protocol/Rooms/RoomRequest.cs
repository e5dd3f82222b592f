using System.Text.Json.Serialization;
using Table = System.Collections.Generic.Dictionary<string, Lanelight.Protocol.Rooms.RoomValue>;

namespace Lanelight.Protocol.Rooms;

/// <summary>What a member asks of the room service. Requests are carried out in the order in which they were sent.</summary>
[JsonDerivedType(typeof(JoinLobby), "lobby")]
[JsonDerivedType(typeof(CreateRoom), "create")]
[JsonDerivedType(typeof(JoinRoom), "join")]
[JsonDerivedType(typeof(JoinRandomRoom), "random")]
[JsonDerivedType(typeof(LeaveRoom), "leave")]
[JsonDerivedType(typeof(PushPlayer), "player")]
[JsonDerivedType(typeof(PushRoom), "room")]
[JsonDerivedType(typeof(SetDoor), "door")]
[JsonDerivedType(typeof(Kick), "kick")]
[JsonDerivedType(typeof(Call), "call")]
[JsonDerivedType(typeof(Beat), "beat")]
public abstract record RoomRequest
{
    /// <summary>The empty name is the default lobby.</summary>
    public sealed record JoinLobby(string Name) : RoomRequest;

    /// <summary>The service names a room whose name is empty.</summary>
    public sealed record CreateRoom(string Name, RoomOptions Options, Introduction Player) : RoomRequest;

    /// <summary>With <paramref name="OrCreate"/>, a room that doesn't exist is made.</summary>
    public sealed record JoinRoom(string Name, RoomOptions? OrCreate, Introduction Player) : RoomRequest;

    /// <summary>
    /// Joins the lobby's oldest room that lists the expected values and has this limit (0: any). With <paramref name="OrCreate"/>,
    /// a room of that name is made where there is none, so that two who search at the same moment meet.
    /// </summary>
    public sealed record JoinRandomRoom(
        Table Expected, int MaxPlayers, Introduction Player, string Name = "", RoomOptions? OrCreate = null) : RoomRequest;

    public sealed record LeaveRoom : RoomRequest;

    /// <summary>Writes the sender's own properties: no request writes another player's.</summary>
    public sealed record PushPlayer(Table Properties) : RoomRequest;

    /// <summary>Only the master writes the room's properties, sets its door and kicks.</summary>
    public sealed record PushRoom(Table Properties) : RoomRequest;

    /// <summary>A flag that is null stays as it is.</summary>
    public sealed record SetDoor(bool? IsOpen, bool? IsVisible) : RoomRequest;

    public sealed record Kick(int Player) : RoomRequest;

    public sealed record Call(CallTarget Target, int View, string Method, RoomValue[] Arguments) : RoomRequest;

    /// <summary>Another <see cref="RoomWire.BeatSeconds"/> of game time have passed. A master's beats are its room's clock.</summary>
    public sealed record Beat : RoomRequest;
}

public enum CallTarget { All, Others, Master }

/// <summary>What a player brings into a room.</summary>
public sealed record Introduction(string Name, Table Properties);

/// <param name="ListedKeys">The properties that the lobby shows, and that a random join can expect.</param>
public sealed record RoomOptions(int MaxPlayers, Table Properties, string[] ListedKeys, bool IsOpen = true, bool IsVisible = true);
