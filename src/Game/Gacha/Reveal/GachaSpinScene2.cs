/*
 * Shows a member's silhouette on a stage and reports its progress through callbacks. SetupElement
 * chooses the silhouettes and must come before the clip that shows them. Each star count has two
 * clips: one for the first member, which also reports when the lights go on, and a Stay clip for
 * later members, which reports its end through a callback of its own. Appearance lays out figure,
 * lights and beams, and CountStars adds the stars and the colours to the same clip.
 */
using System.Numerics;
using static Lanelight.Gacha.GachaSpinController;
using static Lanelight.Gacha.RevealParts;

namespace Lanelight.Gacha;

/// <summary>A member comes on the dark stage as a silhouette, the lights go on, and the card's stars are counted out.</summary>
public sealed class GachaSpinScene2 : GachaSpinScene
{
    const float StarSize = 76, StarsY = 300;

    /// <summary>Seconds in which the lights go down behind the card.</summary>
    const float Dimming = 0.25f;

    /// <summary>Seconds from the lights to each star. The later ones are long in coming.</summary>
    static readonly float[] StarTimes = [0.05f, 0.2f, 0.7f, 1.4f];

    readonly Sprite sdSpriteB;
    readonly Sprite sdSpriteG;

    GachaSpinScene2(RevealArt art) => (sdSpriteB, sdSpriteG) = (art.Part("Body"), art.Part("Rim").Shining());

    public Action? onLightON { private get; set; }

    public Action? onStayAnimationFinished { private get; set; }

    public GachaSpinElement? GachaElement { get; private set; }

    public static GachaSpinScene2 Template(RevealArt art)
    {
        var scene = new GachaSpinScene2(art);
        var clips = Enumerable.Range(2, 3)
            .SelectMany(stars => new[] { Appearance(stars, isFirst: true), Appearance(stars, isFirst: false) });
        return Sheet("Scene2",
                Sheet("Back",
                    Veil("Dusk", Palette.Night),
                    Rays("Rays", 1900, Palette.Paper, 10),
                    Beam(art, "BeamLeft").At(-480, 520),
                    Beam(art, "BeamRight").At(480, 520)),
                PrismRays("Prism", 2200),
                Sheet("Front",
                    Glow("Light", 1000, Palette.Paper).At(0, -20),
                    Picture("Floor", "glow", 760, 130).Shining().At(0, -232),
                    art.Part("Wave3", "ring").Tinted(LightOf(3)).Shining(),
                    art.Part("Wave4", "ring").Shining(),
                    Group("Figure", scene.sdSpriteG.Object.Sized(1.025f), scene.sdSpriteB),
                    Picture("Shade", "glow", 700, 240).Tinted(Palette.Night).At(0, StarsY),
                    Stars(4, StarSize)),
                Sheet("Flash", Veil("White", Palette.Paper)))
            .Add(new Animator { Controller = new([new Clip("scene2_Init", 0).Fade("", (0, 0)), .. clips]) }).Put(scene);
    }

    public void SetupElement(GachaSpinElement element)
    {
        GachaElement = element;
        // Without a member master the id 0 is used for both pictures. The sizes are taken anew
        // afterwards, because they depend on the picture just set.
        var id = element.characterMaster?.characterId ?? 0;
        (sdSpriteB.ImageName, sdSpriteG.ImageName) = (RevealArt.SilhouetteB(id), RevealArt.SilhouetteG(id));
        sdSpriteB.AtNaturalSize();
        sdSpriteG.AtNaturalSize();
    }

    [CalledBy("scene2_Star2", "scene2_Star3", "scene2_Star4")]
    public void OnLightON() => onLightON?.Invoke();

    [CalledBy("scene2_Star2", "scene2_Star3", "scene2_Star4")]
    public void OnAnimationFinished() => onAnimationFinished?.Invoke();

    [CalledBy("scene2_Star2Stay", "scene2_Star3Stay", "scene2_Star4Stay")]
    public void OnStayAnimationFinished() => onStayAnimationFinished?.Invoke();

    static Sprite Beam(RevealArt art, string name)
    {
        // The pivot lies at the middle of the top edge, so a rotation swings the beam from its
        // upper end.
        var beam = art.Part(name, "beam").Shining();
        (beam.Size, beam.Pivot) = (new(520, 1250), new(0.5f, 1));
        return beam;
    }

