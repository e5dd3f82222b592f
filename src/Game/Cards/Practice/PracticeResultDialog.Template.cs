/*
 * Builds what the practice result dialog shows: the card, the member on a stage, the level, the
 * gauge and the effects around them. A derived class calls Build with its texts and its own effect
 * panel, and must do so before ShowBefore, which uses levelChange. Each animator has a waiting
 * clip that hides its part and one clip that the routines play by name: the success clip when the
 * result begins, the other three, along with the sparks, at each level reached. Clips and parts
 * are linked by plain strings, so a new name has to be changed at both ends.
 */
using System.Numerics;

namespace Lanelight.Cards;

partial class PracticeResultDialog
{
    /// <summary>The room for what the level brings, below the gauge.</summary>
    protected const float EffectWidth = 530, EffectHeight = 162;

    /// <summary>
    /// Around x 264 the gauge spans 91 to 437: it starts where the level's figures start, and ends
    /// where the effect's room, 530 wide around 172, ends.
    /// </summary>
    const float GaugeWidth = 346;

    readonly CardTitle cardTitle = CardTitle.Template().Get<CardTitle>()!;
    readonly CardThumbnail cardThumbnail = CardThumbnail.Template().Get<CardThumbnail>()!;
    readonly DeckEditSDChara sdChara = DeckEditSDChara.Template().Get<DeckEditSDChara>()!;
    readonly ExpMeter meter = ExpMeter.Template(GaugeWidth);
    readonly Animator successTextureAnimator = Success();
    readonly Animator trainingResultAnimator = Halo();
    readonly Animator expGaugeShineAnimator = GaugeShine();
    readonly Animator levelUpAnimator = LevelUpWord();
    readonly ParticleSystem sparks = Sparks();
    /// <summary>
    /// Null until Build, because its caption comes in with that call.
    /// </summary>
    LevelChange levelChange = null!;

    protected SceneObject Build(Phrase title, Phrase levelCaption, SceneObject effect)
    {
        levelChange = LevelChange.Template(levelCaption);
        cardTitle.SetSize(CardTitle.size_training_result);
        cardTitle.BaseBg.ImageName = "tray";
        var stage = Group("Stage",
            Picture("Ground", "tray_chosen", 324, 346),
            successTextureAnimator,
            trainingResultAnimator.At(0, -30),
            Group("Figure", sdChara).At(0, -156).Sized(0.88f),
            sparks.At(0, -20),
            levelUpAnimator.At(0, -140));
        // The shine lies over the gauge, so it and the meter share one place and have to be moved
        // together.
        var contents = Group("Contents",
            cardTitle.At(0, 182),
            stage.At(-275, -43),
            cardThumbnail.At(-13, 50),
            levelChange.At(91, 68),
            meter.At(264, 12),
            expGaugeShineAnimator.At(264, 12),
            effect.At(172, -135));
        return Window(this, new DialogSize(940, 650), title, contents, "dialog_button_ok");
    }

    /// <summary>Rays open behind the member, and a ribbon drops in above.</summary>
    static Animator Success()
    {
        // The turning is left to SimpleRotate and the clips only scale the rays, so the two never
        // set the same value.
        var rays = Picture("Rays", "rays", 340, 340).Tinted(Palette.Sun).Object.Add(new SimpleRotate { RotateVector = -0.25f });
        var ribbon = Group("Ribbon",
            Picture("Plate", "leaning", 280, 50).Tinted(Palette.Pink),
            Label("Text", Type.Heading.In(Palette.Paper), Word("practice_success")).Within(230));
        return Animated("Success", [rays.At(0, -10), ribbon.At(0, 136)],
            new Clip("waiting", 0).Scale("Rays", (0, 0f)).Scale("Ribbon", (0, 0f)),
            new Clip("training_success_show", 0.5f)
                .Scale("Rays", (0, 0f), (0.5f, 1f, Ease.CubicOut))
                .Scale("Ribbon", (0, 0f), (0.3f, 1f, Ease.BackOut))
                .Rotate("Ribbon", (0, -12), (0.4f, 0, Ease.BackOut)));
    }

    /// <summary>
    /// The clip ends at alpha 0, so nothing of the glow is left after its half second.
    /// </summary>
    static Animator Halo() => Animated("Halo", [Picture("Glow", "glow", 300, 300).Tinted(Palette.Sun)],
        new Clip("waiting", 0).Fade("Glow", (0, 0)),
        new Clip("character_level_up", 0.5f).Fade("Glow", (0, 1), (0.5f, 0)).Scale("Glow", (0, 0.6f), (0.5f, 1.2f, Ease.CubicOut)));

    /// <summary>
    /// At 346 by 28 the flash reaches 4 beyond the gauge above and below, and it grows to about 360
    /// by 45 as it fades.
    /// </summary>
    static Animator GaugeShine() => Animated("Shine", [Picture("Flash", "pill", GaugeWidth, ExpMeter.Height + 8).Tinted(Palette.Sun)],
        new Clip("waiting", 0).Fade("Flash", (0, 0)),
        new Clip("exp_gauge_shine", 0.25f)
            .Fade("Flash", (0, 0.9f), (0.25f, 0, Ease.QuadOut))
            .Scale("Flash", (0, Vector2.One), (0.25f, new Vector2(1.04f, 1.6f))));

    /// <summary>
    /// The clip has no key that hides the word again. At a further level it starts over, shrinking
    /// from 1.3 to its normal size.
    /// </summary>
    static Animator LevelUpWord()
    {
        var word = Label("Word", Type.Page.Sized(40).In(Palette.Sun), Word("practice_levelUp")).Outlined(Palette.Ink, 3);
        return Animated("LevelUp", [word],
            new Clip("waiting", 0).Show("Word", (0, false)),
            new Clip("level_up", 0.25f).Show("Word", (0, true)).Scale("Word", (0, 1.3f), (0.25f, 1f, Ease.BackOut)));
    }

    /// <summary>
    /// Doesn't start by itself: playLevelUpAnimation sets off the burst of 10 at each level.
    /// Gravity can turn a spark round within its life of 0.5 to 0.9: shot straight up at 140 it
    /// stops rising after about 0.29, at 300 after about 0.63.
    /// </summary>
    static ParticleSystem Sparks() => Group("Sparks").Put(new ParticleSystem
    {
        Image = Art.Image("icon_rarity_yellow"),
        PlaysByItself = false,
        Duration = 0.05f,
        Burst = 10,
        Lifetime = (0.5f, 0.9f),
        Size = (16, 34),
        Distance = (50, 90),
        Speed = (140, 300),
        Direction = (0, 180),
        Gravity = new(0, -480),
        Spin = (-240, 240),
        SizeOverLife = [(0, 0.4f), (0.15f, 1), (0.7f, 1), (1, 0)],
    });

    /// <summary>
    /// The parts become children of the object that carries the Animator, and the clips address
    /// them there by name.
    /// </summary>
    static Animator Animated(string name, SceneObject[] parts, params ReadOnlySpan<Clip> clips) =>
        Group(name, parts).Put(new Animator { Controller = new(clips) });
}
