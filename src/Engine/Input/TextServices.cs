namespace Lanelight.Engine;

/// <summary>What the system offers for writing; the window brings it.</summary>
interface ITextServices
{
    string Clipboard { get; set; }

    /// <summary>Begins or goes on with text input: the input method shows its choices at the caret, in pixels of the view.</summary>
    void Write(Box caret);

    void StopWriting();

    string? NameOfLaneKey(int lane);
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

    /// <summary>The system's text services; without a window there are none, and texts are kept within the program.</summary>
    internal static ITextServices? Services { get; set; }
}
