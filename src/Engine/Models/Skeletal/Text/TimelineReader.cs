/*
 * Turns the indented lines of a text block into timelines, each a channel number with a curve of
 * keys, and collects events on the way. `Read` goes through the lines in order and hands a "use"
 * line to `Used`, which calls `Read` again on a block that `Declare` stored. Other value lines go
 * to `Timelines`, where the second word picks the channel and `Curve` parses the words behind it.
 * A block must be declared before another uses it, and the bones must be complete before slot
 * lines are read, since slot channels are worked out from the bone count.
 */
using System.Numerics;

namespace Lanelight.Engine;

/// <summary>Reads the indented lines of a skin, a pose or an animation: who, what, keys.</summary>
sealed class TimelineReader(List<BoneSetup> bones, List<SlotSetup> slots, List<Skin> skins)
{
    /// <summary>
    /// Holds the lines and not finished timelines, so each use parses them again with the user's
    /// own `isCycle`.
    /// </summary>
    readonly Dictionary<string, SkeletonLine> blocks = [];
    /// <summary>
    /// Names on the present chain of "use" lines; a block that leads back to itself is found here
    /// instead of recursing without end.
    /// </summary>
    readonly HashSet<string> beingUsed = [];

    /// <summary>Lets later blocks use this one's lines.</summary>
    public void Declare(SkeletonLine block)
    {
        if (!blocks.TryAdd(block[1], block))
            throw block.Wrong($"there already is a pose or an animation '{block[1]}'");
    }

    /// <summary>In the order of the text: of two timelines for one value, the later holds.</summary>
    public List<Timeline> Read(SkeletonLine block, bool isCycle, List<SkeletonEvent> events)
    {
        // One bit per skin. All bits are set at first, so lines before any "with" hold for all
        // skins.
        var (timelines, chosen) = (new List<Timeline>(), uint.MaxValue);
        foreach (var line in block.Inner)
        {
            // A "with" replaces the mask for the lines after it: skins 0 and 2 give binary 101.
            // Timelines from a used block keep only the bits that both masks share.
            if (line[0] == "with")
                chosen = Names(line).Aggregate(0u, (bits, name) => bits | 1u << skins.IndexIn(line, name));
            else if (line[0] == "event")
                events.Add(new SkeletonEvent(Share(line, line[1]), line[2], string.Join(' ', line.Words[3..])));
            else
                foreach (var timeline in line[0] == "use" ? Used(line, isCycle) : Timelines(line, isCycle))
                    timelines.Add(timeline with { Skins = timeline.Skins & chosen });
        }
        return timelines;
    }

    /// <summary>The events of what is used stay behind.</summary>
    List<Timeline> Used(SkeletonLine line, bool isCycle)
    {
        List<Timeline> timelines = [];
        foreach (var name in Names(line))
        {
            // `Add` runs only for a known name and returns false if that block is still being
            // read.
            if (!blocks.TryGetValue(name, out var block) || !beingUsed.Add(name))
                throw line.Wrong($"there is no other pose or animation '{name}' above");
            timelines.AddRange(Read(block, isCycle, []));
            // Once read, the block may be used again, even by the same line.
            beingUsed.Remove(name);
        }
        return timelines;
    }

    /// <summary>A name that ends in "_*" stands for "_r" as written and "_l" as its mirror image.</summary>
    IEnumerable<Timeline> Timelines(SkeletonLine line, bool isCycle) => line[0].EndsWith("_*", StringComparison.Ordinal)
        ? [.. Timelines(line, line[0][..^1] + "r", 1, isCycle), .. Timelines(line, line[0][..^1] + "l", -1, isCycle)]
        : Timelines(line, line[0], 1, isCycle);

