using System.Globalization;
using System.Text;

namespace Lanelight.Frame;

/// <summary>Texts as bytes and back, and what can be read out of them.</summary>
public static class TextUtils
{
    /// <summary>Two small letters for each byte.</summary>
    public static string ByteArrayToHexString(byte[] bytes, int offset = 0) => Convert.ToHexStringLower(bytes.AsSpan(offset));

    /// <summary>None for half a byte.</summary>
    public static byte[]? HexStringToByteArray(string hexString) => hexString.Length % 2 == 1 ? null : Convert.FromHexString(hexString);

    /// <summary>In UTF-8, unless told otherwise.</summary>
    public static string ByteArrayToString(byte[] bytes, int offset = 0, Encoding? encoding = null) =>
        (encoding ?? Encoding.UTF8).GetString(bytes.AsSpan(offset));

    public static byte[] StringToByteArray(string text, Encoding? encoding = null) => (encoding ?? Encoding.UTF8).GetBytes(text);

    public static bool ByteArraysEqual(byte[]? b1, byte[]? b2) => b1 == b2 || (b1 != null && b2 != null && b1.AsSpan().SequenceEqual(b2));

    public static byte[] CombineArrays(byte[] first, byte[] second) => [.. first, .. second];

    /// <summary>The letter, or '\0' in its place.</summary>
    public static char FilterNonNumeric(char letter) => char.IsAsciiDigit(letter) ? letter : '\0';

    public static char FilterNonAlphaNumeric(char letter) => char.IsAsciiLetterOrDigit(letter) ? letter : '\0';

    public static string? FilterNonNumeric(string? text) => Filter(text, char.IsAsciiDigit);

    public static string? FilterNonAlphaNumeric(string? text) => Filter(text, char.IsAsciiLetterOrDigit);

    /// <summary>Leaves out what takes two characters, such as pictures of faces.</summary>
    public static string? RemoveSurrogateString(string? val) => Filter(val, static letter => !char.IsSurrogate(letter));

    public static string GetFirstLine(string text) => text.Split(Environment.NewLine, 2)[0];

    /// <summary>0, and a word in the log, for what is no number; so the next two.</summary>
    public static uint StringToUint(string source) => Parse<uint>(source, nameof(StringToInt));

    public static int StringToInt(string source) => Parse<int>(source, nameof(StringToInt));

    public static float StringToFloat(string source) => Parse<float>(source, nameof(StringToFloat));

    /// <summary>The fields of each line, as they stand between the commas.</summary>
    public static List<string[]> ParseCSV(string csvText)
    {
        List<string[]> lines = [];
        using var reader = new StringReader(csvText);
        while (reader.ReadLine() is { } line)
        {
            Log.Information(line);
            lines.Add(line.Split(','));
        }
        return lines;
    }

    static string? Filter(string? text, Func<char, bool> stays) => text == null ? null : string.Concat(text.Where(stays));

    static T Parse<T>(string source, string name) where T : struct, IParsable<T>
    {
        if (T.TryParse(source, CultureInfo.InvariantCulture, out var number))
            return number;
        Log.Error($"{name}:Error{source}");
        return default;
    }
}
