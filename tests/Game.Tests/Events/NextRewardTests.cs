/*
 * Gives the container a score and a set of chapters already opened, and checks the points it says
 * are missing, or that it reports the story complete when no chapter is left.
 */
using Lanelight.Client;
using Lanelight.Events;
using Lanelight.Frame;
using Lanelight.Game.Tests.Client;
using Lanelight.Protocol;

namespace Lanelight.Game.Tests.Events;

public sealed class NextRewardTests : ClientTest
{
    /// <summary>Lantern Tide's chapters open at 0, 3,000, 10,000, 25,000 and 50,000 points.</summary>
    [Theory]
    [InlineData(2999, 1, "1 points to go")]
    [InlineData(3000, 1, "7,000 points to go")]
    [InlineData(3000, 3, "22,000 points to go")]
    [InlineData(3000, 5, null)]
    [InlineData(50000, 1, null)]
    public void The_next_chapter_lies_above_the_points_and_is_not_open_from_an_earlier_turn(ulong points, uint opened, string? missing)
    {
        Master.UseBuiltTables();
        Open();
        // Marks chapters 1 to opened as open, whatever the points say.
        var chapters = Enumerable.Range(1, (int)opened).Select(seq => new UserStoryEventStory { eventId = 1, seq = (uint)seq });
        UserDataManager.Instance.SetTemporaryCache(UserDataManager.TemporaryCacheType.UserEventStory,
            new Dictionary<uint, UserStoryEventStoryList> { [1] = new() { entries = [.. chapters] } });
        var next = WidgetUtil.InstantiateTemplate(() => StoryEventNextRewardContainer.Template(626, 430),
            Screens.GetLayerObject(DisplayLayerType.Layer_UI)!, "Next").Get<StoryEventNextRewardContainer>()!;

        next.Setup(1, points);

        Assert.Equal(missing, next.NextStoryContainer.Active ? next.RequireStoryPoint.Text : null);
        Assert.Equal(missing == null, next.LabelStoryComplete.Object.Active);
    }
}
