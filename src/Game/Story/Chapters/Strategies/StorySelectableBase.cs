using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Story.StoryCell;

namespace Lanelight.Story;

/// <summary>What all story lines do alike: the locked next chapter stands above the player's own; the newest is selected.</summary>
public abstract class StorySelectableBase : IStorySelectableObject
{
    (PlayerResourceList? Rewards, NewlyOpenedContentList? Opened) kept;

    public virtual uint ResourceId => 0;

    public Action? OnRead { private get; set; }

    protected static MasterDataManager Master => MasterDataManager.Instance;

    protected static UserDataManager User => UserDataManager.Instance;

    public virtual void SetResourceId(uint resourceId) { }

    public void CreateList(List<StoryCell> cells, Grid parentGrid, Func<SceneObject> cellTemplate, Action<int, bool> onFinished,
        Action<StoryCell> onClickStoryCell)
    {
        List<StoryData> own = [.. OpenChapters()];
        var locked = own is [var newest, ..] ? FindNext(newest) : AllChapters().MinBy(chapter => chapter.seq);
        foreach (var story in locked == null ? own : [locked, .. own])
        {
            var name = story.storyType == UserStory.STORY_TYPE_EVENT ? $"story{story.eventId}_{story.seq}" : $"story{story.storyId}";
            var cell = WidgetUtil.InstantiateTemplate(cellTemplate, parentGrid.Object, name).Get<StoryCell>()!;
            cell.Setup(story, onClickStoryCell);
            cells.Add(cell);
        }
        onFinished(own.Count > 0 ? cells.Count - own.Count : cells.Count - 1, own.Count > 0);
    }

    public void ReceiveResponseRewards(out PlayerResourceList? storyRewards, out NewlyOpenedContentList? newlyContentList)
    {
        storyRewards = kept.Rewards?.entries?.Any() == true ? kept.Rewards : null;
        newlyContentList = kept.Opened?.entries?.Any() == true ? kept.Opened : null;
        kept = default;
    }

    public virtual void PlayScenario(StoryCell selectedCell, bool isPlayVoice, Action? onExiting, Action? onExited)
    {
        var chapter = selectedCell.Chapter!;
        ScreenManager.Instance.Open<ScreenLayerEvent>(screen => screen.SetScenario(chapter.ScenarioBundle, chapter.ScenarioId!,
            isPlayVoice ? chapter.VoiceBundle : "", onExiting, onExited));
        kept = default;
        if (selectedCell.IsNew)
            ReportRead(selectedCell.Story);
    }

    /// <summary>The player's chapters, newest first.</summary>
    protected abstract IEnumerable<StoryData> OpenChapters();

    /// <summary>Every chapter of the story line as a locked record with its seq, published or not.</summary>
    protected abstract IEnumerable<StoryData> AllChapters();

    /// <summary>A player who gives up after a failure goes back to the title; the chapter then stays unread.</summary>
    protected abstract void ReportRead(StoryData story);

    /// <summary>Holds what a reading has brought until the list is set up again.</summary>
    protected void Keep(PlayerResourceList? rewards, NewlyOpenedContentList? opened)
    {
        kept = (rewards, opened);
        OnRead?.Invoke();
    }

    /// <summary>The chapter after this one, if both are published.</summary>
    StoryData? FindNext(StoryData newest)
    {
        if (newest.FindChapter() is not { } current)
            return null;
        var next = AllChapters().FirstOrDefault(chapter => chapter.seq == current.Seq + 1);
        return next?.FindChapter() == null ? null : next;
    }
}
