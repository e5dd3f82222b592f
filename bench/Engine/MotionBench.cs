/*
 * Measures single steps of four scenes, each with 500 items of one kind: colliders under moving
 * pointers, animators, tweens or particles. Every benchmark has its own setup, which fills the
 * scene through Build, and all of them loop or repeat so that the load doesn't run out.
 */
using BenchmarkDotNet.Attributes;
using Lanelight.Engine;

namespace Lanelight.Bench.Engine;

/// <summary>A step with much to touch and to move: 500 of a kind at once.</summary>
[MemoryDiagnoser]
public class MotionBench
{
    static readonly AnimatorController Clips = new(new Clip("spin", 0.3f, loops: true)
        .Rotate("", (0, 0), (0.3f, 360))
        .Scale("", (0, 1), (0.15f, 2, Ease.QuadOut), (0.3f, 1))
        .Fade("", (0, 0), (0.3f, 1)));

    int step;

    /// <summary>
    /// The function is called once per item, so each gets components of its own.
    /// </summary>
    void Build(Func<Component[]> components)
    {
        App.Begin();
        Scene.Add(new SceneObject("Camera", new Camera()));
        var root = Scene.Add(new SceneObject("UI Root", new Panel()).Sized(Display.UnitScale));
        // Twenty rows of 25 items, from -600 to 600 across and from -350 to 315 upwards.
        for (var i = 0; i < 500; i++)
            root.AddChild(new SceneObject("Item", components()).At(i % 25 * 50 - 600, i / 25 * 35 - 350));
        root.SetLayerBelow(RenderLayer.UI);
        // At sixty steps a second this is more than the particles' lifetime of one second, so
        // their number has levelled off before the measurement.
        for (var i = 0; i < 100; i++)
            App.Step();
    }

    [GlobalSetup(Target = nameof(Touch))]
    public void BuildColliders() => Build(() => [new Image(), new BoxCollider()]);

    /// <summary>The mouse and a finger move across the colliders.</summary>
    [Benchmark]
    public void Touch()
    {
        step++;
        // The finger goes down once and is never lifted, so all later moves are those of a held
        // finger.
        if (step == 1)
            Input.Press(1, new(10, 10));
        Input.Move(1, new(step % 1300, 200));
        Input.Move(Input.Mouse, new(step % 1300, 300));
        App.Step();
    }

    [GlobalSetup(Target = nameof(Animate))]
    public void BuildAnimators() => Build(() => [new Image(), new Animator { Controller = Clips }]);

    [Benchmark]
    public void Animate() => App.Step();

    [GlobalSetup(Target = nameof(Tween))]
    public void BuildTweens()
    {
        Build(() => [new Image()]);
        // A single run would end after one second; going back and forth keeps all tweens busy.
        foreach (var item in Scene.Find("/UI Root")!.Children)
            item.MoveTo(new(3, 3, 0), 1).Repeat(LoopMode.PingPong);
    }

    [Benchmark]
    public void Tween() => App.Step();

    [GlobalSetup(Target = nameof(Sparkle))]
    public void BuildParticles() => Build(() => [new ParticleSystem { Loops = true, Rate = 10, Lifetime = 1 }]);

    [Benchmark]
    public void Sparkle() => App.Step();
}
