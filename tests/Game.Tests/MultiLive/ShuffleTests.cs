/*
 * Takes 200 passes from the roll and checks that a pass, meaning count items in a row, holds each
 * candidate once, and that neighbours differ even across the seam of two passes. A lone candidate
 * is exempt, since it has to follow itself.
 */
using Lanelight.MultiLive;

namespace Lanelight.Game.Tests.MultiLive;

public sealed class ShuffleTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(5)]
    public void The_roll_shows_each_candidate_once_a_pass_and_none_twice_in_a_row(int count)
    {
        var candidates = Enumerable.Range(0, count).Select(i => new ShuffleData((ulong)i, "", "The same song")).ToList();
        var shown = ShuffleController.Roll(candidates).Take(count * 200).ToList();

        Assert.All(shown.Chunk(count), pass => Assert.Equal(candidates, pass.OrderBy(candidate => candidate.UserId)));
        Assert.True(count == 1 || shown.Zip(shown.Skip(1)).All(pair => pair.First != pair.Second));
    }
}
