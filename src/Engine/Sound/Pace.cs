namespace Lanelight.Engine;

/// <summary>
/// Keeps a device on the game's clock. No two crystals agree: left alone, notes and music would be some hundredths of
/// a second apart at the end of a song.
/// </summary>
sealed class Pace
{
    /// <summary>In seconds. As long as it stays below, samples reach the device untouched.</summary>
    const double Tolerated = 0.001;

    /// <summary>A third of a semitone, and only to make up for a gap that was heard anyway.</summary>
    const double MostChange = 0.02;

    double learned;
    bool isNeeded;

    /// <summary>
    /// How fast to play the next stretch, given the seconds by which the device is ahead. It learns the device's own
    /// speed, and on top of that takes back what is off within some seconds.
    /// </summary>
    public double Follow(double drift, double stretch)
    {
        isNeeded |= Math.Abs(drift) > Tolerated;
        if (!isNeeded)
            return 1;
        learned = Math.Clamp(learned + 0.05 * drift * stretch, -MostChange, MostChange);
        return 1 - Math.Clamp(learned + 0.5 * drift, -MostChange, MostChange);
    }
}
