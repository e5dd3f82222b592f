/*
 * Prepares in its constructor what a scenario screen test starts from: the managers, the built
 * master tables, two placeholder menus and the common sounds. Home is opened over the two empty
 * layers, and frames are stepped until the sound routine ends, so a derived test begins with that
 * load finished.
 */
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
        StepUntil(() => sounds.HasEnded);
    }

    /// <summary>
    /// The screen is only a template with one child, so changing to it needs no real menu.
    /// </summary>
    static ScreenLayerData Empty(MenuScreenType type) =>
        new(type, DisplayLayerType.Layer_UI, () => new SceneObject(type.ToString(), new ScreenLayerTemplate()).AddChild(new("Part")));
}
