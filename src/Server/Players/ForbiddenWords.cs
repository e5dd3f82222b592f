/*
 * Tells whether a text contains a listed word, even a disguised one. AreIn turns each character
 * into a plain small letter or a blank, then compares the resulting words, and all of them joined,
 * with the list, which is read once.
 */
namespace Lanelight.Server.Players;

/// <summary>The words that players may not show each other, from assets/world/forbidden_words.txt.</summary>
static class ForbiddenWords
{
    const string Disguises = "013457@$", Disguised = "oieastas";
    const int FullWidthOffset = 'Ａ' - 'A';

    /// <summary>
    /// Entries are compared as written, so they must be in small letters.
    /// </summary>
    static readonly string[] Listed = Read();

    public static bool AreIn(string text)
    {
        // Pure numbers are dropped first, or "100" would read as "ioo".
        var undisguised = text.Split(' ').Where(word => !word.All(char.IsDigit)).Select(word => string.Concat(word.Select(Plain)));
        var words = string.Join(' ', undisguised).Split(' ');
        // Catches letters set apart: "b a d" becomes "bad".
        var speltOut = string.Concat(words);
        // A leading * also matches inside a word.
        return Listed.Any(listed => listed is ['*', .. var part]
            ? speltOut == part || words.Any(word => word.Contains(part))
            : speltOut == listed || words.Contains(listed));
    }

    /// <summary>The small letter that a character stands for; a blank for anything else.</summary>
    static char Plain(char letter)
    {
        if (letter is >= '！' and <= '～')
            letter = (char)(letter - FullWidthOffset);
        return Disguises.IndexOf(letter) is var digit and >= 0 ? Disguised[digit]
            : char.IsLetter(letter) ? char.ToLowerInvariant(letter) : ' ';
    }

    static string[] Read()
    {
        using var list = new StreamReader(typeof(ForbiddenWords).Assembly.GetManifestResourceStream("forbidden_words.txt")!);
        return [.. list.ReadToEnd().Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            .Where(line => line[0] != '#')];
    }
}
