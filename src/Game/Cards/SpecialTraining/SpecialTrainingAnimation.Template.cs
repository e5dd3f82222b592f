/*
 * Builds the scene of a special training and the clip that moves it. LoadEffects requests the
 * atlas, Template makes the objects from it, and Timeline addresses those objects by their paths
 * of group names. A group that is renamed or moved in Template must therefore change in Timeline
 * as well. The clip also calls the OnAnimationEvent methods by name, which set up the card, change
 * its picture, play sounds and finish.
 */
using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Cards;

partial class SpecialTrainingAnimation
{
    const string EffectBundle = "specialtraining/effect";
    const float CardWidth = 760, CardHeight = 571, SmallCard = 0.6f;

    /// <summary>Moments of the clip in seconds: the light begins to gather, the picture changes, a tap is taken.</summary>
    const float Conversion = 2.2f, Change = 3, End = 4.1f;

    /// <summary>
    /// Around the card, which stands at the centre. The length also sets how many pictures, waves
    /// and tracks there are.
    /// </summary>
    static readonly Vector2[] MaterialPlaces = [new(-440, -110), new(440, -110), new(0, 280)];

    /// <summary>
    /// Twelve less than the card each way, 748 by 559, which leaves a rim of 6 on every side for
    /// the frame.
    /// </summary>
    readonly Image cardTexture = Fill("Art", Color.White, CardWidth - 12, CardHeight - 12);
    readonly OnCardInfo frame = OnCardInfo.Template().Get<OnCardInfo>()!;
    readonly Image[] materials = [.. MaterialPlaces.Select(_ => Fill("Picture", Color.White, 140, 140))];
    /// <summary>
    /// Created switched off, so the clip doesn't start with the building of the scene but when the
    /// animator is enabled.
    /// </summary>
    readonly Animator animator = new() { Controller = new(Timeline()), Enabled = false };

    /// <summary>Asks for the atlas of its effects, which is decoded beside the main thread.</summary>
    public static ItemElement LoadEffects() =>
        SpotAssetManager.Instance.LoadAsset(EffectBundle, State, doCache: true, showDLIndicator: false, null);

    /// <summary>
    /// Without an atlas the scene is still built and the clip still finds all its paths; only the
    /// sprites and the confetti that draw from the atlas get no image.
    /// </summary>
    public static SceneObject Template(SpriteAtlas? atlas)
    {
        var animation = new SpecialTrainingAnimation();
        // The index in the names ties each material and its wave to the tracks in Timeline. These
        // queries run when they are spread into their groups, and going through them a second time
        // would create the objects again.
        var materials = animation.materials.Select((picture, i) =>
            Group($"Material{i}", Picture("Glow", "glow", 280, 280).Tinted(Palette.Sun), picture));
        var waves = animation.materials.Select((_, i) => Effect($"Wave{i}", atlas, "wave", 900, Palette.Sun));
        var rays = Picture("Beams", "rays", 1900, 1900).Tinted(Palette.Pink.WithAlpha(0.8f));
        rays.Blend = Blend.Additive;

        // A panel of its own, since the card's frame has one and would be drawn over all that hasn't.
        var front = Group("Front",
            Group("Materials", [.. materials]),
            Gathering(),
            Confetti(atlas),
            Group("Ribbon",
                Picture("Plate", "leaning", 380, 62).Tinted(Palette.Pink),
                Label("Text", Type.Page.Sized(34).In(Palette.Paper), Word("specialTraining_done")).Within(320)).At(0, 314),
            Label("Hint", Type.Strong.In(Palette.Paper), Word("specialTraining_tap")).At(0, -336),
            Fill("Flash", Color.White, 1500, 1100)).Add(new Panel());
        // The ring and the rays turn by themselves inside groups of their own. The clip scales and
        // rotates the outer Stave group, so the two rotations add up and don't overwrite each
        // other.
        return Group(State,
                Fill("Night", Palette.Night, 1500, 1100),
                Picture("Aura", "glow", 1900, 1500).Tinted(Palette.Violet),
                Group("Stave", Turning(Effect("Ring", atlas, "stave", 720, Palette.Sky), 0.25f)),
                Group("Rays", Turning(rays, -0.12f)),
                Group("Waves", [.. waves]),
                Group("Card", Picture("Halo", "glow", 1500, 1200).Tinted(Palette.Pink), animation.cardTexture,
                    animation.frame.Object.Sized(CardWidth / OnCardInfo.Width)),
                front)
            .Add(new Panel())
            .Add(new BoxCollider { Size = new(1500, 1100) })
            .Add(new VaskUIButton().Calls(animation.OnClickWindow))
            .Add(animation)
            .Add(animation.animator);
    }

