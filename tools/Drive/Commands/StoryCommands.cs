/*
 * Opens story scenes and reads on through them. Both opening commands share one method, which
 * waits for the menus, opens the scene within a step and waits until it plays or a dialog asks
 * something. Read then alternates between WaitForReader, which brings a page or caption to its
 * end, and a tap that goes on.
 */
using Lanelight.DevTools;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Story;

namespace Lanelight.Drive;

/// <summary>Commands for story scenes.</summary>
static class StoryCommands
{
    [Command("story ID", "opens that scene (main003, episode0111, 10) with voices, and waits until it plays or asks")]
    static void Open(Driver driver, string id) => Open(driver, id, withVoices: true);

    [Command("story ID silent", "the same without voices")]
    static void OpenSilent(Driver driver, string id) => Open(driver, id, withVoices: false);

    [Command("read PAGES", "goes on by so many pages or captions, and waits until the next one is fully shown")]
    static void Read(Driver driver, int pages)
    {
        driver.WaitUntil(() => Scene.Find<ScenarioPlayer>() is { IsPlaying: true } ? null : "No story plays", Driver.LongPatience);
        var player = Scene.Find<ScenarioPlayer>()!;
        // The wait stands before the count, so it also runs after the last tap: 'read 2' waits
        // three times and taps twice, and 'read 0' only waits for the present page. If the scene
        // ends early, the loop stops without an error.
        for (; WaitForReader(driver, player) && pages > 0; pages--)
            driver.StepWith(player.telopPlayer.Object.Active ? player.telopPlayer.OnTap : player.talkWindow.OnClick);
    }

    static void Open(Driver driver, string id, bool withVoices)
    {
        driver.WaitUntil(() => ScreenManager.Instance.Exists() && ScreenReader.IsAtRest ? null : "The menus don't come to rest");
        var scene = StoryScenes.Find(id);
        // It is null only until the step below has run and assigned it; the wait after that relies
        // on it.
        ScreenLayerEvent screen = null!;
        driver.StepWith(() => screen = StoryScenes.Open(scene, withVoices));
        driver.WaitUntil(() => screen.ScenarioPlayer.IsPlaying || Scene.Find<AbstractDialog>() != null
            ? null
            : $"The scene stands at {screen.loadStatus}", Driver.LongPatience);
    }

    /// <returns>False when the scene has ended instead.</returns>
    static bool WaitForReader(Driver driver, ScenarioPlayer player)
    {
        var window = player.talkWindow;
        bool IsPageOpen() => window.clickCollider.Enabled;
        // Three things end this wait: the scene is over, a talk page takes clicks, or a caption
        // has finished its start.
        driver.WaitUntil(() => !player.IsPlaying || IsPageOpen() || player.telopPlayer.playState == TelopPlayer.PlayState.StartFinish
            ? null
            : "The scene doesn't come to a page");
        // If only part of the words is visible, say 5 of 20, this click is spent on the page
        // itself and not counted by Read.
        if (IsPageOpen() && window.GetVisibleWords().Length < window.Words.Length)
            driver.StepWith(window.OnClick);
        // A caption has no open page, so it passes here at once; a talk page must first show its
        // end icon.
        driver.WaitUntil(() => !IsPageOpen() || window.endIconObj.Active ? null : "The page doesn't end");
        return player.IsPlaying;
    }
}
