using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Story;

/// <summary>How many open chapters the player has not read yet, for badges.</summary>
public static class UnreadChapters
{
    /// <summary>The bands that have a story, in the order in which menus show them.</summary>
    public static IReadOnlyList<uint> BandIds { get; } = [1, 2, 4, 5, 3];

    public static int OfMainStory =>
        UserDataManager.Instance.UserMainStoryList?.entries?.Count(chapter => chapter.status == UserStory.STATUS_UNREAD) ?? 0;

    public static int OfAllBands
    {
        get
        {
            var all = 0;
            foreach (var band in BandIds)
                all += OfBand(band);
            return all;
        }
    }

    public static int OfBand(uint bandId) =>
        UserDataManager.Instance.GetUserBandStoryList(bandId)?.entries?.Count(chapter => chapter.status == UserStory.STATUS_UNREAD) ?? 0;
}
