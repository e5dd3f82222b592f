/*
 * Checks that score limits set for a room of five shrink with the team's size, and that ranks
 * follow the lowered limits.
 */
namespace Lanelight.Protocol.Tests;

public sealed class ClearRankTests
{
    [Theory]
    [InlineData(5, 880_000, 264_100)]
    [InlineData(2, 352_000, 105_600)]
    [InlineData(1, 176_000, 52_800)]
    public void ATeamIsAskedForItsShareOfWhatAFullRoomReaches(int members, uint scoreS, uint scoreC)
    {
        var asked = new MasterMultiLiveScore { scoreS = 880_000, scoreA = 600_000, scoreB = 400_000, scoreC = 264_100 }.For(members);

        Assert.Equal((scoreS, scoreC), (asked.scoreS, asked.scoreC));
        Assert.Equal(GameDefine.LiveClearRank.S, asked.RankOf(scoreS));
        Assert.Equal(GameDefine.LiveClearRank.D, asked.RankOf(scoreC - 1));
    }
}
