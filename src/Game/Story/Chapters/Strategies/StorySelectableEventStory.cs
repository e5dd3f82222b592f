using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Protocol.UserStory;
using static Lanelight.Story.StoryCell;

namespace Lanelight.Story;

/// <summary>
/// The story of one event. The player's chapters come from the temporary cache, which the event's top screen fills with
/// a dictionary from event id to <see cref="UserStoryEventStoryList"/>; without an entry all chapters count as locked.
/// </summary>
public sealed class StorySelectableEventStory : StorySelectableBase
{
    uint eventId;

    public override uint ResourceId => eventId;

    IEnumerable<UserStoryEventStory> Cached => ReachedIn(eventId);

    /// <summary>The chapters that the player's points have opened, in this turn of the event or an earlier one.</summary>
    public static IEnumerable<UserStoryEventStory> ReachedIn(uint eventId) =>
        (User.GetTemporaryCache(UserDataManager.TemporaryCacheType.UserEventStory) as Dictionary<uint, UserStoryEventStoryList>)
            ?.GetValueOrDefault(eventId)?.entries ?? [];

    public override void SetResourceId(uint resourceId) => eventId = resourceId;

    /// <summary>They are read in order: whatever follows the first unread chapter is left out.</summary>
    protected override IEnumerable<StoryData> OpenChapters() => Cached
        .Take(Cached.TakeWhile(own => own.status != STATUS_UNREAD).Count() + 1)
        .OrderByDescending(own => own.seq)
        .Select(own => new StoryData(STORY_TYPE_EVENT, own.status, eventId: eventId, seq: own.seq));

    protected override IEnumerable<StoryData> AllChapters() => Master.GetMasterStoryEvent(eventId)?.stories?
        .Select(row => new StoryData(STORY_TYPE_EVENT, STATUS_LOCK, eventId: eventId, seq: row.seq)) ?? [];

    protected override void ReportRead(StoryData story) => new PostUserEventStoryAPI(eventId, story.seq).Send(answer =>
    {
        if (answer.readUserStoryEventStory is { } read)
            foreach (var own in Cached.Where(own => (own.eventId, own.seq) == (read.eventId, read.seq)))
                own.status = read.status;
        Keep(answer.rewards, null);
        new SuiteUserAPI().Send(_ => ScreenManager.Instance.UpdateHeader());
    }, afterInterruptionType: AfterInterruptionType.Restart).ErrorHandlingMessageChange = (http, _) => http.ResultInfo.StatusCode == 404
        ? new(Word("dialog_event_close"), AfterErrorDetectionType.Ok, AfterInterruptionType.Stay)
        : null;
}
