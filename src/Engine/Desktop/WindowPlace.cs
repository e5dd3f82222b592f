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

    public WindowPlace Enlarged(float scale) => this with { Width = (int)(Width * scale), Height = (int)(Height * scale) };

    /// <summary>The nearest place that lies wholly in this room, smaller where it has to be.</summary>
    public WindowPlace Within(WindowPlace room)
    {
        var (width, height) = (Math.Min(Width, room.Width), Math.Min(Height, room.Height));
        return new(
            Math.Clamp(X, room.X, room.X + room.Width - width), Math.Clamp(Y, room.Y, room.Y + room.Height - height), width, height);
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
