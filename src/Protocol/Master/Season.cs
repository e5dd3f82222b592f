namespace Lanelight.Protocol;

/// <summary>
/// The calendar of events, draws and offers. The tables are written for the first season: whoever hands them out moves them to
/// the season of the day. Draws and offers begin again with each season; events take turns, in the order of their table.
/// </summary>
public static class Season
{
    public const int Days = 28;

    const long DayLength = 24 * 60 * 60 * 1000;

    /// <summary>A Monday, like the first day of every season.</summary>
    public static readonly DateTime First = new(2001, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public static int At(DateTime now) => (int)Math.Floor((now - First).TotalDays / Days);

    /// <param name="time">Milliseconds since 1970.</param>
    public static int At(ulong time) => At(DateTime.UnixEpoch.AddMilliseconds(time));

    /// <summary>When a season begins, in milliseconds since 1970.</summary>
    public static ulong StartOf(int season) => (ulong)((long)(First - DateTime.UnixEpoch).TotalMilliseconds + (season * Days * DayLength));

    /// <summary>Moves what belongs to the first season; dates far from it, such as birthdays, stay.</summary>
    public static void Move(SuiteMasterGetResponse master, int season)
    {
        // An event is shown in its own turn, and with it its banner, its offers and the log-in bonus of its name.
        var events = RowsOf(master.masterEventMap?.entries).ToList();
        int TurnOf(Predicate<MasterEvent> isIt) =>
            events.FindIndex(isIt) is >= 0 and var index ? NearestTurn(index, events.Count, season) : season;

        foreach (var item in events.Concat(RowsOf(master.masterEventMapForExchanges?.entries)).Distinct())
            Move(item, TurnOf(known => known.eventId == item.eventId));
        foreach (var item in master.masterEventExchangesList?.entries ?? [])
            (item.publishedAt, item.closedAt) = Moved(item.publishedAt, item.closedAt, TurnOf(known => known.eventId == item.eventId));
        foreach (var item in master.masterHomeBannerList?.entries ?? [])
            (item.publishedAt, item.closedAt) =
                Moved(item.publishedAt, item.closedAt, TurnOf(known => known.eventId == item.transitionId));
        foreach (var item in RowsOf(master.masterLoginBonusMap?.entries))
            (item.publishedAt, item.closedAt) =
                Moved(item.publishedAt, item.closedAt, TurnOf(known => known.assetBundleName == item.assetBundleName));
        foreach (var item in RowsOf(master.masterGachaMap?.entries))
            (item.publishedAt, item.closedAt) = Moved(item.publishedAt, item.closedAt, season);
        foreach (var item in RowsOf(master.masterExchangesMap?.entries))
            (item.publishedAt, item.closedAt) = Moved(item.publishedAt, item.closedAt, season);
    }

    /// <summary>The season of an event's turn: the last, so that its results are still seen, else this or the next to come.</summary>
    static int NearestTurn(int index, int events, int season)
    {
        var ahead = (((index - season) % events) + events) % events;
        return season + (ahead == events - 1 && events > 1 ? -1 : ahead);
    }

    static void Move(MasterEvent item, int season)
    {
        (item.publicStartAt, item.publicEndAt) = Moved(item.publicStartAt, item.publicEndAt, season);
        (item.startAt, item.endAt) = Moved(item.startAt, item.endAt, season);
        (item.distributionStartAt, item.distributionEndAt) = Moved(item.distributionStartAt, item.distributionEndAt, season);
        item.aggregateEndAt = Moved(item.aggregateEndAt, season);
        item.eventExchangesEndAt = Moved(item.eventExchangesEndAt, season);
    }

    static (ulong, ulong) Moved(ulong from, ulong to, int season) => (Moved(from, season), Moved(to, season));

    static (ulong?, ulong?) Moved(ulong? from, ulong? to, int season) => (Moved(from, season), Moved(to, season));

    static ulong? Moved(ulong? time, int season) => time is { } set ? Moved(set, season) : null;

    static ulong Moved(ulong time, int season) =>
        time + (90 * DayLength) > StartOf(0) && time < StartOf(0) + (90 * DayLength) ? time - StartOf(0) + StartOf(season) : time;

    static IEnumerable<T> RowsOf<TKey, T>(OrderedDictionary<TKey, T>? entries) where TKey : notnull =>
        entries?.Values ?? Enumerable.Empty<T>();
}
