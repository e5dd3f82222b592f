using System.Net.Sockets;
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Players;
using Lanelight.Server.Rooms;
using Lanelight.Server.Storage;

namespace Lanelight.Server;

/// <summary>The game's server: inside the game's own process, or as a program of its own.</summary>
public sealed class LocalServer : IDisposable
{
    readonly ServerOptions options;
    readonly Lazy<ServiceProvider> services;
    List<EndpointGroup>? groups;
    WebHost host;

    LocalServer(ServerOptions options)
    {
        this.options = options;
        host = new WebHost(options, options.Port);
        services = new(() => new ServiceCollection()
            .AddSingleton(options)
            .AddSingleton(_ => new Store(options.DataFolder, options.Log, options.Clock))
            .AddSingleton<World>()
            .AddSingleton<Faults>()
            .AddSingleton<Api>()
            .AddSingleton<RoomService>()
            .BuildServiceProvider());
        Started = Task.Run(Run);
    }

    /// <summary>Below it lie "api/", and what else the game fetches.</summary>
    public Uri Address => host.Address;

    /// <summary>What a game's option --server takes.</summary>
    public string Invitation => host.Invitation;

    /// <summary>Where players meet.</summary>
    internal RoomService Rooms => services.Value.GetRequiredService<RoomService>();

    /// <summary>Ends when the server answers calls, with null, or with the reason why it can't. The reason has been logged.</summary>
    public Task<Exception?> Started { get; private set; }

    /// <summary>
    /// Returns at once. Calls are taken from that moment on and answered when all is ready, so that nobody has to wait
    /// for it.
    /// </summary>
    /// <exception cref="SocketException">The port is in use.</exception>
    public static LocalServer Start(ServerOptions options) => new(options);

    /// <summary>Whether another process has the same players. The numbers are the system's: Linux, macOS, Windows.</summary>
    public static bool IsInUse(Exception failure) => failure is IOException { HResult: 11 or 35 or unchecked((int)0x80070020) };

    /// <summary>Whether a newer version has saved the players.</summary>
    public static bool IsOutdated(Exception failure) => failure is NewerPlayersException;

    /// <summary>
    /// Changes how the server behaves or what it holds; "help", like any line that is no order, is answered with all
    /// of them.
    /// </summary>
    /// <exception cref="FormatException">The order can't be carried out.</exception>
    public void Order(string line)
    {
        if (Started.Result is { } failure && line != "on")
            throw new FormatException($"The server isn't running: {failure.Message}");
        try
        {
            Obey(line);
        }
        catch (Exception e) when (e is not FormatException)
        {
            throw new FormatException($"The server can't '{line}': {e.Message}");
        }
    }

    /// <summary>
    /// Who plays here, the highest ranks first, for a game in this process that has lost its account. No call can ask for it.
    /// </summary>
    public IReadOnlyList<InheritResponse> FindPlayers(int most) => Started.Result != null ? []
        : services.Value.GetRequiredService<Api>().Read(call => call.Everybody().Select(player => TransferEndpoints.Show(call, player.Id))
            .OrderByDescending(player => player.rank).ThenByDescending(player => player.userId).Take(most).ToList());

    /// <summary>Whether a key opens the account of somebody who plays here.</summary>
    public bool Knows(string key) => Started.Result == null
        && services.Value.GetRequiredService<Api>().Read(call => call.Accounts.Knows(key));

    /// <summary>Gives one of them a new key; the lost one opens nothing from then on.</summary>
    public async Task<InheritResponse> GiveNewKey(ulong player)
    {
        InheritResponse account = new();
        await services.Value.GetRequiredService<Api>().Change(call =>
        {
            account = TransferEndpoints.Show(call, player);
            account.hash = call.Accounts.MoveToNewDevice(player);
        });
        return account;
    }

    public void Dispose()
    {
        Started.Wait();
        host.Dispose();
        services.Value.Dispose();
    }

    void Obey(string line)
    {
        var orders = (groups ?? []).SelectMany(group => group.Orders).ToList();
        if (line == "off")
            host.Dispose();
        else if (line == "on")
            SwitchOn();
        else if (orders.Find(order => order.Match(line) != null) is { } order)
            services.Value.GetRequiredService<Api>().Change(order.Run, order.Match(line)).GetAwaiter().GetResult();
        else
            throw new FormatException(string.Join('\n', [
                "The server knows these orders:",
                .. orders.Select(known => $"{known.Usage,-24} {known.Help}"),
                $"{"off, on",-24} refuses all connections, and takes them again",
            ]));
    }

    void SwitchOn()
    {
        if (!host.IsClosed)
            return;
        host = new WebHost(options, host.Port);
        Started = Task.Run(Run);
    }

    async Task<Exception?> Run()
    {
        try
        {
            var api = services.Value.GetRequiredService<Api>();
            await host.Start(groups ??= EndpointGroup.FindAll(services.Value), api);
            return null;
        }
        catch (Exception e)
        {
            options.Log($"The server can't start: {e.Message}");
            host.Dispose();
            return e;
        }
    }
}
