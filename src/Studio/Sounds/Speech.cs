/*
 * Turns text into timed syllables and lets a `Voice` sing them. `Say` cuts the text into sentences
 * and words, `Split` makes pairs of consonant and vowel from each word, and `Tune` sets their
 * height in semitones, which `Hertz` counts from the timbre's own pitch. The mood bends pitch,
 * pace, force and breath on the way.
 */
namespace Lanelight.Studio.Sounds;

/// <summary>
/// Speaks any text in the members' own language: as many syllables as the text has, with its vowels, its pauses,
/// and the tune of the speaker's mood. Nobody can understand it, everybody knows what is meant.
/// </summary>
public sealed class Speech(Timbre timbre, int seed)
{
    /// <summary>Pitch and its rise in semitones, how lively it moves, pace, force and breath beside a calm voice.</summary>
    sealed record Mood(double Up, double Rise, double Lively, double Pace, double Force, double Breath);

    /// <summary>
    /// The keys are the faces that `Say` accepts; any other makes its lookup throw.
    /// </summary>
    static readonly Dictionary<string, Mood> Moods = new()
    {
        ["smile"] = new(1, 1, 2.2, 1, 0.85, 0),
        ["laugh"] = new(3, 2.5, 3.5, 1.15, 1, 0),
        ["wink"] = new(2, 3, 3, 1.05, 0.85, 0.02),
        ["serious"] = new(-1, -1.5, 1, 0.9, 0.85, 0),
        ["sad"] = new(-2, -3, 1, 0.78, 0.65, 0.15),
        ["surprised"] = new(5, 3.5, 3, 1.15, 1, 0.05),
        ["angry"] = new(2, -2, 3, 1.1, 1, -0.05),
        ["shy"] = new(1, 0.5, 1.2, 0.85, 0.55, 0.2),
    };

    /// <summary>
    /// Two letters heard as one vowel; without this, "moon" would get two syllables.
    /// </summary>
    static readonly Dictionary<string, char> LongVowels = new()
    {
        ["ee"] = 'i',
        ["ea"] = 'i',
        ["ie"] = 'i',
        ["oo"] = 'u',
        ["ou"] = 'o',
        ["ai"] = 'e',
        ["ay"] = 'e',
        ["oa"] = 'o',
        ["oi"] = 'o',
        ["au"] = 'o',
        ["ue"] = 'u',
        ["ui"] = 'u',
        ["ey"] = 'e',
    };

    /// <summary>
    /// Drawn from twice for each syllable, first for its length, then in `Tune`. One more draw
    /// would change all that follow, and a second `Say` on the same object goes on where the first
    /// stopped.
    /// </summary>
    readonly Random random = new(seed);

    public static IEnumerable<string> Faces => Moods.Keys;

