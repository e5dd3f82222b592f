using Lanelight.Content;

namespace Lanelight.Results;

/// <summary>The sound of numbers that count up: one loop from the start of the first count to the end of the last.</summary>
sealed class CountSound
{
    SoundResource? loop;
    int counts;

    public void Hold()
    {
        counts++;
        loop ??= SoundManager.Instance.PlaySELoop("SE_RESULT_SCORE_COUNT", 1, 0);
    }

    public void Release()
    {
        if (--counts <= 0)
            Silence();
    }

    /// <summary>For counts that are cut short.</summary>
    public void Silence()
    {
        if (loop != null)
            SoundManager.Instance?.StopSE(loop, 0);
        (loop, counts) = (null, 0);
    }
}
