namespace Lanelight.Play;

/// <summary>Where in the song the notes are, in steps of which a bar has 192. Changes of tempo count from their very place.</summary>
public sealed class SongPosition(int startBpm, IReadOnlyList<(int At, int Bpm)> tempoChanges)
{
    int nextChange;

    /// <summary>In double precision, since thousands of passes add up to it.</summary>
    double steps;
    double seconds;

    public int BasicBpm { get; } = startBpm;

    public int CurrentBpm { get; private set; } = startBpm;

    public float Steps => (float)steps;

    public IEnumerable<int> Tempos => tempoChanges.Select(change => change.Bpm).Prepend(BasicBpm).Distinct();

    /// <summary>Goes on to a second of the song; never back.</summary>
    public void AdvanceTo(double second)
    {
        while (second > seconds)
        {
            var stepsPerSecond = CurrentBpm / 240.0 * NoteInformation.StepsPerBar;
            var reached = steps + (second - seconds) * stepsPerSecond;
            if (nextChange == tempoChanges.Count || reached < tempoChanges[nextChange].At)
            {
                (steps, seconds) = (reached, second);
                return;
            }
            var (at, bpm) = tempoChanges[nextChange++];
            seconds += (at - steps) / stepsPerSecond;
            (steps, CurrentBpm) = (at, bpm);
        }
    }
}
