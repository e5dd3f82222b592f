using Lanelight.Protocol;

namespace Lanelight.Story;

/// <summary>What the chapter list leaves to a story line: which chapters it shows, and how a reading is reported.</summary>
public interface IStorySelectableObject
{
    /// <summary>The band or the event; 0 for the main story.</summary>
    uint ResourceId { get; }

    /// <summary>Runs when the server has counted a reading.</summary>
    Action? OnRead { set; }

    void SetResourceId(uint resourceId);

    /// <param name="onFinished">Called before this returns, with the cell to select first (-1 for none) and whether it can be read.</param>
    void CreateList(List<StoryCell> cells, Grid parentGrid, Func<SceneObject> cellTemplate, Action<int, bool> onFinished,
        Action<StoryCell> onClickStoryCell);

    /// <summary>Hands out what the last reading has brought, once. Empty lists are null.</summary>
    void ReceiveResponseRewards(out PlayerResourceList? storyRewards, out NewlyOpenedContentList? newlyContentList);

    /// <summary>Starts the chapter's scene, and reports an unread chapter as read while that loads.</summary>
    void PlayScenario(StoryCell selectedCell, bool isPlayVoice, Action? onExiting, Action? onExited);
}
