/*
 * Sets the server date around the start times of a single event and checks its state and whether
 * the published list and the lookup by type include it.
 */
using Lanelight.Game.Tests.Client;
using Lanelight.Protocol;
using static Lanelight.Events.EventUtility;

namespace Lanelight.Game.Tests.Events;

public sealed class CalendarTests : ClientTest
{
    /// <summary>
    /// A start time belongs to the phase that it opens: 2999 is still Open, 3000 is already
    /// Aggregate.
    /// </summary>
    [Theory]
    [InlineData(999, EventState.BeforePreOpen, false)]
    [InlineData(1000, EventState.PreOpen, true)]
    [InlineData(2000, EventState.Open, true)]
    [InlineData(2999, EventState.Open, true)]
    [InlineData(3000, EventState.Aggregate, true)]
    [InlineData(4000, EventState.Result, true)]
    [InlineData(5000, EventState.AfterResult, false)]
    public void A_phase_begins_at_its_moment(ulong now, EventState state, bool isPublished)
    {
        var story = new MasterEvent
        {
            eventId = 1,
            eventType = "Story",
            publicStartAt = 1000,
            startAt = 2000,
            endAt = 3000,
            aggregateEndAt = 4000,
            publicEndAt = 5000,
        };
        Master.UseTables(new() { masterEventMap = new() { entries = new() { [1] = story } } });
        Master.UpdateServerDate(now);

        Assert.Equal(state, GetEventState(1));
        Assert.Equal(isPublished, GetPublishingEventList().entries!.Contains(story));
        // At 999 and 5000 the state asked for is the event's own, yet nothing is found, because it
        // isn't published then.
        Assert.Equal(isPublished, GetEvent(MasterEvent.EventType.story, state) == story);
    }
}
