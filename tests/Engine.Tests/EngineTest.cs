using System.Numerics;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Lanelight.Engine.Tests;

/// <summary>A fresh engine for each test: an interface of 1334 by 750 units, whose middle is the world's, one pixel each.</summary>
public abstract class EngineTest : IDisposable
{
    protected EngineTest()
    {
        App.Begin();
        Log.Written += Remember;
        Root = Scene.Add(new SceneObject("UI Root", new Panel()) { Layer = RenderLayer.UI }.Sized(Display.UnitScale));
        Scene.Add(new SceneObject("Camera", new Camera()));
    }

    protected SceneObject Root { get; }

    /// <summary>Error lines that the test has caused so far.</summary>
    protected List<string> Errors { get; } = [];

    public void Dispose()
    {
        Log.Written -= Remember;
        App.Begin();
        Texture.StartAnew(null);
        GC.SuppressFinalize(this);
    }

    protected static void Step(int steps = 1)
    {
        for (var i = 0; i < steps; i++)
            App.Step();
    }

    /// <summary>The screen point of a place in interface units, counted from the middle.</summary>
    protected static Vector2 Screen(float x, float y) => new(Display.Width / 2 + x, Display.Height / 2 + y);

    void Remember(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error)
            Errors.Add(entry.ToString());
    }
}
