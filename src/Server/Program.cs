/*
 * Runs the server as a console program: it turns the command line into options, starts the server
 * and then waits until the shell job reports the end. Orders are read meanwhile on a thread of
 * their own, which hands each line to the server. The exit code is 0 after the help text or a
 * normal end, and 1 when the server can't start.
 */
using System.Net.Sockets;
using Lanelight.Server;
using Microsoft.Extensions.Configuration;

if (args.Contains("--help") || args.Contains("-h"))
{
    Console.WriteLine("""
        dotnet run --project src/Server [-- options]
        Serves several games; they start with ./play --server ADDRESS
          --data FOLDER   where the players are kept
          --port N        for games on this machine, in plain http; 5050 unless given
          --guests on     made-up players stand in the rankings and fill public rooms
          --player NAME   new accounts begin past the tutorial, as regular or newcomer of assets/world
          --connections N most connections at a time, of which a game holds two; by default as many as the system lets it open files for
          --developer on  answers the calls of ./play --developer: any player can then change the date
          --urls URL      for games on other machines too, such as https://+:5051. It prints the line with which they get in.
                          The server makes itself a certificate, unless ASP.NET Core's settings name one that others trust:
                          --Kestrel:Certificates:Default:Path FILE and --Kestrel:Certificates:Default:KeyPath FILE
        It takes orders by the line; "help" lists them.
        """);
    return 0;
}

try
{
    var orders = ShellJob.Begin();
    // Continuations run asynchronously so that the shutdown after the await doesn't run inside the
    // callback that reports the end. TrySetResult lets that callback come more than once without
    // throwing.
    var ended = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
    ShellJob.EndBy(() => ended.TrySetResult());
    using var server = LocalServer.Start(ReadOptions(args));
    if (await server.Started is { } failure)
    {
        if (LocalServer.IsInUse(failure))
            Console.Error.WriteLine("A game or another server has these players open. End it first, or name another folder: --data FOLDER");
        return 1;
    }

    Console.WriteLine(server.Address.Scheme == Uri.UriSchemeHttps ? $"./play --server {server.Invitation}" : server.Address);
    // ReadLine may block for good, so the thread is a background one: it can't keep the process
    // alive once the main path returns.
    new Thread(() => TakeOrders(server, orders)) { IsBackground = true }.Start();
    await ended.Task;
    return 0;
}
catch (Exception e) when (e is SocketException or FormatException or ArgumentException or OverflowException)
{
    Console.Error.WriteLine($"The server can't start: {e.Message}");
    return 1;
}

static ServerOptions ReadOptions(string[] args)
{
    // This must see the raw arguments first, since the builder below would drop the mistakes that
    // it looks for.
    CheckNames(args);
    var given = new ConfigurationBuilder().AddCommandLine(args).Build();
    if (given["port"] != null && given["urls"] != null)
        throw new FormatException("--urls names its own ports: leave out --port");
    // Later sources win: the command line beats plain environment variables, and those beat the
    // ones that begin with ASPNETCORE_.
    var hosting = new ConfigurationBuilder()
        .AddEnvironmentVariables("ASPNETCORE_").AddEnvironmentVariables().AddConfiguration(given).Build();
    // DoNotVerify gives the path even if the folder doesn't exist yet. Without it the result would
    // be empty, and the players would land in a path relative to the working directory.
    var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
    // Hosting stays null if --port is given, or if no source names urls or Kestrel endpoints.
    return new(given["data"] ?? Path.Combine(home, "Lanelight", "server"), ServerOptions.BuiltContent)
    {
        Port = Number("port", 5050, least: 0),
        DemoPlayer = OneOf("player", null, "regular", "newcomer"),
        HasGuests = OneOf("guests", null, "on", "off") == "on",
        MostConnections = Number("connections", ServerOptions.UsualConnections, least: 2),
        IsForDevelopers = OneOf("developer", null, "on", "off") == "on",
        Hosting = given["port"] == null && (hosting["urls"] != null || hosting.GetSection("Kestrel:Endpoints").Exists()) ? hosting : null,
    };

    // An absent option gives the usual number; one that is present must parse and lie in the
    // range. So --connections 1 is refused, while --port 0 passes.
    int Number(string option, int usual, int least) =>
        given[option] is not { } text ? usual
        : int.TryParse(text, out var number) && number >= least && number <= ushort.MaxValue ? number
        : throw new FormatException($"--{option} takes a number from {least} to {ushort.MaxValue}, not '{text}'");

    // A null among the values lets the option be left out, and OfType keeps it out of the message:
    // "--guests maybe" is told "on or off".
    string? OneOf(string option, params string?[] values) => values.Contains(given[option])
        ? given[option]
        : throw new FormatException($"--{option} can be {string.Join(" or ", values.OfType<string>())}, not '{given[option]}'");
}

/// <summary>Refuses what ASP.NET Core would pass over without a word, such as a mistyped name.</summary>
static void CheckNames(string[] args)
{
    string[] known = ["--data", "--port", "--guests", "--player", "--connections", "--developer", "--urls"];
    for (var i = 0; i < args.Length; i++)
    {
        // Split into two parts at most, so a value may hold an equals sign itself: --data=a=b
        // gives --data and a=b.
        var option = args[i].Split('=', 2);
        var name = option[0];
        if (!known.Contains(name, StringComparer.OrdinalIgnoreCase) && !name.StartsWith("--Kestrel:", StringComparison.OrdinalIgnoreCase))
            throw new FormatException($"There is no option '{name}'; --help lists them all");
        // Without an equals sign the next argument is the value, and ++i steps over it so that the
        // loop doesn't take it for a name. In "--port --guests on" the value would be --guests, so
        // --port is reported as lacking one.
        var value = option.Length > 1 ? option[1] : args.ElementAtOrDefault(++i) ?? "";
        if (value == "" || value.StartsWith("--", StringComparison.Ordinal))
            throw new FormatException($"{name} needs a value");
    }
}

/// <summary>Goes on until the input ends. In the background of a shell a terminal can't be read, but it may come back to the foreground.</summary>
static void TakeOrders(LocalServer server, TextReader orders)
{
    while (true)
    {
        try
        {
            // The end of the input ends only this thread; the server runs on.
            if (orders.ReadLine() is not { } order)
                return;
            Obey(server, order);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The pause keeps the loop from spinning while the terminal stays unreadable.
            Thread.Sleep(TimeSpan.FromSeconds(1));
        }
    }
}

static void Obey(LocalServer server, string order)
{
    try
    {
        server.Order(order);
    }
    catch (FormatException e)
    {
        // A malformed order costs only a message, and the next line is read as usual.
        Console.WriteLine(e.Message);
    }
}
