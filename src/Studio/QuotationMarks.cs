using System.Text.RegularExpressions;

namespace Lanelight.Studio;

/// <summary>Plays and balloons are typed with a keyboard's straight quotation marks, and shown with those of print.</summary>
static partial class QuotationMarks
{
    public static string Printed(string text) => Opening().Replace(text, "“").Replace('"', '”');

    [GeneratedRegex("(?<!\\S)\"")]
    private static partial Regex Opening();
}
