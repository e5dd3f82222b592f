/*
 * Reads each line of the voice table into a Timbre under its character id, for Utterance.Say to
 * look up its speakers.
 */
namespace Lanelight.Studio.Sounds;

/// <summary>The members' voices, by character id.</summary>
public static class Cast
{
    public const string File = "assets/sounds/voices.txt";

    /// <summary>
    /// The key is made before the Timbre, so a wrong word count or id is reported first. An id that
    /// comes twice makes ToDictionary throw.
    /// </summary>
    public static IReadOnlyDictionary<int, Timbre> Read() =>
        Line.Read(File).ToDictionary(line => line.Words.Length == 8 && int.TryParse(line.Name, out var id)
            ? id
            : throw line.Wrong("a voice needs eight words: id, name, size, pitch, breath, edge, vibrato, pace"),
            line => new Timbre(line.Double(2), line.Double(3))
            {
                Breath = line.Double(4),
                Edge = line.Double(5),
                Vibrato = line.Double(6),
                Pace = line.Double(7),
            });
}