    /// <summary>The first member is searched for by the spotlights; for the later ones the lights are there at once.</summary>
    static Clip Appearance(int stars, bool isFirst)
    {
        var lights = isFirst ? 1.1f : 0.2f;
        // A first member with four stars ends at 1.1 + 1.4 + 0.65 = 3.15 s, a later one with two
        // at 0.2 + 0.2 + 0.4 = 0.8 s. The end is reported then, though the clip runs on for
        // Dimming while the lights go down.
        var end = lights + StarTimes[stars - 1] + (stars == 2 ? 0.4f : 0.65f);
        var clip = new Clip($"scene2_Star{stars}{(isFirst ? "" : "Stay")}", end + Dimming)
            .Fade("", (0, 1))
            .Fade("Flash", (0, isFirst ? 1 : 0), (0.1f, isFirst ? 1 : 0), (0.5f, 0))
            .Fade("Back/Dusk", (lights, isFirst ? 0.85f : 0.7f), (lights + 0.2f, 0.5f), (end, 0.5f),
                (end + Dimming, stars == 2 ? 0.6f : 0.85f))
            .Fade("Front", (0, 0), (0.15f, 1), (end, 1), (end + 0.2f, 0))
            .Move("Front/Figure", (0, new Vector2(isFirst ? 0 : 260, 0)), (0.25f, Vector2.Zero, Ease.CubicOut))
            .Scale("Front/Figure", (0, 1.25f), (lights, 1.3f), (lights + 0.15f, 1.38f, Ease.BackOut), (end, 1.42f))
            .Fade("Front/Figure/Rim", (lights, 0.12f), (lights + 0.1f, 1))
            .Fade("Front/Floor", (lights, 0.15f), (lights + 0.1f, 0.7f))
            .Call(end, isFirst ? nameof(OnAnimationFinished) : nameof(OnStayAnimationFinished));
        // For later members the lights come at 0.2 s, so a sound 0.6 s earlier would fall before
        // the clip's start.
        if (isFirst)
            clip.Call(lights, nameof(OnLightON)).Sound(lights - 0.6f, "SE_GACHA_RISE");
        // The sign mirrors the two beams. Both kinds of clip bring them to 36 degrees by the time
        // the lights are on.
        foreach (var (beam, side) in new[] { ("Back/BeamLeft", 1), ("Back/BeamRight", -1) })
            clip.Rotate(beam, (0, side * (isFirst ? -5 : 20)), (lights * 0.6f, side * (isFirst ? 62 : 32), Ease.QuadInOut),
                (lights, side * 36, Ease.QuadInOut));
        return CountStars(clip, stars, lights);
    }

    /// <summary>With the third star the light turns to gold, with the fourth to all colours.</summary>
    static Clip CountStars(Clip clip, int stars, float lights)
    {
        List<Frame<Color>> light = [(lights, LightOf(2).WithAlpha(0.1f)), (lights + 0.1f, LightOf(2).WithAlpha(0.6f))];
        List<Frame<Vector2>> row = [(0, RowOf(2))];
        // All four stars are visited whatever the count, since the clips share one row: those the
        // card lacks get size 0, and their waves are hidden.
        for (var star = 1; star <= 4; star++)
        {
            var (path, time) = ($"Front/Stars/Star{star - 1}", lights + StarTimes[star - 1]);
            if (star > stars)
                clip.Scale(path, (0, 0f));
            else
                clip.Pop(path, time).Sound(time, star switch { 4 => "SE_GACHA_PRISM", 3 => "SE_GACHA_GOLD", _ => "SE_GACHA_STAR" });
            if (star < 3)
                continue;
            if (star > stars)
            {
                clip.Fade($"Front/Wave{star}", (0, 0));
                continue;
            }
            clip.Wave($"Front/Wave{star}", time, 7);
            // Read before new frames are added, so gold follows the two-star colour and the fourth
            // star's light follows gold. The fade begins 0.35 s before the star, so the fourth
            // must come at least that long after the third to keep the frames in order.
            var before = light[^1].Value;
            light.AddRange((time - 0.35f, before), (time, before.WithAlpha(0.2f)), (time, LightOf(star).WithAlpha(0.7f)));
            // The row shifts left by 76 * 0.475 = 36.1 for each further star, to stay centred as
            // it grows: -36.1, -72.2, -108.3.
            row.AddRange((time - 0.15f, RowOf(star - 1)), (time, RowOf(star), Ease.QuadInOut));
        }
        // The stage is dim again when the card has gone.
        var (dims, dark) = (clip.Seconds - Dimming, clip.Seconds);
        light.AddRange((dims, light[^1].Value), (dark, light[0].Value));
        foreach (var lit in new[] { "Back/Rays", "Back/BeamLeft", "Back/BeamRight", "Front/Light" })
            clip.Tint(lit, [.. light]);
        // With two or three stars the clip dims before the fourth star's time, so the earlier
        // moment is taken to keep the frames in order; strength 0 then leaves the prism rays
        // unseen.
        var (prism, strength) = (MathF.Min(lights + StarTimes[3], dims), stars == 4 ? 0.6f : 0);
        return clip.Move("Front/Stars", [.. row]).Fade("Prism", (prism, 0), (prism, strength), (dims, strength), (dark, 0));

        static Vector2 RowOf(int count) => new(-(count - 1) * StarSize * 0.475f, StarsY);
    }
}
