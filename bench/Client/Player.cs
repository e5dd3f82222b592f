using System.Diagnostics;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Protocol;
using Lanelight.Server;

namespace Lanelight.Bench.Client;

/// <summary>A game with a server of its own and nothing but requests on its mind.</summary>
sealed class Player : IDisposable
{
    readonly LocalServer server;

    public Player(string folder)
    {
        App.Begin();
        App.DataFolder = folder;
        MenuFrame.Prepare();
        server = LocalServer.Start(new(Path.Combine(folder, "server"), ServerOptions.BuiltContent) { Tutorial = TutorialState.end });
        ClientConfig.ServerAddress = server.Address;
        Scene.Add(Boot.LastingManagers.Build());
        foreach (var root in MenuFrame.Build([ScreenLayerNetworkIndicator.Record]))
            Scene.Add(root);
        App.Step();
    }

    public void Register() => UserAccountManager.Instance.SaveAccountData(Ask(new PostUserAPI(new())), isAPI: true);

    /// <summary>From the log-in to all tables in memory.</summary>
    public void Enter(bool hasMasterData, bool inRealTime = false)
    {
        Ask(new UserAuthAPI(), inRealTime);
        MasterDataManager.Instance.DeleteMasterOnMemoryCache();
        MasterDataManager.Instance.SetAppGetResponseData(Ask(new GetAppAPI(new()), inRealTime));
        if (hasMasterData)
            MasterDataManager.Instance.LoadMasterData();
        else
            MasterDataManager.Instance.SaveMasterData(Ask(new GetSuiteMasterAPI(new()), inRealTime));
        Ask(new SuiteUserAPI(), inRealTime);
        Ask(new GetServerSystemAPI(), inRealTime);
    }

    /// <summary>Sends a request and steps until its answer has come; in real time each step waits for its moment.</summary>
    public B Ask<A, B>(APICaller<A, B> caller, bool inRealTime = false)
    {
        APICore<A, B>? done = null;
        VaskAPIExecutor.Instance.Execute(caller, core => done = core);
        while (done == null)
        {
            if (inRealTime)
                Thread.Sleep(TimeSpan.FromSeconds(1.0 / Time.StepsPerSecond));
            else
                Background.WaitForIdle(TimeSpan.FromSeconds(1));
            App.Step();
        }
        return done.Response ?? throw new InvalidOperationException($"{caller.GetType().Name}: {done.Result!.state}");
    }

    public void Dispose() => server.Dispose();

    /// <summary>The first log-in of a run, when nothing has been compiled or read yet. Run it twice to come as a known player.</summary>
    [Measure("enter")]
    public static void EnterOnce()
    {
        var clock = Stopwatch.StartNew();
        using var player = new Player("artifacts/bench/player");
        Say("the frame; a server that starts");
        // The title is seen for a while.
        Thread.Sleep(1500);
        clock.Restart();
        if (UserAccountManager.Instance.LoadAccountData() == null)
        {
            player.Register();
            Say("a new account");
        }
        player.Enter(hasMasterData: false, inRealTime: true);
        Say("log-in, all tables fetched");
        player.Enter(hasMasterData: true, inRealTime: true);
        Say("log-in, the world's tables from the device");

        void Say(string what)
        {
            Console.WriteLine($"{clock.Elapsed.TotalMilliseconds,6:0} ms  {what}");
            clock.Restart();
        }
    }
}
