using Lanelight.Client;
using Lanelight.Protocol.Rooms;
using static Lanelight.MultiLive.VaskRoomProperties;
using static Lanelight.Protocol.RoomKeys;

namespace Lanelight.MultiLive;

/// <summary>What a co-op room is created with.</summary>
public sealed record VaskRoomProperties(
    string roomId, MatchingMode matchingMode, string comment, string password, string roomPartyJson, RoomType roomType,
    string multiLiveDifficultyId, int liveSequenceCount, string roomName, Dictionary<string, string> matchingUserMap,
    string liveDifficultyType)
{
    /// <summary>Whether the room still takes members.</summary>
    public enum Status { MATHING, END_MATCHING }

    /// <summary>Rooms of every day, and those of one day of the week.</summary>
    public enum RoomType { Normal, Weekly }

    public enum MatchingMode { RANDOM_MATCH, PRIVATE, MAX }

    /// <summary>The server and the local record know a value by its name in lower case.</summary>
    public enum LiveType { INVALID = -1, FREE_LIVE, RANDOM_MATCH, WEEKLY_RANDOM_MATCH, PRIVATE, WEEKLY_PRIVATE }

    public Status status { get; init; } = Status.MATHING;

    public string clientVersion { get; init; } = ClientConfig.ClientVersionShort;

    public static LiveType GetLiveType(RealTimeNetworkBase networkManager)
    {
        if (networkManager.IsNullRoomCustomProperty())
            return LiveType.INVALID;
        var room = networkManager.RoomProperties;
        var mode = (MatchingMode)room.Int(KEY_MATCHING_MODE);
        if (mode is not (MatchingMode.PRIVATE or MatchingMode.RANDOM_MATCH))
            Log.Error("[GetLiveType] invalid matching");
        return (mode, (RoomType)room.Int(KEY_ROOM_TYPE)) switch
        {
            (MatchingMode.PRIVATE, RoomType.Normal) => LiveType.PRIVATE,
            (MatchingMode.PRIVATE, RoomType.Weekly) => LiveType.WEEKLY_PRIVATE,
            (MatchingMode.RANDOM_MATCH, RoomType.Normal) => LiveType.RANDOM_MATCH,
            (MatchingMode.RANDOM_MATCH, RoomType.Weekly) => LiveType.WEEKLY_RANDOM_MATCH,
            _ => LiveType.INVALID,
        };
    }
}

/// <summary>A room as its lobby lists it.</summary>
/// <param name="roomName">The service's name for it, by which it is joined.</param>
/// <param name="ownerUserId">The name of the player who made it.</param>
public sealed record VaskSearchedRoomData(
    string roomName, string ownerUserId, string? comment, int playerCount, int maxPlayer, Status status, RoomType roomType,
    string multiLiveDifficultyId, MatchingMode matchingMode, string password, string clientVersion)
{
    public static VaskSearchedRoomData Of(RoomListing room)
    {
        return new(room.Name, Text(KEY_OWNER_NAME) ?? "", Text(KEY_COMMENT), room.PlayerCount, room.MaxPlayers, (Status)Int(KEY_STATUS),
            (RoomType)Int(KEY_ROOM_TYPE), Text(KEY_LIVE_DIFFICULTY_ID) ?? "", (MatchingMode)Int(KEY_MATCHING_MODE),
            Text(KEY_PASSWORD) ?? "", Text(KEY_CLIENT_VERSION) ?? "");

        string? Text(string key) => room.Properties.GetValueOrDefault(key)?.Text;

        int Int(string key) => room.Properties.GetValueOrDefault(key)?.Int ?? 0;
    }
}
