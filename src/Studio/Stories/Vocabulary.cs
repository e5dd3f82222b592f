/*
 * Gathers the names that a play may use, so that a script can be checked while it is read. Read
 * takes them from the cast and places files and from the tables of the music, effect and
 * half-figure code. Roles and places are checked against those other sources on the way: a role
 * with a figure needs a voice and syllables, a place needs a drawing and music that exist. The
 * first line that fails ends the reading, unlike in StorySteps.Compile, which gathers faults.
 */
using Lanelight.Studio.HalfFigures;
using Lanelight.Studio.Songs;
using Lanelight.Studio.Sounds;

namespace Lanelight.Studio.Stories;

/// <summary>Somebody who may speak. Id 0 has a name plate, but neither figure nor voice.</summary>
public sealed record Role(int Id, string Name, string[] Syllables)
{
    public static readonly Role Narrator = new(0, "", []);

    public bool HasFigure => Id != 0;

    /// <summary>
    /// Id 7 in "casual" gives "007_casual".
    /// </summary>
    public string CostumeKey(string wear) => $"{Id:D3}_{wear}";
}

/// <summary>Where a scene happens: its picture, and the music that plays unless the scene names another.</summary>
public sealed record Place(string Bundle, string Picture, string Music);

/// <summary>All names that a play may use, read from the files that define them.</summary>
public sealed class Vocabulary
{
    public const string CastFile = "assets/stories/cast.txt", PlacesFile = "assets/stories/places.txt";

    public const string EverydayWear = "casual";

    /// <summary>The sheets of effects that are loaded while a scene plays.</summary>
    static readonly string[] Sheets = ["CommonSE", "StorySE"];

    public required IReadOnlyDictionary<string, Role> Roles { get; init; }
    public required IReadOnlyDictionary<string, Place> Places { get; init; }
    public required IReadOnlyCollection<string> Faces { get; init; }
    public required IReadOnlyCollection<string> Motions { get; init; }
    public required IReadOnlyCollection<string> Music { get; init; }
    public required IReadOnlyCollection<string> Sounds { get; init; }

    /// <summary>Resource keys, such as "016_lantern".</summary>
    public required IReadOnlyCollection<string> Costumes { get; init; }

    public required TalkPage Page { get; init; }

    public static Vocabulary Read()
    {
        // Only a theme in a bundle of its own name under sound/scenario/bgm can play in a scene.
        // The list is made first because places are checked against it.
        string[] music = [.. Theme.Find().Where(theme => theme.Bundle == $"sound/scenario/bgm/{theme.Name}").Select(theme => theme.Name)];
        var pictures = Row.Read("assets/pictures/bundles.txt").ToList();
        var voices = Cast.Read();
        return new()
        {
            Roles = ByName(CastFile, line => RoleIn(line, voices)),
            Places = ByName(PlacesFile, line => PlaceIn(line, pictures, music)),
            Faces = HalfFigureSteps.ExpressionNames,
            Motions = HalfFigureSteps.MotionNames,
            Page = new("assets/fonts/MPLUSRounded1c_500Medium.ttf"),
            Music = music,
            Sounds = [.. EffectTable.Read().Where(effect => Sheets.Contains(effect.Sheet)).Select(effect => effect.Name)],
            Costumes = HalfFigureSteps.CostumeKeys,
        };
    }

    /// <summary>
    /// Keys are the names as written in the file. The line is read before its name is tested, so a
    /// faulty repeat is reported for its content first.
    /// </summary>
    static Dictionary<string, T> ByName<T>(string file, Func<Line, T> read)
    {
        var all = new Dictionary<string, T>();
        foreach (var line in Line.Read(file))
            if (!all.TryAdd(line.Name, read(line)))
                throw line.Wrong($"'{line.Name}' stands here twice");
        return all;
    }

    static Role RoleIn(Line line, IReadOnlyDictionary<int, Timbre> voices)
    {
        // A line holds name, id and syllables. "Old_Man 0" gives a role shown as "Old Man" without
        // figure or syllables, while scripts still find it under "Old_Man".
        var role = new Role(line.Int(1), line.Name.Replace('_', ' '), line.Words[2..]);
        if (role.HasFigure && !voices.ContainsKey(role.Id))
            throw line.Wrong($"{Cast.File} has no voice {role.Id}");
        return role.HasFigure && role.Syllables is [] ? throw line.Wrong($"{role.Name} needs syllables to speak with") : role;
    }

    static Place PlaceIn(Line line, List<Row> pictures, string[] music)
    {
        if (line.Words is not [_, var drawing, var cue])
            throw line.Wrong("a place needs three words: name, drawing, music");
        // Takes the first row that sends this drawing to a bundle beginning with "bg/"; rows that
        // send it elsewhere are passed over. The pattern also makes sure of the three cells that
        // are read below.
        var row = pictures.Find(row => row.Cells is [var file, ['b', 'g', '/', ..], _, ..] && file == $"places/{drawing}.svg")
                  ?? throw line.Wrong($"bundles.txt sends no places/{drawing}.svg to a bundle of backgrounds");
        return music.Contains(cue) ? new(row.Cells[1], row.Cells[2], cue) : throw line.Wrong($"there is no music '{cue}'");
    }
}
