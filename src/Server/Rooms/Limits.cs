/*
 * Decides whether names, tables, room options and calls from a member are small and well formed
 * enough to take, and estimates the size of events. Tables and call arguments both pass through
 * Fit, which measures them with the same private SizeOf methods that the event estimate uses.
 * Nothing is stored here, so the checks can run in any order.
 */
using Lanelight.Protocol.Rooms;

namespace Lanelight.Server.Rooms;

/// <summary>What the service takes from a member. Any reference in a request may be null, whatever its type says.</summary>
static class Limits
{
    const int LongestName = 100;
    /// <summary>
    /// Bounds table entries, call arguments and a room's listed keys alike.
    /// </summary>
    const int MostEntries = 64;
    const int MostPlayers = 16;

    /// <summary>Sizes count characters, and four for each value or array element.</summary>
    const int LargestTable = 16 * 1024, LargestCall = 4 * 1024;

    public static bool Allow(string? name) => name is { Length: <= LongestName };

    public static bool Allow(Introduction? player) => player != null && Allow(player.Name) && Allow(player.Properties);

    /// <summary>
    /// The pattern also fails for a null room or null ListedKeys, so it must stand before the call
    /// to All.
    /// </summary>
    public static bool Allow(RoomOptions? room) =>
        room is { MaxPlayers: >= 1 and <= MostPlayers, ListedKeys.Length: <= MostEntries }
        && room.ListedKeys.All(Allow) && Allow(room.Properties);

    /// <summary>
    /// IsDefined refuses a number that was cast to the enum but matches none of its names.
    /// </summary>
    public static bool Allow(RoomRequest.Call call) =>
        Enum.IsDefined(call.Target) && Allow(call.Method) && Fit(call.Arguments, LargestCall);

    public static bool Allow(Dictionary<string, RoomValue>? table) =>
        table != null && table.Keys.All(Allow) && Fit(table.Values, LargestTable);

    /// <summary>A new table with the changes, or null if that would break the limits.</summary>
    public static Dictionary<string, RoomValue>? Merge(Dictionary<string, RoomValue> table, Dictionary<string, RoomValue>? changes)
    {
        if (changes == null)
            return null;
        // Changes go into a copy, so a refusal leaves the given table as it was. The merged whole
        // is checked: 60 entries and 5 new keys make 65 and give null, while 5 changes to existing
        // keys can pass.
        var merged = new Dictionary<string, RoomValue>(table);
        foreach (var (key, value) in changes)
            merged[key] = value;
        return Allow(merged) ? merged : null;
    }

    /// <summary>About how many characters an event holds.</summary>
    public static int SizeOf(RoomEvent news) => news switch
    {
        RoomEvent.LobbyJoined lobby => lobby.Rooms.Sum(SizeOf),
        RoomEvent.ListChanged { Listing: { } listing } => SizeOf(listing),
        RoomEvent.RoomJoined room => SizeOf(room.Room.Properties) + room.Players.Sum(SizeOf),
        RoomEvent.PlayerJoined joined => SizeOf(joined.Player),
        RoomEvent.PlayerChanged player => SizeOf(player.Properties),
        RoomEvent.RoomChanged room => SizeOf(room.Properties),
        RoomEvent.Called call => call.Arguments.Sum(SizeOf),
        _ => 0,
    };

    static int SizeOf(RoomListing listing) => SizeOf(listing.Name) + SizeOf(listing.Properties);

    static int SizeOf(PlayerEntry player) => SizeOf(player.Name) + SizeOf(player.Properties);

    static int SizeOf(Dictionary<string, RoomValue> table) => table.Sum(entry => SizeOf(entry.Key) + SizeOf(entry.Value));

    /// <summary>
    /// The order matters: SizeOf reads each value's members, so nulls must be refused before the
    /// sum. A value without a float counts as 0 here and passes; NaN and infinity don't.
    /// </summary>
    static bool Fit(IReadOnlyCollection<RoomValue>? values, int size) =>
        values is { Count: <= MostEntries } && values.All(value => value != null && float.IsFinite(value.Float ?? 0))
        && values.Sum(SizeOf) <= size;

    /// <summary>
    /// A missing text still costs 4, which covers a value that holds a single number. The text
    /// "abc" with two Ints costs 4 + 3 + 8 = 15.
    /// </summary>
    static int SizeOf(RoomValue value) =>
        SizeOf(value.Text) + 4 * (value.Ints?.Length ?? 0) + (value.Texts?.Sum(SizeOf) ?? 0)
        + (value.Map?.Sum(entry => SizeOf(entry.Key) + SizeOf(entry.Value)) ?? 0);

    static int SizeOf(string? text) => 4 + (text?.Length ?? 0);
}
