using System.Globalization;
using System.Text;

namespace Lanelight.Frame;

/// <summary>Checks of what players write, and texts with coloured numbers.</summary>
public static class StringUtility
{
    /// <summary>First and last letters of what names and comments may hold.</summary>
    static readonly (char First, char Last)[] Usable =
    [
        ('\u0000', '\u007F'), ('\u0370', '\u03FF'), ('\u0400', '\u04FF'), ('\u2000', '\u206F'), ('\u20A0', '\u20CF'),
        ('\u2100', '\u214F'), ('\u2150', '\u218F'), ('\u2190', '\u21FF'), ('\u2200', '\u22FF'), ('\u2460', '\u24FF'),
        ('\u2500', '\u257F'), ('\u25A0', '\u25FF'), ('\u3000', '\u303F'), ('\u3040', '\u309F'), ('\u30A0', '\u30FF'),
        ('\u3200', '\u32FF'), ('\u3300', '\u33FF'), ('\u4E00', '\u9FFF'), ('\uF900', '\uFAFF'), ('\uFF00', '\uFFEF'),
    ];

    const string UsableBesides = "☆★＊♪♩♫♬♯♭♮〒♡♤♢♧＋ー÷×♂♀";

    /// <summary>True also for an empty text.</summary>
    public static bool ContainUnusableCharacter(string text) => text.Length == 0 || !text.All(IsUsable);

    public static bool CheckNullOrEmpty(string? text) => string.IsNullOrWhiteSpace(text);

    /// <summary>True when the text is too long.</summary>
    public static bool CheckStringLength(string text, int length) => text.Length > length;

    public static bool IsAlphanumericCharacters(string text) => text.Length > 0 && text.All(char.IsAsciiLetterOrDigit);

    public static bool CompareStringToLower(string? a, string? b) => string.Equals(a, b, StringComparison.OrdinalIgnoreCase);

    /// <summary>A number with as many digits as asked for: the zeros before it are grey.</summary>
    public static void SetLabelNumberZeroFill(Label label, string countString, int maxDigit, ColorUtility.StringColorType colorType)
    {
        var zeros = new string('0', Math.Max(0, maxDigit - countString.Length));
        var number = $"{ColorUtility.TagOf(colorType)}{countString}[-]";
        label.Text = zeros.Length == 0 ? number : $"{ColorUtility.TagOf(ColorUtility.StringColorType.Gray)}{zeros}[-]{number}";
    }

    /// <summary>The same in a builder of the caller's, which is cleared first.</summary>
    public static StringBuilder ZeroFilledNumberString(StringBuilder sb, int number, int maxDigit,
        ColorUtility.StringColorType zeroColorType, ColorUtility.StringColorType numColorType)
    {
        Span<char> digits = stackalloc char[12];
        number.TryFormat(digits, out var length, default, CultureInfo.InvariantCulture);
        return sb.Clear().Append(ColorUtility.TagOf(zeroColorType)).Append('0', Math.Max(0, maxDigit - length)).Append("[-]")
            .Append(ColorUtility.TagOf(numColorType)).Append(digits[..length]).Append("[-]");
    }

    static bool IsUsable(char letter) =>
        Array.Exists(Usable, range => letter >= range.First && letter <= range.Last) || UsableBesides.Contains(letter);
}
