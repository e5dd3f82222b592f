using System.Text.Json.Serialization;

namespace Lanelight.MultiLive;

/// <summary>One of the five slots of a room's party table. Its place in the table means nothing: <see cref="idx"/> does.</summary>
public sealed record VaskRoomMember
{
    /// <summary>The member's user id; empty in a slot that nobody has.</summary>
    public string uid { get; init; } = "";
    public string rank { get; init; } = "";

    /// <summary>The leader card's skill, and its level.</summary>
    public string ssid { get; init; } = "";
    public int sslv { get; init; }
    public int scr { get; init; }

    /// <summary>The display index, from 0 to 4.</summary>
    public int idx { get; init; }

    /// <summary>The leader card.</summary>
    public string? lsi { get; init; }

    /// <summary>The factor that the member's bonds give to the skill.</summary>
    public float lbeseur { get; init; } = 1;

    /// <summary>The member's <see cref="Protocol.StartRoomPlayerParty"/> as JSON.</summary>
    public string pij { get; init; } = "";

    /// <summary>0 in a slot that nobody has.</summary>
    [JsonIgnore]
    public ulong UserId => ulong.TryParse(uid, out var id) ? id : 0;

    [JsonIgnore]
    public bool IsEmpty => UserId == 0;

    public static VaskRoomMember Of(VaskSyncMatchingUserInfo member, int displayIndex) => new()
    {
        uid = member.userId,
        rank = member.rank,
        ssid = member.situationSkillId,
        sslv = member.SituationSkillLevel,
        scr = member.rhythmGameScore,
        idx = displayIndex,
        lsi = member.leaderSituationId,
        lbeseur = member.bondsEffectSkillEffectRateValue,
        pij = member.myPartyInfoJson,
    };
}