    static Clip Timeline()
    {
        // Two keys at the same moment make a jump. At 3 seconds the card goes from 0.5 straight to
        // 1.08 and settles at 1 by 3.6, while the flash is full from 3 to 3.1 and covers both the
        // jump and the change of picture. The hint is fully visible at 4.05, just before End.
        var clip = new Clip(State, End)
            .Call(0, nameof(OnAnimationEventSetupFirstCard))
            .Fade("", (0, 0), (CoverSeconds, 1))
            .Scale("Card", (0, 0.4f), (0.5f, SmallCard, Ease.BackOut), (Conversion, SmallCard), (Change, 0.5f, Ease.QuadIn),
                (Change, 1.08f), (Change + 0.6f, 1f, Ease.CubicOut))
            .Fade("Card/Halo", (0, 0), (1.2f, 0.15f), (Change, 1), (End, 0.7f))
            .Scale("Stave", (0, 0.5f), (0.8f, 1f, Ease.CubicOut), (Conversion, 1f), (Change, 0.7f, Ease.BackIn),
                (Change, 1.4f), (End, 1.75f, Ease.CubicOut))
            .Rotate("Stave", (Conversion, 0), (Change, 200, Ease.CubicIn))
            .Call(Conversion, nameof(OnAnimationEventPlaySeConversion))
            .Show("Front/Gathering", (0, false), (Conversion - 0.3f, true), (Change, false))
            .Fade("Front/Flash", (Change - 0.25f, 0), (Change, 1), (Change + 0.1f, 1), (Change + 0.6f, 0, Ease.QuadOut))
            .Call(Change, nameof(OnAnimationEventCardChange))
            .Call(Change, nameof(OnAnimationEventPlayLoopSeShining))
            .Show("Rays", (0, false), (Change, true))
            .Show("Front/Confetti", (0, false), (Change, true))
            .Scale("Front/Ribbon", (Change + 0.5f, 0f), (Change + 0.85f, 1f, Ease.BackOut))
            .Fade("Front/Hint", (End - 0.3f, 0), (End - 0.05f, 1))
            .Call(End, nameof(OnAnimationEventFinish));
        foreach (var (i, place) in MaterialPlaces.Index())
        {
            // Staggers the materials: the first appears at 0.45 and lands at 1.4, the third
            // appears at 0.69 and lands at 2.0, still before Conversion at 2.2. A fourth place
            // would land at 2.3, after the gathering has begun.
            var (comes, lands) = (0.45f + 0.12f * i, 1.4f + 0.3f * i);
            var material = $"Front/Materials/Material{i}";
            // Template leaves these groups at the centre, so their place comes from the first key.
            // The first material is full size at 0.75, leaves at 0.95, reaches the centre at 1.4
            // and is gone by 1.45. Its wave jumps to 0.9 on landing and fades within 0.6 seconds,
            // and the sound is called 0.1 early.
            clip.Move(material, (lands - 0.45f, place), (lands, Vector2.Zero, Ease.BackIn))
                .Scale(material, (comes, 0f), (comes + 0.3f, 1f, Ease.BackOut), (lands - 0.08f, 1f), (lands + 0.05f, 0f))
                .Scale($"Waves/Wave{i}", (lands, 0.4f), (lands + 0.6f, 1.3f, Ease.CubicOut))
                .Fade($"Waves/Wave{i}", (lands, 0), (lands, 0.9f), (lands + 0.6f, 0))
                .Call(lands - 0.1f, nameof(OnAnimationEventPlaySeMaterial));
        }
        return clip;
    }

    /// <summary>
    /// Additive, so that it brightens what lies behind it. The picture is drawn as a square,
    /// whatever its own shape.
    /// </summary>
    static Sprite Effect(string name, SpriteAtlas? atlas, string picture, float side, Color color) =>
        Group(name).Put(new Sprite { Image = atlas?.Find(picture), Width = side, Height = side, Color = color, Blend = Blend.Additive });

    /// <summary>Goes on turning when the clip has ended.</summary>
    static SceneObject Turning(Sprite sprite, float degreesPerStep) =>
        sprite.Object.Add(new SimpleRotate { RotateVector = degreesPerStep });

    /// <summary>Sparks that rush from all sides into the card.</summary>
    static ParticleSystem Gathering() => Group("Gathering").Put(new ParticleSystem
    {
        Image = Art.Image("spark"),
        Blend = Blend.Additive,
        StartColor = Palette.Sun,
        Loops = true,
        Rate = 110,
        Lifetime = 0.5f,
        Size = (24, 64),
        Distance = (520, 700),
        Speed = (-1100, -900),
        SizeOverLife = [(0, 0), (0.3f, 1), (1, 0.3f)],
    });

    static SceneObject Confetti(SpriteAtlas? atlas)
    {
        (string Picture, Color Color)[] kinds =
            [("paper_star", Palette.Sun), ("paper_note", Palette.Sky), ("paper_slip", Palette.Pink), ("paper_wave", Palette.Mint)];
        // One particle system for each picture, since each has a single image and colour. The
        // amounts add up: four bursts of 22 give 88 pieces, and four rates of 4 give 16. Timeline
        // shows the whole group from Change on.
        return Group("Confetti", [.. kinds.Select(kind => Group(kind.Picture).Put(new ParticleSystem
        {
            Image = atlas?.Find(kind.Picture),
            StartColor = kind.Color,
            Loops = true,
            Duration = 60,
            Burst = 22,
            Rate = 4,
            Lifetime = (1.8f, 3),
            Size = (22, 44),
            Distance = (340, 460),
            Speed = (60, 280),
            Gravity = new(0, -110),
            Angle = (0, 360),
            Spin = (-200, 200),
            SizeOverLife = [(0, 0), (0.08f, 1), (0.8f, 1), (1, 0)],
        }).Object)]);
    }
}
