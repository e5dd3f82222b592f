using System.Globalization;
using System.Text;
using static Lanelight.Frame.ColorUtility;

namespace Lanelight.Frame;

/// <summary>Checks of what players write, and texts with coloured numbers.</summary>
public static class StringUtility
{
    /// <summary>What names and comments may hold: from the first to the last letter of each range.</summary>
    const string BasicLatin = "\u0000-\u007F", GreekAndCoptic = "\u0370-\u03FF", Cyrillic = "\u0400-\u04FF",
        GeneralPunctuation = "\u2000-\u206F", CurrencySymbols = "\u20A0-\u20CF", LetterlikeSymbols = "\u2100-\u214F",
        NumberForms = "\u2150-\u218F", Arrows = "\u2190-\u21FF", MathematicalOperators = "\u2200-\u22FF",
        EnclosedAlphanumerics = "\u2460-\u24FF", BoxDrawing = "\u2500-\u257F", GeometricShapes = "\u25A0-\u25FF",
        CJKSymbolsAndPunctuation = "\u3000-\u303F", Hiragana = "\u3040-\u309F", Katakana = "\u30A0-\u30FF",
        EnclosedCJKLettersAndMonths = "\u3200-\u32FF", CJKCompatibility = "\u3300-\u33FF", CJKUnifiedIdeographs = "\u4E00-\u9FFF",
        CJKCompatibilityIdeographs = "\uF900-\uFAFF", HalfwidthAndFullwidthForms = "\uFF00-\uFFEF";

    /// <summary>Letters that no range has.</summary>
    const string Etc = "☆★＊♪♩♫♬♯♭♮〒♡♤♢♧＋ー÷×♂♀";

    static readonly string[] Ranges =
    [
        BasicLatin, GreekAndCoptic, Cyrillic, GeneralPunctuation, CurrencySymbols, LetterlikeSymbols, NumberForms, Arrows,
        MathematicalOperators, EnclosedAlphanumerics, BoxDrawing, GeometricShapes, CJKSymbolsAndPunctuation, Hiragana, Katakana,
        EnclosedCJKLettersAndMonths, CJKCompatibility, CJKUnifiedIdeographs, CJKCompatibilityIdeographs, HalfwidthAndFullwidthForms,
    ];

    /// <summary>True also for an empty text.</summary>
    public static bool ContainUnusableCharacter(string text) => text.Length == 0 || !text.All(IsUsable);

    public static bool CheckNullOrEmpty(string? text) => string.IsNullOrWhiteSpace(text);

    /// <summary>True when the text is too long.</summary>
    public static bool CheckStringLength(string text, int length) => text.Length > length;

    public static bool IsAlphanumericCharacters(string text) => text.Length > 0 && text.All(char.IsAsciiLetterOrDigit);

    public static bool CheckContain(string[]? array, string target) => array?.Contains(target) ?? false;

    public static bool CompareStringToLower(string? a, string? b) => string.Equals(a, b, StringComparison.OrdinalIgnoreCase);

    /// <summary>Words that nobody may use are the server's to know.</summary>
    public static bool ContainNGWord(string text) => false;

    /// <summary>A number with as many digits as asked for: the zeros before it are grey.</summary>
    public static void SetLabelNumberZeroFill(Label label, string countString, int maxDigit, StringColorType colorType)
    {
        var zeros = new string('0', Math.Max(0, maxDigit - countString.Length));
        var number = $"{StringColorTypeDictionary[colorType]}{countString}[-]";
        label.Text = zeros.Length == 0 ? number : $"{StringColorTypeDictionary[StringColorType.Gray]}{zeros}[-]{number}";
    }

    /// <summary>The same in a builder of the caller's, which is cleared first.</summary>
    public static StringBuilder ZeroFilledNumberString(StringBuilder sb, int number, int maxDigit, StringColorType zeroColorType, StringColorType numColorType)
    {
        Span<char> digits = stackalloc char[12];
        number.TryFormat(digits, out var length, default, CultureInfo.InvariantCulture);
        return sb.Clear().Append(StringColorTypeDictionary[zeroColorType]).Append('0', Math.Max(0, maxDigit - length)).Append("[-]")
            .Append(StringColorTypeDictionary[numColorType]).Append(digits[..length]).Append("[-]");
    }

    static bool IsUsable(char letter) => Array.Exists(Ranges, range => letter >= range[0] && letter <= range[2]) || Etc.Contains(letter);
}
