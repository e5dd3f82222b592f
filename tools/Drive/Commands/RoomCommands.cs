/*
 * Taps the way into a co-op room, and steers a second program, the Friend held in driver.Friend.
 * 'with friend' has to come first, since the other friend commands fetch it through FriendOf,
 * which throws without one. Begin hands the friend a line and returns; Tell does the same and then
 * finishes it, and Paste and Agree only compose a line for Tell.
 */
using Lanelight.Engine;

namespace Lanelight.Drive;

/// <summary>Commands for the way into a co-op room, and for a second program to meet there.</summary>
static class RoomCommands
{
    [Command("levels", "from home to the levels of co-op rooms, by taps")]
    static void Levels(Driver driver)
    {
        driver.Play(["tap Home/Live", "wait for MultiPlayEntrance/TalkWindow", "tap MultiLive", "expect LevelSelect/Search"]);
        // The slides may be absent, so they are looked for once, after the level screen is there.
        if (ScreenReader.Find("TutorialSlideWindow").Any())
            driver.Play(["tap TutorialSlideWindow/Next", "tap TutorialSlideWindow/Close", "gone TutorialSlideWindow"]);
    }

    [Command("room", "from home into a public room of the first level, until four guests have come and the choice of songs opens")]
    static void Room(Driver driver)
    {
        Levels(driver);
        driver.Play(["tap LevelSelect/Search", "expect ScreenLayerMultiPlayMatching", "wait for MatchingUserCell_4/CardThumbnail",
            "gone ScreenLayerMultiPlayMatching"]);
    }

    /// <summary>
    /// Throws unless 'player' has already set Program.Player, so the order of the two lines in a
    /// script matters.
    /// </summary>
    [Command("with friend", "after 'player': a second program begins as the same demo player, on one server with this", IsOpening = true)]
    static void WithFriend(Driver driver) => driver.Friend = driver.Program.Player == null
        ? throw new ScriptException("It belongs after 'player'")
        : new Friend(driver, driver.OutFile("friend"));

    [Command("friend LINE...", "the friend carries out any line, while both games run in step; write ' for its quotes")]
    static void Tell(Driver driver, string line)
    {
        Begin(driver, line);
        FriendOf(driver).Finish(driver);
    }

    /// <summary>
    /// Each ' becomes a double quote on the way: expect A 'Go' reaches the friend as expect A "Go".
    /// </summary>
    [Command("friend begins LINE...", "the same, but this script goes on meanwhile; the friend's next line waits for its end")]
    static void Begin(Driver driver, string line) => FriendOf(driver).Begin(driver, line.Replace('\'', '"'));

    [Command("friend pastes", "the friend types what this game has copied")]
    static void Paste(Driver driver) => Tell(driver, $"type {Clipboard.Text}");

    /// <summary>
    /// This game's label is read once, before the line is sent; only the friend's side then waits
    /// for a match.
    /// </summary>
    [Command("friend agrees PATH", "the friend's game reads there what this one's first label at or below it does")]
    static void Agree(Driver driver, string path) => Tell(driver, $"expect {path} '{ScreenReader.TextAt(path)}'");

    [Command("friend is killed", "its process ends at once")]
    static void Kill(Driver driver) => FriendOf(driver).Kill();

    static Friend FriendOf(Driver driver) => driver.Friend ?? throw new ScriptException("The script didn't begin 'with friend'");
}
