namespace Lanelight.Engine;

/// <summary>
/// Judges a device by how much sound it takes. For what it leaves, looks are counted, not seconds: while the machine sleeps
/// or the program is held up nobody looks, and the device isn't blamed for that.
/// </summary>
sealed class Intake
{
    /// <summary>Milliseconds between two looks, at least.</summary>
    public const int Pause = 5;

    const int Looks = 50;

    /// <summary>Of what it should have taken. Gaps of the usual kind leave more.</summary>
    const double Little = 0.6;

    /// <summary>One gap can leave little in two rounds of looks; when it touches a third, the one between has nothing.</summary>
    const int Rounds = 3;

    /// <summary>Seconds of sound that no device takes ahead, and how many times as fast as it should none plays.</summary>
    const double MostAhead = 1.5, MostPace = 2;

    double begun;
    bool isJudged;
    double taken;
    int looks;
    int littleRounds;

    /// <summary>Whether the device has taken nothing for a quarter of a second or more.</summary>
    public bool HasStopped { get; private set; }

    /// <summary>Whether the device takes less than can be heard as music, time and again.</summary>
    public bool IsStarved { get; private set; }

    /// <summary>
    /// Whether the first device takes all it can get, as ALSA's "null" does, and so plays nothing. Later, one may take much to make up
    /// for the time that its server was held up.
    /// </summary>
    public bool IsBottomless { get; private set; }

    /// <summary>Another device takes over, after so many seconds of sound.</summary>
    public void Begin(double taken, double moment) =>
        (this.taken, begun, looks, littleRounds, HasStopped, IsStarved) = (taken, moment, 0, 0, false, false);

    /// <param name="now">Seconds of sound taken until now.</param>
    /// <param name="moment">Seconds on the clock.</param>
    public void Look(double now, double moment)
    {
        if (++looks < Looks)
            return;
        var share = (now - taken) / (Looks * Pause * 0.001);
        HasStopped = share == 0;
        littleRounds = share is > 0 and < Little ? littleRounds + 1 : 0;
        IsStarved = littleRounds >= Rounds;
        IsBottomless = !isJudged && now - taken > MostAhead + MostPace * (moment - begun);
        isJudged = true;
        (taken, looks) = (now, 0);
    }
}
