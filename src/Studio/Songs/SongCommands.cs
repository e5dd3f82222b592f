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

        var songs = arguments[1] == "all" ? SongFolder.Find() : [new SongFolder(Path.Combine(SongFolder.All, arguments[1]))];
        foreach (var song in songs)
            if (arguments[0] == "render")
                song.Render(SoundFont);
            else if (arguments[0] == "chart")
                song.WriteCharts();
            else
                SongPicture.Draw(song, Path.Combine(arguments.ElementAtOrDefault(2) ?? ".", song.Name + ".png"));
        return true;
    }
}
