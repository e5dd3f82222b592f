/*
 * Checks that NotifyRankup leaves its callback alone when both values are 10, and otherwise calls
 * it once before returning, with no dialog left in the queue.
 */
using Lanelight.Client;
using Lanelight.Frame;

namespace Lanelight.Game.Tests.Client;

public sealed class NoticeTests : ClientTest
{
    [Fact]
    public void A_new_rank_always_reports_its_end_once()
    {
        Receive();
        Open();
        var ends = 0;
        UserGameDataUtility.NotifyRankup(10, 10, () => ends++);
        Assert.Equal(0, ends);
        UserGameDataUtility.NotifyRankup(10, 100_000, () => ends++);
        Assert.Equal(1, ends);
        Assert.Equal(0, DialogQueueManager.Instance.QueueCount);
    }
}
