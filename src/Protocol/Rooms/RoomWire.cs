using System.Text.Json;
using System.Text.Json.Serialization;

namespace Lanelight.Protocol.Rooms;

/// <summary>What both ends of a connection to the room service agree on.</summary>
public static class RoomWire
{
    public const string Path = "rooms";

    /// <summary>The hub's method, which takes a <see cref="RoomEnvelope"/>.</summary>
    public const string Ask = "Ask";

    /// <summary>The game's method, which takes an array of <see cref="RoomEvent"/>.</summary>
    public const string Hear = "Hear";

    /// <summary>In bytes. A longer message ends its sender's connection.</summary>
    public const int LargestMessage = 128 * 1024;

    public const float BeatSeconds = 0.25f;

    public static readonly TimeSpan KeepAlive = TimeSpan.FromSeconds(2);

    /// <summary>Either end gives the other up after hearing nothing for so long.</summary>
    public static readonly TimeSpan Silence = TimeSpan.FromSeconds(10);

    public static readonly JsonSerializerOptions Json = new(JsonSerializerDefaults.Web)
    {
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
    };
}

/// <summary>Has a request serialised as its base type, so that its kind is written with it.</summary>
public sealed record RoomEnvelope(RoomRequest? Request);

/// <summary>Why a connection failed or ended.</summary>
public enum DisconnectCause
{
    ExceptionOnConnect = 1023,
    Exception = 1026,
    ClientTimeout = 1040,
    DisconnectedByServer = 1041,
}
