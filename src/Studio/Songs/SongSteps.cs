using System.Text;
using Lanelight.Engine.Formats;
using Lanelight.Studio.Songs.Charts;
using Lanelight.Studio.Sounds.Ogg;

namespace Lanelight.Studio.Songs;

/// <summary>What the game gets of every song: the music, its preview, and the charts.</summary>
public static class SongSteps
{
    public static IEnumerable<IStep> All()
    {
        foreach (var themes in Theme.Find().GroupBy(theme => theme.Bundle))
            yield return new ThemeStep(themes.Key, [.. themes]);
        foreach (var song in SongFolder.Listed())
        {
            var id = song.Id;
            yield return new RecordingStep($"sound/chorus{id:000}", song.Name + "_chorus", song.Chorus, song, "");
            foreach (var version in song.Versions)
            {
                var music = song.RecordingOf(version);
                yield return new RecordingStep($"sound/{song.Name}", song.Name + version, music, song, version);
                yield return new StageStep($"musicscore/{id:000}", $"{song.Name}_command{version}.txt", song.ChartOf("command", version));
                foreach (var difficulty in Difficulty.All)
                    yield return new ChartStep($"musicscore/{id:000}", $"{song.Name}_{difficulty.Name}{version}.txt",
                        song.ChartOf(difficulty.Name, version), music, difficulty, IsWhole: version == "");
            }
        }
    }
}

/// <summary>A cue sheet with one piece of music, named as the cue. A score that nobody could play is refused.</summary>
sealed record RecordingStep(string Bundle, string Asset, string File, SongFolder Song, string Version) : IStep
{
    public AssetType Type => AssetType.CueSheet;

    public IReadOnlyList<string> Inputs => [File, Song.Score, SongFolder.Instruments];

    public byte[] Build()
    {
        Song.ReadScore(Version);
        return new CueSheet([new Cue(Asset, [Vorbis.Read(File)]) { Streamed = true }]).ToBytes();
    }
}

/// <summary>A chart as its text stands, once it is known that two hands can play it.</summary>
sealed record ChartStep(string Bundle, string Asset, string File, string Music, Difficulty Difficulty, bool IsWhole) : IStep
{
    public AssetType Type => AssetType.Text;

    public IReadOnlyList<string> Inputs => [File, Music];

    public byte[] Build()
    {
        var text = System.IO.File.ReadAllText(File);
        ChartCheck.Check(File, ChartFile.Read(File, text), Difficulty, Vorbis.SecondsOf(Vorbis.Read(Music)), IsWhole);
        return Encoding.UTF8.GetBytes(text);
    }
}

/// <summary>The stage's commands: only their form can be wrong.</summary>
sealed record StageStep(string Bundle, string Asset, string File) : IStep
{
    public AssetType Type => AssetType.Text;

    public IReadOnlyList<string> Inputs => [File];

    public byte[] Build()
    {
        var text = System.IO.File.ReadAllText(File);
        ChartFile.Read(File, text);
        return Encoding.UTF8.GetBytes(text);
    }
}
