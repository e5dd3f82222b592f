using System.Numerics;

namespace Lanelight.Engine;

/// <summary>One figure: its pose, and where that puts its bones. Arms and legs reach for targets; hair and cloth swing after.</summary>
public sealed partial class Skeleton
{
    const float BlinkSeconds = 0.12f;
    const float SpringDamping = 0.32f;

    /// <summary>How much of a tilt hair and cloth undo by hanging down.</summary>
    const float Gravity = 0.7f;

    static uint skeletons;

    readonly BoneSetup[] bones;
    readonly Joint[] joints;
    readonly Joint[] jointsBefore;
    readonly (Vector2 Place, Vector2 Speed)[] weights;
    uint chance = ++skeletons * 2654435761;
    float untilBlink;
    long lastUpdate = -1;

    public Skeleton(SkeletonData data)
    {
        (Data, bones) = (data, data.File.Bones);
        Pose = [.. Skin.Pose];
        (joints, jointsBefore) = (new Joint[bones.Length], new Joint[bones.Length]);
        weights = new (Vector2, Vector2)[bones.Length];
        untilBlink = NextBlink();
        PlaceBones(0);
    }

    public SkeletonData Data { get; }

    public Skin Skin => Data.File.Skins[SkinIndex];

    public Color Color { get; set; } = Color.White;

    public bool FlipX { get; set; }

    public bool FlipY { get; set; }

    public bool IsSeenFromBehind => Pose[Channel.Back] != 0;

    internal int SkinIndex { get; private set; }

    internal float[] Pose { get; }

    /// <summary>From the units of the drawings to those of the skeleton's size.</summary>
    Matrix3x2 Placement => Matrix3x2.CreateScale(FlipX ? -Data.File.Scale : Data.File.Scale, FlipY ? -Data.File.Scale : Data.File.Scale);

    /// <exception cref="ArgumentException">The skeleton has no such skin.</exception>
    public void SetSkin(string name)
    {
        var index = Array.FindIndex(Data.File.Skins, skin => skin.Name == name);
        SkinIndex = index >= 0 ? index : throw new ArgumentException($"Skin not found: {name}");
    }

    public void SetSlotsToSetupPose() => Skin.Pose.AsSpan(Channel.OfBone(bones.Length)).CopyTo(Pose.AsSpan(Channel.OfBone(bones.Length)));

    /// <summary>Where a bone is now, in units of the skeleton's size.</summary>
    /// <exception cref="ArgumentException">The skeleton has no such bone.</exception>
    public Vector2 PlaceOf(string bone)
    {
        var index = Array.FindIndex(bones, setup => setup.Name == bone);
        return index >= 0 ? (joints[index].World * Placement).Translation : throw new ArgumentException($"Bone not found: {bone}");
    }

    /// <summary>Brings the bones to the pose, this long after the last time.</summary>
    public void Update(float seconds)
    {
        if (lastUpdate != Time.Frame)
            joints.CopyTo(jointsBefore, 0);
        PlaceBones(seconds);
        if (lastUpdate < 0)
            joints.CopyTo(jointsBefore, 0);
        lastUpdate = Time.Frame;
        untilBlink = untilBlink < -BlinkSeconds ? NextBlink() : untilBlink - seconds;
    }

    /// <summary>Another figure with the same looks, at rest.</summary>
    internal Skeleton Twin() => new(Data) { SkinIndex = SkinIndex, Color = Color, FlipX = FlipX, FlipY = FlipY };

