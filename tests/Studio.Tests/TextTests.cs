/*
 * Checks how tables of texts are joined into one bundle, and that the keys written in the game's
 * code exist. The joining tests call Built, which lays out a small set of tables in a temporary
 * folder and returns the built bundle as text. The test of keys reads the repository's real
 * tables, pictures and sources instead.
 */
using System.Text;
using System.Text.RegularExpressions;
using Lanelight.Studio.Texts;

namespace Lanelight.Studio.Tests;

public sealed partial class TextTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("texts").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// The result starts with the row of cards.csv, and the space after "Band" and the empty text
    /// survive. The row from the builtin folder is left out, yet its key counts as taken in the
    /// test below.
    /// </summary>
    [Fact]
    public void TablesAreJoinedWithTheirBlanksAndWithoutRemarks() =>
        Assert.Equal("word_card,Card\nword_band,Band \nword_empty,\n",
            Built("# A remark, with a comma.\n\nword_band,Band \nword_empty,\n"));

    [Theory]
    [InlineData("word_yes,Yes, please", 3)]
    [InlineData("word_yes", 3)]
    [InlineData("word_no,No\nword_no,Never", 4)]
    [InlineData("word_builtIn,Again", 3)]
    [InlineData("word_card,Again", 3)]
    public void MistakesAreReportedWithFileAndLine(string lines, int line)
    {
        var fault = Assert.Throws<BadAssetException>(() => Built("# Answers\nword_maybe,Maybe\n" + lines));

        Assert.StartsWith($"{folder}/play.csv({line}): error", fault.Message);
    }

    [Fact]
    public void EveryKeyThatTheCodeNamesIsInATable()
    {
        var root = Repository.Root;
        string[] Files(string folder, string pattern) =>
            Directory.GetFiles(Path.Combine(root, folder), pattern, SearchOption.AllDirectories);
        var keys = Files("assets/texts", "*.csv").SelectMany(File.ReadLines).Select(line => line.Split(',')[0]);
        var pictures = Files("assets/pictures", "*.svg").Select(Path.GetFileNameWithoutExtension);
        var families = keys.Select(key => key.Split('_')[0]).ToHashSet();
        var known = keys.Concat(pictures).ToHashSet();

        // A literal passed to a look-up must be known. One that merely looks like a key counts
        // only if a table or picture has the same part before "_": "ui_someThing" is ignored
        // unless some key starts with "ui_". Pieces such as "word_" + name are passed over, as
        // they aren't whole keys.
        var missing =
            from file in Files("src/Game", "*.cs")
            from literal in KeyLiteral().Matches(File.ReadAllText(file))
            let key = literal.Groups["key"].Value
            where !known.Contains(key) && (literal.Groups["lookUp"].Success || families.Contains(key.Split('_')[0]))
            select $"{Path.GetFileName(file)}: {key}";

        Assert.Empty(missing);
    }

    /// <summary>A whole key: whatever is looked up, and whatever is spelt like a table's keys ("dialog_…", "word_…").</summary>
    [GeneratedRegex("""
        (?: (?<lookUp>Word|Tell|Ask|Phrase\.Of)\( "(?<key>[\w.]+)"
          | (?<!\$) "(?<key>(?:dialog|word)_\w+ | [a-z]+_[a-z]+[A-Z]\w* | [a-z]+[A-Z][a-zA-Z]*_[a-z]\w*)" )
        (?<!_") (?!\s\+)
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex KeyLiteral();

    string Built(string text)
    {
        var builtIn = Directory.CreateDirectory(Path.Combine(folder, "builtin")).FullName;
        File.WriteAllText(Path.Combine(builtIn, "frame.csv"), "word_builtIn,Here");
        File.WriteAllText(Path.Combine(folder, "cards.csv"), "word_card,Card");
        File.WriteAllText(Path.Combine(folder, "play.csv"), text);
        return Encoding.UTF8.GetString(TextSteps.All(folder).Single(step => step.Bundle == "wordingcollection").Build());
    }
}
