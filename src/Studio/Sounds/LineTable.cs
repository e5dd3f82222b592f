using Lanelight.Studio.World;

namespace Lanelight.Studio.Sounds;

/// <summary>Something that members say: one alone, or a band together.</summary>
public sealed record Utterance(string Bundle, string Cue, int[] Speakers, string Face, string Text)
{
    /// <summary>In LUFS.</summary>
    public const double Level = -17;

    /// <summary>The cue sheet, where it isn't the bundle's usual one.</summary>
    public string? Sheet { get; init; }

    public Sound Say(IReadOnlyDictionary<int, Timbre> cast, int rate)
    {
        var voices = Speakers
            .Select(id => new Speech(cast[id], Cue.Sum(letter => letter) * 31 + id).Say(Text, Face, rate).Channels[0])
            .ToList();
        var together = new float[voices.Max(voice => voice.Length)];
        foreach (var voice in voices)
            for (var i = 0; i < voice.Length; i++)
                together[i] += voice[i];
        var sound = new Sound(rate, together);
        sound.Scale(Decibel.ToFactor(Level - Loudness.Of(sound)));
        Limiter.Hold(sound, 0.89);
        return sound;
    }
}

/// <summary>
/// assets/sounds/lines.txt: `bundle NAME [SHEET]` lines, then a line for each cue: its name, who speaks, the face, the words.
/// `{a}` is the speaker's id in three digits, `{n}` without zeros; pairs have `{b}` too.
/// </summary>
public static class LineTable
{
    const string File = "assets/sounds/lines.txt";

    const string Members = "assets/world/characters.csv", Bonds = "assets/world/bonds.csv", Cards = "assets/world/cards.csv";

    public static IEnumerable<Utterance> Read()
    {
        (string Name, string? Sheet) bundle = ("", null);
        var members = new Table(Members).Entries
            .Select(entry => (Id: (int)entry.Number("characterId"), Band: (int)entry.Number("bandId")))
            .ToList();
        // Of a bond between more than two, the first two are partners.
        var pairs = new Table(Bonds).Entries.Select(entry => entry.Numbers<int>("characters"))
            .SelectMany(bond => new[] { (A: bond[0], B: bond[1]), (A: bond[1], B: bond[0]) }).Distinct().ToList();

        foreach (var line in Line.Read(File))
        {
            if (line.Name == "bundle")
            {
                bundle = (line.Words[1], line.Words.ElementAtOrDefault(2));
                continue;
            }
            if (line.Words.Length < 4 || !Speech.Faces.Contains(line.Words[2]))
                throw line.Wrong($"expected a cue, who speaks, a face ({string.Join(", ", Speech.Faces)}) and the words");

            var text = string.Join(' ', line.Words[3..]);
            Utterance Say(int a, int b, params int[] speakers) =>
                new(Fill(bundle.Name, a, b), Fill(line.Name, a, b), speakers, line.Words[2], text) { Sheet = bundle.Sheet };
            foreach (var utterance in line.Words[1] switch
            {
                "each" => members.Select(member => Say(member.Id, 0, member.Id)),
                "everybody" => Cast.Read().Keys.Select(id => Say(id, 0, id)),
                "first" => pairs.Select(pair => Say(pair.A, pair.B, pair.A)),
                "second" => pairs.Select(pair => Say(pair.A, pair.B, pair.B)),
                "bands" => members.GroupBy(member => member.Band).Select(band => Say(band.Key, 0, [.. band.Select(member => member.Id)])),
                "leaders" => [Say(0, 0, [.. members.GroupBy(member => member.Band).Select(band => band.First().Id)])],
                _ => throw line.Wrong("who speaks? each, everybody, first, second (of a pair), bands or leaders"),
            })
                yield return utterance;
        }

        // what each card says when it is drawn, or the beginning of it
        foreach (var card in new Table(Cards).Entries)
        {
            var (id, number) = ((int)card.Number("situationId") / 10, card.Number("situationId") % 10);
            yield return new Utterance("sound/voice/gacha/spin", $"res{id:000}{number:000}", [id], "smile", Beginning(card["gachaText"]));
        }
    }

    static string Beginning(string text)
    {
        var end = text.IndexOfAny(['.', '!', '?'], Math.Min(24, text.Length - 1));
        return end < 0 ? text : text[..(end + 1)];
    }

    static string Fill(string name, int a, int b) => name.Replace("{a}", $"{a:000}").Replace("{b}", $"{b:000}").Replace("{n}", $"{a}");
}
