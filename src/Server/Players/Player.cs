using System.Reflection;
using Lanelight.Protocol;

namespace Lanelight.Server.Players;

/// <summary>
/// A player while a call works on them. Whatever the call changes in their tables is saved with it, and sent back to
/// the game, which replaces a table whole.
/// </summary>
sealed partial class Player
{
    static readonly Dictionary<string, PropertyInfo> AllTables = typeof(SuiteUserGetResponse).GetProperties().ToDictionary(table => table.Name);
    static readonly QovProtoSerializer Codec = new();
    static readonly QovSerializer Serializer = new();

    readonly Store store;
    readonly World world;
    readonly Dictionary<string, byte[]> saved;

    public Player(Store store, World world, ulong id)
    {
        (this.store, this.world, Id) = (store, world, id);
        saved = store.List(row => (Name: row.GetString(0), Content: row.GetFieldValue<byte[]>(1)),
            "SELECT name, content FROM tables WHERE player = ?1", id).ToDictionary(table => table.Name, table => table.Content);
        foreach (var (name, content) in saved)
            if (AllTables.TryGetValue(name, out var table))
                table.SetValue(Tables, Codec.Deserialize(Codec.GetKeyImpl(table.PropertyType), null, new ProtoReader(content)));
    }

    public ulong Id { get; }

    public SuiteUserGetResponse Tables { get; private set; } = new();

    public UserRegistration Registration => Tables.user!.userRegistration!;

    public UserGamedata Gamedata => Tables.user!.userGamedata!;

    /// <summary>Makes a new player of one who owns nothing.</summary>
    public void Begin(ulong now)
    {
        Tables = world.Newcomer();
        Registration.userId = Gamedata.userId = Id;
        Registration.userName ??= "";
        foreach (var card in Tables.userSituationMap!.entries!.Values)
            card.createdAt = now;
    }

    /// <summary>Saves what has changed since the last time, and returns those tables.</summary>
    public SuiteUserGetResponse Save()
    {
        var changed = new SuiteUserGetResponse();
        foreach (var (name, table) in AllTables)
        {
            if (table.GetValue(Tables) is not { } rows)
                continue;
            var content = Serializer.Serialize(rows);
            if (saved.TryGetValue(name, out var old) && old.AsSpan().SequenceEqual(content))
                continue;
            saved[name] = content;
            store.Do("INSERT OR REPLACE INTO tables VALUES (?1, ?2, ?3)", Id, name, content);
            table.SetValue(changed, rows);
        }
        return changed;
    }
}
