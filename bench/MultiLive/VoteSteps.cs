using Lanelight.Bench.Frame;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.MultiLive;

namespace Lanelight.Bench.MultiLive;

/// <summary>With four guests from the vote to the start of loading, at the speed of the clock: the worst steps on each screen.</summary>
static class VoteSteps
{
    static ScreenManager Screens => ScreenManager.Instance;

    [Measure("coop screens")]
    public static void Run() => MenuSteps.Run(session =>
    {
        var cache = PersistentDataUtility.LoadInAppCacheData() ?? new();
        cache.isNeverShowHiSpeedDialog = true;
        PersistentDataUtility.SaveInAppCacheData(cache);
        var lobby = new LobbyManager();
        Scene.Add(new SceneObject("Lobby", lobby));
        lobby.onJoinedLobby = () => lobby.CreateRoom(VaskRoomProperties.MatchingMode.RANDOM_MATCH, "", default, 1, "", "");
        lobby.onJoinedRoom = () => Screens.PushUIScreen(MenuScreenType.MultiPlayMatching);
        lobby.ConnectRelayLobby("public_bench");
        StepUntil(() => Scene.Find<SlideInMessagePlate>() is { Object.ActiveInScene: true });

        MenuSteps.Report(session, "song select", () => { }, seconds: 4);
        MenuSteps.Report(session, "votes", Scene.Find<ScreenLayerMultiPlayMusicSelect>()!.OnClickMusicSelect, seconds: 3);
        MenuSteps.Report(session, "draw", () => { }, seconds: 6);
        MenuSteps.Report(session, "deck select", () => { }, seconds: 5);
        MenuSteps.Report(session, "ready, loading", Scene.Find<ScreenLayerMultiPlayDeckSelect>()!.OnClickNext, seconds: 3);

        void StepUntil(Func<bool> isDone)
        {
            while (!isDone())
                MenuSteps.Step(session, null);
        }
    });
}
