using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Drive;

/// <summary>Writes into a file the name of each class of screen and dialog that comes to be shown, one a line.</summary>
public static class ShownClasses
{
    public const string FileName = "shown.txt";

    /// <summary>A dialog takes longer than this to open, and a look at every step would slow each script down.</summary>
    const int StepsBetweenLooks = 6;

    public static void Watch(Driver driver)
    {
        var (file, seen) = (driver.OutFile(FileName), new HashSet<string>());
        File.WriteAllText(file, "");
        driver.Stepped += _ =>
        {
            if (Time.Frame % StepsBetweenLooks == 0 && Shown().Where(seen.Add).ToList() is { Count: > 0 } names)
                File.AppendAllLines(file, names);
        };
    }

    static IEnumerable<string> Shown() => Scene.FindAll<ScreenLayer>()
        .Where(screen => screen.ScreenLayerState == ScreenLayer.State.Playing)
        .Concat<Component>(ScreenReader.OpenDialogs)
        .Select(part => part.GetType().Name);
}
