/*
 * Taps from home to the co-op levels and on into a public room; Room runs Levels first, so either
 * command needs the game to stand at home.
 */
namespace Lanelight.Drive;

/// <summary>Commands for the way into a co-op room.</summary>
static class Meeting
{
    [Command("levels", "from home to the levels of co-op rooms, by taps")]
    static void Levels(Driver driver)
    {
        driver.Play(["tap Home/Live", "wait for MultiPlayEntrance/TalkWindow", "tap MultiLive", "expect LevelSelect/Search"]);
        // The slides may be absent, so one look decides, made only once the level screen has been
        // found.
        if (Sight.Find("TutorialSlideWindow").Any())
            driver.Play(["tap TutorialSlideWindow/Next", "tap TutorialSlideWindow/Close", "gone TutorialSlideWindow"]);
    }

    [Command("room", "from home into a public room of the first level, until four guests have come and the choice of songs opens")]
    static void Room(Driver driver)
    {
        Levels(driver);
        driver.Play(["tap LevelSelect/Search", "expect ScreenLayerMultiPlayMatching", "wait for MatchingUserCell_4/CardThumbnail",
            "gone ScreenLayerMultiPlayMatching"]);
    }
}
