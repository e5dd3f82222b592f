/*
 * Builds the widgets and clips with which one card is presented. Template lays out the sheets
 * Star2, Star3 and Star4, each around its own Presentation, and Init hides them. A plain card has
 * a single cut-in. A rare one has a serif clip, in which the member's line stands, and a cut-in
 * that the playing code starts once the line is done. ShowFacts gives every cut-in the same
 * ending, with OnFinishAnimation called at its last moment. Clips reach parts by path and methods
 * by name, so names must agree on both sides.
 */
using System.Numerics;
using Lanelight.Cards;
using Lanelight.Content;
using static Lanelight.Gacha.RevealParts;

namespace Lanelight.Gacha;

partial class GachaSpinScene3
{
    /// <summary>Seconds in which a card darkens and goes.</summary>
    const float Leaving = 0.25f;

    /// <summary>
    /// Shared by the plain card's picture, the clip area of its shadow and the shadow's colour, so
    /// that the outline fits the picture.
    /// </summary>
    static readonly Vector2 TrimSize = new(760, 800);

    /// <summary>By <see cref="PlayType"/>.</summary>
    readonly Presentation[] presentations;
    /// <summary>
    /// Fills the shadow panel. ShowFacts sets its colour by the member's band, and PlayFirstClip
    /// masks the panel with the member's picture.
    /// </summary>
    readonly Image shadowColour = Fill("Colour", Palette.Night, TrimSize.X, TrimSize.Y);

    /// <summary>The member's outline in one colour.</summary>
    readonly Panel shadow = Group("Shadow").At(-46, -8).Put(new Panel { Clips = true, ClipSize = TrimSize });

    /// <summary>Where a plain card's member stands. It is a little larger than any view, for it moves.</summary>
    readonly UITextureLoader place = Group("Place").Add(new Image { Size = new Vector2(1334, 1002) * 1.12f })
        .Put(new UITextureLoader { ShowIndicator = false, AdjustTextureSize = false });

    /// <summary>
    /// One label for the line and one for the title serve all three presentations; before a card is
    /// shown they are moved under the roots of its presentation.
    /// </summary>
    readonly Label gachaText = Label("GachaText", Type.Page.Sized(44).In(Palette.Paper)).Within(1000, 3);
    readonly Label gachaPrefixText = Label("GachaPrefixText", Type.Page.Sized(34)).ToTheRight().Within(540);

    GachaSpinScene3(RevealArt art)
    {
        var card = new Vector2(OnCardInfo.Width, OnCardInfo.Height);
        // The order is that of PlayType, whose value is the index: 0 for the trimmed figure, 1 and
        // 2 for whole cards.
        presentations = [new(art, TrimSize), new(art, card), new(art, card)];
        (gachaPrefixText.Effect, gachaPrefixText.EffectDistance) = (TextEffect.Outline, 4);
        shadow.Object.AddChild(shadowColour);
        presentations[0].PrefixTextRoot.AddChild(gachaPrefixText);
        presentations[1].GachaTextRoot.AddChild(gachaText);
    }

    public static GachaSpinScene3 Template(RevealArt art)
    {
        var scene = new GachaSpinScene3(art);
        var plain = scene.presentations[0];
        // The shadow comes first and so lies behind the card; its offset of (-46, -8) lets it show
        // at the side.
        var figure = Group("Figure", scene.shadow, Sheet("Card", plain.CharaTexture)).Sized(1.15f).At(0, -5).KeepsBottom();
        // The root of the line is hidden in the plain sheet: the label is moved there for a plain
        // card too, but its member says nothing.
        return Sheet("Scene3",
                Sheet("Star2",
                    Sheet("Back", Veil("Night", Palette.Night), scene.place, MovingLight("Far", 1500, 0.16f), MovingLight("Near", 900, 0.22f)),
                    Sheet("Member", Group("Slide", figure)),
                    Sheet("Front", plain.Facts(2).At(-600, -28)),
                    plain.GachaTextRoot.Hidden()),
                scene.RareCard(art, scene.presentations[1], 3, Palette.Sun, Palette.Paper),
                scene.RareCard(art, scene.presentations[2], 4, Palette.Pink, Palette.Sky, Palette.Sun, Palette.Mint))
            .Add(new Animator { Controller = new(Init(), PlainCutin(), Serif(3), Cutin(3), Serif(4), Cutin(4)) }).Put(scene);
    }