    /// <summary>
    /// The name comes separately because the line still says "arm_*". With `mirror` -1, "arm_* at
    /// 10,-4" puts arm_l at -10,-4: only x, turn and bend change sign.
    /// </summary>
    Timeline[] Timelines(SkeletonLine line, string name, float mirror, bool isCycle)
    {
        // Looked up only when a case below calls it, so a slot's name isn't searched among the
        // bones.
        int Bone(int value) => Channel.OfBone(bones.IndexIn(line, name)) + value;
        int Slot(int value) => Channel.OfSlot(bones.Count, slots.IndexIn(line, name)) + value;
        Timeline Choices(int channel, Func<string, float> value) => new(channel, Curve(line, KeyBlend.Steps, isCycle, value));
        // A `part` of -1 reads the whole text as one number; 0 or 1 picks that half of a pair.
        Timeline Numbers(int channel, float sign = 1, int part = -1) =>
            new(channel, Curve(line, KeyBlend.Smooth, isCycle, text => sign * line.Float(part < 0 ? text : Pair(line, text)[part])));

        return line[1] switch
        {
            "x" => [Numbers(Bone(Channel.X), mirror)],
            "y" => [Numbers(Bone(Channel.Y))],
            "at" => [Numbers(Bone(Channel.X), mirror, 0), Numbers(Bone(Channel.Y), 1, 1)],
            "turn" => [Numbers(Bone(Channel.Turn), mirror)],
            "scale" => [Numbers(Bone(Channel.ScaleX), 1, 0), Numbers(Bone(Channel.ScaleY), 1, 1)],
            "bend" => [Numbers(Bone(Channel.Bend), mirror)],
            "free" => [Numbers(Bone(Channel.Free))],
            "holds" => [Choices(Bone(Channel.Holds), held => Held(line, name, held))],
            "alpha" => [Numbers(Slot(Channel.Alpha))],
            "shows" => [Choices(Slot(Channel.Picture), choice => slots[slots.IndexIn(line, name)].PictureIn(line, choice))],
            "from" when name == "seen" => [Choices(Channel.Back, side => IsBack(line, side) ? 1 : 0)],
            _ => throw line.Wrong($"expected x, y, at, turn, scale, bend, free, holds, alpha or shows instead of '{line[1]}'"),
        };
    }

    /// <summary>Keys are "percent:value"; values without a time are spread evenly. "4x" before them plays them four times.</summary>
    static KeyCurve Curve(SkeletonLine line, KeyBlend blend, bool isCycle, Func<string, float> valueOf)
    {
        var first = 2;
        // Counts from 1 to 255 are taken; "0x" or "300x" is left to be read as a key. The count
        // must stand before "linear".
        var times = line[first].EndsWith('x') && byte.TryParse(line[first][..^1], out var count) && count > 0 ? count : 0;
        first += times > 0 ? 1 : 0;
        var isLinear = line[first] == "linear";
        first += isLinear ? 1 : 0;
        isCycle |= times > 0;

        var keys = new Vector2[Math.Max(1, line.Words.Length - first)];
        // In a cycle or with steps the last key needs time of its own: four keys start at 0, 0.25,
        // 0.5 and 0.75. Otherwise the last one lies on the end: three keys at 0, 0.5 and 1. At
        // least 1 avoids dividing zero by zero for a single key.
        var gaps = Math.Max(1, isCycle || blend == KeyBlend.Steps ? keys.Length : keys.Length - 1);
        for (var i = 0; i < keys.Length; i++)
        {
            var key = line[first + i];
            var colon = key.IndexOf(':');
            // Without a colon the index is -1, so the value is the whole key. An untimed key takes
            // its time from its place among all keys, so "60:1 2 3" outside a cycle fails: the
            // second would come at 0.5.
            keys[i] = new Vector2(colon < 0 ? (float)i / gaps : Share(line, key[..colon]), valueOf(key[(colon + 1)..]));
            if (i > 0 && keys[i].X <= keys[i - 1].X)
                throw line.Wrong($"'{key}' must come later than the key before it");
        }
        if (isCycle && keys[^1].X - keys[0].X >= 1)
            throw line.Wrong("in a cycle, 100 is the same moment as 0");
        // Squeezes each round into its share: "2x" with keys at 0 and 0.5 gives 0, 0.25, 0.5 and
        // 0.75. The checks above keep the times rising across rounds.
        if (times > 0)
            keys = [.. Enumerable.Range(0, times).SelectMany(time => keys.Select(key => key with { X = (time + key.X) / times }))];
        return new KeyCurve(keys, isLinear ? KeyBlend.Linear : blend, isCycle);
    }

    /// <summary>
    /// Gives -1 for "none", which passes the check below; a bone can't hold itself, as its index
    /// must be smaller than the end's.
    /// </summary>
    int Held(SkeletonLine line, string end, string held)
    {
        var index = held == "none" ? -1 : bones.IndexIn(line, held);
        return index < bones.IndexIn(line, end) ? index : throw line.Wrong($"'{held}' must be declared above '{end}'");
    }

    /// <summary>All words behind the first; there must be one.</summary>
    static string[] Names(SkeletonLine line) => [line[1], .. line.Words[2..]];

    static bool IsBack(SkeletonLine line, string side) =>
        side is "front" or "back" ? side == "back" : throw line.Wrong($"expected front or back instead of '{side}'");

    /// <summary>
    /// Both ends count, so "100" gives 1; not-a-number fails the range as well.
    /// </summary>
    static float Share(SkeletonLine line, string percent) =>
        line.Float(percent) is >= 0 and <= 100 and var value ? value / 100 : throw line.Wrong($"'{percent}' is no time from 0 to 100");

    static string[] Pair(SkeletonLine line, string text) =>
        text.Split(',') is [_, _] pair ? pair : throw line.Wrong($"'{text}' is no pair like 10,-4");
}
