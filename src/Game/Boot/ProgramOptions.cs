/*
 * Turns the command line into a record that doesn't change afterwards. Parse starts from the
 * defaults and With goes through the arguments in order, replacing its copy of the options at each
 * one, so a later argument wins over an earlier one. Number and Pixels check the values that must
 * be whole and positive. Scene and difficulty names are taken as they are and looked up only where
 * they are used.
 */
using System.Globalization;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Boot;

/// <summary>What the command line asks for.</summary>
public sealed record ProgramOptions
{
    /// <summary>
    /// Separate from the switch in With: a new option needs a line here and a case there.
    /// </summary>
    public const string Help = """
        ./play [options]
          --developer          shows the debug buttons, and lets the built-in server answer their calls
          --scene NAME         opens a demo in place of the title; "list" names them all
          --player NAME        skips the title as a demo player with files of their own: regular, newcomer
          --tutorial STATE     a new player begins there: start, live, read_story_1, area_talk, read_story_2, end
          --song ID            plays a song at once, with --difficulty easy|normal|hard|expert
          --players N          makes that song a co-op play of 1 to 5, with its fever; the game plays the others
          --splash off         goes straight to the title
          --data FOLDER        keeps the player's files there, so that two players fit on one machine
          --server ADDRESS     plays on a server that runs by itself, instead of the built-in one
          --size WIDTHxHEIGHT  of the window, or 4:3; otherwise it comes back as it was last
          --seconds N          ends by itself after so many seconds
          --narrate on         prints where the game is and where its buttons are, for a program that plays it
        """;

    /// <summary>What graphics cards can draw on, each way.</summary>
    const int MostPixels = 16384;

    /// <summary>
    /// Also set by Scenes.WithWhatTheSceneNeeds for a demo that needs a player, as is Player, which
    /// becomes "regular" if none was named.
    /// </summary>
    public bool IsDeveloper { get; init; }
    public string? Scene { get; init; }
    public string? Player { get; init; }
    public TutorialState? Tutorial { get; init; }
    public int? Song { get; init; }
    /// <summary>
    /// Not checked here: DirectPlay lists the songs and quits with code 2 if the song has no such
    /// chart.
    /// </summary>
    public string Difficulty { get; init; } = "easy";
    /// <summary>
    /// Null means a solo play. It has an effect only together with Song.
    /// </summary>
    public int? Players { get; init; }
    public bool ShowsSplash { get; init; } = true;
    /// <summary>
    /// Null leaves the usual folder, or gives a demo player one below it.
    /// </summary>
    public string? DataFolder { get; init; }
    public NamedServer? Server { get; init; }
    public int Width { get; init; } = 1334;
    public int Height { get; init; } = 750;

    /// <summary>Whether the size was asked for. Otherwise the window comes back as it was last.</summary>
    public bool HasSize { get; init; }
    public double? Seconds { get; init; }
    public bool Narrates { get; init; }

    /// <summary>What the built-in server's time follows.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Throws a <see cref="FormatException"/> that says what can't be understood.</summary>
    public static ProgramOptions Parse(IReadOnlyList<string> arguments) => new ProgramOptions().With(arguments);

    /// <summary>These options, changed by further arguments.</summary>
    public ProgramOptions With(IReadOnlyList<string> arguments)
    {
        // This record stays as it is; each "with" below makes a new one.
        var options = this;
        for (var i = 0; i < arguments.Count; i++)
        {
            var name = arguments[i];
            // Only --developer stands alone; any other name takes the next argument, whatever it
            // looks like, and moves i past it. For "--developer --song 12", i is 0 for the flag, 1
            // for the name and 2 for the value. A name at the very end throws.
            var value = name == "--developer" ? ""
                : ++i < arguments.Count ? arguments[i]
                : throw new FormatException($"{name} needs a value");
            // A value that fails its "when" falls through to the last case, so "--players 6" is
            // reported as not an option, while "--song abc" gets the message from Number.
            // "1280x720" splits into two parts and matches; "1280" is a single part and doesn't.
            // The data folder is made absolute here, so a later change of the working directory
            // can't move it.
            options = name switch
            {
                "--developer" => options with { IsDeveloper = true },
                "--scene" => options with { Scene = value },
                "--player" when value is "regular" or "newcomer" => options with { Player = value },
                "--tutorial" when Enum.TryParse<TutorialState>(value, out var state) => options with { Tutorial = state },
                "--size" when value == "4:3" => options with { Width = 1200, Height = 900, HasSize = true },
                "--song" => options with { Song = Number(name, value) },
                "--difficulty" => options with { Difficulty = value },
                "--players" when value is [>= '1' and <= '5'] => options with { Players = Number(name, value) },
                "--splash" when value is "on" or "off" => options with { ShowsSplash = value == "on" },
                "--narrate" when value is "on" or "off" => options with { Narrates = value == "on" },
                "--data" when value != "" => options with { DataFolder = Path.GetFullPath(value) },
                "--server" => options with { Server = NamedServer.Parse(value) },
                "--seconds" => options with { Seconds = double.Parse(value, CultureInfo.InvariantCulture) },
                "--size" when value.Split('x') is [var width, var height] =>
                    options with { Width = Pixels(name, width), Height = Pixels(name, height), HasSize = true },
                _ => throw new FormatException($"{name} {value} is not an option"),
            };
        }
        return options;
    }

    /// <summary>
    /// Number has already refused zero and less, so only the upper end is left to check: 16384
    /// passes, 16385 throws.
    /// </summary>
    static int Pixels(string name, string value) => Number(name, value) is var pixels and <= MostPixels
        ? pixels
        : throw new FormatException($"{name} is {MostPixels}x{MostPixels} at most");

    /// <summary>
    /// Zero, negative numbers and those too large for an int, such as 3000000000, get the same
    /// message as text. The invariant culture keeps the result independent of the machine's
    /// language.
    /// </summary>
    static int Number(string name, string value) =>
        int.TryParse(value, CultureInfo.InvariantCulture, out var number) && number > 0
            ? number
            : throw new FormatException($"{name} needs a number, not '{value}'");
}
