using System.Diagnostics;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Play;

namespace Lanelight.Bench.MultiLive;

/// <summary>Plays in a real room, on a real connection.</summary>
static class CoopMeasures
{
    /// <summary>The same song alone and as the master of four guests, twice each: what a step costs the main thread.</summary>
    [Measure("coop steps")]
    static void Steps(uint song = 24, string difficulty = "expert")
    {
        foreach (var isCoop in (bool[])[false, true, false, true])
        {
            using var road = new CoopRoad();
            if (isCoop)
            {
                road.QuickMatch();
                road.Until(() => CoopRoad.Room.Players.Count == 5);
                road.LeadToTheStage(song);
            }
            road.OpenPlay(song, Enum.Parse<DifficultyType>(difficulty));
            Scene.Add(new SceneObject("Hand", new PlayerHand(0)));
            var play = CoopRoad.Game;
            road.Until(() => play.GameStateCurrent_ == GameState.PlayingSound);

            List<double> steps = [];
            while (play.GameStateCurrent_ == GameState.PlayingSound)
                steps.Add(TimeOfStep());
            var worst = steps.Index().OrderByDescending(step => step.Item).Take(4).Select(step => $"{step.Item:0.0} (step {step.Index})");
            Console.WriteLine($"{(isCoop ? "together" : "alone")}: {steps.Average():0.000} ms a step; worst {string.Join(", ", worst)}");
        }
    }

    /// <summary>Several programs in one room, in real time: how far apart their songs begin.</summary>
    [Measure("coop start")]
    static void Start(int programs = 3)
    {
        using var road = new CoopRoad();
        road.Server.Order("guests 0");
        road.QuickMatch();
        KeepRealTime(road);
        var others = Enumerable.Range(1, programs - 1).Select(_ => Process.Start(new ProcessStartInfo(
            "dotnet", [typeof(CoopMeasures).Assembly.Location, "coop", "member", road.Server.Address.AbsoluteUri])
        { RedirectStandardOutput = true })!).ToList();
        road.Until(() => CoopRoad.Room.Players.Count == programs);
        CoopRoad.Room.UpdateRoomMemberInfo([.. CoopRoad.Room.Players.Select(player => player.UserId)]);

        List<long> starts = [MusicStart(road), .. others.Select(other => long.Parse(other.StandardOutput.ReadToEnd()))];
        Console.WriteLine($"{programs} songs begin within {Stopwatch.GetElapsedTime(starts.Min(), starts.Max()).TotalMilliseconds:0} ms");
    }

    /// <summary>One of the other programs of "coop start".</summary>
    [Measure("coop member")]
    static void Member(string address)
    {
        using var road = new CoopRoad(new Uri(address));
        KeepRealTime(road);
        road.QuickMatch();
        road.Until(() => CoopRoad.Room.GetRoomMemberArray()!.Any(slot => slot.UserId == CoopRoad.Room.MyPlayer.UserId));
        Console.WriteLine(MusicStart(road));
    }

    /// <summary>By the clock that all programs of a machine share.</summary>
    static long MusicStart(CoopRoad road)
    {
        road.OpenPlay(24, DifficultyType.easy);
        var music = CoopRoad.Game.MusicManager_;
        road.Until(() => music.HasStarted);
        return Stopwatch.GetTimestamp();
    }

    /// <summary>Like the game's own loop, it catches up with at most a second.</summary>
    static void KeepRealTime(CoopRoad road)
    {
        var (clock, due) = (Stopwatch.StartNew(), 0.0);
        road.BeforeStep = () =>
        {
            due = Math.Max(due + Time.UnscaledDelta, clock.Elapsed.TotalSeconds - 1);
            Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, due - clock.Elapsed.TotalSeconds)));
        };
    }

    /// <summary>Mixing isn't counted: with speakers it has a thread of its own.</summary>
    static double TimeOfStep()
    {
        Background.WaitForIdle(TimeSpan.FromSeconds(1));
        Time.Advance();
        Mixer.Main.BeginStep(Time.RealTime);
        var start = Stopwatch.GetTimestamp();
        Scene.Step(double.PositiveInfinity);
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Mixer.Main.EndStep();
        return time;
    }
}
