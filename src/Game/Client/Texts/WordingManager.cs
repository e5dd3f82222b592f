namespace Lanelight.Client;

/// <summary>
/// All texts that players read, by key. Those inside the program come first and are always there; the others come with
/// the content.
/// </summary>
public static class WordingManager
{
    static readonly Dictionary<string, string> localWordingDictionary = [];
    static readonly Dictionary<string, string> wordingDictionary = [];

    /// <summary>The text of a key, else the default; a key without either is reported.</summary>
    public static string LoadWord(string key, string defaultWord = "")
    {
        Fill(localWordingDictionary, "builtin/texts", "Data/LocalWordingCollection/local_wording_collection");
        if (localWordingDictionary.TryGetValue(key, out var text))
            return text;
        Fill(wordingDictionary, "wordingcollection", "wording_collection");
        if (wordingDictionary.TryGetValue(key, out text))
            return text;
        if (defaultWord.Length == 0)
            Log.Error($"There is no text with the key '{key}'");
        return WithLineBreaks(defaultWord);
    }

    /// <summary>Lines of a key, one comma and a text; others are reported and left out.</summary>
    public static void analyzeWordingCollectionFile(string lines, Dictionary<string, string> targetDictionary)
    {
        foreach (var line in lines.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.Split(',') is [var key, var text])
                targetDictionary[key] = WithLineBreaks(text);
            else
                Log.Error($"WordingManager : wordingSetArray [0]={line.Split(',')[0]}");
        }
    }

    /// <summary>Each table is read once; one that isn't there yet is asked for again.</summary>
    static void Fill(Dictionary<string, string> dictionary, string bundleName, string asset)
    {
        if (dictionary.Count == 0 && TextResources.Load(bundleName, asset) is { } lines)
            analyzeWordingCollectionFile(lines, dictionary);
    }

    static string WithLineBreaks(string text) => text.Replace("\\n", "\n");
}
