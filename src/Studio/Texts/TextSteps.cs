/*
 * Names the build steps for the game's texts and joins tables of keys and texts into single
 * assets. TextSteps.All collects the tables of both folders and gives the built-in ones to the
 * second WordingStep as its Earlier tables. WordingStep.Build then reads Earlier and Tables alike
 * to find repeated keys, but writes out only what stands in Tables.
 */
using System.Text;
using Lanelight.Engine.Formats;

namespace Lanelight.Studio.Texts;

/// <summary>The texts that players read, by key: those inside the program and those that are downloaded.</summary>
public static class TextSteps
{
    public static IEnumerable<IStep> All(string folder = "assets/texts")
    {
        var (builtIn, downloaded) = (TablesIn($"{folder}/builtin"), TablesIn(folder));
        return
        [
            new WordingStep("builtin/texts", "Data/LocalWordingCollection/local_wording_collection", builtIn, []),
            new WordingStep("wordingcollection", "wording_collection", downloaded, builtIn),
            new Pictures.TextStep("builtin/texts", "Data/Text/TermsOfService", $"{folder}/terms.txt"),
            new Pictures.TextStep("builtin/texts", "Data/Text/RightsExpression", $"{folder}/rights.txt"),
            new ProfileWordsStep("assets/world/profile_words.csv"),
        ];
    }

    /// <summary>
    /// Ordinal order keeps the joined text the same on every machine. Subfolders aren't searched,
    /// so the downloaded tables don't include the built-in ones.
    /// </summary>
    static string[] TablesIn(string folder) => [.. Directory.EnumerateFiles(folder, "*.csv").Order(StringComparer.Ordinal)];
}

/// <summary>Joins tables of texts, without remarks and empty lines. No key may stand twice in them, or in the earlier tables too.</summary>
sealed record WordingStep(string Bundle, string Asset, string[] Tables, string[] Earlier) : IStep
{
    public AssetType Type => AssetType.Text;

    /// <summary>
    /// Earlier tables count as inputs because a key added there can make this step fail. They come
    /// first, so a clash is reported at the later table's line.
    /// </summary>
    public IReadOnlyList<string> Inputs => [.. Earlier, .. Tables];

    public byte[] Build()
    {
        var tableOfKey = new Dictionary<string, string>();
        var texts = new StringBuilder();
        foreach (var table in Inputs)
        {
            foreach (var (i, line) in File.ReadLines(table).Index())
            {
                if (line == "" || line.StartsWith('#'))
                    continue;
                // The pattern wants exactly two parts: "a,b" passes, while "a" and "a,b,c" are
                // refused.
                if (line.Split(',') is not [var key, _])
                    throw new BadAssetException(table, i + 1, "expected a key, one comma and the text; a text can't hold a comma");
                if (!tableOfKey.TryAdd(key, table))
                    throw new BadAssetException(table, i + 1, $"'{key}' is in {tableOfKey[key]} already");
                if (Tables.Contains(table))
                    texts.Append(line).Append('\n');
            }
        }
        return Encoding.UTF8.GetBytes(texts.ToString());
    }
}