    void PlaceBones(float seconds)
    {
        for (var i = 0; i < bones.Length; i++)
        {
            var bone = bones[i];
            var values = Pose.AsSpan(Channel.OfBone(i));
            var parent = bone.Parent < 0 ? Matrix3x2.Identity : joints[bone.Parent].World;
            var place = Data.Places[i] - (bone.Parent < 0 ? default : Data.Places[bone.Parent]);
            var turn = float.DegreesToRadians(values[Channel.Turn]);
            if (bone.Limb != null)
                (place, turn) = Reach(i, parent, place.Length(), turn);

            var local = Matrix3x2.CreateScale(values[Channel.ScaleX], values[Channel.ScaleY]) * Matrix3x2.CreateRotation(turn);
            local.Translation = place + new Vector2(values[Channel.X], values[Channel.Y]);
            joints[i].World = local * parent;
            if (bone.Spring is { } spring)
                joints[i].Bulge = Swing(i, spring, seconds);
        }
    }

    /// <summary>
    /// Where the end of a limb comes to lie, and how it is turned, in its parent's units. A limb that is too long for the
    /// distance gives way to the side by its bend, and otherwise looks shorter, like a knee that comes towards the viewer.
    /// </summary>
    (Vector2 Place, float Turn) Reach(int bone, in Matrix3x2 parent, float length, float turn)
    {
        var limb = bones[bone].Limb!;
        var values = Pose.AsSpan(Channel.OfBone(bone));
        if (!Matrix3x2.Invert(parent, out var intoParent))
            return (joints[bone].End, turn);

        var target = joints[limb.Target].World * intoParent;
        var held = values[Channel.Holds] < 0 ? target : joints[(int)values[Channel.Holds]].World * intoParent;
        var hold = values[Channel.Holds] < 0 ? 0 : 1 - Math.Clamp(values[Channel.Free], 0, 1);
        var end = Between.At(target.Translation, held.Translation, hold);
        var distance = MathF.Max(end.Length(), 0.01f);
        var aside = new Vector2(-end.Y, end.X) / distance;
        end *= MathF.Min(1, length * limb.Stretch / distance);

        // Grows slowly at first, so that an elbow doesn't snap out of a straight arm.
        var slack = MathF.Max(0, 1 - distance / (length * limb.Stretch));
        var bulge = end / 2 + aside * (values[Channel.Bend] * length * slack * (2 - slack) * 0.9f);
        (joints[bone].End, joints[bone].Bulge) = (end, bulge);

        var own = limb.PointsAlong ? MathF.Atan2(end.X - bulge.X, bulge.Y - end.Y) : MathF.Atan2(target.M12, target.M11);
        return (end, turn + own + hold * MathF.IEEERemainder(MathF.Atan2(held.M12, held.M11) - own, MathF.Tau));
    }

    /// <summary>How far a weight that hangs on the bone by a spring is from its place, in the bone's units.</summary>
    Vector2 Swing(int bone, Spring spring, float seconds)
    {
        var world = joints[bone].World;
        var rigid = Vector2.Transform(new Vector2(0, -spring.To), world);
        var rest = Between.At(rigid, world.Translation - new Vector2(0, spring.To), Gravity);
        var (place, speed) = lastUpdate < 0 ? (rest, default) : weights[bone];
        var (rate, step) = (spring.Hertz * MathF.Tau, Math.Clamp(seconds, 0, 1 / 30f));
        speed += ((rest - place) * rate - speed * 2 * SpringDamping) * rate * step;
        place += speed * step;
        weights[bone] = (place, speed);

        var lag = Matrix3x2.Invert(world, out var intoBone) ? Vector2.TransformNormal(place - rigid, intoBone) : default;
        return lag * spring.Most / MathF.Sqrt(spring.Most * spring.Most + lag.LengthSquared());
    }

    /// <summary>Each figure has a rhythm of its own, the same in every run.</summary>
    float NextBlink()
    {
        chance = chance * 1664525 + 1013904223;
        return Between.At(2, 5.5f, chance / (float)uint.MaxValue);
    }

    /// <summary>A bone as it is drawn.</summary>
    struct Joint
    {
        public Matrix3x2 World;

        /// <summary>Where a limb ends, in its parent's units.</summary>
        public Vector2 End;

        /// <summary>The control point of a limb's curve, or the swing of a spring.</summary>
        public Vector2 Bulge;
    }
}
