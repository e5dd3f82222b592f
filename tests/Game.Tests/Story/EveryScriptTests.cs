using Lanelight.DevTools;
using Lanelight.Engine;
using Lanelight.Protocol;
using Lanelight.Story;

namespace Lanelight.Game.Tests.Story;

public sealed class EveryScriptTests : ScenarioTest
{
    /// <summary>With voices and motions, which skip mode would leave out: the reader taps in every step.</summary>
    [Fact]
    public void Every_script_plays_to_its_end_without_an_error_line()
    {
        var scenes = StoryScenes.All().ToList();
        Assert.True(scenes.Count >= 318, $"{scenes.Count}");
        Time.Scale = 30;
        foreach (var scene in scenes)
        {
            var screen = StoryScenes.Open(scene, withVoices: true);
            var (player, unread) = (screen.ScenarioPlayer, -1);
            screen.OnFinishScenario = () => unread = player.CurrentSceneData!.talkData.Count - player.talkLogWindow.Cells.Count;
            StepUntil(() =>
            {
                Hurry(player);
                return !screen.Object.Active;
            });
            Assert.Equal((scene.Id, 0, ""), (scene.Id, unread, string.Join('\n', Errors)));
        }
    }

    static void Hurry(ScenarioPlayer player)
    {
        if (player.talkWindow.clickCollider.Enabled)
            player.talkWindow.OnClick();
        player.telopPlayer.OnTap();

        // The question for the name needs a server; a journey answers it.
        if (!player.IsPlaying)
            player.CurrentSceneData?.snippets.RemoveAll(step => step.actionType == ScenarioSnippet.ActionType.InputName);
    }
}
