using Lanelight.Protocol;
using Lanelight.Server.Players;

namespace Lanelight.Server.Calls;

/// <summary>Checks of the texts that games send, before they are stored and shown to others.</summary>
static class Texts
{
    const int LongestDeviceText = 200;

    /// <summary>One line of at most so many characters; null stays null.</summary>
    public static string? Line(string? text, int longest) =>
        text?.Length > longest ? throw new Refusal(400, "text_too_long")
        : text?.Any(letter => char.IsControl(letter) || letter is '\u2028' or '\u2029') == true ? throw new Refusal(400, "bad_text")
        : text;

    /// <summary>A line that isn't blank.</summary>
    public static string? Name(string? text, int longest) =>
        text?.Trim() == "" ? throw new Refusal(400, "empty_name") : Line(text, longest);

    /// <summary>A text that other players will read: usable characters only, and no forbidden word.</summary>
    public static string? Public(string? text) =>
        text == null ? null
        : !text.All(UsableLetters.Contain) ? throw new Refusal(400, "bad_text")
        : ForbiddenWords.AreIn(text) ? throw new Refusal(400, "ng_word")
        : text;

    /// <summary>What a device says of itself.</summary>
    public static string? OfDevice(string? text) => Line(text, LongestDeviceText);
}
