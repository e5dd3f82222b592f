using System.Net.Sockets;

namespace Lanelight.Engine.Desktop;

/// <summary>Whether anybody would answer the system's sound. Its own library waits for that without end.</summary>
static class PipeWireServer
{
    /// <summary>In milliseconds. A server that is only slow is asked again later, and until then its device may go on by itself.</summary>
    const int Patience = 200;

    /// <summary>Whether the server is there and does nothing. One that has gone doesn't hang.</summary>
    public static bool Hangs()
    {
        var folder = Environment.GetEnvironmentVariable("PIPEWIRE_RUNTIME_DIR") ?? Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR");
        var name = Environment.GetEnvironmentVariable("PIPEWIRE_REMOTE") ?? "pipewire-0";
        try
        {
            using var server = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified) { ReceiveTimeout = Patience };
            server.Connect(new UnixDomainSocketEndPoint(Path.Combine(folder ?? "", name)));
            // Any server ends a connection that its client has ended.
            server.Shutdown(SocketShutdown.Send);
            server.Receive(new byte[1]);
            return false;
        }
        catch (Exception e) when (e is SocketException or ArgumentException)
        {
            return e is SocketException { SocketErrorCode: SocketError.TimedOut };
        }
    }
}
