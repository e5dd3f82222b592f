using Lanelight.Drive;
using Lanelight.Engine;
using Lanelight.Play;

namespace Lanelight.Bench.Results;

/// <summary>
/// From a song's last note to the next song's start: the taps and the seconds of game time of a player who presses each button as
/// soon as it comes, and skips nothing. The live reaches nothing new, and no talk follows it.
/// </summary>
static class NextSong
{
    static readonly string[] Road =
    [
        "ScreenLayerSoloLiveResult/Next", "LiveResultMyScore/Next", "ScreenLayerLiveReward/Next", "ResultEventPointController/Next",
        "Home/Live", "FreeLive", "MusicSelect/Start", "SoloLiveDeckSelect/Start",
    ];

    [Measure("next song")]
    public static void Run(int song = 24, string difficulty = "easy")
    {
        using var driver = new Driver(new DriveOptions(""));
        driver.Play([
            "player regular", "perform perfect", "server points 1 1 1000000", "server points 1 2 1000000", "server points 1 3 1000000",
            $"live {song} {difficulty}", "on to Home/Live", $"live {song} {difficulty}",
        ]);
        driver.WaitUntil(() => Scene.Find<InGameManager>()?.InGameRecord_.IsFullCombo == true ? null : "The song doesn't end",
            Driver.LongPatience);

        var start = Time.Frame;
        foreach (var target in Road)
        {
            driver.Play([$"wait for {target}", $"tap {target}"]);
            Console.WriteLine($"{Seconds():0.0} s  {target}");
        }
        Console.WriteLine($"song {song}, {difficulty}: {Road.Length} taps, {Seconds():0.0} s");

        double Seconds() => (Time.Frame - start) / (double)Time.StepsPerSecond;
    }
}
