namespace Lanelight.Frame;

/// <summary>A burst of light on something that has just been unlocked. It goes when it is over.</summary>
public sealed class ReleaseAnimationController : Component
{
    const float Duration = 0.8f;

    public static void StartReleaseAnimation(SceneObject target) =>
        WidgetUtil.InstantiateTemplate(Template, target, "ReleaseAnimation");

    static SceneObject Template()
    {
        // Seen on white plates as well as in the dark.
        static Sprite Light(string name, string picture, float size)
        {
            var light = Picture(name, picture, size, size);
            light.Color = Palette.Sun;
            return light;
        }

        var clip = new Clip("ReleaseAnimation", Duration)
            .Scale("Rays", (0, 0), (0.25f, 1, Ease.BackOut), (Duration, 1.3f))
            .Rotate("Rays", (0, 0), (Duration, 60))
            .Fade("Rays", (0, 0.9f), (0.4f, 0.9f), (Duration, 0))
            .Scale("Glow", (0, 0.2f), (0.15f, 1, Ease.QuadOut), (Duration, 1.6f))
            .Fade("Glow", (0, 1), (Duration, 0))
            .Call(Duration, nameof(animationFinished));
        return Group("ReleaseAnimation", Light("Rays", "rays", 320), Light("Glow", "glow", 200), Light("Spark", "spark", 60))
            .Add(new Panel())
            .Add(new ReleaseAnimationController()).Add(new Animator { Controller = new AnimatorController(clip) });
    }

    [CalledBy("ReleaseAnimation")]
    void animationFinished() => Object.Destroy();
}
