/*
 * Measures the member list against an inflated card table, then the screens that neighbour it. Run
 * starts a session on a temporary data folder, swaps the player's card table for one of a thousand
 * entries, and lets Visit open, sort, filter and leave the list several times. It then puts the
 * player's own table back before VisitNeighbours goes round the other screens with one card each
 * time. Milliseconds times a single piece of work, and Until repeats timed steps until a condition
 * holds, which is how the code waits for screens to come to rest.
 */
using System.Diagnostics;
using Lanelight.Boot;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Protocol;

namespace Lanelight.Bench.Frame;

/// <summary>
/// The member list with a thousand cards: the work of opening it, and of each change of the sort bar. Then two visits to each
/// of the screens around it.
/// </summary>
static class MemberListMeasures
{
    const int Cards = 1000, Rounds = 5;

    [Measure("member-list")]
    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("lanelight-bench-").FullName;
        var options = new ProgramOptions { Player = "regular", DataFolder = folder, ShowsSplash = false };
        // The block disposes of the session before its data folder is deleted below.
        using (var session = new Session(options, offscreen: true))
        {
            Until(session, () => ScreenManager.Instance is { IsAtRest: true } && Scene.Find<DemoLogin>() == null);
            var table = UserDataManager.Instance.Situation!;
            var owned = table.entries!.Values.ToArray();
            // The owned cards repeat under new keys: with 30 owned, key 31 gets owned[1]. The
            // player must own at least one card, or the remainder divides by zero.
            var thousand = Enumerable.Range(0, Cards).Select(i => KeyValuePair.Create((uint)i, owned[i % owned.Length]));
            UserDataManager.Instance.UpdateUserSituationMap(new() { entries = new(thousand) });
            for (var round = 1; round <= Rounds; round++)
                Visit(session, round);
            UserDataManager.Instance.UpdateUserSituationMap(table);
            VisitNeighbours(session, owned[0]);
            // Needs at least eleven owned cards.
            VisitNeighbours(session, owned[10]);
        }
        Directory.Delete(folder, recursive: true);
    }

    static void Visit(Session session, int round)
    {
        // The first entry is the call that opens the screen, not a step; hence the Count - 1 in
        // the printed line, while the sum and the worst include it.
        List<double> steps = [Milliseconds(() => ScreenLayerMemberList.Open(ScreenLayerMemberList.MemberListType.NORMAL))];
        var screen = ScreenManager.Instance.GetLayerComponent<ScreenLayerMemberList>(MenuScreenType.MemberList)!.Object;
        var list = screen.GetAllBelow<DeckEditInventoryController>(withInactive: true).Single();
        var bar = screen.GetAllBelow<SituationSortManager>(withInactive: true).Single();
        // Only the steps until all the cards are in the filtered model count as opening. Those of
        // the wait for rest that follows are dropped.
        steps.AddRange(Until(session, () => list.entriesFilteredModel.Count == Cards));
        Until(session, () => ScreenManager.Instance.IsAtRest);

        // Sorts once by each key with the bar's present order and filters, and keeps the slowest.
        var sorts = Enum.GetValues<SortKey>().Max(key => Milliseconds(() => list.LoadSituationList(
            bar.GetSortingOrder(), key, bar.GetShowCheckBoxAttributeList(), bar.GetShowCheckBoxMasterBandList())));
        var filter = Milliseconds(() => list.LoadSituationList(
            bar.GetSortingOrder(), SortKey.paramAll, [SituationAttribute.Cool, SituationAttribute.Pure],
                bar.GetShowCheckBoxMasterBandList()));
        var flip = Milliseconds(bar.OnClickSortOrderButton);
        Console.WriteLine(
            $"visit {round}: opens in {steps.Sum():0.0} ms of work over {steps.Count - 1} steps, worst {steps.Max():0.0} ms; " +
            $"slowest sort {sorts:0.0} ms; filter {filter:0.0} ms; order button {flip:0.0} ms");

        ScreenManager.Instance.BackUIScreen();
        Until(session, () => ScreenManager.Instance.IsAtRest);
    }

    static void VisitNeighbours(Session session, UserSituation card)
    {
        MenuScreenType[] screens =
        [
            MenuScreenType.BandTop, MenuScreenType.SituationDetail, MenuScreenType.WaitingRoom, MenuScreenType.Inventory,
            MenuScreenType.ProfileCharacterSelect, MenuScreenType.CostumeSelect,
        ];
        foreach (var screen in screens)
        {
            var push = Milliseconds(screen == MenuScreenType.SituationDetail
                ? () => ScreenLayerSituationDetail.Open(card)
                : () => ScreenManager.Instance.PushUIScreen(screen, isWaitExitAnimation: false));
            // The condition is checked once after each step, so counting down from StepsPerSecond
            // to zero gives exactly one second of steps.
            var left = Time.StepsPerSecond;
            Console.WriteLine(
                $"{screen}: push {push:0.0} ms, worst step of the next second {Until(session, () => --left == 0).Max():0.0} ms");
            // A dialog that the screen may have brought up goes first, so that the way back starts
            // from the screen itself.
            Scene.Find<AbstractDialog>()?.destroyMyself();
            ScreenManager.Instance.BackUIScreen();
            Until(session, () => ScreenManager.Instance.IsAtRest);
        }
    }

    /// <summary>The milliseconds of each step that it takes; each is drawn, and lasts its sixtieth of a second.</summary>
    static List<double> Until(Session session, Func<bool> isReached)
    {
        // The condition is tested after the step, so at least one step runs and the list is never
        // empty, which Max above relies on.
        List<double> steps = [];
        do
        {
            steps.Add(Milliseconds(() => App.Step()));
            session.Loop.Draw();
            Thread.Sleep(Math.Max(0, 16 - (int)steps[^1]));
        }
        while (!isReached());
        return steps;
    }

    static double Milliseconds(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
