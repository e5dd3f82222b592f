using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Protocol;
using Lanelight.Server;

namespace Lanelight.Game.Tests.Client;

/// <summary>The client with a server of its own, and a player who has logged in.</summary>
public abstract class RequestTest : ClientTest
{
    protected RequestTest()
    {
        Server = LocalServer.Start(new(Path.Combine(Folder, "server"), ServerOptions.BuiltContent) { Tutorial = TutorialState.end });
        ClientConfig.ServerAddress = Server.Address;
        ClientConfig.CurrentAppStatus = null;
        Scene.Add(new SceneObject("Requests", new APIManager()));
        Open([.. ScreensOfTheFrame()]);

        Assert.True(Account.SaveAccountData(Answer(new PostUserAPI(new()))!, isAPI: true));
        Answer(new UserAuthAPI());
        Answer(new SuiteUserAPI());
    }

    protected LocalServer Server { get; }

    protected static SceneObject DialogLayer => Screens.GetLayerObject(DisplayLayerType.Layer_TopMost)!;

    protected static AbstractDialog? Dialog => DialogLayer.GetBelow<AbstractDialog>();

    public override void Dispose()
    {
        Server.Dispose();
        base.Dispose();
    }

    /// <summary>Runs a request that must succeed.</summary>
    protected static B? Answer<A, B>(APICaller<A, B> caller)
    {
        APICore<A, B>? done = null;
        VaskAPIExecutor.Instance.Execute(caller, core => done = core);
        Settle(() => done != null);
        Assert.Equal(APIState.SuccessComplete, done!.CurrentState);
        return done.Response;
    }

    /// <summary>Lets the frames go on as fast as the server answers; one that doesn't mean to isn't waited for.</summary>
    protected static void Settle(Func<bool> condition, bool isStalled = false)
    {
        for (var steps = 0; !condition() && steps < 1000; steps++)
        {
            if (!isStalled)
                Background.WaitForIdle(TimeSpan.FromSeconds(1));
            Step();
        }
        Assert.True(condition());
    }

    static IEnumerable<ScreenLayerData> ScreensOfTheFrame() =>
        Catalogue.All.Where(screen => screen.ScreenType == MenuScreenType.NetworkIndicator);
}
