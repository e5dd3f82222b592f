namespace Lanelight.Studio.Songs;

/// <summary>What Studio does for whoever works on a song, instead of a build.</summary>
public static class SongCommands
{
    const string SoundFont = "/usr/share/sounds/sf2/FluidR3_GM.sf2";

    /// <returns>False when the program was started for something else.</returns>
    public static bool Run(string[] arguments)
    {
        if (arguments.Length < 2 || arguments[0] is not ("render" or "chart" or "look"))
            return false;

        var (what, name) = (arguments[0], arguments[1]);
        bool Wanted(string found) => name == "all" || name == found;
        foreach (var theme in Theme.Find().Where(theme => what == "render" && Wanted(theme.Name)))
            theme.Render(SoundFont);
        foreach (var song in SongFolder.Find().Where(song => Wanted(song.Name)))
            if (what == "render")
                song.Render(SoundFont);
            else if (what == "chart")
                song.WriteCharts();
            else
                SongPicture.Draw(song, Path.Combine(arguments.ElementAtOrDefault(2) ?? ".", song.Name + ".png"));
        return true;
    }
}
