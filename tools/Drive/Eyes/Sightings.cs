using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Drive;

/// <summary>Writes into a file the name of each class of screen and dialog that comes to be shown, one a line.</summary>
public sealed class Sightings
{
    public const string FileName = "shown.txt";

    /// <summary>A dialog takes longer than this to open, and a look at every step would slow each script down.</summary>
    const int StepsBetweenLooks = 6;

    readonly HashSet<System.Type> seen = [];
    readonly string file;

    public Sightings(string file) => File.WriteAllText(this.file = file, "");

    public void Look(TimeSpan _)
    {
        if (Time.Frame % StepsBetweenLooks != 0)
            return;
        var screens = Scene.FindAll<ScreenLayer>().Where(screen => screen.ScreenLayerState == ScreenLayer.State.Playing);
        foreach (var part in screens.Concat<Component>(Scene.FindAll<AbstractDialog>().Where(Sight.IsOpen)))
            if (seen.Add(part.GetType()))
                File.AppendAllLines(file, [part.GetType().Name]);
    }
}
