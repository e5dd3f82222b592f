/*
 * Follows the way from the home screen into a live twice and prints what each stage costs.
 * Previews turns the song drum once round and times how soon each chorus sounds, before and after
 * the sound bundles are removed. Start goes from song select to the running live; between its two
 * calls the menu scene is loaded again and the home screen awaited. Steps taken through MenuSteps
 * are drawn, while the waits in StepUntil only run logic at the clock's pace.
 */
using System.Diagnostics;
using Lanelight.Bench.Frame;
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Home;
using Lanelight.Play;

namespace Lanelight.Bench.Home;

/// <summary>The way into a live at the speed of the clock: its screens, the drum, the previews, and the start.</summary>
static class SongMeasures
{
    /// <summary>The fade before a live, and the pause of the black scene after it.</summary>
    const double PrescribedMilliseconds = 500 + 100;

    static ScreenManager Screens => ScreenManager.Instance;

    [Measure("songs")]
    public static void Run() => MenuSteps.Run(session =>
    {
        MenuSteps.Report(session, "entrance", () => Screens.PushUIScreen(MenuScreenType.MultiPlayEntrance));
        MenuSteps.Report(session, "song select", () => Screens.PushUIScreen(MenuScreenType.MusicSelect));
        Previews(session, "at first");
        // Drops the loaded sounds, the one now playing included, so that the second round can't
        // simply reuse them.
        SampleMusicController.Instance.RemoveAllSoundBundle(isRemoveCurrentBgm: true);
        Previews(session, "again");
        MenuSteps.Report(session, "drum flung", () => Scene.FindAll<VaskScrollView>().ForEach(list => list.ScrollList(60)));
        MenuSteps.Report(session, "goals", Scene.Find<ScreenLayerMusicSelect>()!.OnClickAchievement);
        Scene.Find<MusicAchievementDialog>()!.Close();

        // Saved before the first start, so that the hi-speed dialog doesn't stand in the way of
        // the live.
        var cache = PersistentDataUtility.LoadInAppCacheData()!;
        cache.isNeverShowHiSpeedDialog = true;
        PersistentDataUtility.SaveInAppCacheData(cache);
        Start(session, "first start");
        Scene.Load(SceneNames.Menu);
        StepUntil(() => Scene.Find<ScreenLayerHome>() != null && Screens.IsAtRest);
        MenuSteps.Report(session, "entrance again", () => Screens.PushUIScreen(MenuScreenType.MultiPlayEntrance));
        MenuSteps.Report(session, "song select again", () => Screens.PushUIScreen(MenuScreenType.MusicSelect));
        Start(session, "cached start");
    });

    /// <summary>Once round the drum, a row at a time.</summary>
    static void Previews(Session session, string name)
    {
        var drum = Scene.Find<MusicSelectController>()!;
        double turning = 0, longest = 0;
        // The songs only set the number of turns; which one is current is read from the drum after
        // each.
        foreach (var _ in MasterMusicUtil.GetMusicDataList())
        {
            drum.OnClickUpperArrow();
            // Only steps taken while the drum still moves count towards the worst step of a turn.
            while (drum.CurrentScrollState != VaskScrollView.ScrollState.None)
                turning = Math.Max(turning, MenuSteps.Step(session, null).Spent);
            var chorus = drum.GetCurrentMusicData()!.BgmChorousId;
            // Waits until the music that plays is this song's own chorus, so a preview left over
            // from the row before doesn't end the wait.
            longest = Math.Max(longest, StepUntil(
                () => SoundManager.Instance.CurrentBGMResource?.source is { Status: SoundStatus.Playing } music && music.Cue == chorus));
        }
        Console.WriteLine($"previews {name}: the slowest sounds after {longest:0} ms; worst step of a turn {turning:0.0} ms");
    }

    /// <summary>
    /// Expects song select to be open, and leaves the live running past its opening.
    /// </summary>
    static void Start(Session session, string name)
    {
        var songs = Scene.Find<ScreenLayerMusicSelect>()!;
        // Turns on to a song that the player owns; without one in the drum this wouldn't end.
        while (!MusicUtility.IsOwned(songs.CurrentSong!.MusicId))
            MenuSteps.Report(session, "next song", Scene.Find<MusicSelectController>()!.OnClickUpperArrow, seconds: 1);
        MenuSteps.Report(session, "deck select", songs.OnClickMusicSelectButton);
        var tapped = Time.RealTime;
        Scene.Find<ScreenLayerSoloLiveDeckSelect>()!.OnClickLiveStart();
        var spent = StepUntil(() => Scene.Find<RhythmGameStartAnimation>() != null);
        // With 1450 ms on the clock, 850 ms remain after the prescribed 600.
        Console.WriteLine($"{name}: the title board after {spent:0} ms, {spent - PrescribedMilliseconds:0} ms without fade and pause");
        // Added to the first wait, so the next line counts from the tap, as does the game's own
        // time since tapped.
        spent += StepUntil(() => Scene.Find<InGameManager>() is { GameStateCurrent_: > GameState.OPFirstAnimEnd });
        Console.WriteLine($"{name}: the title board is gone after {spent / 1000:0.0} s, in {Time.RealTime - tapped:0.0} s of steps");
    }

    /// <summary>
    /// Returns the milliseconds that it took. Nothing is drawn: without a graphics card a picture takes several steps' time.
    /// </summary>
    static double StepUntil(Func<bool> isDone)
    {
        var watch = Stopwatch.StartNew();
        while (!isDone())
        {
            // The deadline is set before the step, so its work is part of the sixtieth: after 5 ms
            // of work about 11.7 ms are slept. A step that overruns isn't followed by a sleep, and
            // the next deadline starts afresh.
            var due = watch.Elapsed + TimeSpan.FromSeconds(1.0 / Time.StepsPerSecond);
            App.Step();
            if (due - watch.Elapsed is { Ticks: > 0 } rest)
                Thread.Sleep(rest);
            // The limit holds for each call on its own, and is checked after a step.
            if (watch.Elapsed.TotalSeconds > 30)
                throw new TimeoutException("The game doesn't get there");
        }
        return watch.Elapsed.TotalMilliseconds;
    }
}
