/*
 * Scrolls the gallery's card list from top to bottom and prints step times, wrong pictures and
 * memory. Run turns the gallery's pages until the list is active, lets it settle for a second,
 * then moves it by a fixed distance in each timed step. After each step it compares the pictures
 * in the cells with the cards they stand for.
 */
using System.Diagnostics;
using Lanelight.Boot;
using Lanelight.Cards;
using Lanelight.DevTools;
using Lanelight.Engine;

namespace Lanelight.Bench.Frame;

/// <summary>The gallery's thousand cards go by from end to end, a row every other step, at the speed of the clock.</summary>
static class CardListFling
{
    const float UnitsPerStep = 91;

    [Measure("cards")]
    public static void Run()
    {
        using var session = new Session(new ProgramOptions { Scene = "gallery" }, offscreen: true);
        App.Step();
        while (Scene.Find("Card list") is not { Active: true })
            Scene.Find<GalleryPages>()!.Turn(1);
        for (var i = 0; i < Time.StepsPerSecond; i++)
            Step(session, () => { });

        var list = Scene.Find<CardListPage>()!;
        var (times, wrong) = (new List<double>(), 0);
        // Both readings force a full collection, so their difference is memory still held after
        // the scroll, not garbage waiting to be collected.
        var before = GC.GetTotalMemory(forceFullCollection: true);
        for (var y = 0f; y < list.DynamicScrollView.Container.Grid.Height; y += UnitsPerStep)
        {
            times.Add(Step(session, () => list.resetScrollPosition(new(0, y, 0))));
            wrong += list.entriesView.Count(ShowsAnotherCard);
        }
        var after = GC.GetTotalMemory(forceFullCollection: true);

        times.Sort();
        // The list is sorted, so an index is a rank: of 200 times, these are entries 100 and 198.
        var (median, most) = (times[times.Count / 2], times[times.Count * 99 / 100]);
        Console.WriteLine($"""
            {times.Count} steps: median {median:0.00} ms, 99 in 100 under {most:0.0} ms, worst {times[^1]:0.0} ms
            wrong pictures: {wrong}; memory {before >> 20} MB before, {after >> 20} MB after
            """);
    }

    /// <summary>
    /// A cell with an empty file name or no card data isn't counted as wrong.
    /// </summary>
    static bool ShowsAnotherCard(CardThumbnail cell) =>
        cell is { FileName: not "", SituationData: { } row }
            && cell.FileName != $"{row.CharacterSituation.resourceSetName}_{row.UserSituation.illust}";

    /// <summary>Milliseconds of the step; then it is drawn, and the rest of its sixtieth of a second passes.</summary>
    static double Step(Session session, Action move)
    {
        var watch = Stopwatch.StartNew();
        move();
        App.Step();
        var spent = watch.Elapsed.TotalMilliseconds;
        session.Loop.Draw();
        // A step and drawing of 5.8 ms count as 5, which leaves a sleep of 11 ms; from 16 ms on
        // there is none.
        Thread.Sleep(Math.Max(0, 16 - (int)watch.ElapsedMilliseconds));
        return spent;
    }
}
