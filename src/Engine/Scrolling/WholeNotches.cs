namespace Lanelight.Engine;

/// <summary>Adds up what a wheel reports, for lists that turn by whole cells: a touchpad sends many small parts of a notch.</summary>
public struct WholeNotches
{
    float rest;

    /// <summary>Returns the whole notches that have come together; the remainder waits for more.</summary>
    public int Take(float notches)
    {
        rest += notches;
        var whole = (int)MathF.Round(rest, 3);
        rest -= whole;
        return whole;
    }
}
