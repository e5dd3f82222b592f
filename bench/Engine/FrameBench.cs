/*
 * Measures the processor's share of a crowded frame, once with submitting the drawing and once for
 * the step alone. Build sets up the window and a scene in which Mover and Counter change every
 * sprite and label in each step, so no frame repeats the last. Present runs between iterations,
 * outside the timed part, after each batch of frames.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Lanelight.Engine;
using Lanelight.Engine.Desktop;
using Lanelight.Engine.Formats;

namespace Lanelight.Bench.Engine;

/// <summary>A frame with 10,000 moving sprites of one atlas and 300 changing labels: its steps, its sorting and its drawing.</summary>
[MemoryDiagnoser, InvocationCount(Frames), IterationCount(20)]
public class FrameBench
{
    const int Frames = 60;

    Window window = null!;
    GameLoop loop = null!;

    [GlobalSetup]
    public void Build()
    {
        App.Begin();
        window = new Window(new WindowOptions("Bench") { Offscreen = true });
        loop = new GameLoop(window);
        Label.DefaultFont = Lanelight.Frame.Fonts.Medium;

        // Four random bytes for each pixel. All sprites share the one image made from them.
        var pixels = new byte[256 * 256 * 4];
        Random.Shared.NextBytes(pixels);
        var image = SpriteImage.Of(new Texture(new Picture(256, 256, pixels)));
        var root = new SceneObject("UI Root", new Camera()) { Layer = RenderLayer.UI }.Sized(Display.UnitScale);
        for (var i = 0; i < 10000; i++)
            root.AddChild(new SceneObject("Sprite", new Sprite { Image = image, Width = 24, Height = 24 }, new Mover(i)));
        // Six columns from -500 to 500 and fifty rows, only 14 units apart, from -350 to 336.
        for (var i = 0; i < 300; i++)
            root.AddChild(new SceneObject("Label", new Label { Width = 200, Height = 30, Depth = 1 }, new Counter(i))
                .At(i % 6 * 200 - 500, i / 6 * 14 - 350));
        Scene.Add(root.SetLayerBelow(RenderLayer.UI));
        // Ten frames run first, so that waking the components and drawing for the first time
        // aren't measured.
        for (var i = 0; i < 10; i++)
        {
            App.Step();
            loop.Draw();
        }
    }

    /// <summary>The graphics card's own work isn't counted.</summary>
    [IterationCleanup]
    public void Present() => loop.Present();

    [GlobalCleanup]
    public void End() => window.Dispose();

    /// <summary>Everything that the processor does for a frame, without waiting for the picture.</summary>
    [Benchmark]
    public void StepAndSubmit()
    {
        App.Step();
        loop.Submit();
    }

    [Benchmark]
    public void Step() => App.Step();

    sealed class Mover(int index) : Component
    {
        protected internal override void OnUpdate()
        {
            // All sprites follow the same curve, each 0.01 ahead of the one before it.
            var turn = (index + Time.Frame) * 0.01f;
            Object.Position = new Vector3(MathF.Sin(turn * 1.3f) * 600, MathF.Cos(turn) * 350, 0);
        }
    }

    sealed class Counter(int index) : Component
    {
        /// <summary>
        /// One buffer is rewritten in each step, so that no string is allocated. The digits start
        /// after the six characters of "Score ": frame 100 with index 5 gives 00000705.
        /// </summary>
        readonly char[] text = "Score 00000000".ToCharArray();
        Label label = null!;

        protected internal override void OnWake() => label = Get<Label>()!;

        protected internal override void OnUpdate()
        {
            ((int)Time.Frame * 7 + index).TryFormat(text.AsSpan(6), out var length, "D8");
            label.SetText(text.AsSpan(0, 6 + length));
        }
    }
}
