using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Drive;

/// <summary>
/// Takes a picture of each class of screen and dialog when it first comes to rest, and notes in report.txt what its opening
/// cost. Lines that other scripts have left in the same folder stay.
/// </summary>
sealed class Report(Driver driver, string folder)
{
    /// <summary>Steps after which a picture is taken again: an overlay has faded in by then, and no sparkle of a tap is left.</summary>
    const int SettlingSteps = 36;

    readonly HashSet<string> reported = [];
    readonly Dictionary<Component, long> openingSince = [];
    readonly Dictionary<Component, long> restingSince = [];

    /// <summary>The drawing is in milliseconds.</summary>
    (Cost Step, double Drawing) worst;

    public void Look(Cost step)
    {
        foreach (var part in Scene.FindAll<ScreenLayer>().Concat<Component>(Scene.FindAll<AbstractDialog>()).Where(IsShown))
            if (!reported.Contains(NameOf(part)))
                openingSince.TryAdd(part, Time.Frame);
        var drawing = openingSince.Count > 0 ? Draw() : default;
        // A screen is built while the one before it leaves: its cost counts from the last moment of rest.
        worst = openingSince.Count == 0 && ScreenReader.IsAtRest
            ? default
            : (step.Total > worst.Step.Total ? step : worst.Step, Math.Max(worst.Drawing, drawing.Total));

        foreach (var (part, since) in openingSince.ToArray())
        {
            if (!IsShown(part))
                openingSince.Remove(part);
            else if (IsAtRest(part) || part is HeldScreenLayer && Time.Frame - since > SettlingSteps)
                Add(part);
        }
        RetakePictures();
    }

    static string NameOf(Component part) => part.GetType().Name;

    static bool IsShown(Component part) => part.IsLive && (part is not AbstractDialog dialog || ScreenReader.IsOpen(dialog));

    static bool IsAtRest(Component part) => part is AbstractDialog { CurrentState: AbstractDialog.DialogState.Show } ||
        part is ScreenLayer { ScreenLayerState: ScreenLayer.State.Playing } and not HeldScreenLayer && ScreenReader.IsAtRest;

    /// <summary>
    /// Draws a picture and measures it: laying out texts, uploading and batching; without a graphics card, also a part of the rasterising.
    /// </summary>
    Cost Draw()
    {
        var before = Cost.Read();
        driver.Session.Loop.Submit();
        var taken = Cost.Read() - before;
        driver.Session.Loop.Present();
        return taken;
    }

    void Add(Component part)
    {
        openingSince.Remove(part);
        restingSince[part] = Time.Frame;
        var name = NameOf(part);
        reported.Add(name);
        Directory.CreateDirectory(folder);
        TakePicture(part);

        var file = Path.Combine(folder, "report.txt");
        var others = File.Exists(file) ? File.ReadAllLines(file).Where(line => !line.StartsWith(name + ' ')) : [];
        var own = $"{name,-40} step {worst.Step}   drawing {worst.Drawing,6:0.0} ms   {Footprint.Line}";
        File.WriteAllLines(file, others.Append(own).Order());
    }

    /// <summary>
    /// Takes pictures again where the script leaves a screen alone for a moment: numbers have counted up and pictures have loaded.
    /// </summary>
    void RetakePictures()
    {
        foreach (var (part, since) in restingSince.ToArray())
        {
            var isLeftAlone = part.IsLive && ScreenReader.IsAtRest && openingSince.Count == 0;
            if (isLeftAlone && Time.Frame - since < SettlingSteps)
                continue;
            if (isLeftAlone)
                TakePicture(part);
            restingSince.Remove(part);
        }
    }

    /// <summary>The picture's buffers are collected at once, so that they count neither as the game's memory nor in its steps.</summary>
    void TakePicture(Component part)
    {
        driver.SavePicture(Path.Combine(folder, NameOf(part) + ".png"));
        GC.Collect();
    }
}
