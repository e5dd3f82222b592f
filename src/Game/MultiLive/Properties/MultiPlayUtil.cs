using System.Text.Json;
using Lanelight.Protocol;
using static Lanelight.MultiLive.VaskSyncMatchingUserInfo;

namespace Lanelight.MultiLive;

/// <summary>The JSON texts inside a room's properties. They come from other players: reading one never fails.</summary>
public static partial class MultiPlayUtil
{
    public static string SerializeRoomMemberInfo(VaskRoomMember[] roomMemberArray) => JsonMapper.ToJson(roomMemberArray);

    /// <summary>
    /// Null for a text that is no party table. Otherwise five slots, in which no user and no display index comes twice, and every
    /// member has a card and a skill that exist.
    /// </summary>
    public static VaskRoomMember[]? DeserializeRoomMemberInfo(string? json)
    {
        if (Read<VaskRoomMember?[]>(json) is not { Length: RealTimeNetworkBase.MAX_PLAYERS } slots)
            return null;
        var (users, places) = (new HashSet<ulong>(), new HashSet<int>());
        return Array.ConvertAll(slots, slot =>
            slot is { IsEmpty: false, idx: >= 0 and < RealTimeNetworkBase.MAX_PLAYERS } && users.Add(slot.UserId) && places.Add(slot.idx)
                ? Sound(slot)
                : new());
    }

    public static string SerializeRoomPlayerParty(StartRoomPlayerParty roomPlayerParty) => JsonMapper.ToJson(roomPlayerParty);

    public static StartRoomPlayerParty DeserializeRoomPlayerParty(string? json) =>
        Read<StartRoomPlayerParty>(json) is { lslv: not null, lsts: not null, lis: not null } party ? party : new("", "", "");

    /// <summary>Null for a text that is no room result.</summary>
    public static MultiPlayRoomGameResult? DeserializeRoomGameResult(string? json) =>
        Read<MultiPlayRoomGameResult>(json) is { entries: { } entries } result && entries.Values.All(entry => entry?.IsSound() == true)
            ? result
            : null;

    /// <summary>The first use of each kind of text takes longer than a frame; this does it ahead, on any thread.</summary>
    internal static void Prepare()
    {
        Read<VaskRoomMember[]>(SerializeRoomMemberInfo([new()]));
        DeserializeRoomPlayerParty(SerializeRoomPlayerParty(new("", "", "")));
        DeserializeRoomGameResult(JsonMapper.ToJson(MultiPlayRoomGameResult.Empty([new() { uid = "1" }])));
    }

    static VaskRoomMember Sound(VaskRoomMember slot)
    {
        var card = CardOf(uint.TryParse(slot.lsi, out var id) ? id : 0);
        return slot with
        {
            uid = $"{slot.UserId}",
            lsi = $"{card.situationId}",
            ssid = $"{card.situationSkillId}",
            sslv = SkillLevelOf(card, slot.sslv),
            lbeseur = BondsRateOf(slot.lbeseur),
        };
    }

    static T? Read<T>(string? json) where T : class
    {
        try
        {
            return string.IsNullOrEmpty(json) ? null : JsonMapper.ToObject<T>(json);
        }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            return null;
        }
    }
}
