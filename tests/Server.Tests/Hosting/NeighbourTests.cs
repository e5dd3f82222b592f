/*
 * Sends made-up connections through a limit of two for each network, with a handler that holds
 * them until the test lets go.
 */
using System.Net;
using Microsoft.AspNetCore.Connections;

namespace Lanelight.Server.Tests;

public sealed class NeighbourTests
{
    [Fact]
    public async Task One_network_leaves_room_for_the_others_and_gets_its_own_back()
    {
        var (served, end) = (0, new TaskCompletionSource());
        var limited = new Neighbours(2).Limit(_ =>
        {
            served++;
            return end.Task;
        });
        Task Come(string address) =>
            limited(new DefaultConnectionContext { RemoteEndPoint = new IPEndPoint(IPAddress.Parse(address), 1) });

        // The IPv6 addresses share one network, and the mapped address counts as 192.0.2.1. That
        // makes 2, 2 and 1, so another from either full network ends unserved.
        Task[] held = [Come("2001:db8::1"), Come("2001:db8::2"), Come("192.0.2.1"), Come("::ffff:192.0.2.1"), Come("192.0.2.2")];
        Assert.Equal(held.Length, served);
        await Come("2001:db8::3");
        await Come("192.0.2.1");
        Assert.Equal(held.Length, served);

        end.SetResult();
        await Task.WhenAll(held);
        await Come("2001:db8::3");
        Assert.Equal(held.Length + 1, served);
    }
}
