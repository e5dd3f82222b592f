/*
 * Walks the line once, gathering characters in a builder that End turns into a word at each
 * unquoted blank and after the last character.
 */
using System.Text;

namespace Lanelight.Drive;

/// <summary>Splits a script's line into words. Quotes hold words together; # starts a remark.</summary>
static class Words
{
    public static IReadOnlyList<string> Of(string line)
    {
        List<string> words = [];
        var word = new StringBuilder();
        // hasWord is kept apart from the builder's length so that "" still gives an empty word.
        // Quotes may also open inside a word: a"b c"d becomes ab cd, and a#b keeps its #.
        var (isQuoted, hasWord) = (false, false);
        foreach (var c in line)
        {
            if (c == '"')
            {
                (isQuoted, hasWord) = (!isQuoted, true);
            }
            else if (c == '#' && !isQuoted && !hasWord)
            {
                break;
            }
            else if (char.IsWhiteSpace(c) && !isQuoted)
            {
                End();
            }
            else
            {
                word.Append(c);
                hasWord = true;
            }
        }
        End();
        return words;

        void End()
        {
            if (hasWord)
                words.Add(word.ToString());
            word.Clear();
            hasWord = false;
        }
    }
}
