using System.Numerics;

namespace Lanelight.Play;

/// <summary>Builds the crowd before the stage, and the glow sticks in its hands.</summary>
static class CrowdTemplates
{
    /// <summary>
    /// Rows from the back to the front: height on the screen, size, distance from one to the next, and how light they are.
    /// </summary>
    static readonly (float Y, float Size, float Step, float Light)[] Rows =
        [(452, 0.42f, 28, 0.9f), (508, 0.58f, 36, 0.8f), (578, 0.78f, 48, 0.7f), (668, 1.05f, 66, 0.6f), (780, 1.3f, 84, 0.5f)];

    /// <summary>Where the raised hand of each of the drawn fans is, from the fan's own place.</summary>
    static readonly Vector2[] Hands = [new(-41, 90), new(-35, 72), new(-40, 80), new(41, 96), new(34, 92), new(-41, 92)];

    /// <summary>Each takes one bar.</summary>
    static readonly AnimatorController StickMotion = new(
        Swing("Idle", swings: 1, angle: 7),
        Swing("Sway", swings: 2, angle: 24),
        Thrust("Jump", thrusts: 4),
        Swing("Cheer", swings: 4, angle: 32),
        Swing("IdleLoop", swings: 1, angle: 10));

    /// <summary>The sticks are apart from the people, so that the light mode can leave them out.</summary>
    public static (SceneObject Crowd, PsylliumManager Sticks) Build()
    {
        SceneObject[] layers = [Layer("Sides", 0), Layer("Middle", 0), Layer("Sides", 1), Layer("Middle", 1)];
        var chance = new Random(5);
        // The last row is for windows that show more below.
        var rows = Array.ConvertAll(Array.FindAll(Rows, static row => row.Y < 375 + Display.ActiveHeight / 2),
            row => (row.Size, Row(row, layers, chance)));
        var sticks = Group("Psyllium", layers[2], layers[3]).Put(new PsylliumManager { PsylliumPrefab = Stick });
        var motion = new CrowdMotion { Rows = rows, Middle = [layers[1], layers[3]] };
        return (Group("Crowd", layers[1], layers[0], sticks).Add(motion), sticks);
    }

    /// <summary>A stick that turns about the hand which holds it.</summary>
    public static PsylliumObject Stick()
    {
        var (glow, core) = (StageTemplates.Part("Glow", "stick", 24, 54), StageTemplates.Part("Core", "stick_core", 4, 36));
        glow.Blend = core.Blend = Blend.Additive;
        var animator = new Animator { Controller = StickMotion };
        return Group("Psyllium", Group("Arm", glow, core))
            .Add(animator).Put(new PsylliumObject { Animator = animator, Texture = glow, CoreTexture = core });
    }

    static SceneObject Layer(string name, int above) => Group(name).Add(StageTemplates.Layer(StageQueue.Crowd + above));

    /// <summary>One row's parts, in the order of the layers: people at the sides and in the middle, then their sticks likewise.</summary>
    static SceneObject[] Row((float Y, float Size, float Step, float Light) row, SceneObject[] layers, Random chance)
    {
        SceneObject[] parts = [.. layers.Select(static layer => layer.AddChild(Group("Row")).Children[^1])];
        // The lanes' edge runs from the far point to 525 beside the middle at the line.
        var lanes = 525 * (row.Y - PlayField.FarY) / 572 - 30 * row.Size;
        for (var x = -10 + chance.NextSingle() * row.Step / 2; x < Display.ManualWidth + 10;)
        {
            var (fan, place) = (chance.Next(Hands.Length),
                new Vector2(x - Display.ManualWidth / 2, 375 - row.Y + chance.NextSingle() * 14 - 7));
            var isMiddle = MathF.Abs(place.X) < lanes;
            var person = StageTemplates.Part("Fan", $"fan_{fan}", 70, 130);
            person.Color = new Color(row.Light, row.Light, row.Light);
            parts[isMiddle ? 1 : 0].AddChild(person.Object.At(place.X, place.Y).Sized(row.Size));
            if (chance.NextSingle() < (isMiddle ? 0.5f : 0.85f))
                parts[isMiddle ? 3 : 2].AddChild(Marker(place + (Hands[fan] + new Vector2(0, 6)) * row.Size, row.Size, chance));
            x += row.Step * (0.85f + 0.35f * chance.NextSingle()) * (isMiddle ? 1.3f : 1);
        }
        return parts;
    }

    static SceneObject Marker(Vector2 hand, float size, Random chance)
    {
        var pattern = hand.X < 0 ? PsylliumPattern.Normal : PsylliumPattern.Mirror;
        return new SceneObject("PsylliumPos", new PsylliumPos(pattern)) { Rotation = chance.Next(-12, 13) }.At(hand.X, hand.Y).Sized(size);
    }

    static Clip Swing(string name, int swings, float angle) => new Clip(name, 1, loops: true)
        .Rotate("Arm", ToAndFro(swings, angle, -angle))
        .Scale("Arm", (0, 1));

    /// <summary>The stick comes forward on each beat, which shortens it.</summary>
    static Clip Thrust(string name, int thrusts) => new Clip(name, 1, loops: true)
        .Rotate("Arm", ToAndFro(thrusts, -16, 6))
        .Scale("Arm", ToAndFro(thrusts, 0.8f, 1.15f));

    static Frame<float>[] ToAndFro(int times, float from, float to) =>
        [.. Enumerable.Range(0, times * 2 + 1).Select(i => new Frame<float>(i / (times * 2f), i % 2 == 0 ? from : to, Ease.QuadInOut))];
}
