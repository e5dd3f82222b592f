/*
 * Measures figures in three stages that share one window and scene: the built-in singer, then
 * thirty walkers that are loaded one after another, then a band of five. ShowSinger and Appear
 * time how long a figure takes to be drawn, while Measure takes medians over many steps of a scene
 * that is already complete. Each stage removes or hides its figures before the next, so that only
 * the current ones weigh on the figures printed.
 */
using System.Diagnostics;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Engine.Desktop;

namespace Lanelight.Bench.Engine;

/// <summary>How soon a small figure appears from the cache, and what a step costs with a crowd that walks and a band that plays.</summary>
static class SmallFigures
{
    const int Walkers = 30, People = 26, Steps = 600;

    static readonly string[] Walks = ["Walk", "Backwalk"];
    static readonly string[] Motions = ["chara_zun", "chara_note_spin", "chara_noteSyncJump", "chara_longNoteStart"];

    [Measure("small-figures")]
    public static void Run()
    {
        App.Begin();
        using var window = new Window(new WindowOptions("Bench") { Offscreen = true });
        var loop = new GameLoop(window);
        Scene.Add(new SceneObject("Camera", new Camera()));
        var town = Scene.Add(new SceneObject("Town").Sized(Display.UnitScale * 0.5f));
        loop.Draw();

        var singer = ShowSinger(loop);
        Console.WriteLine($"the title's first singer, with cold code and decoder: {singer.Total:0} ms, its step {singer.Step:0.0} ms");
        var arrivals = Enumerable.Range(0, Walkers).Select(i => Appear(loop, town, i)).ToList();
        Console.WriteLine($"the first figure from the cache: {arrivals[0].Total:0} ms, worst step {arrivals[0].Step:0.0} ms");
        // The first arrival also pays for what only has to be done once, so it is reported alone
        // and left out of the statistics.
        arrivals.RemoveAt(0);
        var usual = arrivals.Select(a => a.Total).Order().ElementAt(Walkers / 2);
        var (longest, worst) = (arrivals.Max(a => a.Total), arrivals.Max(a => a.Step));
        Console.WriteLine($"each further one: median {usual:0} ms, at most {longest:0} ms, worst step {worst:0.0} ms");
        // Appear left each walker inactive; now all of them walk together.
        foreach (var walker in town.Children)
            walker.Active = true;
        Measure($"{Walkers} figures walk", loop, () => { });

        town.Active = false;
        var stage = Scene.Add(new SceneObject("Stage").Sized(Display.UnitScale));
        SDFigure[] band = [.. Enumerable.Range(1, 5).Select(member => Player(stage, member))];
        Measure("5 figures play", loop, () =>
        {
            foreach (var figure in band)
                figure.KeepTime(Time.Frame / 30.0, 0.5f);
            // Seven shares no factor with the 5 players or the 4 motions, so all 20 pairs come up
            // within 140 frames. Frame 7 gives the player at index 2 the last motion, frame 14 the
            // player at index 4 the third.
            if (Time.Frame % 7 == 0)
                band[Time.Frame % band.Length].Play(Motions[Time.Frame % Motions.Length]);
        });
    }

    /// <summary>The first figure of every run of the game is built in, and is read as the title reads it.</summary>
    static (double Total, double Step) ShowSinger(GameLoop loop)
    {
        var total = Stopwatch.StartNew();
        SDFigure.Prepare();
        var atlas = SDFigure.ReadBuiltIn<SkeletonAtlas>("singer1");

        // This second clock leaves out the preparation and the reading of the atlas, which only
        // the total contains.
        var step = Stopwatch.StartNew();
        var singer = new SceneObject("Singer", new SDFigure { Atlas = atlas });
        Scene.Add(singer.Sized(Display.UnitScale).SetLayerBelow(RenderLayer.UI));
        App.Step();
        loop.Submit();
        // Both times are taken before Present, so that waiting for the picture isn't counted.
        var result = (total.Elapsed.TotalMilliseconds, step.Elapsed.TotalMilliseconds);
        loop.Present();
        singer.Destroy();
        return result;
    }

