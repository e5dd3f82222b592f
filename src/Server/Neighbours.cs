using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Connections;

namespace Lanelight.Server;

/// <summary>Lets each network hold only so many places at a time, so that one stranger leaves room for everybody else.</summary>
sealed class Neighbours(int most)
{
    readonly ConcurrentDictionary<string, int> held = [];

    /// <summary>An address, or of IPv6, where each household has countless ones, the network's half of it.</summary>
    public static string NetworkOf(IPAddress? address) => address switch
    {
        { IsIPv4MappedToIPv6: true } => $"{address.MapToIPv4()}",
        { AddressFamily: AddressFamily.InterNetworkV6 } => Convert.ToHexString(address.GetAddressBytes()[..8]),
        _ => $"{address}",
    };

    /// <summary>Whether the network has a place left. <see cref="Leave"/> has to follow in any case.</summary>
    public bool Enter(string network) => held.AddOrUpdate(network, 1, static (_, count) => count + 1) <= most;

    public void Leave(string network)
    {
        if (held.AddOrUpdate(network, 0, static (_, count) => count - 1) == 0)
            held.TryRemove(new(network, 0));
    }

    /// <summary>A connection that is one too many ends before anything is read from it.</summary>
    public ConnectionDelegate Limit(ConnectionDelegate next) => async connection =>
    {
        var network = NetworkOf((connection.RemoteEndPoint as IPEndPoint)?.Address);
        try
        {
            if (Enter(network))
                await next(connection);
        }
        finally
        {
            Leave(network);
        }
    };
}
