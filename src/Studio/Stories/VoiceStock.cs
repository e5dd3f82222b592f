using Lanelight.Engine.Formats;
using Lanelight.Studio.Sounds;
using Lanelight.Studio.Sounds.Ogg;

namespace Lanelight.Studio.Stories;

/// <summary>
/// The phrases that a member speaks in every story: for each tone a short, a middling and a long one, and a question, all made of
/// the member's own syllables. A page takes the one that fits, so that writing more costs no recordings.
/// </summary>
public static class VoiceStock
{
    /// <summary>Each letter of a phrase is a syllable. It is heard on pages with more than so many letters, up to so many.</summary>
    static readonly (string Name, string Phrase, int MoreThan, int UpTo)[] Shapes =
    [
        ("short", "oo o.", 0, 20),
        ("middle", "oo o ooo oo.", 20, 60),
        ("long", "o oo ooo o. oo o oo oo.", 60, LongestPage),
        ("question", "o oo oo o?", 0, 60),
    ];

    /// <summary>A phrase has a cue for every ten letters more on its page.</summary>
    const int LettersApart = 10, LongestPage = 160;

    /// <summary>Seconds in which the talk window writes a letter, and seconds to read on once all are there.</summary>
    const double LetterSeconds = 0.08, ReadingSeconds = 1.5;

    public static string BundleOf(int characterId) => $"sound/voice/scenario/stock/chara{characterId}";

    public static string CueFor(Role who, string face, string words)
    {
        var letters = Math.Clamp((words.Length + LettersApart - 1) / LettersApart * LettersApart, LettersApart, LongestPage);
        var shape = Shapes.Last(shape =>
            shape.MoreThan < letters && letters <= shape.UpTo && (shape.Name != "question" || words.EndsWith('?')));
        return ForPage(Cue(who, Moods.ToneOf(face), shape.Name), letters);
    }

    /// <summary>
    /// A phrase's cues. Each ends with silence until its page has been written and read, since a page that turns by itself waits for
    /// its voice alone.
    /// </summary>
    public static IEnumerable<Cue> ForPages(Cue phrase)
    {
        var sound = Vorbis.Decode(phrase.Recordings[0].ToArray());
        var shape = Shapes.Single(shape => phrase.Name.EndsWith(shape.Name));
        for (var letters = shape.MoreThan + LettersApart; letters <= shape.UpTo; letters += LettersApart)
        {
            var seconds = letters * LetterSeconds + ReadingSeconds;
            yield return phrase with
            {
                Name = ForPage(phrase.Name, letters),
                Rest = Math.Max(0, (int)((seconds - sound.Seconds) * sound.Rate)),
            };
        }
    }

    /// <summary>The character whose stock holds a cue.</summary>
    public static int SpeakerOf(string cue) => int.Parse(cue.Split('_')[1]);

    public static Utterance[] Of(Role who)
    {
        var random = new Random(who.Id);
        string Syllable() => who.Syllables[random.Next(who.Syllables.Length)];
        string Words(string phrase, string face) => string.Concat(phrase.Select(sign => sign switch
        {
            'o' => Syllable(),
            '.' when face is "laugh" or "angry" => "!",
            _ => $"{sign}",
        }));
        return
        [
            .. from face in Speech.Faces
               from shape in Shapes
               select new Utterance(BundleOf(who.Id), Cue(who, face, shape.Name), [who.Id], face, Words(shape.Phrase, face))
               {
                   // Loaded sheets are known by their names alone: the usual one would displace the member's greetings.
                   Sheet = $"Talk.chara{who.Id}",
               },
        ];
    }

    static string Cue(Role who, string face, string shape) => $"talk_{who.Id:D3}_{face}_{shape}";

    static string ForPage(string phrase, int letters) => $"{phrase}_{letters}";
}