    /// <summary>Milliseconds until the figure has been drawn, at sixty steps a second, and of the longest step on the way.</summary>
    static (double Total, double Step) Appear(GameLoop loop, SceneObject town, int index)
    {
        var total = Stopwatch.StartNew();
        var model = VaskSkeletalModelCharacter.Template();
        // Ten to a row, 240 units apart from -1080 to 1080, with the rows 400 apart; thirty
        // walkers fill three rows.
        town.AddChild(model.Object.At(index % 10 * 240 - 1080, index / 10 * 400 - 600).SetLayerBelow(RenderLayer.UI));
        // The ids run from 1 to 26 and then start again, so the last four walkers repeat figures
        // that were loaded before. Even indexes walk forwards, odd ones backwards.
        var loading = model.LoadModelFromLocalChache((uint)(index % People + 1), _ => model.ChangeAnimation(Walks[index % 2], loop: true));
        model.StartRoutine(loading);
        // Creating the model and starting its load counts as the first candidate for the longest
        // step.
        var worst = total.Elapsed.TotalMilliseconds;
        while (true)
        {
            var step = Stopwatch.StartNew();
            App.Step();
            loop.Submit();
            worst = Math.Max(worst, step.Elapsed.TotalMilliseconds);
            var result = (total.Elapsed.TotalMilliseconds, worst);
            loop.Present();
            // Hidden until all have come, so that a machine without a graphics card keeps up with the steps.
            model.Object.Active = model.Skeleton == null && Log.Errors == 0;
            // The object turns inactive once its skeleton is there or an error has been logged, so
            // a failed load ends the wait instead of looping for ever.
            if (!model.Object.Active)
                return result;
            // Waits out the rest of about a sixtieth of a second. A step that took longer would
            // give a negative number, which Sleep doesn't take as a wait of zero.
            Thread.Sleep(Math.Max(0, 16 - (int)step.ElapsedMilliseconds));
        }
    }

    static SDFigure Player(SceneObject stage, int member)
    {
        // The number is padded to three digits: member 3 asks for "sd003002".
        var loader = AssetLoaderManager.Instance.CreateAssetLoader(AssetBundleNames.GetLiveSDCharacterBundleName($"sd{member:D3}002"));
        var figure = new SDFigure { Atlas = loader.LoadResource<SkeletonAtlas>(SDFigure.AssetName), HoldsInstrument = true };
        stage.AddChild(new SceneObject("Figure", figure).At(member * 200 - 600, 0).SetLayerBelow(RenderLayer.UI));
        return figure;
    }

    /// <summary>Medians, after a first round that lets the code be compiled; the graphics card's own work isn't counted.</summary>
    static void Measure(string what, GameLoop loop, Action beforeStep)
    {
        var (logic, drawing, allocated) = (new double[Steps], new double[Steps], 0L);
        // The 300 rounds below zero run in full but aren't recorded.
        for (var i = -Steps / 2; i < Steps; i++)
        {
            // Taken before beforeStep, so its work counts towards the step. Only this thread's
            // allocations are seen.
            var (bytes, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            beforeStep();
            App.Step();
            var stepped = Stopwatch.GetTimestamp();
            loop.Submit();
            if (i >= 0)
            {
                logic[i] = Stopwatch.GetElapsedTime(start, stepped).TotalMilliseconds;
                drawing[i] = Stopwatch.GetElapsedTime(stepped).TotalMilliseconds;
                allocated += GC.GetAllocatedBytesForCurrentThread() - bytes;
            }
            loop.Present();
        }
        // The two arrays are sorted separately, so the printed medians may come from different
        // steps. The bytes are the sum over all 600 recorded steps, not a figure per step.
        Array.Sort(logic);
        Array.Sort(drawing);
        Console.WriteLine($"{what}: step {logic[Steps / 2]:0.00} ms + drawing {drawing[Steps / 2]:0.00} ms, {allocated} bytes allocated");
    }
}
