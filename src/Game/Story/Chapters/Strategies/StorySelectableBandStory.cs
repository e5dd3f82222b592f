/*
 * Supplies one band's chapters to the list and reading logic of StorySelectableBase. SetResourceId
 * has to come first, because the lookups and the read report all use bandId.
 */
using static Lanelight.Client.APICoreParam;
using static Lanelight.Protocol.UserStory;
using static Lanelight.Story.StoryCell;

namespace Lanelight.Story;

/// <summary>The story of one band.</summary>
public sealed class StorySelectableBandStory : StorySelectableBase
{
    uint bandId;

    public override uint ResourceId => bandId;

    public override void SetResourceId(uint resourceId) => bandId = resourceId;

    /// <summary>
    /// The entries keep the order of the user data, and CreateList takes the first one as the
    /// newest.
    /// </summary>
    protected override IEnumerable<StoryData> OpenChapters() => User.GetUserBandStoryList(bandId)?.entries?
        .Select(own => new StoryData(STORY_TYPE_BAND, own.status, own.bandStoryId, bandId)) ?? [];

    protected override IEnumerable<StoryData> AllChapters() => Master.GetMasterBandStoryMap(bandId)?.entries?.Values
        .Select(row => new StoryData(STORY_TYPE_BAND, STATUS_LOCK, row.bandStoryId, bandId, seq: row.seq)) ?? [];

    protected override void ReportRead(StoryData story) => new PostSuiteUserBandStoryAPI(bandId, story.storyId)
        .Send(answer => Keep(answer.rewards, answer.newlyOpenedContents), afterInterruptionType: AfterInterruptionType.Restart);
}
