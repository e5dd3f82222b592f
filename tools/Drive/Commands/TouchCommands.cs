/*
 * Turns script lines into touches, wheel turns, keys and typed text. Targets become pixel points
 * through TouchTarget.At, distances through PixelsPerUnit. Input calls only set the state of a
 * finger or key, so each is followed by steps of the driver in which the game can notice it. Taps
 * and drags share one finger, while held ones have their own numbers.
 */
using System.Numerics;
using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Drive;

/// <summary>Commands for fingers and keys.</summary>
static class TouchCommands
{
    /// <summary>
    /// Held fingers count from 100, so 'hold 1' is finger 101 and stays down while finger 1 taps or
    /// drags.
    /// </summary>
    const long TappingFinger = 1, FirstHeldFinger = 100;

    /// <summary>
    /// With a display 1600 pixels wide and a ManualWidth of 800, one unit would be 2 pixels. It is
    /// computed at each use, so it follows a resized window.
    /// </summary>
    static float PixelsPerUnit => Display.Width / Display.ManualWidth;

    [Command("tap TARGET", "waits until it can be touched, and taps it")]
    static void Tap(Driver driver, string target) => Tap(driver, TouchTarget.At(driver, target));

    /// <summary>
    /// At 2 pixels a unit in a view of 1600x900, 'tap at 10 -20' touches 800 + 20, 450 - 40, which
    /// is 820, 410. No target is looked up, so nothing is waited for.
    /// </summary>
    [Command("tap at X Y", "at once, in interface units from the middle of the view")]
    static void TapAt(Driver driver, float x, float y) =>
        Tap(driver, new Vector2(Display.Width, Display.Height) / 2 + new Vector2(x, y) * PixelsPerUnit);

    [Command("double click TARGET", "taps it twice within half a second, whatever the first tap brings to its place")]
    static void DoubleClick(Driver driver, string target)
    {
        // The point is found once and used twice; a second search could wait or fail when the
        // first tap has changed the screen.
        var point = TouchTarget.At(driver, target);
        Tap(driver, point);
        // With the four steps of the first tap, 29 lie between the two presses, just under half a
        // second at sixty steps a second.
        driver.Step(25);
        Tap(driver, point);
    }

    [Command("hold FINGER TARGET", "the finger of that number comes down and stays")]
    static void Hold(Driver driver, int finger, string target)
    {
        Input.Press(FirstHeldFinger + finger, TouchTarget.At(driver, target));
        driver.Step();
    }

    [Command("release FINGER", "lifts it")]
    static void Release(Driver driver, int finger)
    {
        // The number must be that of the earlier 'hold', as both add the same base.
        Input.Lift(FirstHeldFinger + finger);
        driver.Step();
    }

    [Command("drag TARGET X Y", "by interface units, to the right and upwards")]
    static void Drag(Driver driver, string target, float x, float y) => Drag(driver, target, x, y, steps: 12, rest: 4);

    [Command("fling TARGET X Y", "the same, fast, and lets go without a rest")]
    static void Fling(Driver driver, string target, float x, float y) => Drag(driver, target, x, y, steps: 6, rest: 0);

    static void Drag(Driver driver, string target, float x, float y, int steps, int rest)
    {
        var from = TouchTarget.At(driver, target);
        Input.Press(TappingFinger, from);
        for (var i = 1; i <= steps; i++)
        {
            driver.Step();
            // Each point is reckoned from the start, not from the last one, so rounding doesn't
            // add up: after 3 of 12 steps the finger has gone a quarter of the way, and the last
            // step lands exactly on the goal.
            Input.Move(TappingFinger, from + new Vector2(x, y) * PixelsPerUnit * i / steps);
        }
        // Resting before the lift lets the finger's speed die down; a fling passes 0 and lifts it
        // while still moving.
        driver.Step(rest);
        Input.Lift(TappingFinger);
        driver.Step(2);
    }

    [Command("wheel TARGET NOTCHES", "turns the mouse wheel over it; away from the hand counts up")]
    static void Wheel(Driver driver, string target, float notches)
    {
        // The pointer has to be over the target before the wheel turns, and leaves afterwards so
        // that it doesn't go on hovering there.
        Input.Move(Input.Mouse, TouchTarget.At(driver, target));
        Input.Turn(notches);
        driver.Step();
        Input.Leave();
    }

    [Command("key KEY", "Escape, Enter, Backspace, A and so on; Escape waits for what still moves")]
    static void Press(Driver driver, Key key)
    {
        if (key == Key.Escape)
        {
            // Escape could be swallowed soon after a tap, so the button's double tap time passes
            // first, and then whatever still moves may settle.
            driver.Step((int)(VaskUIButton.InhibitDoubleTapDuration * Time.StepsPerSecond));
            WaitCommands.Settle(driver);
        }
        Input.KeyDown(key);
        driver.Step(2);
        Input.KeyUp(key);
        driver.Step();
    }

    [Command("type TEXT...", "into the field that has the focus")]
    static void Write(Driver driver, string text)
    {
        Input.Type(text);
        driver.Step();
    }

    [Command("copy PATH", "puts the text of the first label at or below it on the clipboard")]
    static void Copy(Driver _, string path) => Clipboard.Text = ScreenReader.TextAt(path);

    [Command("paste", "types what is on the clipboard")]
    static void Paste(Driver driver) => Write(driver, Clipboard.Text);

    [Command("open SCREEN", "pushes the screen of that MenuScreenType, and waits until it has come")]
    static void Open(Driver driver, MenuScreenType screen)
    {
        driver.WaitUntil(() => ScreenManager.Instance.Exists() && ScreenReader.IsAtRest ? null : "The menus don't come to rest");
        var screens = ScreenManager.Instance;
        // A screen that is already current isn't pushed again; the command then only waits for its
        // rest.
        if (screens.CurrentScreenType != screen)
            driver.StepWith(() => screens.PushUIScreen(screen));
        driver.WaitUntil(() => screens.CurrentScreenType == screen && screens.IsAtRest ? null : $"{screen} doesn't come to rest");
    }

    internal static void Tap(Driver driver, Vector2 point)
    {
        Input.Press(TappingFinger, point);
        // The finger stays down for two steps, so that the game sees press and lift in different
        // steps.
        driver.Step(2);
        Input.Lift(TappingFinger);
        driver.Step(2);
    }
}
