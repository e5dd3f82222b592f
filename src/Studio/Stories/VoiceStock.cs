using Lanelight.Studio.Sounds;

namespace Lanelight.Studio.Stories;

/// <summary>
/// The phrases that a member speaks in every story: for each tone a short, a middling and a long one, and a question, all made of
/// the member's own syllables. A page takes the one that fits, so that writing more costs no recordings.
/// </summary>
public static class VoiceStock
{
    /// <summary>Each letter of a phrase is a syllable.</summary>
    static readonly (string Name, string Phrase)[] Shapes =
        [("short", "oo o."), ("middle", "oo o ooo oo."), ("long", "o oo ooo o. oo o oo oo."), ("question", "o oo oo o?")];

    const int ShortLetters = 22, MiddleLetters = 60;

    public static string BundleOf(int characterId) => $"sound/voice/scenario/stock/chara{characterId}";

    public static string CueFor(Role who, string face, string words) => Cue(who, Moods.ToneOf(face), words switch
    {
        [.., '?'] and { Length: <= MiddleLetters } => "question",
        { Length: <= ShortLetters } => "short",
        { Length: <= MiddleLetters } => "middle",
        _ => "long",
    });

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
}
