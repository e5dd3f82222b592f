/*
 * Runs one of three commands on the songs that a name picks out, and on themes too when rendering.
 * Run takes the sound font out of the arguments, checks the shape of what is left, finds the songs
 * and then works through them in turn. Whatever it can't accept goes through Refuse, which prints
 * the reason and gives the exit code 1; otherwise the code is 0.
 */
namespace Lanelight.Studio.Songs;

/// <summary>What Studio does for whoever works on a song, instead of a build.</summary>
public static class SongCommands
{
    const string SoundFontOption = "--sound-font", UsualSoundFont = "/usr/share/sounds/sf2/FluidR3_GM.sf2";

    const string Help = $"""
        render SONG [{SoundFontOption} FILE]        plays a score again
        chart SONG                             writes new charts for it
        look SONG FOLDER                       draws its form, loudness, spectrum, melody and charts

        SONG is a folder of {SongFolder.All}, a theme, or 'all'. Without a command Studio makes the game's content.
        """;

    /// <returns>The program's exit code.</returns>
    public static int Run(string[] arguments)
    {
        var soundFont = UsualSoundFont;
        // Cuts out the option and its value first, so that they may stand anywhere: `render
        // --sound-font my.sf2 SONG` becomes `render SONG`.
        if (Array.IndexOf(arguments, SoundFontOption) is var option and >= 0 && option + 1 < arguments.Length)
            (soundFont, arguments) = (arguments[option + 1], [.. arguments[..option], .. arguments[(option + 2)..]]);
        // Only `look` takes a further argument, the folder to draw into.
        if (arguments is not ["render" or "chart" or "look", var wanted, .. var rest] || rest.Length > (arguments[0] == "look" ? 1 : 0))
            return Refuse(Help);

        // A path may stand for a song's name, as the shell completes it.
        var name = Path.GetFileName(wanted.TrimEnd('/', '\\'));
        bool Wanted(string found) => name == "all" || name == found || name == found + ".txt";
        var songs = SongFolder.Find().Where(song => Wanted(song.Name)).ToList();
        // Stays empty for `chart` and `look`, so the loop over themes below does nothing for them.
        var themes = Theme.Find().Where(theme => arguments[0] == "render" && Wanted(theme.Name)).ToList();
        if (songs.Count + themes.Count == 0)
            return Refuse($"There is no song '{wanted}'. There are: {string.Join(", ", SongFolder.Find().Select(song => song.Name))}"
                + (arguments[0] == "render" ? $"; and the themes {string.Join(", ", Theme.Find().Select(theme => theme.Name))}" : ""));
        if (arguments[0] == "render" && !File.Exists(soundFont))
            return Refuse($"There is no sound font at {soundFont}. Debian and its kin have it in the package fluid-soundfont-gm; "
                + $"another one that knows General MIDI can be named with {SoundFontOption} FILE.");

        // An IOException ends the run at the song that caused it; files written for earlier songs
        // stay.
        try
        {
            themes.ForEach(theme => theme.Render(soundFont));
            foreach (var song in songs)
                if (arguments[0] == "render")
                    song.Render(soundFont);
                else if (arguments[0] == "chart")
                    song.WriteCharts();
                else
                    SongPicture.Draw(song, Path.Combine(rest is [var folder] ? folder : ".", song.Name + ".png"));
            return 0;
        }
        catch (IOException fault)
        {
            return Refuse(fault.Message);
        }
    }

    static int Refuse(string reason)
    {
        Console.Error.WriteLine(reason);
        return 1;
    }
}
