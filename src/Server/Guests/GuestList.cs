using Lanelight.Protocol;

namespace Lanelight.Server.Guests;

/// <summary>
/// The players whom the server makes up; none unless <see cref="ServerOptions.HasGuests"/>. They never change and nobody can log in
/// as one, so the database doesn't hold them: <see cref="Calls.Call.Find"/> knows none. The list is read when it is first needed.
/// </summary>
sealed class GuestList(ServerOptions options)
{
    const ulong Hour = 3_600_000;

    static readonly QovSerializer Serializer = new();

    readonly Lazy<RankingUser[]> all = new(() => options.HasGuests ? Read<RankingUserList>(options, "guests.bin").entries! : []);
    readonly Lazy<ChartOutline[]> charts = new(() => Read<ChartOutlineList>(options, "guests.charts.bin").entries!);

    /// <summary>Shared by all calls: read only. The first card of each leads its deck.</summary>
    public IReadOnlyList<RankingUser> All => all.Value;

    public ChartOutline? ChartOf(uint musicId, string difficulty) =>
        Array.Find(charts.Value, chart => chart.musicId == musicId && chart.difficulty == difficulty);

    /// <summary>New rows, without a rank, for the guests who have points by now in an event of these dates; the best come first.</summary>
    public List<RankingUser> In(ulong startAt, ulong endAt, ulong now)
    {
        var elapsed = Math.Clamp(((double)now - startAt) / (endAt - startAt), 0, 1);
        return [.. All.Select(guest => Row(guest, PointsOf(guest, startAt, elapsed))).Where(row => row.point > 0)
            .OrderByDescending(row => row.point).ThenBy(row => row.userId)];
    }

    /// <summary>
    /// Points only grow, fastest in the first days, so that one evening leads nobody past all of them. Zeal and pace differ with the
    /// guest and the event's turn, so that guests overtake each other.
    /// </summary>
    static ulong PointsOf(RankingUser guest, ulong startAt, double elapsed)
    {
        var temper = new Random(unchecked((int)(guest.userId * (startAt / Hour))));
        var (zeal, pace) = (0.8 + (0.4 * temper.NextDouble()), 0.3 + (0.3 * temper.NextDouble()));
        return (ulong)(guest.point * zeal * Math.Pow(elapsed, pace));
    }

    static T Read<T>(ServerOptions options, string file) =>
        Serializer.Deserialize<T>(File.ReadAllBytes(Path.Combine(options.ContentFolder, "world", file)));

    static RankingUser Row(RankingUser guest, ulong points)
    {
        var row = Serializer.Deserialize<RankingUser>(Serializer.Serialize(guest));
        row.point = points;
        return row;
    }
}
