using Lanelight.Studio.Songs.Charts;
using Lanelight.Studio.Songs.Recording;
using Lanelight.Studio.Songs.Scores;
using Lanelight.Studio.Sounds;

namespace Lanelight.Studio.Songs;

/// <summary>
/// A song as it lies in assets/songs/NAME: its score, the recordings and the charts made from it. NAME is also
/// what the game calls its music and charts by. The tutorial's song has a second, shorter version of all.
/// </summary>
public sealed class SongFolder(string folder)
{
    public const string All = "assets/songs";

    public const string Instruments = All + "/instruments.txt";

    const string Shorter = "_tutorial";


    readonly List<Line> lines = Line.Read(Path.Combine(folder, "score.txt"));

    public string Name => Path.GetFileName(folder);

    public string Score => Path.Combine(folder, "score.txt");

    /// <summary>The best twenty seconds, for choosing a song.</summary>
    public string Chorus => Path.Combine(folder, "chorus.ogg");

    /// <summary>What the names of each version's files end with: nothing for the whole song.</summary>
    public string[] Versions => lines.Exists(line => line.Name == "tutorial") ? ["", Shorter] : [""];

    public int Id => Fact("id").Int(1);

    public static IEnumerable<SongFolder> Find() =>
        Directory.EnumerateFiles(All, "score.txt", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .Select(score => new SongFolder(Path.GetDirectoryName(score)!));

    /// <summary>A line at the head of the score, such as its title.</summary>
    public Line Fact(string name) =>
        lines.Find(line => line.Name == name) ?? throw new BadAssetException(Score, 1, $"the song has no line '{name}'");

    public string RecordingOf(string version) => Path.Combine(folder, $"song{version}.ogg");

    public string ChartOf(string difficulty, string version) => Path.Combine(folder, $"{difficulty}{version}.bms");

    public Score ReadScore(string version) =>
        ScoreReader.Read(Score, Instrument.ReadAll(Instruments), version == "" ? null : Fact("tutorial").Words[1..]);

    /// <summary>Plays the score again. Only whoever changes a song needs the sound font.</summary>
    public void Render(string font)
    {
        foreach (var version in Versions)
        {
            var score = ReadScore(version);
            var song = new Recorder(font).Record(score);
            OggEncoder.Write(song, RecordingOf(version), quality: 4);
            Console.WriteLine($"{Name}{version}: {song.Seconds:0.0} s, "
                + $"{Loudness.Of(song):0.0} LUFS, peak {Decibel.FromFactor(Loudness.Peak(song)):0.0} dB");
            if (version != "")
                continue;

            var best = score.Sections.First(section => section.Name.Contains("Chorus"));
            var chorus = song.Cut(score.Tempo.SecondsAt(best.Start) - 0.3, 20, 0.3, 1.5);
            OggEncoder.Write(chorus, Chorus, quality: 3);
        }
    }

    /// <summary>Writes new charts for the score; they may be edited afterwards.</summary>
    public void WriteCharts()
    {
        foreach (var version in Versions)
        {
            var score = ReadScore(version);
            foreach (var difficulty in Difficulty.All)
            {
                var chart = new ChartComposer(score, difficulty).Compose(Fact("title").Rest);
                File.WriteAllText(ChartOf(difficulty.Name, version), ChartFile.Write(chart));
                var (mean, most) = chart.Density();
                Console.WriteLine($"{Name}{version} {difficulty.Name,-6} level {chart.Level,2}, "
                    + $"{chart.Count,4} notes, {mean:0.0} a second, {most:0.0} at most");
            }
            File.WriteAllText(ChartOf("command", version), ChartFile.Write(StageComposer.Compose(score)));
        }
    }
}
