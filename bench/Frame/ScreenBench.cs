using BenchmarkDotNet.Attributes;
using Lanelight.DevTools;
using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Bench.Frame;

/// <summary>What menus cost in logic, without drawing.</summary>
public class ScreenBench
{
    const int Steps = 40;

    [GlobalSetup]
    public void Open()
    {
        App.Begin();
        foreach (var root in FrameScene.Build())
            Scene.Add(root);
        for (var i = 0; i < Steps; i++)
            App.Step();
    }

    /// <summary>To a screen with a thousand rows and back: each of the steps must stay far below the 16 ms of a frame.</summary>
    [Benchmark(OperationsPerInvoke = 2 * Steps)]
    public void PushAndBack()
    {
        ScreenManager.Instance.PushUIScreen(MenuScreenType.PresentList);
        for (var i = 0; i < Steps; i++)
            App.Step();
        ScreenManager.Instance.BackUIScreen();
        for (var i = 0; i < Steps; i++)
            App.Step();
    }
}
