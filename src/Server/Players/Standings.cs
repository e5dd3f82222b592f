using Lanelight.Server.Calls;

namespace Lanelight.Server.Players;

/// <summary>The points of all players in this season's run of an event, and the caller's own way through it.</summary>
sealed class Standings(Call call, uint eventId)
{
    const string Ranked = "SELECT RANK() OVER (ORDER BY points DESC) AS place, points, player FROM event_points WHERE season = ?1 AND event = ?2";

    readonly int season = call.World.Season;

    public ulong Points => (ulong)(long)(call.Store.Find("SELECT points FROM event_points WHERE season = ?1 AND event = ?2 AND player = ?3", season, eventId, call.Player.Id) ?? 0L);

    /// <summary>None without points.</summary>
    public uint? Rank => (uint?)(long?)call.Store.Find($"SELECT place FROM ({Ranked}) WHERE player = ?3", season, eventId, call.Player.Id);

    public void Add(ulong points) => call.Store.Do("""
        INSERT INTO event_points VALUES (?1, ?2, ?3, ?4)
        ON CONFLICT DO UPDATE SET points = points + excluded.points
        """, season, eventId, call.Player.Id, points);

    /// <summary>In order; players with the same points share a place.</summary>
    public List<(uint Rank, ulong Points, ulong Player)> Between(int first, int last) => call.Store.List(
        row => ((uint)row.GetInt64(0), (ulong)row.GetInt64(1), (ulong)row.GetInt64(2)),
        $"SELECT * FROM ({Ranked}) WHERE place BETWEEN ?3 AND ?4 ORDER BY place, player", season, eventId, first, last);

    public bool HasRead(uint chapter) =>
        call.Store.Find("SELECT 1 FROM event_chapters WHERE season = ?1 AND event = ?2 AND player = ?3 AND chapter = ?4", season, eventId, call.Player.Id, chapter) != null;

    /// <summary>Whether it was read for the first time.</summary>
    public bool Read(uint chapter) =>
        call.Store.Do("INSERT OR IGNORE INTO event_chapters VALUES (?1, ?2, ?3, ?4)", season, eventId, call.Player.Id, chapter) > 0;
}
