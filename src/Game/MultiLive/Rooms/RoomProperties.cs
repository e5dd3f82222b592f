using Lanelight.Protocol.Rooms;

namespace Lanelight.MultiLive.Rooms;

/// <summary>The local copy of a player's or a room's properties. A write stays here until the table is pushed.</summary>
public sealed class RoomProperties
{
    readonly Dictionary<string, RoomValue> values = [];
    readonly HashSet<string> unpushed = [];
    readonly Queue<Dictionary<string, RoomValue>> unanswered = [];
    bool isPushWanted;

    /// <summary>Null for a key that is absent. Another member may have written any type: test it, don't cast.</summary>
    public object? this[string key]
    {
        get => values.GetValueOrDefault(key)?.Value;
        set
        {
            values[key] = RoomValue.Of(value);
            unpushed.Add(key);
        }
    }

    /// <summary>Whether a push with everything that was written is still on its way.</summary>
    public bool IsBeingPushed => unanswered.Count > 0 && unpushed.Count == 0;

    /// <summary>Whether another push is wanted, and all earlier ones have been answered.</summary>
    internal bool IsPushDue => isPushWanted && unanswered.Count == 0;

    /// <summary>Empty for a key that is absent or holds no text.</summary>
    public string Text(string key) => this[key] as string ?? "";

    /// <summary>0 for a key that is absent or holds no integer.</summary>
    public int Int(string key) => values.GetValueOrDefault(key)?.Int ?? 0;

    /// <summary>An id in decimal digits; 0 for anything else.</summary>
    public uint Id(string key) => uint.TryParse(Text(key), out var id) ? id : 0;

    public bool Contains(string key) => values.ContainsKey(key);

    public void Clear()
    {
        values.Clear();
        unpushed.Clear();
    }

    internal Dictionary<string, RoomValue> Copy() => new(values);

    /// <summary>The whole table, for a push that the service will answer.</summary>
    internal Dictionary<string, RoomValue> Push()
    {
        var table = Copy();
        unpushed.Clear();
        isPushWanted = false;
        unanswered.Enqueue(table);
        return table;
    }

    internal void WantPush() => isPushWanted = true;

    /// <summary>Keeps the keys that are unpushed or on their way: at the service, those writes come after this change.</summary>
    internal void Merge(Dictionary<string, RoomValue> changes, bool answersPush = false)
    {
        if (answersPush)
            unanswered.TryDequeue(out _);
        foreach (var (key, value) in changes)
            if (!unpushed.Contains(key) && !unanswered.Any(table => table.ContainsKey(key)))
                values[key] = value;
    }
}
