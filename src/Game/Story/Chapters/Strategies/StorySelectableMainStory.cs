/*
 * Supplies the main story's chapters to StorySelectableBase and moves the tutorial on when a
 * reading counts. A chapter read before counts as soon as its scene is started, an unread one only
 * when the server has answered the report.
 */
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Protocol.UserStory;
using static Lanelight.Story.StoryCell;

namespace Lanelight.Story;

/// <summary>The main story, whose first chapters are steps of the tutorial.</summary>
public sealed class StorySelectableMainStory : StorySelectableBase
{
    public override void PlayScenario(StoryCell selectedCell, bool isPlayVoice, Action? onExiting, Action? onExited)
    {
        base.PlayScenario(selectedCell, isPlayVoice, onExiting, onExited);
        // For a new chapter the base call has sent the report, whose answer advances the tutorial;
        // advancing here as well could skip a step.
        if (!selectedCell.IsNew)
            processTutorialReadStory();
    }

    protected override IEnumerable<StoryData> OpenChapters() =>
        User.UserMainStoryList?.entries?.Select(own => new StoryData(STORY_TYPE_MAIN, own.status, own.storyId)) ?? [];

    protected override IEnumerable<StoryData> AllChapters() => Master.GetMasterMainStoryMap()?.entries?.Values
        .Select(row => new StoryData(STORY_TYPE_MAIN, STATUS_LOCK, row.mainStoryId, seq: row.seq)) ?? [];

    protected override void ReportRead(StoryData story) => new PostUserMainStoryAPI(story.storyId).Send(answer =>
    {
        Keep(answer.rewards, answer.newlyOpenedContents);
        processTutorialReadStory();
    }, afterInterruptionType: AfterInterruptionType.Restart);

    static void processTutorialReadStory()
    {
        var tutorial = TutorialManager.Instance;
        // One call takes one branch, so the reading that ends read_story_1 cannot also end
        // read_story_2.
        if (tutorial.CurrentTutorialState == TutorialState.read_story_2)
            tutorial.Next();
        else if (tutorial.CurrentTutorialState == TutorialState.read_story_1)
            tutorial.GoNextState();
    }
}
