/*
 * Demonstrates movement in three ways: knobs tweened along rails, a star animated by a looping
 * clip that calls back into code, and two particle systems. The knobs restart when their page is
 * enabled, while the clip reaches its targets by name: the child "Star" and the method Land.
 */
using System.Numerics;

namespace Lanelight.DevTools;

/// <summary>Tweens on their curves, a clip with its call, particles.</summary>
static class MotionPage
{
    /// <summary>
    /// Each entry becomes a rail, 80 below the one before from y = 140; a fifth stands at -180, and
    /// more would need a taller sheet.
    /// </summary>
    static readonly (string Name, Curve Curve)[] Curves =
    [
        ("linear", Ease.Linear), ("quad out", Ease.QuadOut), ("cubic in-out", Ease.CubicInOut),
        ("expo out", Ease.ExpoOut), ("back out", Ease.BackOut),
    ];

    public static SceneObject Template() => Group("Motion",
        KitPage.Sheet("Curves", -327, -40, 600, 560, [.. Curves.Select((curve, i) => Runner(curve.Name, curve.Curve).At(0, 140 - i * 80))]),
        KitPage.Sheet("Clips", 320, 122, 614, 240, Jumper()),
        KitPage.Sheet("Particles", 320, -170, 614, 300, Fountain().At(-140, -90), Burst().At(150, -20)));

    static SceneObject Runner(string name, Curve curve)
    {
        // The knob starts at the left end of the rail, which is 460 long and so runs from -230 to
        // 230.
        var knob = Picture("Knob", "knob_normal").At(-230, 0);
        return Group(name, Picture("Rail", "rail", 460, 10), knob, Label("Name", Type.Caption, name).ToTheRight().At(-230, 28))
            .Add(new Runs { Knob = knob, Curve = curve });
    }

    sealed class Runs : Component
    {
        public required SceneObject Knob { get; init; }

        public required Curve Curve { get; init; }

        protected override void OnEnable()
        {
            // Being enabled again must not leave an older tween running, so it is stopped and the
            // knob set back first. Runners enabled together thus start level, and their curves can
            // be compared.
            Knob.StopTweens();
            Knob.Position = new Vector3(-230, 0, 0);
            Knob.MoveTo(new Vector3(230, 0, 0), 1.4f, Curve).Repeat(LoopMode.PingPong);
        }
    }

    /// <summary>Jumps for ever; each landing is a call of its clip.</summary>
    static SceneObject Jumper()
    {
        // The star is up at 0.35 s and down at 0.7 s, the moment of the call. The squash follows
        // at 0.76 s, and the clip ends at 1.2 s, to begin again squashed. "Star" must match the
        // name of the child below.
        var jump = new Clip("Jump", 1.2f, loops: true)
            .Move("Star", (0, new Vector2(0, 0)), (0.35f, new Vector2(0, 70), Ease.QuadOut), (0.7f, new Vector2(0, 0), Ease.QuadIn))
            .Scale("Star", (0, new Vector2(1.2f, 0.8f)), (0.15f, Vector2.One), (0.7f, Vector2.One), (0.76f, new Vector2(1.2f, 0.8f)),
                (1, Vector2.One, Ease.BackOut))
            .Call(0.7f, nameof(Landings.Land));
        var count = Label("Landings", Type.Strong, "0").At(200, 0);
        return Group("Jumper", Picture("Star", "icon_header_star"), count)
            .Add(new Landings { Count = count })
            .Add(new Animator { Controller = new AnimatorController(jump) })
            .At(0, -60);
    }

    sealed class Landings : Component
    {
        int landings;

        public required Label Count { get; init; }

        /// <summary>
        /// Called by the clip through its name, once per loop.
        /// </summary>
        public void Land()
        {
            landings++;
            Count.Text = $"{landings} landings";
        }
    }

    /// <summary>
    /// The angles lie 15 degrees to either side of straight up, and gravity pulls back down: a
    /// spark sent up at 320 rises about 320² / 840 = 122. The colour holds until 70 % of a spark's
    /// life, then fades out.
    /// </summary>
    static SceneObject Fountain() => new("Fountain", new ParticleSystem
    {
        Image = Art.Image("spark"),
        Loops = true,
        Rate = 60,
        Lifetime = (0.9f, 1.3f),
        Speed = (220, 320),
        Direction = (75, 105),
        Gravity = new Vector2(0, -420),
        Size = (10, 26),
        Spin = (-180, 180),
        StartColor = Palette.Sun,
        ColorOverLife = [(0, Color.White), (0.7f, Color.White), (1, Color.Clear)],
    });

    /// <summary>
    /// The longest life, 0.9 s, is shorter than the 1.2 s round, so one burst is gone before the
    /// next.
    /// </summary>
    static SceneObject Burst() => new("Burst", new ParticleSystem
    {
        Image = Art.Image("spark"),
        Loops = true,
        Duration = 1.2f,
        Burst = 24,
        Lifetime = (0.5f, 0.9f),
        Speed = (80, 200),
        Size = (8, 22),
        StartColor = Palette.Pink,
        SizeOverLife = [(0, 0.4f), (0.2f, 1), (1, 0)],
    });
}
