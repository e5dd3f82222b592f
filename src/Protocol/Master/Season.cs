namespace Lanelight.Protocol;

/// <summary>
/// The calendar of events, draws and offers. The tables are written for the first season and begin again with each
/// new one: whoever hands them out moves them to the season of the day.
/// </summary>
public static class Season
{
    public const int Days = 28;

    /// <summary>A Monday, like the first day of every season.</summary>
    public static readonly DateTime First = new(2001, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public static int At(DateTime now) => (int)Math.Floor((now - First).TotalDays / Days);

    /// <summary>Moves what belongs to the first season; dates far from it, such as birthdays, stay.</summary>
    public static void Move(SuiteMasterGetResponse master, int season)
    {
        var first = (ulong)(First - DateTime.UnixEpoch).TotalMilliseconds;
        var day = (ulong)TimeSpan.FromDays(1).TotalMilliseconds;
        ulong Moved(ulong time) => time + (90 * day) > first && time < first + (90 * day) ? time + ((ulong)season * Days * day) : time;
        ulong? MovedIfSet(ulong? time) => time is { } set ? Moved(set) : null;

        foreach (var item in RowsOf(master.masterEventMap?.entries).Concat(RowsOf(master.masterEventMapForExchanges?.entries)).Distinct())
        {
            (item.publicStartAt, item.publicEndAt) = (Moved(item.publicStartAt), Moved(item.publicEndAt));
            (item.startAt, item.endAt) = (Moved(item.startAt), Moved(item.endAt));
            (item.aggregateEndAt, item.eventExchangesEndAt) = (Moved(item.aggregateEndAt), MovedIfSet(item.eventExchangesEndAt));
        }
        foreach (var item in RowsOf(master.masterGachaMap?.entries))
            (item.publishedAt, item.closedAt) = (MovedIfSet(item.publishedAt), MovedIfSet(item.closedAt));
        foreach (var item in RowsOf(master.masterExchangesMap?.entries))
            (item.publishedAt, item.closedAt) = (MovedIfSet(item.publishedAt), MovedIfSet(item.closedAt));
        foreach (var item in RowsOf(master.masterLoginBonusMap?.entries))
            (item.publishedAt, item.closedAt) = (Moved(item.publishedAt), Moved(item.closedAt));
        foreach (var item in master.masterEventExchangesList?.entries ?? [])
            (item.publishedAt, item.closedAt) = (MovedIfSet(item.publishedAt), MovedIfSet(item.closedAt));
        foreach (var item in master.masterHomeBannerList?.entries ?? [])
            (item.publishedAt, item.closedAt) = (Moved(item.publishedAt), Moved(item.closedAt));
    }

    static IEnumerable<T> RowsOf<TKey, T>(OrderedDictionary<TKey, T>? entries) where TKey : notnull => entries?.Values ?? Enumerable.Empty<T>();
}
