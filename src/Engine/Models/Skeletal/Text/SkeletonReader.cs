/*
 * Turns the lines of one or more texts into a SkeletonFile, in two passes over the same list. The
 * first collects size, scale, bones, slots and blink; the second reads skins, poses and
 * animations, whose channels can be laid out only once the bones and slots are all counted. Within
 * a pass, names are looked up in lists that grow line by line, so a line can refer only to what
 * stands above it. These lists are fields that are not emptied, so each reader serves for a single
 * Read. Any mistake ends the reading with an exception that names its line.
 */
using System.Numerics;

namespace Lanelight.Engine;

/// <summary>Reads the text of a skeleton: first bones and slots, then what moves them.</summary>
sealed class SkeletonReader
{
    const float DefaultMix = 0.35f;
    /// <summary>
    /// The default skin counts, which leaves room for 31 others.
    /// </summary>
    const int MostSkins = 32;

    /// <summary>A stiffer spring gains energy from step to step, until its pictures are gone.</summary>
    const float MostHertz = 6;

    readonly List<BoneSetup> bones = [];
    readonly List<SlotSetup> slots = [];
    readonly List<Skin> skins = [];
    readonly List<SkeletalAnimation> animations = [];
    Vector2 size;
    float scale = 1;
    Blink? blink;

    public SkeletonFile Read(IEnumerable<(string Name, string Text)> texts)
    {
        // The texts become one run of lines, so a later text can use the bones of an earlier one,
        // while each line keeps its own file name for errors.
        var lines = texts.SelectMany(text => SkeletonLine.Split(text.Name, text.Text)).ToList();
        foreach (var line in lines)
            ReadPart(line);

        var timelines = new TimelineReader(bones, slots, skins);
        // The length of a pose follows from the counts of bones and slots, so this has to wait for
        // the first pass. Being added before any skin line is read, the default skin holds index
        // 0, on which ReadSkin relies.
        skins.Add(new Skin("default", Channel.AsDrawn(bones.Count, slots.Count)));
        foreach (var line in lines)
        {
            if (line[0] == "skin")
                ReadSkin(line, timelines);
            else if (line[0] is "pose" or "animation")
                timelines.Declare(line);
            // An animation line has been declared just above, before its own timelines are read.
            if (line[0] == "animation")
                animations.Add(ReadAnimation(line, timelines));
        }
        return new SkeletonFile
        {
            Size = size,
            Scale = scale,
            Bones = [.. bones],
            Slots = [.. slots],
            Skins = [.. skins],
            Animations = [.. animations],
            Blink = blink,
        };
    }

    void ReadPart(SkeletonLine line)
    {
        // These wait for the second pass. They are also the only lines that may have indented ones
        // below them, which the next check enforces.
        if (line[0] is "skin" or "pose" or "animation")
            return;
        if (line.Inner is [var inner, ..])
            throw inner.Wrong($"nothing can be indented below '{line[0]}'");
        switch (line[0])
        {
            case "size":
                size = line.Point(1);
                break;
            case "scale":
                scale = line.Positive(1);
                break;
            case "bone":
                bones.Add(ReadBone(line));
                break;
            case "arm" or "leg":
                bones.Add(ReadLimb(line));
                break;
            case "hair" or "cloth":
                bones.Add(ReadSpring(line));
                break;
            case "slot":
                slots.Add(ReadSlot(line));
                break;
            case "blink":
                var slot = slots.IndexIn(line, line[1]);
                blink = new Blink(slot, slots[slot].PictureIn(line, line[2]), slots[slot].PictureIn(line, line[3]));
                break;
            default:
                throw line.Wrong($"'{line[0]}' means nothing here");
        }
    }

    BoneSetup ReadBone(SkeletonLine line)
    {
        if (bones.Exists(bone => bone.Name == line[1]))
            throw line.Wrong($"there already is a bone '{line[1]}'");
        // A parent is sought among the bones already read, so it always has a lower index than its
        // child, and a bone can't be its own parent. SkeletonData needs this order, as it adds up
        // places in one sweep. A "-" gives -1, a bone without a parent.
        return new BoneSetup(line[1], line[2] == "-" ? -1 : bones.IndexIn(line, line[2]), line.Point(3));
    }

    BoneSetup ReadLimb(SkeletonLine line)
    {
        var end = ReadBone(line);
        // With y upwards, below means a smaller Y. The test for a parent comes first, as -1 is no
        // index into the list.
        if (end.Parent < 0 || end.Place.Y >= bones[end.Parent].Place.Y)
            throw line.Wrong($"'{end.Name}' must lie below its parent");
        return end with { Limb = new Limb(bones.IndexIn(line, line[5]), line.Positive(6), PointsAlong: line[0] == "arm") };
    }

    BoneSetup ReadSpring(SkeletonLine line)
    {
        // Words 1 to 4 are those of any bone, so the spring's own begin at 5. From may be 0 or
        // less, but To must exceed both 0 and From.
        var spring = new Spring(OnlyBelow: line[0] == "cloth", line.Float(5), line.Positive(6), line.Positive(7), line.Positive(8));
        if (spring.Hertz > MostHertz)
            throw line.Wrong($"nothing swings faster than {MostHertz} Hertz");
        if (spring.To <= spring.From)
            throw line.Wrong("what swings must end farther out than it starts");
        return ReadBone(line) with { Spring = spring };
    }

