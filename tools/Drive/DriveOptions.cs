/*
 * Holds what the command line asks of a drive. Parse cuts the arguments at the first lone "--",
 * gives the part behind it to ProgramOptions and reads the part before it as a script followed by
 * options. Bad input in the drive's own part ends in a FormatException, and options that aren't
 * given keep their defaults.
 */
using Lanelight.Boot;

namespace Lanelight.Drive;

/// <summary>What a drive was asked to do; the game's own options stand behind a lone "--".</summary>
public sealed record DriveOptions(string Script)
{
    public const string Help = """
        drive SCRIPT [options] [-- the game's options]
        Plays the real game from a script, without a screen.
          --out FOLDER     where pictures and recordings go, and shown.txt: the classes of the screens and dialogs that came
          --data FOLDER    keeps the player's files there; without it every run is a first start
          --report FOLDER  a picture of each screen and dialog that comes, and report.txt: its worst step, the memory then
          --steps FILE     adds a line for every step above 8 ms; best without --report, whose pictures disturb the collector
          --realtime       sixty steps a second, each of them drawn
        """;

    /// <summary>The folder for pictures; none: the report's, or else the working folder.</summary>
    public string? Out { get; init; }

    /// <summary>The folder with the player's files; none: a fresh one that goes with the run.</summary>
    public string? Data { get; init; }

    public string? Report { get; init; }

    public string? Steps { get; init; }

    public bool IsRealTime { get; init; }

    public ProgramOptions Program { get; init; } = new();

    public static DriveOptions Parse(string[] arguments)
    {
        // For run.txt --realtime -- --size 4:3 the split is 2: the drive gets the first two
        // arguments and the game the last two. Without a "--" it is -1, and the drive gets them
        // all.
        var split = Array.IndexOf(arguments, "--");
        var own = split < 0 ? arguments : arguments[..split];
        // The script has to come first; an empty list or a leading dash means that it was left
        // out.
        if (own is not [var script, ..] || script.StartsWith('-'))
            throw new FormatException("A script is needed");

        var options = new DriveOptions(script)
        {
            Program = ProgramOptions.Parse(split < 0 ? [] : arguments[(split + 1)..]),
        };
        // Starts at 1, as place 0 is the script. When an option comes twice, the later value wins.
        for (var i = 1; i < own.Length; i++)
        {
            // An option with a value moves i on by one, so its value isn't read as an option. The
            // guards make sure there is one: a trailing "--out" falls through to the exception.
            // The value itself isn't looked at, so in "--out --realtime" the second word becomes
            // the folder.
            options = own[i] switch
            {
                "--realtime" => options with { IsRealTime = true },
                "--out" when i + 1 < own.Length => options with { Out = own[++i] },
                "--report" when i + 1 < own.Length => options with { Report = own[++i] },
                "--steps" when i + 1 < own.Length => options with { Steps = own[++i] },
                "--data" when i + 1 < own.Length => options with { Data = own[++i] },
                _ => throw new FormatException($"{own[i]} is not an option of drive, or lacks its value"),
            };
        }
        return options;
    }
}
