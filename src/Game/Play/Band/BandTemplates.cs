/*
 * Puts together in code the objects that the band needs: five stand points, the panel that the
 * band is drawn in, and the controller that holds both. The controller gets the Member method
 * itself, not a finished member, and calls it once for each member it loads. Each call makes a new
 * figure with its own light, shadow and name plate, and hands these parts to InGameSDChara, which
 * drives them from then on.
 */
using Lanelight.Content;

namespace Lanelight.Play;

/// <summary>Builds the places of the five on the stage, and a member to stand on one.</summary>
static class BandTemplates
{
    public static InGameSDCharaContoller Build()
    {
        // The order counts: the controller picks places by index, from 0 at the left to 4 at the
        // right, so three members get 1, 2 and 3. The places mirror each other around the center:
        // 667 - 96 and 1238 - 667 are both 571.
        SceneObject[] points =
        [
            StandPoint("Left4", 96, 400, 0.76f),
            StandPoint("Left2", 268, 386, 0.74f),
            StandPoint("Center", 667, 262, 0.66f),
            StandPoint("Right2", 1066, 386, 0.74f),
            StandPoint("Right4", 1238, 400, 0.76f),
        ];
        // The controller keeps this panel too, and moves it to another queue during a fever
        // chance.
        var panel = StageTemplates.Layer(StageQueue.Band);
        return Group("SDCharaUI", Group("StandPoints", points)).Add(panel)
            .Put(new InGameSDCharaContoller { SdCharaTemplate = Member, StandPoints = points, Panel = panel });
    }

    /// <summary>
    /// Takes x from the left edge and makes it relative to the middle of the display; y is turned
    /// over around 375, so the center's 262 becomes 113 and an outer 400 becomes -25.
    /// </summary>
    static SceneObject StandPoint(string name, float x, float y, float size) =>
        Group(name).At(x - Display.ManualWidth / 2, 375 - y).Sized(size);

    /// <summary>Its feet are at its object.</summary>
    static InGameSDChara Member()
    {
        // The depths stack the parts: the halo at -2 lies behind the shadow at -1.
        var halo = StageTemplates.Part("Halo", $"spot_{StageTemplates.Hall}", 100, 270);
        (halo.Alpha, halo.Depth) = (0.5f, -2);
        // Hidden until Load has a figure to cast it; if the figure fails to come, it stays hidden.
        var shadow = StageTemplates.Part("Shadow", "shadow", 60, 14);
        (shadow.Enabled, shadow.Depth) = (false, -1);
        var body = new SceneObject("Body").Put(new SDFigure { HoldsInstrument = true });
        var spot = SpotLight();

        var name = Label("Name", new Type(26, Fonts.Heavy, Palette.Paper)).Within(170).AsWritten();
        var plate = Picture("Plate", "bg_user_index_1", 200, 42);
        // Made for every member; Initialize leaves it active only for those of the local player.
        var you = Label("You", new Type(24, Fonts.Heavy, Palette.Sun), Word("rhythmgame_stage_you")).At(0, 38).Outlined(Palette.Night, 3);
        // A panel of its own lets one alpha fade plate, name and mark together.
        var namePlate = Group("NamePlate", plate, name, you).At(0, 36).Put(new Panel());

        return Group("SDChara", halo, spot, shadow, body, namePlate).Put(new InGameSDChara
        {
            Body = body,
            ShadowSprite = shadow,
            ColorChanger = body.Object.Put(new ColorFader()),
            SpotLight = spot,
            NamePlate = namePlate,
            NameLabel = name,
            NameBg = plate,
            YouObject = you,
        });
    }

    static InGameSDSpotLight SpotLight()
    {
        // The light sets this cone's fill amount from 0 to 1, so the fill direction decides how it
        // grows.
        var cone = StageTemplates.Part("Cone", "spotlight", 130, 480);
        (cone.Blend, cone.Fill, cone.FillsBackwards, cone.Depth) = (Blend.Additive, FillDirection.Vertical, true, -2);
        // Its alpha is also the light's memory of how far it has come up: each step starts from
        // it, and the cone's fill is set to the same share.
        var floor = StageTemplates.Light("glow", Color.FromHex("8A7468"), 340, 90);
        floor.Depth = -2;
        return Group("SpotLight", cone, floor).Put(new InGameSDSpotLight { SpriteLights = [cone], SpriteFloor = floor });
    }
}
