/*
 * Turns the area texts into build steps, after checking them against the world's tables. All reads
 * the areas, runs Check over the whole set and then strings together the steps of each area: its
 * data, its ground and an atlas of its scenery. A fault is thrown as an exception that blames the
 * line of the text or table where it shows, and the first one ends the run.
 */
using Lanelight.Engine.Formats;
using Lanelight.Protocol;
using Lanelight.Studio.Pictures;
using Lanelight.Studio.World;

namespace Lanelight.Studio.Areas;

/// <summary>A bundle for each area: its compiled text, its ground and its scenery.</summary>
public static class AreaSteps
{
    const string Pictures = "assets/pictures/town";
    const float GroundScale = 1, PiecesScale = 1.25f;

    public static IEnumerable<IStep> All()
    {
        var areas = AreaFile.All();
        Check(areas, "assets/world");
        // SelectMany is lazy: the tables are checked when All is called, but a missing picture
        // shows only when the steps are run through.
        return areas.SelectMany(StepsOf);
    }

    /// <summary>Areas and the world's tables must name the same areas, spawn points and shops.</summary>
    public static void Check(IReadOnlyList<AreaFile> areas, string world)
    {
        var rows = new Table($"{world}/areas.csv").Entries;
        // Maps each area's id to the chapter that opens it. ToDictionary throws if the table has
        // an id twice.
        var opensWith = rows.ToDictionary(row => row.Number("areaId"), row => row.As<MasterArea>().OpeningChapter());
        foreach (var area in areas)
        {
            if (!opensWith.ContainsKey(area.Id))
                throw area.Heading.Wrong($"areas.csv has no area {area.Id}");
            // Of two areas with the same id, the one later in the list is blamed.
            if (areas.First(other => other.Id == area.Id) is var first && first != area)
                throw area.Heading.Wrong($"{first.Name} is area {area.Id} already");
            CheckExits(area, opensWith);
            CheckAgainst(new Table($"{world}/spawn_points.csv"), area, area.Data.spawns, spawn => spawn.name);
            CheckAgainst(new Table($"{world}/shops.csv"), area, area.Data.shops, shop => $"{shop.id}");
        }
        // The other direction: every row of the table needs a text as well.
        if (rows.FirstOrDefault(row => areas.All(area => area.Id != row.Number("areaId"))) is { } unwritten)
            throw unwritten.Fault($"no text in {AreaFile.Folder} is this area");
    }

    static void CheckExits(AreaFile area, Dictionary<uint, uint> opensWith)
    {
        foreach (var exit in area.Data.exits)
        {
            // The area's own id is refused too, so an exit can't lead back into its own area.
            if (!opensWith.TryGetValue(exit.id, out var chapter) || exit.id == area.Id)
                throw area.LineOf(exit).Wrong($"{exit.id} is no other area of areas.csv");
            // From an area that opens in chapter 2, exits to those of chapters 1 and 2 pass, and
            // one to chapter 3 fails.
            if (chapter > opensWith[area.Id])
                throw area.LineOf(exit).Wrong($"the exit would lead into area {exit.id} before the story has opened it");
        }
    }

    /// <summary>Each of the table's rows for this area stands in it once, and nothing else does.</summary>
    static void CheckAgainst(Table table, AreaFile area, List<AreaObject> placed, Func<AreaObject, string> keyOf)
    {
        // Holds the keys from the table's first column and is crossed off as objects are found. A
        // second object with the same key finds nothing left to remove and fails, and what remains
        // at the end was never placed.
        var missing = table.Entries.Where(row => row.Number("areaId") == area.Id).Select(row => row[table.Columns[0]]).ToList();
        foreach (var each in placed)
            if (!missing.Remove(keyOf(each)))
                throw area.LineOf(each).Wrong($"'{keyOf(each)}' stands here twice, or {table.File} doesn't have it in this area");
        if (missing is [var first, ..])
            throw area.Heading.Wrong($"'{first}' of {table.File} has no place in this area");
    }

    static IEnumerable<IStep> StepsOf(AreaFile area)
    {
        // The bundle goes by the area's id, but the picture folder by the name of its text file,
        // so renaming one means renaming the other.
        var (bundle, folder) = (AreaData.BundleOf(area.Id), $"{Pictures}/{area.Name}");
        string FileOf(AreaObject piece) => $"{folder}/pieces/{piece.name}.svg";

        yield return new ReadyStep(bundle, AreaData.AssetOf(area.Id), AssetType.Data, new QovSerializer().Serialize(area.Data));
        if (!File.Exists($"{folder}/ground.svg"))
            throw area.Heading.Wrong($"there is no {folder}/ground.svg");
        // Checked before the atlas step is handed out, so that the fault names the scenery line
        // and not just a file.
        if (area.Data.scenery.Find(piece => !File.Exists(FileOf(piece))) is { } undrawn)
            throw area.LineOf(undrawn).Wrong($"there is no {FileOf(undrawn)}");
        yield return new TilesStep(bundle, AreaData.GroundAsset, $"{folder}/ground.svg", GroundScale);
        // A piece that stands in several places is drawn from one picture: three trees need
        // "tree.svg" in the atlas once.
        yield return new AtlasStep(bundle, AreaData.PiecesAsset, [.. area.Data.scenery.Select(FileOf).Distinct()], PiecesScale);
    }
}
