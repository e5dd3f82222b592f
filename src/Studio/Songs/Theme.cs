/*
 * Turns a theme's score into a recording beside it, and the recordings of one bundle into one cue
 * sheet. Render plays the score and writes the .ogg; ToCue reads that .ogg back, so a recording
 * must exist before a ThemeStep is built. The lines behind Loops and Bundle are read once, when
 * the Theme is made, while ReadScore parses the file afresh on each call.
 */
using Lanelight.Engine.Formats;
using Lanelight.Studio.Songs.Recording;
using Lanelight.Studio.Songs.Scores;
using Lanelight.Studio.Sounds;
using Lanelight.Studio.Sounds.Ogg;

namespace Lanelight.Studio.Songs;

/// <summary>
/// Music without a chart, for menus and stories: assets/songs/themes/NAME.txt with its recording beside it.
/// NAME is the cue's name.
/// </summary>
public sealed class Theme(string score)
{
    const string Folder = SongFolder.All + "/themes";

    readonly List<Line> lines = Line.Read(score);

    public string File => score;

    public string Name => Path.GetFileNameWithoutExtension(score);

    public string Recording => Path.ChangeExtension(score, ".ogg");

    public bool Loops => lines.Exists(line => line.Name == "loop");

    /// <summary>
    /// Throws when it is read, not when the theme is made; SongSteps groups by it, so one theme
    /// without the line stops the listing of steps.
    /// </summary>
    public string Bundle =>
        lines.Find(line => line.Name == "bundle")?.Rest ?? throw new BadAssetException(score, 1, "the theme has no line 'bundle'");

    /// <summary>Stories play theirs at half, so that words lie 6 dB above the music.</summary>
    public float Volume => Bundle.StartsWith("sound/scenario/bgm/", StringComparison.Ordinal) ? 0.5f : 1;

    /// <summary>
    /// Ordinal order keeps the cues of a sheet in the same order on every machine.
    /// </summary>
    public static IEnumerable<Theme> Find() =>
        Directory.EnumerateFiles(Folder, "*.txt").Order(StringComparer.Ordinal).Select(file => new Theme(file));

    public void Render(string font)
    {
        var music = new Recorder(font).Record(ReadScore());
        OggEncoder.Write(music, Recording, quality: 3);
        Console.WriteLine(
            $"{Name}: {music.Seconds:0.0} s, {Loudness.Of(music):0.0} LUFS, peak {Decibel.FromFactor(Loudness.Peak(music)):0.0} dB");
    }

    public Score ReadScore() => ScoreReader.Read(score, Instrument.ReadAll(SongFolder.Instruments));

    public Cue ToCue()
    {
        // The score is dropped: it is read only so that one that can't be read stops the build.
        ReadScore();
        var recording = Vorbis.Read(Recording);
        // A looping theme ends its loop at the recording's last sample; 0 stands for no loop.
        return new Cue(Name, [recording]) { Streamed = true, LoopEnd = Loops ? Vorbis.SamplesOf(recording) : 0, Volume = Volume };
    }
}

/// <summary>The themes of one bundle, in one cue sheet.</summary>
sealed record ThemeStep(string Bundle, Theme[] Themes) : IStep
{
    public string Asset => Themes.Length > 1 ? "MenuBgms" : Themes[0].Name;

    public AssetType Type => AssetType.CueSheet;

    public IReadOnlyList<string> Inputs => [.. Themes.SelectMany(theme => new[] { theme.File, theme.Recording }), SongFolder.Instruments];

    public string Settings => string.Join(' ', Themes.Select(theme => theme.Name + theme.Loops + theme.Volume));

    public byte[] Build() => new CueSheet([.. Themes.Select(theme => theme.ToCue())]).ToBytes();
}
