using System.Reflection;
using Lanelight.Protocol;
using Microsoft.Extensions.Configuration;

namespace Lanelight.Server;

/// <summary>Where a server finds and keeps things.</summary>
/// <param name="DataFolder">For its players.</param>
/// <param name="ContentFolder">What the build made of assets/.</param>
public sealed record ServerOptions(string DataFolder, string ContentFolder)
{
    /// <summary>Where the build left the content on this machine.</summary>
    public static string BuiltContent { get; } =
        typeof(ServerOptions).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(fact => fact.Key == "Content").Value!;

    /// <summary>The port on loopback; 0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>ASP.NET Core's settings for addresses and certificates, in place of <see cref="Port"/>.</summary>
    public IConfiguration? Hosting { get; init; }

    /// <summary>What the world's time follows; the order "time" moves it against this.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>New accounts begin as this player of assets/world, named and past the tutorial: "regular" or "newcomer".</summary>
    public string? DemoPlayer { get; init; }

    /// <summary>New accounts begin in this state of the tutorial. None: at its start, and demo players at its end.</summary>
    public TutorialState? Tutorial { get; init; }

    /// <summary>Whether made-up players stand in the rankings and fill public rooms.</summary>
    public bool HasGuests { get; init; }

    /// <summary>Whether it answers the calls of the developers' window, with which any player moves the world's clock.</summary>
    public bool IsForDevelopers { get; init; }

    /// <summary>
    /// How many connections it holds at a time, and as many to the rooms; others are closed at once. Both together leave a quarter of the
    /// files that the process may open to the rest of the program.
    /// </summary>
    public int MostConnections { get; init; } = UsualConnections;

    /// <summary>
    /// Of those, a household or a school may hold a quarter: enough for a few games in any case, and for 128 at most. Each connection can
    /// hold an answer as large as the world's tables, unread.
    /// </summary>
    public int MostOfOneNetwork => Math.Clamp(MostConnections / 4, 32, 256);

    public static int UsualConnections => OpenFiles.Most * 3 / 8;

    /// <summary>Hears what went wrong, on any thread. A log that can't be written, as on a full disk, loses its line and harms nobody.</summary>
    public Action<string> Log { get; init => field = Unfailing(value); } = Unfailing(Console.Error.WriteLine);

    static Action<string> Unfailing(Action<string> log) => line =>
    {
        try
        {
            log(line);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
        }
    };
}
