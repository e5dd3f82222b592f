namespace Lanelight.Engine;

/// <summary>What the system offers for writing; the window brings it.</summary>
interface ITextServices
{
    string Clipboard { get; set; }

    /// <summary>Writing begins, or the caret has moved: the input method shows its choices there, in pixels of the view.</summary>
    void Write(Box caret);

    void StopWriting();
}

public static class Clipboard
{
    static string own = "";

    public static string Text
    {
        get => Services?.Clipboard ?? own;
        set
        {
            own = value;
            if (Services != null)
                Services.Clipboard = value;
        }
    }

    /// <summary>None without a window; texts are then kept within the program.</summary>
    internal static ITextServices? Services { get; set; }
}
