using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Map;
using Lanelight.Play;
using Lanelight.Tutorial;

namespace Lanelight.Drive;

/// <summary>
/// Roams the whole game. Left to chance a roamer stays in a few corners, so this one goes on errands: from home to some place by taps,
/// where it roams for a while, and then home again. When it can't get there, it has found a dead end.
/// </summary>
sealed class Tour(Driver driver, int seed, Roamer roamer, Trouble? trouble)
{
    /// <summary>Seconds of game time, songs not counted, that an errand may bring nothing new, and that the way home may take.</summary>
    const double ErrandPatience = 15, HomePatience = 240, TutorialPatience = 900;

    /// <summary>Seconds of game time after which the same screen with the same dialogs is a dead end: longer than any song.</summary>
    const double LongestStay = 360;

    const double FirstMeasureSeconds = 600, SecondsBetweenPictures = 8;

    static readonly string[] Hands = ["perfect", "great", "70", "70", "110", "miss"];

    readonly Random random = new(seed);
    readonly Sightings sightings = new();
    readonly ScriptClock clock = (ScriptClock)driver.Program.Clock;
    DateTimeOffset beginning;
    MemoryUse? early;
    double secondsInSongs, drawnAt, arrivedAt;

    double MenuSeconds => roamer.Seconds - secondsInSongs;

    bool IsMeasureDue => early == null && roamer.Seconds >= FirstMeasureSeconds;

    static bool IsHome =>
        ScreenReader.IsAtRest && TutorialManager.Instance is { IsComplete: true } && FollowCommands.PointOf("Home/Live") != null;

    static bool IsSongRunning => Scene.Name == SceneNames.RhythmGame && !ScreenReader.OpenDialogs.Any();

    [Command("roam everywhere MINUTES SEED", "also fails on a dead end, and on memory that has grown since the tenth minute; moves.txt")]
    static void Roam(Driver driver, double minutes, int seed) => Roam(driver, minutes, seed, isInTrouble: false);

    [Command("roam everywhere MINUTES SEED in trouble", "the same, while the server fails at random")]
    static void RoamInTrouble(Driver driver, double minutes, int seed) => Roam(driver, minutes, seed, isInTrouble: true);

    static void Roam(Driver driver, double minutes, int seed, bool isInTrouble)
    {
        using var diary = new StreamWriter(driver.OutFile("moves.txt")) { AutoFlush = true };
        var roamer = new Roamer(driver, seed) { Diary = diary };
        var tour = new Tour(driver, seed, roamer, isInTrouble ? new Trouble(driver, seed, roamer) : null);
        driver.Errors.Allowed += NoteError;
        try
        {
            roamer.Watch(() => tour.Run(minutes * 60));
        }
        finally
        {
            driver.Errors.Allowed -= NoteError;
        }

        void NoteError(string line) => roamer.Note($"error: {line}");
    }

    void Run(double seconds)
    {
        beginning = clock.GetUtcNow();
        GoHome();
        foreach (var (errand, round) in Errands.Rounds(random).TakeWhile(_ => roamer.Seconds < seconds))
        {
            if (IsMeasureDue)
                early = Measure();
            Follow(errand, isCalledOff: () => IsMeasureDue || roamer.Seconds >= seconds);
            // The first round is short, so that most of the game has been loaded once when memory is first measured.
            Linger(round == 0 ? 2 : random.Next(5, 45));
            GoHome();
        }
        Console.WriteLine(sightings);
        if (early is { } before && Measure() is var after && after.HasOutgrown(before))
            throw new ScriptException($"Memory has grown from {before} to {after}");
    }

    /// <summary>Taps the next target that can be touched. After a failure it sets out again; if the game leads elsewhere it gives up.</summary>
    void Follow(string errand, Func<bool>? isCalledOff = null)
    {
        roamer.Note($"sets out for {errand}");
        var targets = errand.Split(' ');
        var (reached, since, restarts) = (-1, MenuSeconds, 0);
        HashSet<string> passed = [];
        while (reached < targets.Length - 1 && MenuSeconds - since < ErrandPatience && isCalledOff?.Invoke() != true)
        {
            Do(() =>
            {
                if (Array.FindIndex(targets, reached + 1, Tap) is var tapped and >= 0)
                    (reached, since) = (tapped, MenuSeconds);
                else if (reached > 0 && restarts < 2 && trouble != null && Tap(targets[0]))
                    (reached, since, restarts) = (0, MenuSeconds, restarts + 1);
                else if (reached < 0 || !Tap(targets[reached]))
                    GoOn();
                driver.Step(20);
            });
            if (passed.Add(sightings.Place))
                since = MenuSeconds;
        }
        if (reached < targets.Length - 1)
            roamer.Note($"gives up {targets[reached + 1]}");
    }

