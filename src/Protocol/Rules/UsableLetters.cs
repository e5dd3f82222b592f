/*
 * Decides character by character whether a text may hold it, by looking through a list of
 * inclusive Unicode ranges and then a string of single extras. It works on UTF-16 units, so a
 * character outside the basic plane, such as most emoji, arrives as two surrogates, and both are
 * refused.
 */
namespace Lanelight.Protocol;

/// <summary>The characters that names and comments may hold.</summary>
public static class UsableLetters
{
    /// <summary>From the first to the last letter of each range.</summary>
    const string BasicLatin = "\u0000-\u007F", GreekAndCoptic = "\u0370-\u03FF", Cyrillic = "\u0400-\u04FF",
        GeneralPunctuation = "\u2000-\u206F", CurrencySymbols = "\u20A0-\u20CF", LetterlikeSymbols = "\u2100-\u214F",
        NumberForms = "\u2150-\u218F", Arrows = "\u2190-\u21FF", MathematicalOperators = "\u2200-\u22FF",
        EnclosedAlphanumerics = "\u2460-\u24FF", BoxDrawing = "\u2500-\u257F", GeometricShapes = "\u25A0-\u25FF",
        CJKSymbolsAndPunctuation = "\u3000-\u303F", Hiragana = "\u3040-\u309F", Katakana = "\u30A0-\u30FF",
        EnclosedCJKLettersAndMonths = "\u3200-\u32FF", CJKCompatibility = "\u3300-\u33FF", CJKUnifiedIdeographs = "\u4E00-\u9FFF",
        CJKCompatibilityIdeographs = "\uF900-\uFAFF", HalfwidthAndFullwidthForms = "\uFF00-\uFFEF";

    /// <summary>Letters that no range has.</summary>
    const string Etc = "☆★＊♪♩♫♬♯♭♮〒♡♤♢♧＋ー÷×♂♀";

    /// <summary>
    /// Each entry must be exactly three characters long, since Contain reads the bounds at index 0
    /// and 2 and skips the hyphen.
    /// </summary>
    static readonly string[] Ranges =
    [
        BasicLatin, GreekAndCoptic, Cyrillic, GeneralPunctuation, CurrencySymbols, LetterlikeSymbols, NumberForms, Arrows,
        MathematicalOperators, EnclosedAlphanumerics, BoxDrawing, GeometricShapes, CJKSymbolsAndPunctuation, Hiragana, Katakana,
        EnclosedCJKLettersAndMonths, CJKCompatibility, CJKUnifiedIdeographs, CJKCompatibilityIdeographs, HalfwidthAndFullwidthForms,
    ];

    /// <summary>
    /// For example, é (U+00E9) falls between the first two ranges and is refused, while × (U+00D7)
    /// falls there too but is accepted through Etc.
    /// </summary>
    public static bool Contain(char letter) =>
        Array.Exists(Ranges, range => letter >= range[0] && letter <= range[2]) || Etc.Contains(letter);
}
