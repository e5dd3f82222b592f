/*
 * Reads the .csv files of a folder into tables and tests, while it is constructed, how they refer
 * to each other. Unreadable files, broken references and repeated keys are collected in Faults, so
 * whoever makes the object has to look there before relying on it. Afterwards the indexer gives a
 * table's lines, and All and ById turn lines into messages. References are found by column name
 * through Links, and by a line's resource or reward type through Resources.
 */
using Lanelight.Protocol;

namespace Lanelight.Studio.World;

/// <summary>All tables of a folder, by name, with every reference between them tested.</summary>
public sealed class Tables
{
    /// <summary>Columns that name an entry of another table by its first column, wherever they stand.</summary>
    static readonly Dictionary<string, string> Links = new()
    {
        ["areaId"] = "areas",
        ["attribute"] = "attributes",
        ["bandId"] = "bands",
        ["cards"] = "cards",
        ["characterId"] = "characters",
        ["characterIds"] = "characters",
        ["characters"] = "characters",
        ["degreeId"] = "degrees",
        ["eventId"] = "events",
        ["featured"] = "cards",
        ["gachaId"] = "gachas",
        ["loginBonusId"] = "login_bonuses",
        ["material"] = "items",
        ["members"] = "characters",
        ["rarity"] = "rarities",
        ["shop"] = "shops",
        ["spawnPoint"] = "spawn_points",
        ["transitionId"] = "events",
    };

    /// <summary>
    /// A type that the game knows but that isn't listed here is accepted without looking up its id.
    /// </summary>
    static readonly Dictionary<string, string> Resources = new()
    {
        ["costume"] = "costumes",
        ["degree"] = "degrees",
        ["event_item"] = "event_items",
        ["gacha_ticket"] = "gacha_tickets",
        ["item"] = "items",
        ["music"] = "songs",
        ["practice_ticket"] = "tickets",
        ["situation"] = "cards",
        ["stamp"] = "stamps",
    };

    /// <summary>Here several lines share their first column; everywhere else it is their number or name alone.</summary>
    static readonly string[] Grouped =
    [
        "badge_offers", "event_rewards", "event_stories", "experience", "login_bonus_days", "newcomer", "payments", "presents",
        "profile_words", "regular", "skill_experience", "upgrades", "live_drops", "live_rewards",
    ];

    readonly string folder;
    readonly Dictionary<string, Table> tables;
    /// <summary>
    /// The first cell of each line, by table and as text, so a reference written 07 doesn't find 7.
    /// </summary>
    readonly Dictionary<string, HashSet<string>> keys;

    internal Faults Faults { get; } = new();

    public Tables(string folder)
    {
        this.folder = folder;
        var read = new List<Table>();
        foreach (var file in Directory.EnumerateFiles(folder, "*.csv").Order(StringComparer.Ordinal))
            Faults.Try(() => read.Add(new Table(file)));
        tables = read.ToDictionary(table => Path.GetFileNameWithoutExtension(table.File));
        keys = tables.ToDictionary(
            table => table.Key, table => table.Value.Entries.Select(entry => entry[table.Value.Columns[0]]).ToHashSet());

        // With a table unread, each reference to it would be a false fault, so the tests below
        // wait until all files can be read. Both dictionaries are filled by now, so the indexer
        // works either way.
        if (Faults.All.Count > 0)
            return;
        foreach (var (name, table) in tables)
        {
            // CheckLinks throws at the first broken reference, so a line gives one such fault at a
            // time.
            foreach (var entry in table.Entries)
                Faults.Try(() => CheckLinks(name, table, entry));
            if (!Grouped.Contains(name))
                foreach (var same in table.Entries.GroupBy(entry => entry[table.Columns[0]]).Where(group => group.Count() > 1))
                    Faults.Add(same.Last().Fault($"'{same.Key}' is there twice"));
        }
    }

    public IReadOnlyList<Entry> this[string table] => tables.TryGetValue(table, out var found)
        ? found.Entries
        : throw new BadAssetException($"{folder}/{table}.csv", 1, "the table is missing");

    /// <summary>Messages straight from the table's columns.</summary>
    public IEnumerable<T> All<T>(string table) where T : new() => this[table].Select(entry => entry.As<T>());

    /// <summary>The same by their key, in the table's order.</summary>
    public OrderedDictionary<uint, T> ById<T>(string table, Func<T, uint> key) where T : new() => ById(table, key, entry => entry.As<T>());

    /// <summary>
    /// A line that fails is named in Faults and left out, so the result can be shorter than the
    /// table. Add refuses a key that is already there.
    /// </summary>
    public OrderedDictionary<uint, T> ById<T>(string table, Func<T, uint> key, Func<Entry, T> make)
    {
        var all = new OrderedDictionary<uint, T>();
        foreach (var entry in this[table])
            Faults.Try(() =>
            {
                var made = make(entry);
                all.Add(key(made), made);
            });
        return all;
    }

    void CheckLinks(string name, Table table, Entry entry)
    {
        // A table's own column is skipped, as there it is the key. A cell can hold several ids
        // parted by spaces, and an empty one refers to nothing.
        foreach (var column in table.Columns)
            if (Links.TryGetValue(column, out var target) && target != name)
                foreach (var id in entry.Words(column))
                    Check(entry, target, id);

        foreach (var kind in new[] { "resource", "reward" })
            if (table.Columns.Contains(kind + "Type"))
            {
                // Where a table has such a type column, an empty cell in it is a fault. The type
                // 'situation' with the id 12 looks for 12 in cards.
                var type = entry[kind + "Type"];
                if (!Enum.TryParse<GameDefine.ResourceType>(type, out _))
                    throw entry.Fault($"'{type}' is no kind of reward");
                if (Resources.TryGetValue(type, out var target))
                    Check(entry, target, entry[kind + "Id"]);
            }
    }

    void Check(Entry entry, string table, string id)
    {
        if (!keys.TryGetValue(table, out var ids))
            throw entry.Fault($"there is no table {table}.csv to look '{id}' up in");
        if (!ids.Contains(id))
            throw entry.Fault($"{table}.csv has no '{id}'");
    }
}
