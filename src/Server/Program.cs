using System.Net.Sockets;
using System.Runtime.InteropServices;
using Lanelight.Server;
using Microsoft.Extensions.Configuration;

if (args is ["--help" or "-h"])
{
    Console.WriteLine("""
        dotnet run --project src/Server [-- options]
        Serves several games; they start with ./play --server ADDRESS
          --data FOLDER   where the players are kept
          --port N        for games on this machine, in plain http; 5050 unless given
          --guests on     made-up players stand in the rankings and fill public rooms
          --player NAME   new accounts begin past the tutorial, as regular or newcomer of assets/world
          --connections N most games that it serves at a time; by default as many as the system lets it open files for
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
    using var server = LocalServer.Start(ReadOptions(args));
    if (await server.Started is { } failure)
    {
        if (LocalServer.IsInUse(failure))
            Console.Error.WriteLine("A game or another server has these players open. End it first, or name another folder: --data FOLDER");
        return 1;
    }

    var ended = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
    using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
    Console.WriteLine(server.Address.Scheme == Uri.UriSchemeHttps ? $"./play --server {server.Invitation}" : server.Address);
    new Thread(() => TakeOrders(server)) { IsBackground = true }.Start();
    await ended.Task;
    return 0;

    void End(PosixSignalContext signal) => signal.Cancel = ended.TrySetResult();
}
catch (Exception e) when (e is SocketException or FormatException or ArgumentException or OverflowException)
{
    Console.Error.WriteLine($"The server can't start: {e.Message}");
    return 1;
}

static ServerOptions ReadOptions(string[] args)
{
    var given = new ConfigurationBuilder().AddCommandLine(args).Build();
    var hosting = new ConfigurationBuilder()
        .AddEnvironmentVariables("ASPNETCORE_").AddEnvironmentVariables().AddConfiguration(given).Build();
    var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
    return new(given["data"] ?? Path.Combine(home, "Lanelight", "server"), ServerOptions.BuiltContent)
    {
        Port = int.Parse(given["port"] ?? "5050"),
        DemoPlayer = given["player"],
        HasGuests = given["guests"] == "on",
        MostConnections = int.Parse(given["connections"] ?? $"{ServerOptions.UsualConnections}"),
        IsForDevelopers = given["developer"] == "on",
        Hosting = given["port"] == null && (hosting["urls"] != null || hosting.GetSection("Kestrel:Endpoints").Exists()) ? hosting : null,
    };
}

static void TakeOrders(LocalServer server)
{
    while (Console.ReadLine() is { } order)
    {
        try
        {
            server.Order(order);
        }
        catch (FormatException e)
        {
            Console.WriteLine(e.Message);
        }
    }
}
