/*
 * Checks two pieces of card practice arithmetic with plain numbers, without opening any screen:
 * which tickets TicketChoice takes for a need, and where LevelProgress ends after gaining
 * experience.
 */
using Lanelight.Cards;
using Lanelight.Protocol;

namespace Lanelight.Game.Tests.Cards;

public sealed class PracticeRuleTests
{
    /// <summary>Tickets are written as "held x experience".</summary>
    [Theory]
    [InlineData(250, "2x100 5x50", "2 1")]
    [InlineData(250, "5x100 5x50", "3 0")]
    [InlineData(120, "1x50 3x100", "1 1")]
    [InlineData(290, "2x100 5x30", "2 3")]
    [InlineData(400, "1x30 3x500", "0 1")]
    [InlineData(500, "1x30 3x500", "1 1")]
    [InlineData(900, "1x30 1x500", "1 1")]
    [InlineData(100, "4x0 3x100", "0 1")]
    [InlineData(0, "2x100", "0")]
    public void The_automatic_choice_covers_the_need_and_puts_back_what_is_spare(int need, string tickets, string counts)
    {
        // Tickets keep the order of the text, and the expected counts follow it. For 400 with
        // "1x30 3x500" one 500 covers everything, so the 30 goes back and the counts are "0 1".
        var held = tickets.Split(' ').Select(kind => kind.Split('x')).Select(kind => (uint.Parse(kind[0]), uint.Parse(kind[1])));
        Assert.Equal(counts, string.Join(' ', TicketChoice.Covering(need, [.. held])));
    }

    /// <summary>From level 1 with 5 experience; the levels 2, 3 and 4 take 20, 30 and 40.</summary>
    [Theory]
    [InlineData(14, 1, 19)]
    [InlineData(15, 2, 0)]
    [InlineData(84, 3, 39)]
    [InlineData(85, 4, 0)]
    [InlineData(uint.MaxValue, 4, 0)]
    public void Experience_is_carried_from_level_to_level_and_lost_at_the_limit(ulong gained, uint level, uint exp)
    {
        // Gaining 84 makes 89 in all; less 20 and 30 that leaves 39, one short of level 4. One
        // more reaches the limit, where the rest is dropped.
        var reached = new LevelProgress(1, 5, 4, next => next * 10).Plus(gained);
        Assert.Equal((level, exp), (reached.Level, reached.Exp));
    }
}