    public Sound Say(string text, string face, int rate)
    {
        var (mood, syllables, at) = (Moods[face], new List<Syllable>(), 0.1);
        foreach (var sentence in text.Split((char[])['.', '!', '?', ':', ';'], StringSplitOptions.RemoveEmptyEntries))
        {
            var words = sentence.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Split).Where(word => word.Count > 0).ToList();
            var count = words.Sum(word => word.Count);
            var ends = text.IndexOf(sentence, StringComparison.Ordinal) + sentence.Length;
            // Text that runs out without a mark is spoken like a statement.
            var mark = ends < text.Length ? text[ends] : '.';
            var place = 0;
            foreach (var word in words)
                for (var i = 0; i < word.Count; i++, place++)
                {
                    var last = place == count - 1;
                    // A word's first syllable is longer, a sentence's last much longer, and chance
                    // adds or takes up to a tenth: 0.15 × 1.7 gives 0.255 at normal pace, so about
                    // 0.23 to 0.28.
                    var length = (i == 0 ? 0.15 : 0.125) * (last ? 1.7 : 1) * (0.9 + 0.2 * random.NextDouble()) / mood.Pace / timbre.Pace;
                    // The place runs from 0 to 1 through the sentence; a sentence of one syllable
                    // stays at 0 instead of dividing by zero.
                    var tone = mood.Up + Tune(mood, place / Math.Max(1.0, count - 1), i == 0, last, mark);
                    // How far the pitch glides within the syllable: a question ends 4 semitones
                    // up, a sad statement 4.5 down (−3 − 1.5), and those before the last sink
                    // slightly.
                    var end = last ? (mark == '?' ? 4 : mark == '!' ? mood.Rise : mood.Rise - 1.5) : -0.3;
                    syllables.Add(new Syllable(word[i].Consonant, word[i].Vowel, at, length * 0.92, Hertz(tone))
                    {
                        To = Hertz(tone + end),
                        Force = mood.Force * (i == 0 ? 1 : 0.85),
                    });
                    at += length;
                }
            at += 0.16 / mood.Pace;
        }
        // Text without a vowel, such as "...", still gets one syllable, so that the voice has
        // something to sing.
        if (syllables.Count == 0)
            syllables.Add(new Syllable("m", 'u', at, 0.2, Hertz(0)));
        // A force of 0.85 leaves the edge as it is; sad, at 0.65, takes 2.4 off. Breath is clamped
        // because a mood may also lower it.
        var voice = timbre with
        {
            Breath = Math.Clamp(timbre.Breath + mood.Breath, 0.05, 0.6),
            Edge = timbre.Edge + (mood.Force - 0.85) * 12,
            Vibrato = 0,
        };
        return new Voice(voice, rate, seed).Sing(syllables);
    }

    double Hertz(double semitones) => timbre.Hertz * Math.Pow(2, semitones / 12);

    /// <summary>Falls through the sentence; each word begins a little higher.</summary>
    double Tune(Mood mood, double place, bool starts, bool last, char mark) =>
        mood.Lively * ((starts ? 0.9 : 0) + (random.NextDouble() - 0.5) * 0.9 + (mark == '?' ? place : 0.8 - 1.4 * place))
        + (last && mark == '!' ? mood.Lively * 0.8 : 0);

    /// <summary>"Lanelight" becomes la, ne, li: one syllable for each vowel that is heard, with the consonant before it.</summary>
    static List<(string Consonant, char Vowel)> Split(string word)
    {
        // `consonant` keeps just the latest one before a vowel, so "string" becomes ri; those
        // after the last vowel are dropped.
        var (letters, syllables, consonant) = (word.ToLowerInvariant(), new List<(string, char)>(), "");
        for (var i = 0; i < letters.Length; i++)
        {
            var pair = i + 1 < letters.Length ? letters.Substring(i, 2) : "";
            if (IsVowel(letters, i))
            {
                var isLong = LongVowels.TryGetValue(pair, out var vowel);
                // A final e is mute only after another syllable: "home" becomes ho, but "the"
                // keeps its vowel and becomes de.
                var silent = letters[i] == 'e' && i == letters.Length - 1 && syllables.Count > 0;
                if (!silent)
                    syllables.Add((consonant, isLong ? vowel : letters[i] == 'y' ? 'i' : letters[i]));
                consonant = "";
                i += isLong ? 1 : 0;
            }
            else if (pair is "sh" or "ch")
                (consonant, i) = (pair, i + 1);
            else if (pair is "th" or "ph")
                (consonant, i) = (pair == "th" ? "d" : "f", i + 1);
            else
                consonant = letters[i] switch { 'c' or 'q' => "k", 'x' => "s", >= 'a' and <= 'z' => letters[i].ToString(), _ => consonant };
        }
        return syllables;
    }

    /// <summary>
    /// At the start of a word y is a consonant, as in "yes"; later it is a vowel, as in "my".
    /// </summary>
    static bool IsVowel(string letters, int i) => letters[i] is 'a' or 'e' or 'i' or 'o' or 'u' || (letters[i] == 'y' && i > 0);
}
