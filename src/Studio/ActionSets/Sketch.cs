/*
 * Reads the lines under an action set's heading into start cues and beats, and stops at the first
 * line that breaks a rule. The constructor drives it all: each line is split into words and
 * balloon text, the words are folded one by one into a cue, and the cue is copied to every member
 * that the line names. Lines with 'at' fill Starts; the others open a beat or, with a leading '&',
 * join the last one. Choreographer builds on what is checked here: every member has a start, and
 * there is at least one beat.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Lanelight.Protocol;
using Lanelight.Studio.Areas;
using static Lanelight.Protocol.ActionSetEmote;

namespace Lanelight.Studio.ActionSets;

/// <summary>The script of one action set, with every name in it checked.</summary>
sealed partial class Sketch
{
    /// <summary>What two lines of a balloon hold.</summary>
    const int LongestText = 48;

    readonly HashSet<string> motions;

    /// <summary>
    /// Casting and motions are set before any line is read, because the names in the lines are
    /// looked up in them.
    /// </summary>
    public Sketch(Line heading, Casting casting, HashSet<string> motions)
    {
        (Heading, Casting, this.motions) = (heading, casting, motions);
        heading.Inner.ForEach(Read);
        if (casting.Members.Keys.FirstOrDefault(who => !Starts.Exists(cue => cue.Who == who)) is { } unplaced)
            throw heading.Wrong($"{unplaced} is in this set, and needs a line '{unplaced} at PLACE'");
        if (Beats.Count == 0)
            throw heading.Wrong("nothing happens in this set");
    }

    public Line Heading { get; }

    public Casting Casting { get; }

    /// <summary>Where each member is when a round begins.</summary>
    public List<Cue> Starts { get; } = [];

    /// <summary>One after another; the cues of one beat happen together.</summary>
    public List<List<Cue>> Beats { get; } = [];

    /// <summary>All cells on which somebody stops.</summary>
    public List<(IntVector2 Cell, Line Line)> Stands { get; } = [];

    AreaFile Area => Casting.Area;

    /// <summary>
    /// The sign of x is required, as it ends the name: "door2+1,0" is the spot "door2" with the
    /// offset 1,0. The sign of y may be left out.
    /// </summary>
    [GeneratedRegex(@"^(?<spot>[a-z_]\w*)((?<x>[+-]\d{1,3}),(?<y>[+-]?\d{1,3}))?$")]
    private static partial Regex PlacePattern { get; }

    void Read(Line line)
    {
        // Only the first colon splits, so a balloon's text may hold others.
        var halves = line.Text.TrimStart('&').Split(':', 2, StringSplitOptions.TrimEntries);
        var words = halves[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var cue = new Cue(line, "") { Text = halves.Length > 1 ? QuotationMarks.Printed(halves[1]) : "" };
        if (cue.Text.Length > LongestText)
            throw line.Wrong($"a balloon holds {LongestText} letters, not {cue.Text.Length}");
        // Each word returns a changed copy of the cue, so a later word of the same kind replaces
        // an earlier one. Words such as "to" take the word after them from the same queue.
        for (var rest = new Queue<string>(words.Skip(1)); rest.Count > 0;)
            cue = Read(cue, rest.Dequeue(), () => rest.TryDequeue(out var next) ? next : throw line.Wrong("the line ends too early"));
        if (cue.Walks && (cue.Motion.Length > 0 || cue.Hides))
            throw line.Wrong("a walk takes no other motion");

        // A line without a name looks up "" here and fails like any unknown member.
        var cues = Members(line, words.FirstOrDefault() ?? "").Select(who => cue with { Who = who }).ToList();
        if (cue.Comes != Cue.Way.None)
            Stands.Add((cue.Place.Cell, line));
        // An 'at' line never becomes a beat. A '&' before the first beat has nothing to join and
        // opens one.
        if (cue.Comes == Cue.Way.At)
            Add(Starts, cues);
        else if (line.Text[0] == '&' && Beats.Count > 0)
            Add(Beats[^1], cues);
        else
            Beats.Add(cues);
    }

    /// <summary>
    /// Choreographer finds a member's cue by name, so a beat may hold only one for each. The names
    /// within the new cues differ already, thanks to Distinct in Members.
    /// </summary>
    static void Add(List<Cue> together, List<Cue> cues)
    {
        if (cues.Find(cue => together.Exists(other => other.Who == cue.Who)) is { } twice)
            throw twice.Line.Wrong($"{twice.Who} can't do two things at once");
        together.AddRange(cues);
    }

    /// <summary>
    /// The order of the cases matters: digits mean a time and capitals a motion before directions
    /// and emotes are tried. The words for coming to a place are parsed as names of Cue.Way, so
    /// renaming one of those changes the script's language.
    /// </summary>
    Cue Read(Cue cue, string word, Func<string> next) => word switch
    {
        "at" or "to" or "runs" or "appears" =>
            cue with { Comes = Enum.Parse<Cue.Way>(word, ignoreCase: true), Place = Floor(cue.Line, next()) },
        "faces" => Faces(cue, next()),
        "keeps" => cue with { Keeps = Motion(cue.Line, next()) },
        "hides" => cue with { Hides = true },
        "uses" => Casting.Thing != null ? cue with { UsesThing = true } : throw cue.Line.Wrong("this set is about no thing"),
        [>= '0' and <= '9', ..] => cue with { Length = Tenths(cue.Line, word) },
        [>= 'A' and <= 'Z', ..] => cue with { Motion = Motion(cue.Line, word) },
        _ when Enum.TryParse<CharacterDirection>(word, ignoreCase: true, out var direction) => cue with { Direction = direction },
        _ when Enum.TryParse<EmoteType>(word, ignoreCase: true, out var emote) && Enum.IsDefined(emote) => cue with { Emote = emote },
        _ => throw cue.Line.Wrong($"'{word}' is no word of an action set; see assets/actionsets/README.md"),
    };

    /// <summary>
    /// A capital marks a member, anything else a place. The place isn't checked with Floor, because
    /// one may look at a blocked cell.
    /// </summary>
    Cue Faces(Cue cue, string target) => char.IsUpper(target[0])
        ? cue with { FacedMember = Member(cue.Line, target) }
        : cue with { FacedCell = Place(cue.Line, target).Cell };

    /// <summary>
    /// "Ann+Ben+Ann" gives two members, each checked when the caller runs through them.
    /// </summary>
    IEnumerable<string> Members(Line line, string word) =>
        word == "all" ? Casting.Members.Keys : word.Split('+').Distinct().Select(who => Member(line, who));

    string Member(Line line, string who) => Casting.Members.ContainsKey(who)
        ? who
        : throw line.Wrong($"'{who}' isn't in this set, which has {string.Join(", ", Casting.Members.Keys)}");

    string Motion(Line line, string name) =>
        motions.Contains(name) ? name : throw line.Wrong($"'{name}' is no motion of skeletons/people/town.txt");

    /// <summary>
    /// "1.5" gives 15 and "2.55" gives 25, since the cast cuts off what is finer than a tenth. The
    /// lower limit keeps the result at 1 or more.
    /// </summary>
    static int Tenths(Line line, string word) =>
        decimal.TryParse(word, CultureInfo.InvariantCulture, out var seconds) && seconds is >= 0.1m and <= 100
            ? (int)(seconds * 10)
            : throw line.Wrong($"'{word}' is no time from 0.1 to 100 seconds");

    Mark Floor(Line line, string word)
    {
        var place = Place(line, word);
        // A thing's cell is refused even where the grid shows free floor; seats are allowed.
        var isOnThing = Area.Data.spawns.Exists(spawn => CellOf(spawn) == place.Cell);
        return Area[place.Cell] == AreaFile.Blocked || isOnThing
            ? throw line.Wrong($"nobody can stand at '{word}': {place.Cell.x},{place.Cell.y} is blocked or off the grid")
            : place;
    }

    Mark Place(Line line, string word)
    {
        var match = PlacePattern.Match(word);
        // "thing" stands for the spawn point of the casting's thing. Area spots are searched
        // before spawn points, so a spot wins if both have the name.
        var name = match.Groups["spot"].Value == "thing" ? Casting.Thing?.SpawnPoint : match.Groups["spot"].Value;
        Mark place = Area.Spots.TryGetValue(name ?? "", out var spot) ? new(spot.Cell, Enum.Parse<CharacterDirection>(spot.Facing, true))
            : Area.Data.spawns.Find(spawn => spawn.name == name) is { } spawn ? new(CellOf(spawn))
            : throw line.Wrong($"'{word}' is no spot of {Area.Heading.File}");
        // An offset drops the spot's facing: with "bench" at 5,6, "bench+1,-2" is 6,4 with no
        // direction.
        return match.Groups["x"].Success
            ? new(place.Cell + new IntVector2(int.Parse(match.Groups["x"].Value), int.Parse(match.Groups["y"].Value)))
            : place;
    }

    /// <summary>
    /// The casts lose nothing, because AreaFile accepts a spawn only on a whole cell.
    /// </summary>
    static IntVector2 CellOf(AreaObject spawn) => new((int)spawn.column, (int)spawn.row);
}