    /// <summary>
    /// Later sheets cover earlier ones: the dark serif sheet lies over the picture, the line over
    /// that, and rays, facts and flash over them all.
    /// </summary>
    SceneObject RareCard(RevealArt art, Presentation parts, int stars, params Color[] confetti) => Sheet($"Star{stars}",
        Sheet("Back", Veil("Night", Palette.Night), parts.CharaTexture),
        Sheet("Serif",
            Veil("Dusk", Palette.Night.WithAlpha(0.93f)),
            Picture("Glow", "glow", 1700, 620).Tinted(LightOf(stars).WithAlpha(0.4f)).Shining(),
            Gathering("Gathering", LightOf(stars))),
        Sheet("Line", parts.GachaTextRoot, TapArea("SerifSkip", OnTapSerifSkip)),
        stars == 4 ? PrismRays("Rays", 2400) : Sheet("Rays", Rays("Gold", 2400, Palette.Sun, 12)),
        Sheet("Front",
            Confetti(art, "Confetti", stars == 4 ? 26 : 10, confetti),
            parts.Facts(stars).At(-610, -230).KeepsBottom(),
            Veil("Flash", Palette.Paper)));

    static Clip Init() => new Clip("scene3_Init", 0).Show("Star2", (0, false)).Show("Star3", (0, false)).Show("Star4", (0, false));

    static Sprite MovingLight(string name, float size, float alpha) => Glow(name, size, Palette.Tray.WithAlpha(alpha));

    /// <summary>The member slides into the card's place, over which lights wander.</summary>
    static Clip PlainCutin()
    {
        // The card begins to go at 1.65 s and has faded at 1.9 s. The place drifts to the right
        // while the member slides to the left, which gives the view some depth.
        const float End = 1.9f, Goes = End - Leaving;
        var clip = new Clip("scene3_Star2Cutin", End)
            .Show("Star2", (0, true))
            .Fade("Star2", (0, 0), (0.12f, 1), (Goes, 1), (End, 0))
            .Scale("Star2/Back/Place", (0, 1.14f), (0.5f, 1.03f, Ease.CubicOut), (End, 1))
            .Move("Star2/Back/Place", (0, new Vector2(-40, 0)), (End, new Vector2(30, 0)))
            .Move("Star2/Back/Far", (0, new Vector2(-900, 320)), (End, new Vector2(500, 120)))
            .Move("Star2/Back/Near", (0, new Vector2(760, -260)), (End, new Vector2(-120, 60)))
            .Move("Star2/Member/Slide", (0, new Vector2(620, 0)), (0.35f, new Vector2(300, 0), Ease.CubicOut), (Goes, new Vector2(275, 0)),
                (End, new Vector2(120, 0), Ease.QuadIn))
            .Sound(0, "SE_RESULT_MEMBER_THUMBNAIL");
        return ShowFacts(clip, "Star2/Front/Facts", stars: 2, from: 0.1f);
    }

    /// <summary>The line stands in the dark; behind it the card can just be guessed.</summary>
    static Clip Serif(int stars)
    {
        // The clip names no successor. Its call at 2.2 s or 2.8 s only notes that the line has
        // been shown, and the cut-in still waits for the voice.
        var (card, end) = ($"Star{stars}", stars == 4 ? 2.8f : 2.2f);
        return new Clip($"scene3_Star{stars}Serif", end)
            .Show(card, (0, true))
            .Fade(card, (0, 1))
            .Fade($"{card}/Back", (0.25f, 0), (0.9f, 1))
            .Fade($"{card}/Serif", (0, 0), (0.25f, 1))
            .Show($"{card}/Serif/Gathering", (0, true))
            .Scale($"{card}/Back/Art", (0, 1.7f), (end, 1.5f, Ease.QuadOut))
            .Fade($"{card}/Line", (0.1f, 0), (0.5f, 1))
            .Scale($"{card}/Line", (0.1f, 0.9f), (end, 1f, Ease.CubicOut))
            .Fade($"{card}/Rays", (0, 0))
            .Show($"{card}/Front", (0, false))
            .Call(end, stars == 4 ? nameof(OnFinishStar4Serif) : nameof(OnFinishStar3Serif));
    }

