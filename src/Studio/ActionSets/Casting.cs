using Lanelight.Studio.Areas;
using Lanelight.Studio.World;

namespace Lanelight.Studio.ActionSets;

/// <summary>What the world's tables say of an action set.</summary>
/// <param name="Members">Their ids, by their first names.</param>
/// <param name="Fault">Blames the table's line.</param>
public sealed record Casting(uint Id, AreaFile Area, Dictionary<string, uint> Members, Func<string, BadAssetException> Fault)
{
    /// <summary>The thing that it is about, if any.</summary>
    public (int Category, string SpawnPoint)? Thing { get; init; }

    public static IEnumerable<Casting> Read(string world, List<AreaFile> areas)
    {
        IEnumerable<Entry> Rows(string table) => new Table($"{world}/{table}.csv").Entries;
        var names = Rows("characters").ToDictionary(row => row["characterId"], row => row["firstName"]);

        foreach (var row in Rows("action_sets"))
            yield return Cast(row, row.Number("actionSetId"), area => area.Id == row.Number("areaId"), row.Words("characterIds"));
        foreach (var row in Rows("area_items"))
            foreach (var (index, members) in row["talks"].Split('/').Index())
            {
                var (category, point) = (row.Number("categoryId"), row["spawnPoint"]);
                var id = Town.TalkAbout(category * 10 + (uint)index + 1);
                yield return Cast(row, id, area => area.Data.spawns.Exists(spawn => spawn.name == point), members.Split(' '))
                    with
                { Thing = ((int)category, point) };
            }

        Casting Cast(Entry row, uint id, Predicate<AreaFile> isItsArea, string[] members) => new(
            id,
            areas.Find(isItsArea) ?? throw row.Fault($"no text in {AreaFile.Folder} has the area of the action set {id}"),
            members.Distinct()
                .ToDictionary(who => names.GetValueOrDefault(who) ?? throw row.Fault($"characters.csv has no '{who}'"), uint.Parse),
            row.Fault);
    }

    /// <summary>Whether both can be on the map at once: nobody is in two sets, and a spawn point has one talk at a time.</summary>
    public bool MayMeet(Casting other) => Area == other.Area && !Members.Keys.Any(other.Members.ContainsKey)
        && (Thing == null || Thing.Value.SpawnPoint != other.Thing?.SpawnPoint);
}
