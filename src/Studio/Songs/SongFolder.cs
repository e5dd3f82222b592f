using Lanelight.Studio.Songs.Charts;
using Lanelight.Studio.Songs.Recording;
using Lanelight.Studio.Songs.Scores;
using Lanelight.Studio.Sounds;
using Lanelight.Studio.World;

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

    /// <summary>Whether the world's table of songs has this one; the game leaves all others out.</summary>
    public bool IsListed => lines.Find(line => line.Name == "id") is { Words: [_, var id, ..] } && Table().Any(row => row["musicId"] == id);

    /// <summary>The songs that the world's table lists.</summary>
    /// <exception cref="BadAssetsException">One has no folder, or lacks files that can be made from its score.</exception>
    public static IReadOnlyList<SongFolder> Listed()
    {
        var (songs, faults) = (Find().Where(song => song.IsListed).ToList(), new Faults());
        foreach (var row in Table().Where(row => !songs.Exists(song => row["musicId"] == $"{song.Id}")))
            faults.Add(row.Fault($"{All} has no song with the id {row["musicId"]}"));
        foreach (var pair in songs.GroupBy(song => song.Id).Where(same => same.Count() > 1))
            faults.Add(pair.Last().Fact("id").Wrong($"{pair.First().Name} has the id {pair.Key} already"));
        faults.Stop();
        foreach (var song in songs)
            foreach (var version in song.Versions)
            {
                if (!File.Exists(song.RecordingOf(version)) || !File.Exists(song.Chorus))
                    faults.Add(song.Lacks("recording", "render"));
                if (Difficulty.All.Select(difficulty => difficulty.Name).Append("command")
                    .Any(chart => !File.Exists(song.ChartOf(chart, version))))
                    faults.Add(song.Lacks("charts", "chart"));
            }
        faults.Stop();
        return songs;
    }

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

    static IReadOnlyList<Entry> Table() => new Table("assets/world/songs.csv").Entries;

    BadAssetException Lacks(string what, string command) =>
        new(Score, 1, $"the song has no {what} yet: make it with 'dotnet run --project src/Studio -- {command} {Name}'");

    /// <summary>Plays the score again. Only whoever changes a song needs the sound font.</summary>
    public void Render(string font)
    {
        foreach (var version in Versions)
        {
            var score = ReadScore(version);
            var best = score.Sections.Find(section => section.Name.Contains("Chorus"));
            if (version == "" && best == null)
                throw new BadAssetException(Score, 1, "no section is called Chorus; the song list plays it");
            var song = new Recorder(font).Record(score);
            OggEncoder.Write(song, RecordingOf(version), quality: 4);
            Console.WriteLine($"{Name}{version}: {song.Seconds:0.0} s, "
                + $"{Loudness.Of(song):0.0} LUFS, peak {Decibel.FromFactor(Loudness.Peak(song)):0.0} dB");
            if (version != "")
                continue;

            var chorus = song.Cut(score.Tempo.SecondsAt(best!.Start) - 0.3, 20, 0.3, 1.5);
            OggEncoder.Write(chorus, Chorus, quality: 3);
        }
    }

    /// <summary>Writes new charts for the score; they may be edited afterwards.</summary>
    /// <exception cref="BadAssetsException">The score lacks something that every chart needs, such as its skill notes.</exception>
    public void WriteCharts()
    {
        var faults = new Faults();
        foreach (var version in Versions)
        {
            var score = ReadScore(version);
            foreach (var difficulty in Difficulty.All)
            {
                var chart = new ChartComposer(score, difficulty).Compose(Fact("title").Rest);
                var (file, text) = (ChartOf(difficulty.Name, version), ChartFile.Write(chart));
                File.WriteAllText(file, text);
                // The build also compares them with the recording, which may be made later.
                faults.Try(() => ChartCheck.Check(file, ChartFile.Read(file, text), difficulty, double.PositiveInfinity, version == ""));
                var (mean, most) = chart.Density();
                Console.WriteLine($"{Name}{version} {difficulty.Name,-6} level {chart.Level,2}, "
                    + $"{chart.Count,4} notes, {mean:0.0} a second, {most:0.0} at most");
            }
            File.WriteAllText(ChartOf("command", version), ChartFile.Write(StageComposer.Compose(score)));
        }
        faults.Stop();
    }
}