    void Linger(double seconds)
    {
        var wildness = random.NextDouble();
        for (var until = MenuSeconds + seconds; MenuSeconds < until;)
            Do(random.NextDouble() < wildness ? roamer.Move : roamer.Explore);
    }

    void GoHome()
    {
        roamer.Note("heads for home");
        var (since, patience) = (MenuSeconds, HomePatience);
        while (!IsHome)
        {
            if (TutorialManager.Instance is { IsComplete: false, CurrentCheckPointName: not null })
                patience = TutorialPatience;
            if (MenuSeconds - since > patience)
                throw new ScriptException($"A dead end: no way has led home for {patience} s");
            Do(StepHomewards);
        }
    }

    void StepHomewards()
    {
        if (!Tap("MenuListDialog/Home"))
            TakeAnyWayHome(random.Next(10));
        driver.Step(20);
    }

    void TakeAnyWayHome(int dice)
    {
        if (dice == 0)
            roamer.Explore();
        else if (dice == 1 && Scene.Name == SceneNames.Menu)
            Tap("Header/Menu");
        else if (dice < 5 && TutorialManager.Instance is { IsComplete: true })
            roamer.Press(Key.Escape);
        else
            GoOn();
    }

    void GoOn()
    {
        if (FollowCommands.TakeStep(driver) is { } tapped)
            roamer.Note($"goes on by {tapped}");
    }

    /// <summary>Taps one of the objects that a target stands for, if any can be touched.</summary>
    bool Tap(string target)
    {
        var candidates = ScreenReader.AtPath(target).ToArray();
        random.Shuffle(candidates);
        if (candidates is [var first, ..] && first.GetAbove<IMapObject>() is Component inTown && IsHome)
            driver.StepWith(() => MapController.Instance!.MapCamera.SetPosition(new(inTown.Object.X, -inTown.Object.Y - 60)));
        if (candidates.FirstOrDefault(item => item.Exists() && TouchTarget.Obstacle(item) == null) is not { } free)
            return false;
        roamer.Tap(TouchTarget.Middle(free)!.Value, steps: 2);
        return true;
    }

    void Do(Action move)
    {
        clock.SkipTo(beginning.AddSeconds(roamer.Seconds) + (trouble?.TimeSkipped ?? default));
        trouble?.Go();
        // A restart would forget what has leaked: between the two measurements the game just goes on.
        if (App.IsEnding && early == null)
            Restart();
        else
            roamer.Do(IsSongRunning ? Listen : move);
        Look();
    }

    void Restart()
    {
        roamer.Note("starts the game again");
        driver.Launch();
    }

    /// <summary>Lets a song play to its end by a player's hand, with few disturbances.</summary>
    void Listen()
    {
        var begun = roamer.Seconds;
        if (Scene.Find<PlayerHand>() == null && Hands[random.Next(Hands.Length)] is var skill)
        {
            roamer.Note($"plays: {skill}");
            Scene.Add(new SceneObject("Hand", PlayerHand.From(skill)!));
        }
        if (random.Next(120) == 0)
            roamer.Move();
        else if (random.Next(200) == 0)
            roamer.Press(Key.Escape);
        driver.Step(Time.StepsPerSecond);
        secondsInSongs += roamer.Seconds - begun;
    }

    /// <summary>Draws now and then, since textures go to the graphics card only when they are drawn.</summary>
    void Look()
    {
        if (sightings.Look())
        {
            roamer.Note($"is at {sightings.Place}");
            arrivedAt = roamer.Seconds;
        }
        if (roamer.Seconds - arrivedAt > LongestStay)
            throw new ScriptException($"A dead end: {sightings.Place} has stayed for {LongestStay} s");
        if (roamer.Seconds - drawnAt < SecondsBetweenPictures * (IsSongRunning ? 4 : 1))
            return;
        driver.Session.Loop.Draw();
        drawnAt = roamer.Seconds;
    }

    /// <summary>
    /// Measures memory, always at the same place: in the first area, with menus that are fresh from the title as they are after a song.
    /// </summary>
    MemoryUse Measure()
    {
        trouble?.Rest();
        Follow("Header/Menu MenuListDialog/ToTitle");
        GoHome();
        Follow("Home/World Area1");
        GoHome();
        var use = MemoryUse.Of(driver);
        Console.WriteLine($"After {roamer.Seconds / 60:0} minutes: {use}");
        LeftScenes.AreForgotten(driver);
        return use;
    }
}
