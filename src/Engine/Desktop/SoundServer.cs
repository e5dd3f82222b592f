using System.Net.Sockets;
using static System.Environment;

namespace Lanelight.Engine.Desktop;

/// <summary>Whether the system's sound servers would answer. Their own libraries wait for that, PipeWire's without end.</summary>
static class SoundServer
{
    /// <summary>In milliseconds.</summary>
    const int Patience = 200;

    /// <summary>False when it is there and does nothing; none when it isn't there.</summary>
    public static bool? PipeWire => Answers(Path.Combine(
        GetEnvironmentVariable("PIPEWIRE_RUNTIME_DIR") ?? Folder, GetEnvironmentVariable("PIPEWIRE_REMOTE") ?? "pipewire-0"));

    /// <summary>The same, but false also when it can't be asked, such as one on another machine.</summary>
    public static bool? PulseAudio => GetEnvironmentVariable("PULSE_SERVER") is { } named
        ? Answers(named.Replace("unix:", "")) ?? false
        : Answers(Path.Combine(Folder, "pulse", "native"));

    static string Folder => GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "";

    internal static bool? Answers(string address)
    {
        if (!File.Exists(address))
            return null;
        try
        {
            using var server = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified)
            {
                SendTimeout = Patience,
                ReceiveTimeout = Patience,
            };
            server.Connect(new UnixDomainSocketEndPoint(address));
            // Any server ends a connection that its client has ended.
            server.Shutdown(SocketShutdown.Send);
            server.Receive(new byte[1]);
            return true;
        }
        catch (Exception e) when (e is SocketException or ArgumentException)
        {
            // It may also have too many clients waiting to let another in.
            return e is SocketException { SocketErrorCode: SocketError.TimedOut or SocketError.WouldBlock } ? false : null;
        }
    }
}
