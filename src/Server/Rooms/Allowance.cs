namespace Lanelight.Server.Rooms;

/// <summary>
/// How much one connection may send in a second. A flood is slowed down at its source, before it fills the lines and the backlogs of
/// those to whom it is passed on.
/// </summary>
sealed class Allowance
{
    /// <summary>A request costs one unit, and one more for each kilobyte.</summary>
    const int UnitsPerSecond = 300, BytesPerUnit = 1024;

    long secondEnds;
    int spent;

    /// <summary>Counts a request, and returns the milliseconds for which the next one has to wait.</summary>
    /// <param name="now">In milliseconds.</param>
    public int Spend(int bytes, long now)
    {
        if (now >= secondEnds)
            (secondEnds, spent) = (now + 1000, 0);
        spent += 1 + (bytes / BytesPerUnit);
        return spent < UnitsPerSecond ? 0 : (int)(secondEnds - now);
    }
}
