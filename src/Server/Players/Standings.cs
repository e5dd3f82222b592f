using Lanelight.Server.Calls;

namespace Lanelight.Server.Players;

/// <summary>A row of a ranking. Players with the same points share a rank.</summary>
readonly record struct Place(uint Rank, ulong Points, ulong Player);

/// <summary>The points of all players in this season's run of an event, and the caller's own way through it.</summary>
sealed class Standings(Call call, uint eventId)
{
    const string OfEvent = "WHERE season = ?1 AND event = ?2";

    ulong Own => call.CallerId!.Value;

    public ulong Points =>
        (ulong)call.Database.Number($"SELECT points FROM event_points {OfEvent} AND player = ?3", call.Season, eventId, Own);

    /// <summary>None without points. It counts everybody ahead, so ask outside a change.</summary>
    public uint? Rank => Points is > 0 and var points ? RankOf(points) : null;

    public void Add(ulong points) => call.Database.Do("""
        INSERT INTO event_points VALUES (?1, ?2, ?3, ?4)
        ON CONFLICT DO UPDATE SET points = points + excluded.points
        """, call.Season, eventId, Own, points);

    public List<Place> Best(int rows) => Rows(0, rows);

    /// <summary>The caller's row, with so many before and after it; nothing without points.</summary>
    public List<Place> Around(int rows)
    {
        if (Rank is not { } rank)
            return [];
        var before = rank - 1 + call.Database.Number(
            $"SELECT COUNT(*) FROM event_points {OfEvent} AND points = ?3 AND player < ?4", call.Season, eventId, Points, Own);
        var skipped = Math.Max(0, before - rows);
        return Rows(skipped, before - skipped + 1 + rows);
    }

    public bool HasRead(uint chapter) => call.Database.Find(
        $"SELECT 1 FROM event_chapters {OfEvent} AND player = ?3 AND chapter = ?4", call.Season, eventId, Own, chapter) != null;

    /// <summary>Whether it was read for the first time.</summary>
    public bool Read(uint chapter) =>
        call.Database.Do("INSERT OR IGNORE INTO event_chapters VALUES (?1, ?2, ?3, ?4)", call.Season, eventId, Own, chapter) > 0;

    uint RankOf(ulong points) =>
        1 + (uint)call.Database.Number($"SELECT COUNT(*) FROM event_points {OfEvent} AND points > ?3", call.Season, eventId, points);

    List<Place> Rows(long skipped, long count)
    {
        List<Place> places = [];
        foreach (var (points, player) in call.Database.List(row => ((ulong)row.GetInt64(0), (ulong)row.GetInt64(1)),
            $"SELECT points, player FROM event_points {OfEvent} ORDER BY points DESC, player LIMIT ?3 OFFSET ?4",
            call.Season, eventId, count, skipped))
        {
            var rank = places is not [.., var last] ? RankOf(points) : last.Points == points ? last.Rank : skipped + places.Count + 1;
            places.Add(new((uint)rank, points, player));
        }
        return places;
    }
}