    /// <summary>Out of a flash the whole card draws back into view.</summary>
    static Clip Cutin(int stars)
    {
        // The flash is full at 0.1 s. Under its cover the line vanishes, rays and confetti appear,
        // and the picture starts from 1.5, the size at which the serif clip ends. Back is set to
        // full strength at once, since a tap may cut the serif clip short before the picture has
        // faded in.
        var (card, end) = ($"Star{stars}", stars == 4 ? 4.2f : 3.1f);
        var clip = new Clip($"scene3_Star{stars}Cutin", end)
            .Fade(card, (end - Leaving / 2, 1), (end, 0))
            .Fade($"{card}/Back", (0, 1))
            .Fade($"{card}/Serif", (0.1f, 1), (0.1f, 0))
            .Fade($"{card}/Line", (0.1f, 1), (0.1f, 0))
            .Show($"{card}/Front", (0, true))
            .Fade($"{card}/Front/Flash", (0, 0), (0.1f, 1), (0.6f, 0, Ease.QuadOut))
            .Scale($"{card}/Back/Art", (0.1f, 1.5f), (0.9f, 1.06f, Ease.ExpoOut), (end, 1.005f))
            .Fade($"{card}/Rays", (0.1f, 0), (0.1f, 0.6f), (0.8f, 0, Ease.QuadOut))
            .Show($"{card}/Front/Confetti", (0, false), (0.1f, true))
            .Sound(0.05f, stars == 4 ? "SE_SPECIALTRAINING_SHINING" : "SE_RESULT_SCORERANK");
        return ShowFacts(clip, $"{card}/Front/Facts", stars, from: 0.55f);
    }

    /// <summary>Name and title slide in and the stars land. At the clip's end the card darkens, and the next is called.</summary>
    static Clip ShowFacts(Clip clip, string facts, int stars, float from)
    {
        // The way out takes the last 0.25 s. The flashes get 0.8 of it, 0.2 s, and so are over
        // 0.05 s before the next card is called.
        var (outside, goes) = (new Vector2(-760, 0), clip.Seconds - Leaving);
        // The mark pops 0.2 s after the last star, whatever the count: with four stars and a start
        // of 0.55 s the stars come from 0.8 s to 1.1 s and the mark at 1.3 s.
        clip.Move($"{facts}/Plate", (from, outside), (from + 0.35f, Vector2.Zero, Ease.CubicOut))
            .Pop($"{facts}/Mark", from + 0.35f + stars * 0.1f)
            .Call(goes, nameof(OnPrefixTextFlashStart), Leaving * 0.8f)
            .Call(goes, nameof(OnCharaFlashStart), Leaving * 0.8f)
            .Call(clip.Seconds, nameof(OnFinishAnimation));
        for (var i = 0; i < stars; i++)
            clip.Pop($"{facts}/Stars/Star{i}", from + 0.25f + i * 0.1f);
        return clip;
    }

    /// <summary>The widgets that show a card of one rarity.</summary>
    sealed class Presentation(RevealArt art, Vector2 artSize)
    {
        public UITextureLoader CharaTexture { get; } = Group("Art").Add(new Image { Size = artSize })
            .Put(new UITextureLoader { ShowIndicator = false, AdjustTextureSize = false });

        public Sprite CharaName { get; } = art.Part("Name").At(320, -62);
        public Sprite AttributeIcon { get; } = Picture("Attribute", "", 60, 60).At(36, 100);
        public SceneObject NewIcon { get; } = NewMark().At(0, 0).Sized(1.6f);
        public SceneObject PrefixTextRoot { get; } = Group("PrefixRoot").At(14, 36);
        public SceneObject GachaTextRoot { get; } = Group("TextRoot");

        /// <summary>Attribute and stars, the title and the name below each other, from the group's place to the right.</summary>
        public SceneObject Facts(int stars) => Group("Facts",
            Group("Plate",
                Picture("Tray", "pill", 96 + stars * 53, 72).Tinted(Palette.Night.WithAlpha(0.7f)).At(46 + stars * 26.5f, 100),
                CharaName,
                PrefixTextRoot,
                AttributeIcon),
            Stars(stars, 56).At(104, 100),
            Group("Mark", NewIcon).At(160 + stars * 53, 100));
    }
}
