using System.Collections;
using System.Net;
using System.Net.Sockets;
using Lanelight.Client;
using Lanelight.Server;

namespace Lanelight.Boot;

/// <summary>
/// The server that the game brings along, so that it plays without a network. When it can't start, the title says so
/// until it can.
/// </summary>
sealed class BuiltInServer(ServerOptions options) : Component
{
    /// <summary>By then the first picture is seen, in seconds.</summary>
    public const double FirstPicture = 0.1;

    /// <summary>None before the first picture.</summary>
    public LocalServer? Server { get; private set; }

    protected override void OnWake() => Scene.Keep(Object);

    protected override void OnStart() => StartRoutine(Run());

    IEnumerator Run()
    {
        Background.Run(UseNetwork);
        while (Time.RealTime < FirstPicture)
            yield return null;
        Server = LocalServer.Start(options);
        ClientConfig.ServerAddress = Server.Address;
        yield return Watch(Server);
    }

    /// <summary>
    /// A program's first socket loads the network's libraries, and its first addresses are compiled, which would take most of a step.
    /// </summary>
    static void UseNetwork()
    {
        new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp).Dispose();
        var address = new IPEndPoint(IPAddress.Loopback, port: 1);
        _ = new Uri($"http://{address.Create(address.Serialize())}/").IdnHost;
    }

    IEnumerator Watch(LocalServer server)
    {
        Background.Track(server.Started);
        while (!server.Started.IsCompleted)
            yield return null;
        if (server.Started.Result is not { } failure)
            yield break;
        while (Scene.Find<TitleController>() is not { IsPrepared: true })
            yield return null;
        var reason = LocalServer.IsInUse(failure) ? "dialog_error_playersInUse"
            : LocalServer.IsOutdated(failure) ? "dialog_error_newerPlayers"
            : SaveTrouble.Reason;
        Dialogs.Tell("word_error", reason, Retry, "dialog_button_retry", DisplayLayerType.Layer_TopMost);

        void Retry()
        {
            try
            {
                server.Order("on");
            }
            catch (FormatException refused)
            {
                // Another program may have taken its port meanwhile. What failed before is told again.
                Log.Error(refused.Message);
            }
            StartRoutine(Watch(server));
        }
    }
}