    SlotSetup ReadSlot(SkeletonLine line)
    {
        if (slots.Exists(slot => slot.Name == line[1]))
            throw line.Wrong($"there already is a slot '{line[1]}'");
        // Without "shows" a slot has two pictures, its own name at index 0 and the empty one at 1.
        var slot = new SlotSetup(line[1], bones.IndexIn(line, line[2]), SlotSide.Both, Bends: false, [line[1], ""]);
        for (var word = 3; word < line.Words.Length; word++)
        {
            // Takes the rest of the line as pictures, so front, back and bends must come before
            // it. For a slot "eye", "shows open shut" gives "eye_open", "eye_shut" and the empty
            // name.
            if (line[word] == "shows")
                return slot with { Pictures = [.. line.Words[(word + 1)..].Select(slot.PictureName), ""] };
            slot = line[word] switch
            {
                "front" => slot with { Side = SlotSide.Front },
                "back" => slot with { Side = SlotSide.Back },
                "bends" when bones[slot.Bone].Limb != null => slot with { Bends = true },
                "bends" => throw line.Wrong("only a slot on an arm or a leg bends"),
                _ => throw line.Wrong($"expected front, back, bends or shows instead of '{line[word]}'"),
            };
        }
        return slot;
    }

    /// <summary>Every skin starts from the default one.</summary>
    void ReadSkin(SkeletonLine line, TimelineReader timelines)
    {
        var isDefault = line[1] == skins[0].Name;
        if (!isDefault && (skins.Count == MostSkins || skins.Exists(skin => skin.Name == line[1])))
            throw line.Wrong($"there already is a skin '{line[1]}', or there are {MostSkins}");
        // The default skin's pose is changed in place, while another skin gets a copy. A "skin
        // default" line therefore affects the skins that follow it, but not those already copied.
        var pose = isDefault ? skins[0].Pose : [.. skins[0].Pose];
        // A skin stands still, so only the value at the start of each curve is kept, and the list
        // passed for events is dropped.
        foreach (var timeline in timelines.Read(line, isCycle: false, events: []))
            pose[timeline.Channel] = timeline.Curve.At(0);
        if (!isDefault)
            skins.Add(new Skin(line[1], pose));
    }

    SkeletalAnimation ReadAnimation(SkeletonLine line, TimelineReader timelines)
    {
        var (isCycle, inBeats, mix, travel) = (false, false, DefaultMix, Vector2.Zero);
        for (var word = 3; word < line.Words.Length; word++)
        {
            switch (line[word])
            {
                case "cycle":
                    isCycle = true;
                    break;
                case "beats":
                    inBeats = true;
                    break;
                case "mix":
                    mix = line.Float(++word) is >= 0 and var seconds ? seconds : throw line.Wrong("a mix can't be shorter than 0");
                    break;
                case "travels":
                    // Each ++word uses up an argument, so the loop goes on behind it. The first
                    // pass has settled the scale, wherever its line stands: "travels 10 0" at
                    // scale 0.5 gives (5, 0).
                    travel = new Vector2(line.Float(++word), line.Float(++word)) * scale;
                    break;
                default:
                    throw line.Wrong($"expected cycle, beats, mix or travels instead of '{line[word]}'");
            }
        }
        // The list is handed to timelines.Read, whose result is spread out in full before the
        // events are sorted. Timelines must therefore stay ahead of Events in the initializer.
        List<SkeletonEvent> events = [];
        return new SkeletalAnimation
        {
            Name = line[1],
            Duration = line.Positive(2),
            IsCycle = isCycle,
            InBeats = inBeats,
            MixDuration = mix,
            Travel = travel,
            Timelines = [.. timelines.Read(line, isCycle, events)],
            Events = [.. events.OrderBy(called => called.Share)],
        };
    }
}

/// <summary>Finds what a line names, or blames the line.</summary>
static class SkeletonNames
{
    public static int IndexIn(this List<BoneSetup> bones, SkeletonLine line, string name) =>
        Found(bones.FindIndex(bone => bone.Name == name), line, "bone", name);

    public static int IndexIn(this List<SlotSetup> slots, SkeletonLine line, string name) =>
        Found(slots.FindIndex(slot => slot.Name == name), line, "slot", name);

    public static int IndexIn(this List<Skin> skins, SkeletonLine line, string name) =>
        Found(skins.FindIndex(skin => skin.Name == name), line, "skin", name);

    /// <summary>
    /// "yes" means the first picture, whatever it is called, which suits a slot without "shows".
    /// "none" finds the empty name, and other choices get the slot's name in front.
    /// </summary>
    public static int PictureIn(this SlotSetup slot, SkeletonLine line, string choice) =>
        Found(choice == "yes" ? 0 : Array.IndexOf(slot.Pictures, slot.PictureName(choice)), line, "picture", choice);

    public static string PictureName(this SlotSetup slot, string choice) => choice == "none" ? "" : $"{slot.Name}_{choice}";

    /// <summary>
    /// The searches give -1 when nothing matches; stopping here keeps that from being stored as an
    /// index, where -1 would pass for a bone without a parent.
    /// </summary>
    static int Found(int index, SkeletonLine line, string kind, string name) =>
        index >= 0 ? index : throw line.Wrong($"there is no {kind} '{name}' above");
}
