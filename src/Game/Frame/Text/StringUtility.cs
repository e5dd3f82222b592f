using System.Globalization;
using System.Text;
using Lanelight.Protocol;
using static Lanelight.Frame.ColorUtility;

namespace Lanelight.Frame;

/// <summary>Checks of what players write, and texts with coloured numbers.</summary>
public static class StringUtility
{
    /// <summary>True also for an empty text.</summary>
    public static bool ContainUnusableCharacter(string text) => text.Length == 0 || !text.All(UsableLetters.Contain);

    public static bool CheckNullOrEmpty(string? text) => string.IsNullOrWhiteSpace(text);

    /// <summary>True when the text is too long.</summary>
    public static bool CheckStringLength(string text, int length) => text.Length > length;

    public static bool IsAlphanumericCharacters(string text) => text.Length > 0 && text.All(char.IsAsciiLetterOrDigit);

    public static bool CheckContain(string[]? array, string target) => array?.Contains(target) ?? false;

    public static bool CompareStringToLower(string? a, string? b) => string.Equals(a, b, StringComparison.OrdinalIgnoreCase);

    /// <summary>Always false: words that nobody may use are the server's to know.</summary>
    public static bool ContainNGWord(string text) => false;

    /// <summary>A number with as many digits as asked for: the zeros before it are grey.</summary>
    public static void SetLabelNumberZeroFill(Label label, string countString, int maxDigit, StringColorType colorType)
    {
        var zeros = new string('0', Math.Max(0, maxDigit - countString.Length));
        var number = $"{StringColorTypeDictionary[colorType]}{countString}[-]";
        label.Text = zeros.Length == 0 ? number : $"{StringColorTypeDictionary[StringColorType.Gray]}{zeros}[-]{number}";
    }

    /// <summary>The same in a builder of the caller's, which is cleared first.</summary>
    public static StringBuilder ZeroFilledNumberString(StringBuilder sb, int number, int maxDigit, StringColorType zeroColorType,
        StringColorType numColorType)
    {
        Span<char> digits = stackalloc char[12];
        number.TryFormat(digits, out var length, default, CultureInfo.InvariantCulture);
        return sb.Clear().Append(StringColorTypeDictionary[zeroColorType]).Append('0', Math.Max(0, maxDigit - length)).Append("[-]")
            .Append(StringColorTypeDictionary[numColorType]).Append(digits[..length]).Append("[-]");
    }
}
