/*
 * Goes by taps from the menus into a solo song. Live builds on Choose, which opens the song list
 * and leaves the search to TurnTo; that one works on whatever drum it is given, so other song
 * lists can use it too.
 */
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Home;

namespace Lanelight.Drive;

/// <summary>Commands for the way from the menus into a song.</summary>
static class SongCommands
{
    [Command("choose ID DIFFICULTY", "opens the song list, turns it to that song and goes on to the deck select, by taps")]
    static void Choose(Driver driver, int id, DifficultyType difficulty)
    {
        driver.Play(["open MusicSelect"]);
        TurnTo(driver, Scene.Find<MusicSelectController>()!, id);
        driver.Play([$"tap DifficultyButton{difficulty}", "tap MusicSelect/Start", "expect ScreenLayerSoloLiveDeckSelect"]);
    }

    internal static void TurnTo(Driver driver, MusicSelectController drum, int id)
    {
        WaitForRest();
        // The countdown allows as many taps as there are songs: with three, the drum turns at most
        // three times, and if the song still isn't current, the script ends instead of circling
        // forever.
        for (var turns = ScreenLayerMusicSelect.ListSongs().Count; drum.GetCurrentMusicData()?.MusicId != id; turns--)
        {
            if (turns == 0)
                throw new ScriptException($"There is no song {id} in the list");
            driver.Play(["tap UpperArrow"]);
            // The current song is compared only at rest, since a turning drum has not settled on
            // one.
            WaitForRest();
        }

        void WaitForRest() =>
            driver.WaitUntil(() => drum.CurrentScrollState == VaskScrollView.ScrollState.None ? null : "The drum still turns");
    }

    [Command("live ID DIFFICULTY", "the same, then starts the live with the main deck and waits until its scene is there")]
    static void Live(Driver driver, int id, DifficultyType difficulty)
    {
        Choose(driver, id, difficulty);
        driver.Play(["tap SoloLiveDeckSelect/Start"]);
        // The dialog may not come, so its button is tapped only if it is there now.
        if (Scene.Find<Play.HiSpeedSettingDialog>() != null)
            driver.Play(["tap HiSpeedSettingDialog/OkButton"]);
        driver.Play(["wait for InGameManager"]);
    }
}
