namespace Lanelight.Frame;

/// <summary>What the frame asks of the rest of the game. Each has a silent answer until its owner sets a better one.</summary>
public static class Services
{
    /// <summary>The text of a key, or the default given with it.</summary>
    public static Func<string, string, string> LoadWord { get; set; } = static (_, fallback) => fallback;

    /// <summary>Plays a sound effect once, by its cue.</summary>
    public static Action<string> PlaySE { get; set; } = static _ => { };
}
