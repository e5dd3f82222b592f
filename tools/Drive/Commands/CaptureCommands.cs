/*
 * Holds commands that the driver finds by their Command patterns. Pictures and films advance the
 * game themselves and save what it then shows, whereas a recording attaches itself to the mixer
 * and runs alongside later commands until the driver ends. The rest print a description of the
 * present state without taking a step.
 */
using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Drive;

/// <summary>Commands that keep what is seen and heard, in the folder of --out.</summary>
static class CaptureCommands
{
    /// <summary>How long the effect of a tap would be in the picture.</summary>
    const double SparkleSeconds = 0.6;

    [Command("shot NAME", "a picture, NAME.png, once screens and dialogs have come to rest")]
    static void Shot(Driver driver, string name)
    {
        // The lower bound ends the wait if the click's time lies ahead of the clock.
        while (Time.RealTime - VaskUIButton.globalClickedTime is >= 0 and < SparkleSeconds)
            driver.Step();
        WaitCommands.Settle(driver);
        ShotNow(driver, name);
    }

    [Command("shot NAME now", "a picture of the next step")]
    static void ShotNow(Driver driver, string name)
    {
        // The step comes first, so that the picture shows what earlier commands have changed.
        driver.Step();
        driver.SavePicture(driver.OutFile(name + ".png"));
    }

    [Command("film NAME SECONDS EVERY", "the coming seconds, a picture of every so manieth step: NAME-000.png, counted in steps")]
    static void Film(Driver driver, string name, double seconds, int every)
    {
        // The first picture is taken before any step. At 60 steps a second, 2 seconds of every
        // 30th give 000, 030, 060 and 090. A value of at least 1 is needed for the loop to
        // advance.
        for (var step = 0; step < seconds * Time.StepsPerSecond; step += every)
        {
            driver.SavePicture(driver.OutFile($"{name}-{step:000}.png"));
            driver.Step(every);
        }
    }

    [Command("record NAME", "the game's sound from here to the end, NAME.wav")]
    static void Record(Driver driver, string name)
    {
        var (mixer, recording) = (Mixer.Main, new WavWriter(driver.OutFile(name + ".wav")));
        mixer.Mixed += recording.Write;
        driver.Ending += () =>
        {
            // Detaches before closing, so that the mixer can't write to a closed file.
            mixer.Mixed -= recording.Write;
            recording.Dispose();
        };
    }

    [Command("memory", "prints the process's size, and the textures that are loaded by name")]
    static void Memory(Driver _) => Console.WriteLine(Footprint.Describe());

    [Command("texts", "prints what each screen and dialog reads")]
    static void Texts(Driver _) => Console.WriteLine(ScreenReader.Describe());

    [Command("tree", "prints the live objects")]
    static void All(Driver _) => Console.WriteLine(Tree.Of([.. Scene.Roots]));

    [Command("tree PATH", "prints those below one")]
    static void Below(Driver _, string path) => Console.WriteLine(Tree.Of(ScreenReader.AtPath(path)));
}
