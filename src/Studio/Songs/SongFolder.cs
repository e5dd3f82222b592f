using Lanelight.Studio.Songs.Charts;
using Lanelight.Studio.Sounds;

namespace Lanelight.Studio.Songs;

/// <summary>
/// A song as it lies in assets/songs/NAME: its score, the recording and the charts made from it. NAME is also
/// what the game calls its music and charts by.
/// </summary>
public sealed class SongFolder(string folder)
{
    public const string All = "assets/songs";

    static readonly string InstrumentFile = Path.Combine(All, "instruments.txt");

    public string Name => Path.GetFileName(folder);

    public string Score => Path.Combine(folder, "score.txt");
    public string Recording => Path.Combine(folder, "song.ogg");
    /// <summary>The best twenty seconds, for choosing a song.</summary>
    public string Chorus => Path.Combine(folder, "chorus.ogg");

    public string ChartOf(string difficulty) => Path.Combine(folder, difficulty + ".bms");

    public static IEnumerable<SongFolder> Find() =>
        Directory.EnumerateFiles(All, "score.txt", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .Select(score => new SongFolder(Path.GetDirectoryName(score)!));

    /// <summary>What the game's tables call the song by. Reads no more than it must: every build asks.</summary>
    public int Id => Line.Read(Score).Find(line => line.Name == "id")?.Int(1) ?? throw new BadAssetException(Score, 1, "the song has no id");

    public Score ReadScore() => ScoreReader.Read(Score, Instrument.ReadAll(InstrumentFile));

    /// <summary>Plays the score again. Only whoever changes a song needs the sound font.</summary>
    public void Render(string font)
    {
        var score = ReadScore();
        var song = new Recorder(font).Record(score);
        File.WriteAllBytes(Recording, Vorbis.Encode(song, 0.4f));

        var best = score.Sections.First(section => section.Name.Contains("Chorus"));
        var chorus = song.Cut(best.Start * score.SecondsPerTick - 0.3, 20, 0.3, 1.5);
        File.WriteAllBytes(Chorus, Vorbis.Encode(chorus, 0.3f));
        Console.WriteLine($"{Name}: {song.Seconds:0.0} s, {Loudness.Of(song):0.0} LUFS, peak {Decibel.FromFactor(Loudness.Peak(song)):0.0} dB");
    }

    /// <summary>Writes new charts for the score; they may be edited afterwards.</summary>
    public void WriteCharts()
    {
        var score = ReadScore();
        foreach (var difficulty in Difficulty.All)
        {
            var chart = new ChartComposer(score, difficulty).Compose(score.Facts["title"].Rest);
            File.WriteAllText(ChartOf(difficulty.Name), ChartFile.Write(chart));
            var (mean, most) = chart.Density();
            Console.WriteLine($"{difficulty.Name,-7} level {chart.Level,2}, {chart.Count,4} notes, {mean:0.0} a second, {most:0.0} at most");
        }
        File.WriteAllText(ChartOf("command"), ChartFile.Write(StageComposer.Compose(score)));
    }
}
