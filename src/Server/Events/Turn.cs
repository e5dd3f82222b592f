using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Protocol.UserStoryEventTopResponse;

namespace Lanelight.Server.Events;

/// <summary>One run of an event, known by the season in which it starts. Points, chapters and badges belong to a turn.</summary>
sealed record Turn(MasterEvent Event, int Season)
{
    public uint Id => Event.eventId;

    /// <summary>Of this turn, as <see cref="EndAt"/>; the event's row may have the dates of another.</summary>
    public ulong StartAt => Own(Event.startAt);

    public ulong EndAt => Own(Event.endAt);

    /// <summary>Whose dates the event's row has: the last turn's, this one's or the next one's.</summary>
    int DatedSeason => Protocol.Season.At(Event.startAt);

    /// <summary>The turn that the tables of this season have the dates of; null for an event that doesn't exist.</summary>
    public static Turn? Of(Call call, uint eventId) =>
        call.Master.masterEventMap!.Get(eventId) is { } known ? new(known, Protocol.Season.At(known.startAt)) : null;

    /// <summary>A whole number of event_config.csv.</summary>
    public static uint Setting(Call call, string key) => uint.Parse(call.Master.masterEventConfigMap!.Get(key)!.value!);

    /// <summary>As games know the phases.</summary>
    public string PhaseAt(ulong now) =>
        Season != DatedSeason || now < Event.publicStartAt ? EVENT_STATUS_CLOSE
        : now < Event.startAt ? EVENT_STATUS_PREOPEN
        : now < Event.endAt ? EVENT_STATUS_OPEN
        : now < Event.aggregateEndAt ? EVENT_STATUS_COLLECTION
        : now < Event.publicEndAt ? EVENT_STATUS_RESULT
        : EVENT_STATUS_CLOSE;

    public bool HasFinalPlacesAt(ulong now) => now >= Own(Event.aggregateEndAt);

    /// <summary>A date of this turn, from the event's row.</summary>
    ulong Own(ulong date) => Protocol.Season.StartOf(Season) + date - Protocol.Season.StartOf(DatedSeason);
}
