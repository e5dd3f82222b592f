using System.Globalization;

namespace Lanelight.Engine.Desktop;

/// <summary>A window's upper left corner and its size, in the desktop's units.</summary>
public readonly record struct WindowPlace(int X, int Y, int Width, int Height)
{
    /// <summary>Reads what <see cref="Save"/> wrote; null when there is nothing that makes sense.</summary>
    public static WindowPlace? Read(string file)
    {
        try
        {
            var numbers = Array.ConvertAll(File.ReadAllText(file).Split(' '),
                static word => int.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : 0);
            return numbers is [var x, var y, > 0 and var width, > 0 and var height] ? new(x, y, width, height) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Without room or right to write, the next window just opens where the system puts it.</summary>
    public void Save(string file)
    {
        try
        {
            File.WriteAllText(file, string.Create(CultureInfo.InvariantCulture, $"{X} {Y} {Width} {Height}"));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The window's place can't be kept: {e.Message}");
        }
    }
}
