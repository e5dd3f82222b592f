/*
 * Opens an offscreen session on a temporary data folder, steps it until the menu rests, and
 * enlarges the player's card tables before measuring. Sixty recommendations are timed directly;
 * the editor's actions go through Report, which acts in the first of 90 steps and prints the
 * slowest. Each action starts from the screen that the one before left open, so their order can't
 * change freely.
 */
using System.Diagnostics;
using Lanelight.Bench.Frame;
using Lanelight.Boot;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Protocol;

namespace Lanelight.Bench.Cards;

/// <summary>
/// With a thousand cards: what a recommendation takes, and the worst step of each thing that a player does in the deck editor.
/// </summary>
static class DeckMeasures
{
    const int Cards = 1000;

    [Measure("decks")]
    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("lanelight-bench-").FullName;
        using (var session = new Session(new ProgramOptions().With(["--player", "regular", "--data", folder]), offscreen: true))
            Measure(session);
        // The session has been disposed by now, so it no longer works in the folder that goes
        // away.
        Directory.Delete(folder, recursive: true);
    }

    static void Measure(Session session)
    {
        while (Scene.Find<ScreenLayerHeader>() == null || !ScreenManager.Instance.IsAtRest)
            MenuSteps.Step(session, null);
        MultiplyCards();
        // The bands go round from 0 to 5, so each one is asked for ten times.
        var times = Enumerable.Range(0, 60).Select(i => Recommend(band: (uint)i % 6)).ToList();
        Console.WriteLine($"recommending: the first time {times[0]:0.0} ms, median {times.Order().ElementAt(30):0.00} ms, "
            + $"worst after the first {times.Skip(1).Max():0.0} ms");

        foreach (var visit in (string[])["first", "again"])
        {
            Report($"editor, {visit}", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.VisualDeckEditFront));
            Report("next deck", Scene.Find<DeckSelector>()!.OnClickNextDeckSelectButton);
            Report("slot choice", () => ScreenLayerDeckEditSituationSelect.Open(new(164, 1, "", GameDefine.DeckMemberType.Leader)));
            Report("back", () => ScreenManager.Instance.BackUIScreen());
            Report("leaving", () => ScreenManager.Instance.BackUIScreen());
        }

        void Report(string name, Action act)
        {
            // Tuples compare by their first item, so this finds the step that took longest, and
            // the other two figures belong to that same step rather than being maxima of their
            // own.
            var (spent, compiling, collecting) =
                Enumerable.Range(0, 90).Select(i => MenuSteps.Step(session, i == 0 ? act : null)).Max();
            Console.WriteLine($"{name,-14} worst step {spent:0.0} ms (compiling {compiling:0.0}, collecting {collecting:0.0})");
        }
    }

    static double Recommend(uint band)
    {
        var watch = Stopwatch.StartNew();
        DeckRecommendation.For(band);
        return watch.Elapsed.TotalMilliseconds;
    }

    /// <summary>Gives the player's cards again under new ids, on the device only.</summary>
    static void MultiplyCards()
    {
        var master = MasterDataManager.Instance.GetMasterCharacterSituation()!.entries!;
        var owned = UserDataManager.Instance.Situation!.entries!;
        var originals = owned.Values.ToList();
        // New ids start at 10000 and the loop ends by the count, not by the id. With 30 originals,
        // id 10000 copies the one at index 10.
        for (var id = 10000u; owned.Count < Cards; id++)
        {
            var card = originals[(int)id % originals.Count];
            master[id] = master[card.situationId];
            // The level stays between 1 and the original's own: a card of level 20 gives id 10007
            // the level 8. An original of level 0 would divide by zero.
            owned[id] = new() { situationId = id, level = 1 + id % card.level, illust = card.illust, createdAt = card.createdAt + id };
        }
    }
}
