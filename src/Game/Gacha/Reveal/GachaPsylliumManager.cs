/*
 * Makes a crowd whose glow sticks can change movement and colour together. Template lays out heads
 * and empty markers; Setup later puts a stick on each marker and gathers the sticks in
 * psylliumList, which Play, ChangeColor and setActive walk. Before Setup that list is empty and
 * those calls have no effect. GachaPsylliumObject builds a single stick and its looping movements.
 */
using System.Numerics;
using Lanelight.Play;
using static Lanelight.Play.PsylliumObject;

namespace Lanelight.Gacha;

/// <summary>The crowd before the reveal's stage. The colour of its glow sticks tells of the rarity.</summary>
public sealed class GachaPsylliumManager : Component
{
    public enum PsylliumColor { White, Gold, Rainbow }

    /// <summary>
    /// Kept as a function so that sticks are made in Setup and not along with the markers.
    /// </summary>
    readonly Func<SceneObject> psylliumTemplate;
    readonly List<GachaPsylliumObject> psylliumList = [];

    GachaPsylliumManager(RevealArt art) => psylliumTemplate = () => GachaPsylliumObject.Template(art);

    /// <summary>Two rows of heads that stand on the group's place, with markers for raised arms behind each.</summary>
    public static SceneObject Template(RevealArt art)
    {
        // The fixed seed gives the same crowd each time. Arms draws from it in turn, far row
        // first, so an added or reordered draw shifts the places that follow.
        var chance = new Random(3);
        var far = art.Part("FarHeads", "crowd").At(0, 78);
        far.FlipsX = true;
        var near = art.Part("Heads", "crowd").Tinted(new(0.3f, 0.22f, 0.35f)).At(0, 38);
        return Group("psyllium", Arms("Far", 26, 36, 0.62f), far, Arms("Near", 15, -12, 0.9f), near)
            .Add(new GachaPsylliumManager(art));

        // Each arm gets its own strip of the width and stands somewhere in the middle 60% of it,
        // so neighbours never share a spot. With 15 arms, the first lies between 0.2 / 15 - 0.5 =
        // -0.487 and 0.8 / 15 - 0.5 = -0.447 of the width.
        SceneObject Arms(string name, int count, float y, float size) => Group(name, [.. Enumerable.Range(0, count).Select(i =>
        {
            var marker = Group("PsylliumPos").Add(new PsylliumPos(chance.Next(2) == 0 ? PsylliumPattern.Normal : PsylliumPattern.Mirror));
            marker.Rotation = chance.Next(-9, 10);
            var across = (i + 0.2f + 0.6f * chance.NextSingle()) / count - 0.5f;
            return marker.At(across * Display.ManualWidth, y + chance.Next(-14, 10)).Sized(size);
        })]);
    }

    public void Setup(PsylliumMoveMode moveMode, PsylliumColor color, float speed)
    {
        // Comes first, since colour and movement reach just the sticks that are in the list.
        instantiatePsyllium();
        ChangeColor(color);
        Play(moveMode, speed);
    }

    /// <summary>Restarts every stick's movement. The sticks keep their own pace, whatever the speed.</summary>
    public void Play(PsylliumMoveMode moveMode, float speed = 1)
    {
        foreach (var stick in psylliumList)
        {
            stick.ChangeMode(moveMode);
            stick.Play(1);
        }
    }

    public void ChangeColor(PsylliumColor color)
    {
        var pattern = color switch
        {
            PsylliumColor.White => PsylliumColorTable.WhitePattern,
            PsylliumColor.Gold => PsylliumColorTable.YellowPattern,
            PsylliumColor.Rainbow => PsylliumColorTable.ColorfulPattern,
            _ => null,
        };
        // The pattern repeats along the crowd in marker order: with three colours, sticks 0, 3 and
        // 6 would match. A colour outside the enum has no pattern and leaves the sticks as they
        // are.
        for (var i = 0; pattern != null && i < psylliumList.Count; i++)
            psylliumList[i].ChangeColor(pattern[i % pattern.Count], isSmooth: false);
    }

    /// <summary>
    /// Hides the sticks alone; the heads and markers stay.
    /// </summary>
    public void setActive(bool flag) => psylliumList.ForEach(stick => stick.Object.Active = flag);

    /// <summary>A marker that has a stick keeps it.</summary>
    void instantiatePsyllium()
    {
        psylliumList.Clear();
        // Listed before the loop, because the loop adds objects below the markers it has found.
        foreach (var marker in Object.GetAllBelow<PsylliumPos>(withInactive: true).ToList())
        {
            var made = marker.Object.Children is [var first, ..]
                ? first
                : WidgetUtil.InstantiateTemplate(psylliumTemplate, marker, $"psy_{psylliumList.Count}");
            var stick = made.Get<GachaPsylliumObject>()!;
            stick.Pattern = marker.GetPsylliumPattern();
            // The absolute value makes this repeatable: a reused stick stays mirrored, where a
            // mere change of sign would turn it back on the next Setup.
            if (stick.Pattern == PsylliumPattern.Mirror)
                made.Scale = made.Scale with { X = -MathF.Abs(made.Scale.X) };
            psylliumList.Add(stick);
        }
    }
}

/// <summary>A glow stick on a raised arm, which turns about the shoulder.</summary>
public sealed class GachaPsylliumObject : PsylliumObject
{
    static readonly AnimatorController Movements = new(
        Movement("Idle", seconds: 3, angle: 2, lift: 0),
        Movement("Sway", seconds: 1.6f, angle: 16, lift: 0),
        Movement("Jump", seconds: 0.5f, angle: 2, lift: 34),
        Movement("Cheer", seconds: 0.55f, angle: 11, lift: 22),
        Movement("IdleLoop", seconds: 2.2f, angle: 7, lift: 4));

    public static SceneObject Template(RevealArt art)
    {
        var (glow, core) = (art.Part("Glow", "glow_stick").At(0, 160), art.Part("Core", "stick_core").Shining().At(0, 160));
        var animator = new Animator { Controller = Movements };
        // The group's origin is the shoulder, with the sleeve at 55 and the stick at 160 above it,
        // so turning the group swings both. The clips find it by the name "Arm", which must match.
        return Group("Psyllium", Group("Arm", glow, core, art.Part("Sleeve", "arm").At(0, 55)))
            .Add(animator).Add(new GachaPsylliumObject { Animator = animator, Texture = glow, CoreTexture = core });
    }

    /// <summary>
    /// Ends in the pose it starts from, so the loop has no jump. For "Jump" the arm goes from -2
    /// degrees to 2 and up by 34 within 0.25 seconds, and is back at 0.5. The marker's own tilt is
    /// kept, as the clip moves the arm inside it.
    /// </summary>
    static Clip Movement(string name, float seconds, float angle, float lift) => new Clip(name, seconds, loops: true)
        .Rotate("Arm", (0, -angle), (seconds / 2, angle, Ease.QuadInOut), (seconds, -angle, Ease.QuadInOut))
        .Move("Arm", (0, Vector2.Zero), (seconds / 2, new Vector2(0, lift), Ease.QuadInOut), (seconds, Vector2.Zero, Ease.QuadInOut));
}
