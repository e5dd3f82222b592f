/*
 * Lets game time pass and checks what the screen shows. Most checks hand driver.WaitUntil a
 * function that returns null once all is well, and otherwise a sentence saying what is still
 * wrong. Missing supplies that answer for targets, and 'wait for' differs from 'expect' only in
 * its patience.
 */
using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Drive;

/// <summary>Commands that let time pass, and those that check what can be seen.</summary>
static class WaitCommands
{
    /// <summary>Lets screens and dialogs finish their way in or out, for a second at most.</summary>
    public static void Settle(Driver driver)
    {
        static bool IsMoving() => !ScreenReader.IsAtRest || ScreenManager.Instance is { IsFading: true };
        // This gives up quietly after StepsPerSecond steps, so a caller can't take for granted
        // that everything rests; it costs no step if nothing moves.
        for (var steps = 0; steps < Time.StepsPerSecond && IsMoving(); steps++)
            driver.Step();
    }

    /// <summary>
    /// Rounded to the nearest whole step: at sixty steps a second, 0.51 seconds are 30.6 steps and
    /// become 31.
    /// </summary>
    [Command("wait SECONDS", "of game time")]
    static void Wait(Driver driver, double seconds) => driver.Step((int)Math.Round(seconds * Time.StepsPerSecond));

    [Command("wait for TARGET", "until it is there, for as long as a song may last")]
    static void WaitFor(Driver driver, string target) => driver.WaitUntil(() => Missing(target), Driver.LongPatience);

    [Command("wait end", "until the program has ended by itself")]
    static void WaitForEnd(Driver driver) => driver.WaitUntil(() => App.IsEnding ? null : "The program doesn't end", Driver.LongPatience);

    [Command("expect TARGET", "it is there, within a few seconds")]
    static void Expect(Driver driver, string target) => driver.WaitUntil(() => Missing(target));

    [Command("expect PATH TEXT", "a label at or below it reads just so (* stands for anything), within a few seconds")]
    static void Expect(Driver driver, string path, string text) => driver.WaitUntil(() =>
    {
        // The labels are gathered anew at each try, since they may appear or change while the
        // command waits.
        var labels = ScreenReader.AtPath(path).SelectMany(ScreenReader.LabelsBelow).ToList();
        // One matching label is enough. If none matches, the message tells a missing path from a
        // wrong text, and for the latter lists what the labels do read.
        return labels.Any(label => ScreenReader.Reads(label, text))
            ? null
            : Missing(path) ?? $"'{path}' reads \"{string.Join("\" \"", labels.Select(ScreenReader.TextOf))}\"";
    });

    /// <summary>
    /// The answer of Missing is turned round: its null means found, which here is the reason to go
    /// on waiting.
    /// </summary>
    [Command("gone TARGET", "it is no longer there, within a few seconds")]
    static void Gone(Driver driver, string target) =>
        driver.WaitUntil(() => Missing(target) == null ? $"'{target}' is still there" : null);

    [Command("opened TEXT", "the game has given the browser an address with that in it")]
    static void Opened(Driver driver, string text) => driver.WaitUntil(() =>
        driver.Opened.Any(address => address.Contains(text)) ? null : $"Opened were: {string.Join(' ', driver.Opened)}");

    [Command("allow TEXT...", "from here on, error lines with that in them are expected; any other ends the script")]
    static void Allow(Driver driver, string text) => driver.Errors.Allow(text);

    [Command("errors COUNT", "so many allowed error lines since the start")]
    static void Errors(Driver driver, int count)
    {
        // The count must match exactly and is checked at once, without waiting, so errors still to
        // come are not included.
        if (driver.Errors.Count != count)
            throw new ScriptException($"{driver.Errors.Count} errors were logged");
    }

    /// <summary>
    /// Null means found, the same sense in which WaitUntil takes it, so callers can pass the result
    /// straight on.
    /// </summary>
    static string? Missing(string target) => ScreenReader.Find(target).Any() ? null : $"There is no '{target}'";
}
