using System.Reflection;
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Events;
using Lanelight.Server.Home;
using Lanelight.Server.Presents;
using Lanelight.Server.Town;

namespace Lanelight.Server.Players;

/// <summary>
/// A player while a call works on them. Whatever the call changes in their tables is saved with it, and sent back to
/// the game, which replaces a table whole.
/// </summary>
sealed partial class Player
{
    static readonly QovProtoSerializer Codec = new();
    static readonly QovSerializer Serializer = new();
    static readonly (PropertyInfo Table, int Key)[] AllTables =
        [.. typeof(SuiteUserGetResponse).GetProperties().Select(table => (table, Codec.GetKeyImpl(table.PropertyType)))];

    readonly Call call;
    readonly Dictionary<string, byte[]> saved;

    Player(Call call, ulong id, SuiteUserGetResponse tables, Dictionary<string, byte[]> saved) =>
        (this.call, Id, Tables, this.saved) = (call, id, tables, saved);

    public ulong Id { get; }

    /// <summary>Every table is there, if only as an empty one.</summary>
    public SuiteUserGetResponse Tables { get; private set; }

    public UserRegistration Registration => Tables.user!.userRegistration!;

    public UserGamedata Gamedata => Tables.user!.userGamedata!;

    public PresentBox Presents => new(call, this);

    public PlayerTown Town => new(call, this);

    public LoginBonuses LoginBonuses => new(call, this);

    public Titles Titles => new(call, this);

    /// <summary>A table that was added to the game after the player began is as a newcomer has it.</summary>
    public static Player Load(Call call, ulong id)
    {
        var saved = call.Database.List(row => (row.GetString(0), (byte[])row.GetValue(1)),
            "SELECT name, content FROM tables WHERE player = ?1", id).ToDictionary();
        if (saved.Count == 0)
            throw Refusal.NotFound("player");

        var tables = new SuiteUserGetResponse();
        foreach (var (table, key) in AllTables)
        {
            if (!saved.TryGetValue(table.Name, out var content))
                saved[table.Name] = content = table.GetValue(call.World.Newcomer()) is { } rows ? Serializer.Serialize(rows) : [];
            table.SetValue(tables, Codec.Deserialize(key, null, new ProtoReader(content)));
        }
        var player = new Player(call, id, tables, saved);
        player.SortHoldings();
        // Rows that were saved in another order are no change.
        saved[nameof(tables.userItemList)] = Serializer.Serialize(tables.userItemList!);
        saved[nameof(tables.userPracticeTicketList)] = Serializer.Serialize(tables.userPracticeTicketList!);
        saved[nameof(tables.userGachaTicketList)] = Serializer.Serialize(tables.userGachaTicketList!);
        return player;
    }

    /// <summary>One table of a player as it was saved last, without the cost of reading all the others.</summary>
    public static T Peek<T>(Call call, ulong id, string table) => Serializer.Deserialize<T>(
        (byte[]?)call.Database.Find("SELECT content FROM tables WHERE player = ?1 AND name = ?2", id, table) ?? []);

    public static Player Begin(Call call, ulong id)
    {
        var player = new Player(call, id, new(), []);
        player.BeginWith(call.World.Newcomer());
        foreach (var (resource, reason) in call.World.FirstPresents)
            player.Presents.Send(resource, reason);
        if (call.World.HasDemoPlayers)
            player.LoginBonuses.SkipToday();
        return player;
    }

    /// <summary>Replaces all of the player's tables with those of a prepared player.</summary>
    public void BeginWith(SuiteUserGetResponse tables)
    {
        Tables = tables;
        Registration.userId = Gamedata.userId = Id;
        Registration.userName ??= "";
        if (Gamedata.rank == 1 && Registration.tutorialStatus == nameof(TutorialState.end))
            Registration.tutorialEndedAt = call.Now;
        foreach (var card in Tables.userSituationMap!.entries!.Values)
            card.createdAt = call.Now;
        OpenChapters();
        Town.PlaceAll();
        BookBoosts();
    }

    /// <summary>Brings up to the present world what every player has: members' lines, bonds, which stay as grown, and open chapters.</summary>
    public void FollowWorld()
    {
        var newcomer = call.World.Newcomer();
        Tables.userCommonsLookMap = newcomer.userCommonsLookMap;
        Tables.userCharacterProfileLookMap = newcomer.userCharacterProfileLookMap;
        var bonds = Tables.userBondsList!.entries ?? [];
        var missing = newcomer.userBondsList!.entries!.ExceptBy(bonds.Select(own => own.bondsId), bond => bond.bondsId);
        Tables.userBondsList.entries = [.. bonds, .. missing];
        ForgetDroppedChapters();
    }

    public void UseDevice(string? platform, string? model, string? operatingSystem)
    {
        Registration.platform = Texts.OfDevice(platform);
        Registration.deviceModel = Texts.OfDevice(model);
        Registration.operatingSystem = Texts.OfDevice(operatingSystem);
    }

    /// <summary>Puts a table into the call's answer even if it hasn't changed.</summary>
    public void SendAgain(string table) => saved.Remove(table);

    /// <summary>Replaces those tables that a game was once sent with the present ones.</summary>
    public void Renew(SuiteUserGetResponse sent)
    {
        foreach (var (table, _) in AllTables)
            if (table.GetValue(sent) != null)
                table.SetValue(sent, table.GetValue(Tables));
    }

    /// <summary>Saves what has changed, and returns those tables. The call does this when it ends.</summary>
    public SuiteUserGetResponse Save()
    {
        if (!call.Database.IsReadOnly)
        {
            Titles.Grant();
            ExchangeEndpoints.Renew(call, this);
        }
        SortHoldings();
        var changed = new SuiteUserGetResponse();
        foreach (var (table, _) in AllTables)
        {
            if (table.GetValue(Tables) is not { } rows)
                continue;
            var content = Serializer.Serialize(rows);
            if (saved.TryGetValue(table.Name, out var old) && old.AsSpan().SequenceEqual(content))
                continue;
            if (call.Database.IsReadOnly)
                throw new InvalidOperationException($"{table.Name} was changed by an endpoint without {nameof(Endpoint.Changes)}");
            saved[table.Name] = content;
            call.Database.Do("REPLACE INTO tables VALUES (?1, ?2, ?3, checksum(?1 || ?2, ?3))", Id, table.Name, content);
            table.SetValue(changed, rows);
        }
        return changed;
    }

    /// <summary>Materials and tickets stand by their ids, whenever the player got them: the cheapest of a kind come first.</summary>
    void SortHoldings()
    {
        Array.Sort(Tables.userItemList!.entries ?? [], static (a, b) => a.itemId.CompareTo(b.itemId));
        Array.Sort(Tables.userPracticeTicketList!.entries ?? [], static (a, b) => a.practiceTicketId.CompareTo(b.practiceTicketId));
        Array.Sort(Tables.userGachaTicketList!.entries ?? [], static (a, b) => a.gachaTicketId.CompareTo(b.gachaTicketId));
    }
}
