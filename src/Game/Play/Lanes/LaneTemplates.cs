/*
 * Builds one lane's button as a scene object with nine effects as its children, and puts on it the
 * GamePlayButton that drives them. The lane's light gets a scene object of its own outside the
 * button, so moving or scaling the button leaves it alone. Positions come from PlayField, in units
 * of the drawings.
 */
using System.Numerics;

namespace Lanelight.Play;

/// <summary>Builds the lanes' buttons with their lights.</summary>
static class LaneTemplates
{
    const int LightOrder = 5, EffectOrder = 80;
    const int EffectPictures = 8;
    /// <summary>
    /// Spread over eight pictures, a burst shows each for 0.04 seconds and the hold light for
    /// 0.0625.
    /// </summary>
    const float EffectSeconds = 0.32f, HoldSeconds = 0.5f;

    public static TapEffect Effect(string name, string picture, bool loops = false)
    {
        var atlas = PlayArt.Atlas("Atlas/Play/TapAtlas");
        // The drawings reach from the line upwards: their line lies 250 of 336 units below the top.
        var sprite = new SpriteRenderer { Order = EffectOrder, UnitSize = PlayField.Unit, Pivot = new Vector2(0.5f, 86 / 336f) };
        return new SceneObject(name, sprite).Put(new TapEffect(sprite,
            [.. Enumerable.Range(0, EffectPictures).Select(i => atlas[$"{picture}_{i}"])], loops ? HoldSeconds : EffectSeconds, loops));
    }

    public static GamePlayButton Button(int lane)
    {
        var effects = new LaneEffects
        {
            Tap = Effect("effect_tap", "tap_plain"),
            Perfect = Effect("effect_tap_perfect", "tap_perfect"),
            Great = Effect("effect_tap_great", "tap_great"),
            Good = Effect("effect_tap_good", "tap_good"),
            Swipe = Effect("effect_tap_swipe", "tap_swipe"),
            SkillPerfect = SkillEffect("effect_tap_skill_perfect", 1),
            SkillGreat = SkillEffect("effect_tap_skill_great", 0.78f),
            SkillGood = SkillEffect("effect_tap_skill_good", 0.55f),
            Keep = Effect("effect_TapKeep", "tap_hold", loops: true),
        };
        var button = new SceneObject($"Button{lane + 1}") { Position = PlayField.Button(lane) }
            .AddChildren(effects.Tap, effects.Perfect, effects.Great, effects.Good, effects.Swipe, effects.Keep)
            .AddChildren(effects.SkillPerfect, effects.SkillGreat, effects.SkillGood);
        // The lane number becomes the ButtonType, by which ButtonPlayManager sorts and indexes its
        // buttons, so lanes must be distinct and run from 0 to 6.
        return button.Put(new GamePlayButton { ButtonType_ = (ButtonType)lane, Effects = effects, Light = Light(lane) });
    }

    /// <summary>The worse the hit, the smaller and fainter its golden burst.</summary>
    static TapEffect SkillEffect(string name, float strength)
    {
        // Each call builds its own sprite, so strength changes this burst alone. It lasts through
        // every play, because TapEffect only swaps the image.
        var effect = Effect(name, "tap_skill");
        effect.Object.Scale = new Vector2(strength);
        effect.Get<SpriteRenderer>()!.Alpha = strength;
        return effect;
    }

    /// <summary>It belongs to the floor, at the place that it was drawn for.</summary>
    static SpriteRenderer Light(int lane)
    {
        // Left edges by lane, in units of the drawings; the pivot at the top left corner makes
        // them fit. Lane 3 starts at 592, 75 units left of the middle.
        float[] lefts = [142, 292, 442, 592, 680, 706, 732];
        // Starts invisible; GamePlayButton sets the alpha to 1 on a touch and fades it out again.
        var light = new SpriteRenderer
        {
            Image = PlayArt.Picture($"Images/BMS/Line/lane_light_{lane}"),
            Order = LightOrder,
            UnitSize = PlayField.Unit,
            Pivot = new Vector2(0, 1),
            Color = Color.FromHex("7FB4FF").WithAlpha(0),
        };
        _ = new SceneObject($"Light{lane + 1}", light) { Position = PlayField.At(lefts[lane], 140) };
        return light;
    }
}
