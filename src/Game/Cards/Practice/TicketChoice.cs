namespace Lanelight.Cards;

/// <summary>The automatic choice of practice tickets.</summary>
public static class TicketChoice
{
    /// <summary>
    /// How many of each kind cover the needed experience. The kinds are used up in their order; then earlier tickets are put back
    /// for as long as more than the need is left.
    /// </summary>
    public static uint[] Covering(long need, IReadOnlyList<(uint Held, uint Exp)> tickets)
    {
        var counts = new uint[tickets.Count];
        var (sum, last) = (0L, 0);
        foreach (var (i, (held, exp)) in tickets.Index())
        {
            counts[i] = Math.Min(held, CountFor(need - sum, exp));
            (sum, last) = (sum + (long)counts[i] * exp, i);
            if (counts[i] < held && exp > 0)
                break;
        }
        for (var i = last - 1; i >= 0; i--)
            for (; counts[i] > 0 && sum - tickets[i].Exp > need; counts[i]--)
                sum -= tickets[i].Exp;
        return counts;
    }

    /// <summary>The fewest tickets of one kind that give the missing experience.</summary>
    public static uint CountFor(long missing, uint expEach) =>
        missing <= 0 || expEach == 0 ? 0 : (uint)((missing + expEach - 1) / expEach);
}
