/*
 * Turns the written action sets into data steps for bundles, matching each heading with the
 * casting of the same id. Compiling takes two passes, sketches of all sets first and choreography
 * after, because each set needs the stands of those it may meet. Faults are gathered on the way,
 * and Stop is called before the sets are returned.
 */
using Lanelight.Engine.Formats;
using Lanelight.Protocol;
using Lanelight.Studio.Areas;

namespace Lanelight.Studio.ActionSets;

/// <summary>Compiles what members do on the map. See assets/actionsets/README.md.</summary>
public static class ActionSetSteps
{
    /// <summary>
    /// Whole division makes the groups: sets 0 to 127 go to group0, and set 300 goes to group2.
    /// </summary>
    const int SetsPerBundle = 128;

    public static IEnumerable<IStep> All() => Compile("assets").Select(set => new ReadyStep(
        $"actionset/group{set.actionSetId / SetsPerBundle}", ActionSetData.AssetName(set.actionSetId), AssetType.Data,
        new QovSerializer().Serialize(set)));

    /// <exception cref="BadAssetsException">Lines that can't be played, sets that are missing, sets that no table names.</exception>
    public static List<ActionSetData> Compile(string assets)
    {
        // Ordinal order keeps the sets in the same order whatever the machine's language.
        var files = Directory.EnumerateFiles($"{assets}/actionsets", "*.txt").Order(StringComparer.Ordinal);
        var motions = Line.Read($"{assets}/skeletons/people/town.txt")
            .Where(line => line.Name == "animation").Select(line => line.Words[1]);
        return Compile(files.SelectMany(Line.Read), Casting.Read($"{assets}/world", AreaFile.All($"{assets}/areas")), [.. motions]);
    }

    public static List<ActionSetData> Compile(IEnumerable<Line> headings, IEnumerable<Casting> castings, HashSet<string> motions)
    {
        var (faults, unwritten) = (new Faults(), castings.ToDictionary(casting => casting.Id));
        List<Sketch> sketches = [];
        foreach (var heading in headings)
            faults.Try(() => sketches.Add(new Sketch(heading, Take(unwritten, heading), motions)));
        // Take removes a casting before its sketch is made, so a set whose sketch failed isn't
        // reported here a second time.
        foreach (var casting in unwritten.Values)
            faults.Add(casting.Fault($"nobody has written the action set {casting.Id}"));

        List<ActionSetData> sets = [];
        foreach (var sketch in sketches)
            faults.Try(() =>
            {
                var neighbours = sketches.FindAll(other => other.Casting.MayMeet(sketch.Casting));
                // Each pair is compared once, from the set with the higher id: 5 and 9 are
                // compared while 9 is compiled. This counts on MayMeet answering alike both ways.
                foreach (var other in neighbours.Where(other => other.Casting.Id < sketch.Casting.Id))
                    faults.Try(() => KeepApart(sketch, other));
                var ways = new Ways(sketch.Casting.Area, [.. neighbours.SelectMany(other => other.Stands).Select(stand => stand.Cell)]);
                sets.Add(new Choreographer(sketch, ways, motions).Compile());
            });
        faults.Stop();
        return sets;
    }

    static Casting Take(Dictionary<uint, Casting> unwritten, Line heading) =>
        heading.Words is not (["set", _] or ["set", _, "shop", _]) ? throw heading.Wrong("expected: set ID, perhaps followed by shop ID")
        : unwritten.Remove((uint)heading.Int(1), out var casting) ? casting
        : throw heading.Wrong($"the action set {heading.Words[1]} is written twice, or no table of the world names it");

    /// <summary>Sets run by themselves, so none may stop on a cell where another one stops, nor right before or behind it.</summary>
    static void KeepApart(Sketch sketch, Sketch other)
    {
        foreach (var (cell, line) in sketch.Stands)
            if (other.Stands.Find(stand => Cover(stand.Cell - cell)) is { Line: { } taken })
                throw line.Wrong($"{cell.x},{cell.y} is taken or hidden by set {other.Casting.Id} ({taken.File}, line {taken.Number})");

        // With a stand on 4,7 the cells 3,6 and 4,7 and 5,8 are refused, while 5,7 and 4,8 stay
        // free.
        static bool Cover(IntVector2 apart) => apart.x == apart.y && Math.Abs(apart.x) <= 1;
    }
}
