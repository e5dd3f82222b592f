namespace Lanelight.Play;

/// <summary>What members say in cut-ins, by the beginnings of the cues' names. "CP" lines are those of a pair with a bond.</summary>
enum CutinLine
{
    comboStart, comboRespond, skillStart, skillRespond, feverClear, feverReady, feverStart,
    comboCPStart, comboCPRespond, skillCPStart, skillCPRespond,
}

/// <summary>The cues of all that the members on one stage can say, put together before the music.</summary>
sealed class CutinVoices
{
    const int Alone = -1;

    readonly Dictionary<(CutinLine Line, int First, int Second), string[]> cues = [];

    public IEnumerable<string> All => cues.Values.SelectMany(static patterns => patterns);

    public void AddMember(int index, uint characterId)
    {
        for (var line = CutinLine.comboStart; line <= CutinLine.feverStart; line++)
            cues[(line, index, Alone)] = Patterns($"{line}_{characterId:D3}", line >= CutinLine.feverReady ? 0 : 3);
    }

    public void AddPair(int first, uint firstId, int second, uint secondId)
    {
        for (var line = CutinLine.comboCPStart; line <= CutinLine.skillCPRespond; line++)
            cues[(line, first, second)] = Patterns($"{line}_{firstId:D3}{secondId:D3}", line == CutinLine.skillCPRespond ? 2 : 0);
    }

    /// <summary>One of the ways in which a member, or a pair, says a line; none for somebody who isn't there.</summary>
    public string? Line(CutinLine line, int first, int second = Alone) =>
        cues.TryGetValue((line, first, second), out var patterns) ? patterns[Random.Shared.Next(patterns.Length)] : null;

    static string[] Patterns(string name, int count) =>
        count == 0 ? [name] : [.. Enumerable.Range(1, count).Select(pattern => $"{name}_{pattern}")];
}
