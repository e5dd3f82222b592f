/*
 * Turns the text of one line into one Beat. Read chooses by the line's shape between speech,
 * narration and a bracketed direction; speech and narration meet in Page, while directions go
 * through Direction and, when they begin with a figure's name, on to Business. Names of roles,
 * places, cues, costumes, faces and motions are looked up in the Vocabulary on the way, and an
 * unknown one is thrown as line.Wrong. The reader keeps no state of its own between calls.
 */
using System.Text.RegularExpressions;
using Lanelight.Protocol;
using static Lanelight.Protocol.ScenarioCharacterLayout;
using static Lanelight.Protocol.ScenarioSnippetCharacterLayout;
using static Lanelight.Protocol.ScenarioSnippetSpecialEffect;

namespace Lanelight.Studio.Stories;

/// <summary>Reads one line of a play: speech, narration, or a stage direction in brackets.</summary>
sealed partial class BeatReader(Vocabulary known, Line line)
{
    /// <summary>
    /// Passed to Effect as its Seconds. The flashbacks and captions pass none, so theirs stay 0.
    /// </summary>
    const float FadeSeconds = 0.6f, ShakeSeconds = 0.4f;
    const int LongestCaption = 40;

    /// <summary>
    /// Order matters: brackets and '&gt;' are tried before the colon, so a direction or narration
    /// may contain one. Speech splits at the first colon only, leaving later ones in the words; a
    /// line with nothing before its colon falls through to the error.
    /// </summary>
    public Beat Read() => line.Text switch
    {
        ['(', .. var direction, ')'] => Direction(direction.Split(' ', StringSplitOptions.RemoveEmptyEntries)),
        ['>', .. var words] => Page([Role.Narrator], [], words),
        var text when text.Split(':', 2) is [not "" and var head, var words] => Speech(head, words),
        _ => throw line.Wrong("expected 'Who face: words', '> narration' or '(a stage direction)'"),
    };

    public Place PlaceOf(string name) => known.Places[OneOf(known.Places.Keys, name, "place")];

    public string MusicOf(string cue) => OneOf(known.Music, cue, "music");

    Say Speech(string head, string words)
    {
        // "Ann+Ben smile off" gives the speakers Ann and Ben and the manner [smile, off]. Names
        // are joined by '+' without spaces, because the first space ends the speakers.
        var parts = head.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var speakers = parts[0].Split('+').Select(RoleOf).ToArray();
        return speakers.Length <= Stage.Room ? Page(speakers, parts[1..], words) : throw line.Wrong($"at most {Stage.Room} speak at once");
    }

    Say Page(Role[] speakers, string[] manner, string words)
    {
        var (text, changes) = ("", new List<(int, Acting)>());
        foreach (var (i, piece) in Change().Split(words.Trim()).Index())
        {
            // Split puts what the regex captures between the words, so even pieces are words and
            // odd ones are faces or motions. "Hi {smile} there" gives "Hi ", "smile", "there": the
            // change is stored at 3 letters and the text becomes "Hi there". {you} is not matched,
            // so it stays in an even piece.
            if (i % 2 == 0)
                text += piece.Replace("{you}", ScenarioSnippetTalk.UserName);
            else if (text.Contains(ScenarioSnippetTalk.UserName))
                throw line.Wrong("a face can't change after {you}: nobody knows how many letters the name has");
            else
                changes.Add((text.Length, ActingOf(piece.Split(' '))));
        }
        // Reached also by a line that holds only changes, such as "{smile}".
        if (text == "")
            throw line.Wrong("there are no words");
        // "off" is a flag, not an acting; ActingOf would look it up as a face or motion.
        var acting = ActingOf(manner.Where(word => word != "off"));
        return new(speakers, acting, manner.Contains("off"), known.Page.Fit(QuotationMarks.Printed(text), line), [.. changes]);
    }

