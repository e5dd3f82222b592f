/*
 * Leads from a full co-op room into its song. Vote turns the room's own drum with
 * SongCommands.TurnTo and decides; Ready picks the difficulty once the draw has led to the deck
 * screen. Live runs both in that order and waits for the play.
 */
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Home;
using Lanelight.MultiLive;

namespace Lanelight.Drive;

/// <summary>Commands for the way from a full co-op room into its song.</summary>
static class VoteCommands
{
    [Command("vote ID", "in a room's song list, turns to that song and votes for it")]
    static void Vote(Driver driver, int id)
    {
        // The screen must be there before the next line, which takes it and its drum without a
        // null check.
        driver.Play(["expect MultiPlayMusicSelect/CurrentCell"]);
        SongCommands.TurnTo(driver, Scene.Find<ScreenLayerMultiPlayMusicSelect>()!.Object.GetBelow<MusicSelectController>()!, id);
        driver.Play(["tap MultiPlayMusicSelect/Decide", "expect ScreenLayerMultiPlayMusicShuffle"]);
    }

    [Command("ready DIFFICULTY", "waits for the draw of the room's song, and gets ready for it")]
    static void Ready(Driver driver, DifficultyType difficulty)
    {
        // Other players' votes can take a while, hence 'wait for' with its long patience instead
        // of 'expect'.
        driver.Play(["wait for ScreenLayerMultiPlayDeckSelect", $"tap DifficultyButton{difficulty}", "tap MultiPlayDeckSelect/Ready"]);
        if (Scene.Find<Play.HiSpeedSettingDialog>() != null)
            driver.Play(["tap HiSpeedSettingDialog/OkButton"]);
    }

    [Command("cooplive ID DIFFICULTY", "both, into the play; 'server guests choose ID' makes the draw certain")]
    static void Live(Driver driver, int id, DifficultyType difficulty)
    {
        Vote(driver, id);
        Ready(driver, difficulty);
        driver.Play(["wait for InGameManager"]);
    }
}
