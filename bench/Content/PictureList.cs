/*
 * Scrolls a grid of picture cells through an offscreen session and prints step times, the share of
 * cells without a picture, and memory use. Run lets the session settle, has Open build the list
 * from the content's bundles, waits for the first pictures and then calls MoveTo once per step. As
 * the list moves, bindEntry gives a cell its next picture, and Run compares what each cell shows
 * with what it was last asked for.
 */
using System.Numerics;
using Lanelight.Boot;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Engine.Formats;
using Lanelight.Frame;
using static Lanelight.Frame.Templates;

namespace Lanelight.Bench.Content;

/// <summary>A list of 1,000 cards' pictures on bare texture loaders, moved from end to end in real time.</summary>
sealed class PictureList : DynamicScrollController<(string Bundle, string File), PictureList.Cell>
{
    const int Count = 1000, PerRow = 8, Side = 140;

    /// <summary>In units a second: as after a hard fling.</summary>
    const float Speed = 3000;

    public static void Run()
    {
        using var session = new Session(new ProgramOptions { Scene = "frame", Width = 320, Height = 180 }, offscreen: true);
        var pace = new Pace();
        while (Time.RealTime < 1)
            pace.Step(() => session.Loop.Draw());
        // The baseline is taken after a second of running and a full collection, so that starting
        // the session isn't counted as the list's memory.
        var before = GC.GetTotalMemory(forceFullCollection: true);
        var list = Open();
        while (!SpotAssetManager.Instance.IsIdle)
            pace.Step(() => session.Loop.Draw());

        var (steps, peak, cells, empty, wrong) = (new List<double>(), 0L, 0, 0, 0);
        // There are 125 rows of 140 units, 17,500 in all, and the view shows 700, so the way is
        // 16,800 long. At sixty steps a second each step moves 50 units, which makes 336 steps.
        for (var y = 0f; y < (Count / PerRow * Side) - 700; y += Speed / Time.StepsPerSecond)
        {
            steps.Add(pace.Step(() => list.MoveTo(y)));
            session.Loop.Present();
            peak = Math.Max(peak, GC.GetTotalMemory(false));
            // Cells are counted anew in every step, so one that waits for three steps adds three
            // to the empty ones.
            cells += list.entriesView.Count;
            empty += list.entriesView.Count(cell => cell.Texture.Texture == null);
            // Catches a picture that was meant for the cell's earlier entry.
            wrong += list.entriesView.Count(cell => cell.Texture.Texture != null && cell.FileName != cell.Wanted);
        }
        Console.WriteLine($"""
            {steps.Count} steps with their uploads: mostly {steps.Order().ElementAt(steps.Count / 2):0.0} ms, the worst {StartMeasures.Worst(steps)} ms
            {100.0 * empty / cells:0} % of the cells still waited for their picture, {wrong} showed a wrong one
            memory: {(peak - before) >> 20} MB more at most, {(GC.GetTotalMemory(true) - before) >> 20} MB after a collection
            """);
    }

    protected override void bindEntry(Cell entryView, (string Bundle, string File) entryModel)
    {
        entryView.Wanted = entryModel.File;
        // Clearing before the load makes a reused cell count as empty until its new picture
        // arrives, instead of still showing the old one.
        entryView.ClearTexture();
        entryView.Load(entryModel.Bundle, entryModel.File);
    }

    /// <summary>There are fewer cards than cells; so that each is decoded anew, nothing is cached.</summary>
    static PictureList Open()
    {
        var pictures = Directory.EnumerateFiles(Path.Combine(ContentFolder.Path, "thumb", "chara")).SelectMany(file =>
        {
            using var bundle = new Bundle(file);
            // The list is made here because the bundle is disposed on return, and a lazy query
            // would read it afterwards.
            return bundle.Entries.Select(entry => ($"thumb/chara/{Path.GetFileNameWithoutExtension(file)}", entry.Name)).ToList();
        }).ToList();
        var view = DynamicList("List", PerRow * Side, 700);
        var list = new PictureList { DynamicScrollView = view, EntryTemplate = Cell.Template, entriesPerRow = PerRow };
        ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_UI)!.AddChild(Group("Pictures", view.Object.Parent ?? view).Add(list));
        // The pictures repeat in order until the count is reached. The model must be filled before
        // loadEntriesView builds the cells from it.
        list.entriesFilteredModel.AddRange(Enumerable.Range(0, Count).Select(i => pictures[i % pictures.Count]));
        list.loadEntriesView();
        return list;
    }

    void MoveTo(float y)
    {
        resetScrollPosition(new Vector3(0, y, 0));
        // Done within the timed step, so that making the textures ready is part of its figure.
        foreach (var cell in entriesView)
            cell.Texture.Texture?.Ready();
    }

    public sealed class Cell : UITextureLoader, IDynamicScrollEntryView
    {
        public string Wanted { get; set; } = "";

        public static SceneObject Template() =>
            Fill("Cell", Color.White, Side, Side).Object.Add(new Cell { AdjustTextureSize = false, DoCache = false });

        public Widget GetUIWidget() => Texture;

        public void DestroyView() => ClearTexture();
    }
}
