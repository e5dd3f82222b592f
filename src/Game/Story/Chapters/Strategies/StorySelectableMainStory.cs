using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Protocol.UserStory;
using static Lanelight.Story.StoryCell;

namespace Lanelight.Story;

/// <summary>The main story, whose first chapters are steps of the tutorial.</summary>
public sealed class StorySelectableMainStory : StorySelectableBase
{
    /// <summary>Whether the chapter that was opened last has been played to its end.</summary>
    bool isEnded;

    public override void PlayScenario(StoryCell selectedCell, bool isPlayVoice, Action? onExiting, Action? onExited)
    {
        isEnded = false;
        base.PlayScenario(selectedCell, isPlayVoice, TutorialManager.Instance.IsComplete ? onExiting : LeaveTutorialStory, onExited);

        // The arrow has pointed at a chapter that can't be had: the title begins this step anew.
        void LeaveTutorialStory()
        {
            onExiting?.Invoke();
            if (!isEnded)
                Scene.Load(SceneNames.Title);
        }
    }

    protected override IEnumerable<StoryData> OpenChapters() =>
        User.UserMainStoryList?.entries?.Select(own => new StoryData(STORY_TYPE_MAIN, own.status, own.storyId)) ?? [];

    protected override IEnumerable<StoryData> AllChapters() => Master.GetMasterMainStoryMap()?.entries?.Values
        .Select(row => new StoryData(STORY_TYPE_MAIN, STATUS_LOCK, row.mainStoryId, seq: row.seq)) ?? [];

    protected override void ReportRead(StoryData story)
    {
        isEnded = true;
        new PostUserMainStoryAPI(story.storyId).Send(answer =>
        {
            Keep(answer.rewards, answer.newlyOpenedContents);
            processTutorialReadStory();
        }, afterInterruptionType: AfterInterruptionType.Restart);
    }

    static void processTutorialReadStory()
    {
        var tutorial = TutorialManager.Instance;
        if (tutorial.CurrentTutorialState == TutorialState.read_story_2)
            tutorial.Next();
        else if (tutorial.CurrentTutorialState == TutorialState.read_story_1)
            tutorial.GoNextState();
    }
}
