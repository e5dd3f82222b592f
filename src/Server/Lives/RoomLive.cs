using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Rooms;

namespace Lanelight.Server.Lives;

/// <summary>A co-op live as the master of its room has registered it. It is kept for a month, for results that come late.</summary>
/// <param name="Level">The id of a level, or in a weekly room that of a weekly one.</param>
/// <param name="Members">The master first; guests are among them.</param>
sealed record RoomLive(uint MusicId, string LiveType, uint Level, ulong[] Members)
{
    const ulong Hour = 3_600_000, KeptFor = 30 * 24 * Hour;
    const int LongestRoomId = 64;

    /// <summary>Also after the clock was set back, a room's new live is registered later than its last one.</summary>
    const string Keep = """
        INSERT INTO room_lives SELECT ?1, ?2, ?3, ?4, ?5, ?6, max(?7, coalesce(max(registered) + 1, 0)), '', '' FROM room_lives WHERE room = ?1
            ON CONFLICT (room, seq) DO UPDATE SET
            music = ?3, live_type = ?4, level = ?5, members = ?6, registered = excluded.registered WHERE begun = ''
        """;

    /// <summary>Whoever was master before may have counted ahead, so the last to be registered is the latest.</summary>
    const string Latest = "ORDER BY registered DESC, seq DESC LIMIT 1";

    public bool IsWeekly => LiveType.StartsWith("weekly_", StringComparison.Ordinal);

    public static bool IsLiveType(string? name) => name is "random_match" or "weekly_random_match" or "private" or "weekly_private";

    /// <summary>
    /// Only the room's present master registers a live, for those who are in the room. Once somebody has begun it, it stays as it is.
    /// </summary>
    public static EmptyResponse Register(Call call, MultiRoom room, RoomService rooms)
    {
        var present = rooms.MembersLedBy(call.Player.Id, room.roomId);
        if (room.master != call.Player.Id || present is [])
            throw new Refusal(403, "not_the_master");
        if (room.roomId is not { Length: > 0 and <= LongestRoomId } || !IsLiveType(room.liveType))
            throw new Refusal(400, "invalid_room");
        var members = new[] { room.master, room.member1, room.member2, room.member3, room.member4 }.OfType<ulong>().Intersect(present);
        call.Database.Do("DELETE FROM room_lives WHERE registered < ?1", call.Now - KeptFor);
        if (call.Database.Do(Keep, room.roomId, room.seq, room.musicId, room.liveType, room.multiDifficulty, string.Join(' ', members),
            call.Now) == 0)
            throw new Refusal(409, "live_registered");
        return new();
    }

    /// <param name="seq">Which live of the room; none for its latest.</param>
    public static RoomLive? Find(Call call, string? roomId, uint? seq = null) => call.Database.List(
        row => new RoomLive((uint)row.GetInt64(0), row.GetString(1), (uint)row.GetInt64(2),
            Array.ConvertAll(row.GetString(3).Split(' '), ulong.Parse)),
        $"SELECT music, live_type, level, members FROM room_lives WHERE room = ?1 AND (?2 < 0 OR seq = ?2) {Latest}",
        roomId ?? "", (long?)seq ?? -1).SingleOrDefault();

    /// <summary>Lets a member into the room's latest live, if that has this song and isn't a weekly one outside its day.</summary>
    public static void TakeSeat(Call call, UserMusicPreProcessRequest request, uint musicId)
    {
        if (Find(call, request.roomId) is not { } live
            || (live.MusicId, live.LiveType) != (musicId, request.liveType) || !live.Members.Contains(call.Player.Id))
            throw new Refusal(412, "not_in_the_live");
        if (live.IsWeekly && !IsSomewhere(call.Master.masterWeeklyMultiLiveDifficultyMap?.Get(live.Level)?.dayOfWeek, call.Now))
            throw new Refusal(410, "another_day");
        call.Database.Do($"""
            UPDATE room_lives SET begun = begun || ?2
            WHERE room = ?1 AND seq = (SELECT seq FROM room_lives WHERE room = ?1 {Latest}) AND instr(' ' || begun, ' ' || ?2) = 0
            """, request.roomId!, $"{call.Player.Id} ");
    }

    /// <summary>The live that a result names. Each member who has begun it can claim it once.</summary>
    public static RoomLive Claim(Call call, UserMultiRoomRequest result)
    {
        const string Begun = "SELECT seq FROM room_lives WHERE room = ?1 AND seq = ?2 AND instr(' ' || begun, ' ' || ?3) > 0";
        const string Pay = "UPDATE room_lives SET paid = paid || ?3 WHERE room = ?1 AND seq = ?2 AND instr(' ' || paid, ' ' || ?3) = 0";
        var member = $"{call.Player.Id} ";
        if (Find(call, result.roomId, result.seq) is not { } live || live.MusicId != result.musicId
            || call.Database.Find(Begun, result.roomId!, result.seq, member) == null)
            throw new Refusal(409, "not_in_the_live");
        if (call.Database.Do(Pay, result.roomId!, result.seq, member) == 0)
            throw new Refusal(409, ClientErrorResponse.ERROR_CODE_RESULT_PAID);
        return live;
    }

    /// <summary>What a total is worth at the room's level, however many play. A song's charts all have the same ranks.</summary>
    public TeamOutcome Judge(Call call, MasterMusicDifficultyGetResponse chart, uint total)
    {
        var weekly = IsWeekly ? call.Master.masterWeeklyMultiLiveDifficultyMap?.Get(Level) : null;
        var bonusRate = IsWeekly ? weekly?.bonusRate : call.Master.masterMultiLiveDifficultyMap?.Get(Level)?.bonusRate;
        var least = chart.multiLiveScoreMap?.Values.FirstOrDefault(row =>
            IsWeekly ? row.multiLiveDifficultyType == weekly?.multiLiveDifficultyType : row.multiLiveDifficultyId == Level);
        return new(least?.RankOf(total) ?? GameDefine.LiveClearRank.D, total, bonusRate ?? throw Refusal.NotFound("level"));
    }

    /// <summary>Whether it is that day, from 1 for Sunday, in any time zone: each player goes by their own.</summary>
    static bool IsSomewhere(uint? dayOfWeek, ulong now) => ((ulong[])[now - (12 * Hour), now, now + (14 * Hour)])
        .Any(time => (uint)DateTime.UnixEpoch.AddMilliseconds(time).DayOfWeek + 1 == dayOfWeek);
}
