using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Game.Tests.Frame;
using Lanelight.Story;

namespace Lanelight.Game.Tests.Story;

/// <summary>The scenario screen over an empty one, with the built content.</summary>
public abstract class ScenarioTest : FrameTest
{
    protected ScenarioTest()
    {
        Scene.Add(new SceneObject("Managers", new VaskSoundManager(), new MasterDataManager(), new UserDataManager()));
        MasterDataManager.Instance.UseBuiltTables();
        Open(ScreenLayerEvent.Record with { DisplayHeader = default }, Empty(MenuScreenType.Home), Empty(MenuScreenType.StorySelect));
        Screens.ChangeUIScreen(MenuScreenType.Home);
        var sounds = SoundManager.Instance.StartRoutine(SoundManager.Instance.LoadSoundBundleAsync("sound/common"));
        Until(() => sounds.HasEnded);
    }

    /// <returns>The seconds of game time that it took.</returns>
    protected static double Until(Func<bool> condition, int atMostSeconds = 30)
    {
        var steps = 0;
        for (; !condition(); steps++)
        {
            Assert.True(steps < atMostSeconds * Time.StepsPerSecond, "It never happened");
            Background.WaitForIdle(TimeSpan.FromSeconds(10));
            Step();
        }
        return steps / (double)Time.StepsPerSecond;
    }

    static ScreenLayerData Empty(MenuScreenType type) =>
        new(type, DisplayLayerType.Layer_UI, () => new SceneObject(type.ToString(), new ScreenLayerTemplate()).AddChild(new("Part")));
}
