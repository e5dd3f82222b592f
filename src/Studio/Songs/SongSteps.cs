using System.Text;
using Lanelight.Engine.Formats;
using Lanelight.Studio.Songs.Charts;

namespace Lanelight.Studio.Songs;

/// <summary>What the game gets of every song: the music, its preview, and the charts.</summary>
public static class SongSteps
{
    public static IEnumerable<IStep> All()
    {
        foreach (var song in SongFolder.Find())
        {
            var id = song.Id;
            yield return new RecordingStep($"sound/{song.Name}", song.Name, song.Recording);
            yield return new RecordingStep($"sound/chorus{id:000}", song.Name + "_chorus", song.Chorus);
            foreach (var chart in Difficulty.All.Select(difficulty => difficulty.Name).Append("command"))
                yield return new ChartStep($"musicscore/{id:000}", $"{song.Name}_{chart}.txt", song.ChartOf(chart));
        }
    }
}

/// <summary>A cue sheet with one piece of music, named as the cue.</summary>
sealed record RecordingStep(string Bundle, string Asset, string File) : IStep
{
    public AssetType Type => AssetType.CueSheet;

    public IReadOnlyList<string> Inputs => [File];

    public byte[] Build() => new CueSheet([new Cue(Asset, [System.IO.File.ReadAllBytes(File)]) { Streamed = true }]).ToBytes();
}

/// <summary>A chart as its text stands, once it is known that two hands can play it.</summary>
sealed record ChartStep(string Bundle, string Asset, string File) : IStep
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
