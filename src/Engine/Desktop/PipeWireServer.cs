using System.Net.Sockets;
using System.Runtime.InteropServices;

namespace Lanelight.Engine.Desktop;

/// <summary>Whether anybody would answer the system's sound. Its own library waits for that without end.</summary>
static class PipeWireServer
{
    /// <summary>In milliseconds.</summary>
    const int Patience = 1000;

    /// <summary>The greeting that every connection begins with, in the server's protocol of version 3.</summary>
    static readonly int[] Hello = [0, (1 << 24) | 24, 0, 0, 16, 14, 4, 4, 3, 0];

    /// <summary>Whether the server is there and says nothing. One that has gone doesn't hang.</summary>
    public static bool Hangs()
    {
        var folder = Environment.GetEnvironmentVariable("PIPEWIRE_RUNTIME_DIR") ?? Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR");
        var name = Environment.GetEnvironmentVariable("PIPEWIRE_REMOTE") ?? "pipewire-0";
        try
        {
            using var server = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified) { ReceiveTimeout = Patience };
            server.Connect(new UnixDomainSocketEndPoint(Path.Combine(folder ?? "", name)));
            server.Send(MemoryMarshal.AsBytes<int>(Hello));
            server.Receive(new byte[1]);
            return false;
        }
        catch (Exception e) when (e is SocketException or ArgumentException)
        {
            return e is SocketException { SocketErrorCode: SocketError.TimedOut };
        }
    }
}
