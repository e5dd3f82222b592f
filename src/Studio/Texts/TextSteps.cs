using System.Text;
using Lanelight.Engine.Formats;

namespace Lanelight.Studio.Texts;

/// <summary>The texts that players read, by key: those inside the program and those that are downloaded.</summary>
public static class TextSteps
{
    public static IEnumerable<IStep> All(string folder = "assets/texts") =>
    [
        new TextStep("builtin/texts", "Data/LocalWordingCollection/local_wording_collection", $"{folder}/builtin.csv"),
        new Pictures.TextStep("builtin/texts", "Data/Text/TermsOfService", $"{folder}/terms.txt"),
        new Pictures.TextStep("builtin/texts", "Data/Text/RightsExpression", $"{folder}/rights.txt"),
        new TextStep("wordingcollection", "wording_collection", $"{folder}/game.csv"),
    ];
}

/// <summary>Leaves out remarks and empty lines; what is left is as the game reads it.</summary>
sealed record TextStep(string Bundle, string Asset, string File) : IStep
{
    public AssetType Type => AssetType.Text;

    public IReadOnlyList<string> Inputs => [File];

    public byte[] Build()
    {
        var keys = new HashSet<string>();
        var texts = new StringBuilder();
        foreach (var (i, line) in System.IO.File.ReadLines(File).Index())
        {
            if (line == "" || line.StartsWith('#'))
                continue;
            if (line.Split(',') is not [var key, _])
                throw new BadAssetException(File, i + 1, "expected a key, one comma and the text; a text can't hold a comma");
            if (!keys.Add(key))
                throw new BadAssetException(File, i + 1, $"'{key}' is there twice");
            texts.Append(line).Append('\n');
        }
        return Encoding.UTF8.GetBytes(texts.ToString());
    }
}
