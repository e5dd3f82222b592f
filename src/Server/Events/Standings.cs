using Lanelight.Protocol;
using Lanelight.Server.Calls;

namespace Lanelight.Server.Events;

/// <summary>A row of a ranking. Players with the same points share a rank.</summary>
readonly record struct Place(ulong Points, ulong Player, uint Rank = 0)
{
    /// <summary>More points come first, and among equal ones the older account.</summary>
    public static readonly Comparer<Place> Order = Comparer<Place>.Create((a, b) => (b.Points, a.Player).CompareTo((a.Points, b.Player)));
}

/// <summary>The points of all players and guests in a turn of an event, and one player's own way through it.</summary>
/// <param name="player">The caller, unless another is named.</param>
sealed class Standings(Call call, Turn turn, ulong? player = null)
{
    const string OfTurn = "WHERE season = ?1 AND event = ?2", OfEvent = "WHERE player = ?1 AND event = ?2";

    public ulong Points =>
        (ulong)call.Database.Number($"SELECT points FROM event_points {OfTurn} AND player = ?3", turn.Season, turn.Id, Own);

    /// <summary>In any turn of the event: what they have opened stays open.</summary>
    public ulong MostPoints =>
        (ulong)call.Database.Number($"SELECT max(points) FROM event_points {OfEvent}", Own, turn.Id);

    /// <summary>None without points. It counts everybody ahead, so ask outside a change.</summary>
    public uint? Rank => Points is > 0 and var points ? RankOf(points) : null;

    /// <summary>The rows of the guests who have points, by id.</summary>
    public Dictionary<ulong, RankingUser> Guests =>
        field ??= call.World.Guests.In(turn.StartAt, turn.EndAt, call.Now).ToDictionary(guest => guest.userId);

    ulong Own => player ?? call.CallerId!.Value;

    IEnumerable<Place> GuestPlaces => Guests.Values.Select(guest => new Place(guest.point, guest.userId));

    /// <summary>With their first points a player has a place, which will be rewarded: once, even if a wrong clock pays it early.</summary>
    public void Add(ulong points)
    {
        if (points == 0)
            return;
        if (call.Database.Do($"UPDATE event_points SET points = points + ?4 {OfTurn} AND player = ?3", turn.Season, turn.Id, Own, points) > 0)
            return;
        call.Database.Do("INSERT INTO event_points VALUES (?1, ?2, ?3, ?4)", turn.Season, turn.Id, Own, points);
        call.Database.Do("INSERT OR IGNORE INTO unpaid_places VALUES (?1, ?2, ?3)", Own, turn.Season, turn.Id);
    }

    public List<Place> Best(int rows) => Ranked([.. After(new(long.MaxValue, 0), rows)]);

    /// <summary>The player's row, with so many before and after it; nothing without points.</summary>
    public List<Place> Around(int rows) =>
        new Place(Points, Own) is { Points: > 0 } own ? Ranked([.. Before(own, rows), own, .. After(own, rows)]) : [];

    /// <summary>In this turn or another.</summary>
    public bool HasRead(uint chapter) =>
        call.Database.Find($"SELECT 1 FROM event_chapters {OfEvent} AND chapter = ?3", Own, turn.Id, chapter) != null;

    /// <summary>Whether it was read for the first time.</summary>
    public bool Read(uint chapter) => !HasRead(chapter)
        && call.Database.Do("INSERT INTO event_chapters VALUES (?1, ?2, ?3, ?4)", turn.Season, turn.Id, Own, chapter) > 0;

    IEnumerable<Place> Before(Place from, int rows) => GuestPlaces.Where(guest => Place.Order.Compare(guest, from) < 0)
        .Concat(Find("points = ?3 AND player < ?4 ORDER BY player DESC", from, rows))
        .Concat(Find("points > ?3 AND player != ?4 ORDER BY points, player DESC", from, rows))
        .Order(Place.Order).TakeLast(rows);

    IEnumerable<Place> After(Place from, int rows) => GuestPlaces.Where(guest => Place.Order.Compare(guest, from) > 0)
        .Concat(Find("points = ?3 AND player > ?4 ORDER BY player", from, rows))
        .Concat(Find("points < ?3 AND player != ?4 ORDER BY points DESC, player", from, rows))
        .Order(Place.Order).Take(rows);

    /// <summary>Each condition is one stretch of the index that begins at the given place, so no query passes over other rows.</summary>
    List<Place> Find(string condition, Place from, int rows) => call.Database.List(
        row => new Place((ulong)row.GetInt64(0), (ulong)row.GetInt64(1)),
        $"SELECT points, player FROM event_points {OfTurn} AND {condition} LIMIT ?5",
        turn.Season, turn.Id, from.Points, from.Player, rows);

    uint RankOf(ulong points) => 1 + (uint)GuestPlaces.Count(guest => guest.Points > points)
        + (uint)call.Database.Number($"SELECT COUNT(*) FROM event_points {OfTurn} AND points > ?3", turn.Season, turn.Id, points);

    uint EqualsBefore(Place place) => (uint)GuestPlaces.Count(guest => guest.Points == place.Points && guest.Player < place.Player)
        + (uint)call.Database.Number($"SELECT COUNT(*) FROM event_points {OfTurn} AND points = ?3 AND player < ?4",
            turn.Season, turn.Id, place.Points, place.Player);

    /// <summary>Gives their ranks to rows that follow each other in the ranking.</summary>
    List<Place> Ranked(List<Place> rows)
    {
        if (rows is not [var first, ..])
            return rows;
        var rank = RankOf(first.Points);
        var position = rank + EqualsBefore(first);
        for (var i = 0; i < rows.Count; i++)
        {
            if (i > 0 && rows[i].Points != rows[i - 1].Points)
                rank = position + (uint)i;
            rows[i] = rows[i] with { Rank = rank };
        }
        return rows;
    }
}
