using Lanelight.Protocol;
using Lanelight.Studio.Songs;
using Lanelight.Studio.Songs.Charts;

namespace Lanelight.Studio.World;

/// <summary>
/// Keeps the demo world as the messages that the server hands out. It opens no bundles, so they lie beside them in
/// content/world: master.bin, lives.bin, newcomer.bin, regular.bin for trying out screens, the first presents of both players,
/// and the guests with the charts that they play.
/// </summary>
public static class WorldFiles
{
    const string Folder = "assets/world";

    /// <returns>How many files had to be made.</returns>
    public static int Build(string output)
    {
        output = Path.Combine(output, "world");
        var last = Path.Combine(output, "regular.bin");
        if (File.Exists(last) && File.GetLastWriteTimeUtc(last) > LastChange())
            return 0;

        var songs = SongFolder.Listed();
        var world = DemoWorld.Read(Folder, [.. songs.Select(SongIn)]);
        Directory.CreateDirectory(output);
        Write(Path.Combine(output, "master.bin"), world.Master);
        Write(Path.Combine(output, "lives.bin"), world.LivePay);
        Write(Path.Combine(output, "newcomer.bin"), world.Newcomer);
        foreach (var player in (string[])["newcomer", "regular"])
            Write(Path.Combine(output, $"{player}.presents.bin"), new UserPresentList { entries = [.. world.Presents[player]] });
        Write(Path.Combine(output, "guests.bin"), world.Guests);
        Write(Path.Combine(output, "guests.charts.bin"), new ChartOutlineList { entries = [.. songs.SelectMany(OutlinesOf)] });
        Write(last, world.Regular);
        return 8;
    }

    static Song SongIn(SongFolder song)
    {
        SongChart Chart(string difficulty)
        {
            var chart = Read(song, difficulty);
            return new(difficulty, (uint)chart.Level, (uint)chart.Count);
        }
        return new((uint)song.Id, song.Name,
            song.Fact("title").Rest, song.Fact("band").Rest, song.Fact("words").Rest, song.Fact("music").Rest,
            [.. Difficulty.All.Select(difficulty => Chart(difficulty.Name))]);
    }

    static IEnumerable<ChartOutline> OutlinesOf(SongFolder song) =>
        Difficulty.All.Select(difficulty => Guests.Outline(song.Id, difficulty.Name, Read(song, difficulty.Name)));

    static Chart Read(SongFolder song, string difficulty)
    {
        var file = song.ChartOf(difficulty, "");
        return ChartFile.Read(file, File.ReadAllText(file));
    }

    /// <summary>Of a table or a song, of a folder when one is gone, or of the program that reads them.</summary>
    static DateTime LastChange() =>
        new[] { Folder, SongFolder.All }
            .SelectMany(folder => Directory.EnumerateFileSystemEntries(folder, "*", SearchOption.AllDirectories).Append(folder))
            .Append(typeof(WorldFiles).Assembly.Location)
            .Max(File.GetLastWriteTimeUtc);

    static void Write(string file, object message)
    {
        File.WriteAllBytes(file + ".new", new QovSerializer().Serialize(message));
        File.Move(file + ".new", file, overwrite: true);
    }
}