    /// <summary>
    /// The fixed forms must stay above the case that takes any first word as a figure, or "place"
    /// and "wait" would be looked up as roles.
    /// </summary>
    Beat Direction(string[] words) => words switch
    {
        ["place", var name] => new Cut(PlaceOf(name), IsStill: false),
        ["still", var name] => new Cut(PlaceOf(name), IsStill: true),
        ["caption", _, ..] => Caption(string.Join(' ', words[1..])),
        ["music", var cue] => new Play(Music: MusicOf(cue)),
        ["sound", var cue] => new Play(Sound: OneOf(known.Sounds, cue, "sound")),
        ["black", "out"] => new Effect(EffectType.BlackOut, FadeSeconds),
        ["black", "in"] => new Effect(EffectType.BlackIn, FadeSeconds),
        ["white", "out"] => new Effect(EffectType.WhiteOut, FadeSeconds),
        ["white", "in"] => new Effect(EffectType.WhiteIn, FadeSeconds),
        ["shake"] => new Effect(EffectType.ShakeScreen, ShakeSeconds),
        ["shake", "window"] => new Effect(EffectType.ShakeWindow, ShakeSeconds),
        ["flashback"] => new Effect(EffectType.FlashbackIn),
        ["flashback", "ends"] => new Effect(EffectType.FlashbackOut),
        ["wait", var time] => new Wait(float.TryParse(time, out var seconds) && seconds is > 0 and <= 10
            ? seconds
            : throw line.Wrong("wait needs a number of seconds, up to 10")),
        ["ask", "name"] => new AskName(),
        ["choice", _, ..] => new Choice(string.Join(' ', words[1..]).Split('|', StringSplitOptions.TrimEntries)),
        ["all", "wear", var wear] => Dressing([.. known.Roles.Values.Where(role => Owns(role, wear))], wear),
        [var who, _, ..] => Business(FigureOf(who), words[1..]),
        _ => throw line.Wrong($"there is no stage direction {line.Text}"),
    };

    /// <summary>A direction for one figure.</summary>
    Beat Business(Role who, string[] words)
    {
        // At least one word is left here, since Direction demands one after the name. "moves left
        // fast" becomes Fast with [moves, left]. Act gets the words uncut, so there a speed word
        // has to be a known face or motion.
        var speed = words[^1] switch { "fast" => MoveSpeedType.Fast, "slowly" => MoveSpeedType.Slow, _ => MoveSpeedType.Normal };
        return (speed == MoveSpeedType.Normal ? words : words[..^1]) switch
        {
            ["enters"] => new Enter(who, Side.None, speed),
            ["enters", var side] => new Enter(who, SideOf(side), speed),
            ["moves", var side] => new Move(who, SideOf(side), speed),
            ["leaves"] => new Leave(who, speed),
            ["wears", var wear] => Dressing(Owns(who, wear) ? [who] : [], wear),
            _ => new Act(who, ActingOf(words)),
        };
    }

    Effect Caption(string text) => text.Length <= LongestCaption
        ? new(EffectType.Telop, Text: text)
        : throw line.Wrong($"a caption has at most {LongestCaption} letters");

    /// <summary>
    /// Both callers pass no owners when nobody named has the costume, which makes the empty array
    /// the sign of a wrong name.
    /// </summary>
    Dress Dressing(Role[] owners, string wear) =>
        owners is [] ? throw line.Wrong($"there is no such costume '{wear}'") : new(owners, wear);

    bool Owns(Role role, string wear) => known.Costumes.Contains(role.CostumeKey(wear));

    /// <summary>
    /// Words may come in either order, and a later face or motion replaces an earlier one. A name
    /// that is both counts as a face. Faces are added to the motions only so that the error lists
    /// both: a known face never gets that far.
    /// </summary>
    Acting ActingOf(IEnumerable<string> words) => words.Aggregate(new Acting(), (acting, word) =>
        known.Faces.Contains(word)
            ? acting with { Face = word }
            : acting with { Motion = OneOf(known.Motions.Concat(known.Faces), word, "face or motion") });

    Side SideOf(string word) => word switch
    {
        "left" => Side.Left,
        "centre" => Side.Center,
        "right" => Side.Right,
        _ => throw line.Wrong($"there is no side '{word}'; there are left, centre, right"),
    };

    /// <summary>
    /// Accepts roles without a figure, who may speak; FigureOf is the stricter check for
    /// directions.
    /// </summary>
    Role RoleOf(string name) => known.Roles.GetValueOrDefault(name) ?? throw line.Wrong($"'{name}' isn't in {Vocabulary.CastFile}");

    Role FigureOf(string name) => known.Roles.GetValueOrDefault(name) is { HasFigure: true } role
        ? role
        : throw line.Wrong($"'{name}' is neither a stage direction nor somebody with a figure");

    string OneOf(IEnumerable<string> names, string name, string what) =>
        names.Contains(name) ? name : throw line.Wrong($"there is no {what} '{name}'; there are {string.Join(", ", names)}");

    /// <summary>A face or motion in braces, inside the words.</summary>
    [GeneratedRegex(@"\{(?!you\})([^{}]*)\} ?")]
    private static partial Regex Change();
}
