using System.Collections.Concurrent;
using System.IO.Hashing;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Lanelight.Engine;

/// <summary>
/// A skeleton as its text describes it: bones, slots, skins and animations, without pictures. It never changes, so all
/// figures share one. assets/skeletons/README.md explains the text.
/// </summary>
public sealed class SkeletonFile
{
    /// <summary>By the hashes of their texts.</summary>
    static readonly ConcurrentDictionary<ulong, WeakReference<SkeletonFile>> InUse = [];

    public required Vector2 Size { get; init; }

    /// <summary>How many units of <see cref="Size"/> one unit of the drawings takes.</summary>
    public required float Scale { get; init; }

    /// <summary>The bones, each after its parent.</summary>
    public required BoneSetup[] Bones { get; init; }

    /// <summary>The slots, from back to front.</summary>
    public required SlotSetup[] Slots { get; init; }

    /// <summary>The skins, of which the first is the default.</summary>
    public required Skin[] Skins { get; init; }

    public required SkeletalAnimation[] Animations { get; init; }

    public Blink? Blink { get; init; }

    /// <summary>Parses a skeleton's text. A file that is in use is not parsed again, as the people's text lies in two bundles.</summary>
    /// <exception cref="SkeletonException">The text holds a mistake.</exception>
    public static SkeletonFile Parse(string name, string text)
    {
        var hash = XxHash3.HashToUInt64(MemoryMarshal.AsBytes(text.AsSpan()));
        if (InUse.TryGetValue(hash, out var known) && known.TryGetTarget(out var file))
            return file;
        file = Parse([(name, text)]);
        InUse[hash] = new(file);
        return file;
    }

    /// <summary>Several texts as one skeleton; later ones may use what earlier ones declare.</summary>
    /// <exception cref="SkeletonException">A text holds a mistake.</exception>
    public static SkeletonFile Parse(IEnumerable<(string Name, string Text)> texts) => new SkeletonReader().Read(texts);

    public SkeletalAnimation? FindAnimation(string name)
    {
        foreach (var animation in Animations)
            if (animation.Name == name)
                return animation;
        return null;
    }
}

/// <summary>A joint. Its place is counted from the figure's origin, with y upwards, as the figure is drawn.</summary>
public sealed record BoneSetup(string Name, int Parent, Vector2 Place)
{
    public Limb? Limb { get; init; }

    public Spring? Spring { get; init; }
}

/// <summary>Makes a bone the end of an arm or a leg, which hangs straight down from its parent in the drawing.</summary>
/// <param name="Target">The bone that the end reaches for, unless it holds another.</param>
/// <param name="Stretch">How much longer than drawn it may become, as a factor.</param>
/// <param name="PointsAlong">Whether the end points the way the limb does, like a hand; otherwise it is turned like the target.</param>
public sealed record Limb(int Target, float Stretch, bool PointsAlong);

/// <summary>Makes the pictures of a bone swing after it: not at all up to the distance From, fully at To.</summary>
/// <param name="OnlyBelow">Whether distances count downwards only, as for a skirt, or all round, as for hair.</param>
/// <param name="Most">The widest swing, in units.</param>
public sealed record Spring(bool OnlyBelow, float From, float To, float Hertz, float Most);

/// <summary>From where a slot can be seen.</summary>
public enum SlotSide { Both, Front, Back }

/// <summary>A place in the drawing order that shows one of its pictures on a bone; an empty name shows nothing.</summary>
public sealed record SlotSetup(string Name, int Bone, SlotSide Side, bool Bends, string[] Pictures);

/// <summary>The pose that a skeleton has wherever no animation says otherwise.</summary>
public sealed record Skin(string Name, float[] Pose);

/// <summary>While a slot shows the first of these pictures, it shows the second for a moment every few seconds.</summary>
public sealed record Blink(int Slot, int Open, int Closed);

/// <summary>A mistake in the text of a skeleton.</summary>
public sealed class SkeletonException(string file, int line, string what) : IOException($"{file}({line}): {what}")
{
    public string File => file;

    public int Line => line;

    public string What => what;
}

/// <summary>Where each value lies in a pose, which is one array of numbers: the side, then the bones, then the slots.</summary>
static class Channel
{
    /// <summary>1 while the figure is seen from behind.</summary>
    public const int Back = 0;

    public const int X = 0, Y = 1, Turn = 2, ScaleX = 3, ScaleY = 4, Bend = 5, Free = 6, Holds = 7;
    public const int Picture = 0, Alpha = 1;

    const int PerBone = 8, PerSlot = 2;

    public static int OfBone(int bone) => 1 + bone * PerBone;

    public static int OfSlot(int bones, int slot) => OfBone(bones) + slot * PerSlot;

    /// <summary>The pose in which the figure was drawn.</summary>
    public static float[] AsDrawn(int bones, int slots)
    {
        var pose = new float[OfSlot(bones, slots)];
        for (var bone = 0; bone < bones; bone++)
            (pose[OfBone(bone) + ScaleX], pose[OfBone(bone) + ScaleY], pose[OfBone(bone) + Holds]) = (1, 1, -1);
        for (var slot = 0; slot < slots; slot++)
            pose[OfSlot(bones, slot) + Alpha] = 1;
        return pose;
    }

    /// <summary>Whether a channel holds a choice, between whose values nothing lies.</summary>
    public static bool IsChoice(int bones, int channel) => channel == Back ||
        (channel < OfBone(bones) ? (channel - 1) % PerBone == Holds : (channel - OfBone(bones)) % PerSlot == Picture);
}
