/*
 * Takes one session twice from level select through song vote and deck select to loading, and has
 * MenuSteps.Report time the stages. Between reports StepUntil runs the session untimed until the
 * next screen or state is reached. Stages with an empty action only let the given seconds pass, so
 * their order and lengths must fit the flow of the screens.
 */
using Lanelight.Bench.Frame;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.MultiLive;
using Lanelight.Protocol;

namespace Lanelight.Bench.MultiLive;

/// <summary>With four guests from the vote to the start of loading, at the speed of the clock: the worst steps on each screen.</summary>
static class VoteSteps
{
    static ScreenManager Screens => ScreenManager.Instance;

    [Measure("coop screens")]
    public static void Run() => MenuSteps.Run(session =>
    {
        // Loading first keeps the other cached values; only without a cache does a new one take
        // its place.
        var cache = PersistentDataUtility.LoadInAppCacheData() ?? new();
        cache.isNeverShowHiSpeedDialog = true;
        PersistentDataUtility.SaveInAppCacheData(cache);
        foreach (var round in (string[])["first", "again"])
        {
            Screens.ChangeUIScreen(MenuScreenType.MultiPlayLiveLevelSelect);
            // Waits for the screen to be current and also at rest, so that the search button is
            // looked up and clicked only after the change has finished.
            StepUntil(() => Screens.CurrentScreenType == MenuScreenType.MultiPlayLiveLevelSelect && Screens.IsAtRest);
            Scene.Find<ScreenLayerMultiPlayLiveLevelSelect>()!.Object.GetAllBelow<VaskUIButton>()
                .First(button => button.Object.Name == "Search").OnClickEvent!();
            StepUntil(() => Scene.Find<SlideInMessagePlate>() is { Object.ActiveInScene: true });

            Console.WriteLine(round);
            MenuSteps.Report(session, "song select", () => { }, seconds: 4);
            MenuSteps.Report(session, "votes", Scene.Find<ScreenLayerMultiPlayMusicSelect>()!.OnClickMusicSelect, seconds: 3);
            MenuSteps.Report(session, "draw", () => { }, seconds: 6);
            MenuSteps.Report(session, "deck select", () => { }, seconds: 5);
            Scene.Find<ScreenLayerMultiPlayDeckSelect>()!.OnClickNext();
            StepUntil(() => Scene.Find<DeckSelectNetworkManager>()!.CheckAllMemberSameState(MultiPlayState.MULTIPLAY_STATE_START_LIVE, 0));
            MenuSteps.Report(session, "loading", () => { }, seconds: 1);
            // Closes the relay connection before the next round goes back to level select.
            Scene.Find<LoadingNetworkManager>()!.DisconnectRelay(true);
        }

        // Has no time limit: a condition that never comes true keeps it stepping.
        void StepUntil(Func<bool> isDone)
        {
            while (!isDone())
                MenuSteps.Step(session, null);
        }
    });
}
