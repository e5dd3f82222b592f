/*
 * Brings Drive into situations where a script line has to fail, and checks that the message names
 * the reason. Failure runs such a line and hands back its message, while driver.Play is for the
 * lines that must pass. The constructor opens the dialog screen of the frame scene, from which the
 * tests start.
 */
using Lanelight.Drive;
using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Flows;

/// <summary>A journey is worth something only if Drive fails where it should.</summary>
public sealed class DriveTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lanelight-drive-").FullName;
    readonly Driver driver;

    public DriveTests()
    {
        driver = new Driver(new DriveOptions("") { Out = folder });
        driver.Play(["scene frame", "tap Dialogs", "expect DialogScreen"]);
    }

    public void Dispose()
    {
        driver.Dispose();
        App.Begin();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_line_that_fails_says_why_and_what_could_be_seen()
    {
        // Opens the dialog that the next failures are about: it covers the Loading button and is
        // what can be seen.
        driver.Play(["tap \"Two, small\""]);
        Assert.Contains("is covered by", Failure("tap Loading"));
        Assert.Contains("SelectableCommonDialog: \"Leave the room?\"", Failure("expect Nothing"));
        Assert.Contains("reads", Failure("expect SelectableCommonDialog \"Stay here\""));
        Assert.Contains("still there", Failure("gone \"Leave the*\""));
        Assert.Contains("belongs before", Failure("player regular"));
        Assert.True(File.Exists(Path.Combine(folder, "failure.png")));
    }

    [Fact]
    public void Only_announced_errors_pass()
    {
        driver.Play(["allow on purpose"]);
        // Logging doesn't throw by itself; the error comes up while the next line runs, hence the
        // short waits.
        Log.Error("Wrong on purpose");
        driver.Play(["wait 0.1"]);
        Log.Error("Wrong by accident");
        Assert.Contains("by accident", Failure("wait 0.1"));
    }

    [Fact]
    public void Roaming_finds_a_cover_that_stays()
    {
        ScreenManager.Instance.DisableTapScreen(this);
        // The message has several lines, and a dot doesn't match a line break, hence (.|\n).
        Assert.Matches("The tap cover has stayed(.|\n)*The last moves", Failure("roam 5 1"));
    }

    [Fact]
    public void Roaming_everywhere_finds_a_dialog_that_cannot_be_left()
    {
        driver.Play(["tap \"Two, small\"", "wait 1"]);
        // Without its buttons the dialog offers no way out.
        foreach (var button in Scene.Find<SelectableCommonDialog>()!.Object.GetAllBelow<VaskUIButton>())
            button.Object.Active = false;
        Assert.Matches("A dead end(.|\n)*The last moves of seed 7", Failure("roam everywhere 1 7"));
    }

    [Fact]
    public void A_scene_that_was_left_is_found_while_something_refers_to_it()
    {
        var screens = ScreenManager.Instance;
        driver.Play(["demo gallery"]);
        Assert.Contains("UI Root", Failure("forgotten"));
        // Keeps the old manager reachable until the check is over; otherwise the collector could
        // take it once the local is no longer used.
        GC.KeepAlive(screens);
    }

    [Fact]
    public void Roaming_finds_two_screens_at_once()
    {
        var screens = ScreenManager.Instance;
        driver.Play(["open Home"]);
        // Puts Home on top as soon as roaming has moved to another screen, unless it is active
        // already.
        driver.Stepped += _ =>
        {
            if (screens.CurrentScreenType != MenuScreenType.Home && !screens.IsActiveScreen(MenuScreenType.Home))
                screens.AddScreen(MenuScreenType.Home);
        };
        Assert.Contains("Two screens show at once", Failure("roam 60 1"));
    }

    /// <summary>
    /// Fails the test when the line passes, since Assert.Throws then finds no exception.
    /// </summary>
    string Failure(string line) => Assert.Throws<ScriptException>(() => driver.Play([line])).Message;
}
