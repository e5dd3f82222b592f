using System.Numerics;
using Lanelight.Engine;

namespace Lanelight.Drive;

/// <summary>An impatient player without a plan. The same seed makes the same moves for as long as the game does the same.</summary>
sealed class Roamer(Driver driver, int seed)
{
    const long FirstFinger = 200;
    const int RememberedMoves = 25;
    const double SuspiciousSeconds = 3;

    static readonly string[] Texts = ["a", "Minato", "12345", "[FF0000]Al", " ", "みなと", "🎸", "{0}'\",", new('W', 80)];
    static readonly Key[] OtherKeys = [Key.Enter, Key.Backspace, Key.Tab, Key.Up, Key.Down, Key.Left, Key.Right, Key.Space];

    readonly Random random = new(seed);
    readonly Queue<string> moves = [];
    readonly FaultWatch watch = new();

    /// <summary>How often each kind of control has been tried.</summary>
    readonly Dictionary<string, int> tries = [];

    /// <summary>Seconds of game time since the roamer set out.</summary>
    public double Seconds => watch.Seconds;

    /// <summary>A log of every move, if one is wanted.</summary>
    public TextWriter? Diary { get; init; }

    [Command("roam SECONDS SEED", "random taps, drags and keys; fails on an error, a cover that stays, two screens at once")]
    static void Roam(Driver driver, double seconds, int seed)
    {
        var roamer = new Roamer(driver, seed);
        roamer.Watch(() =>
        {
            while (roamer.Seconds < seconds)
                roamer.Do(App.IsEnding ? driver.Start : roamer.Move);
        });
    }

    /// <summary>Checks for faults while something roams; a failure names the seed and the last moves.</summary>
    public void Watch(Action roaming)
    {
        driver.Stepped += watch.Look;
        try
        {
            roaming();
            SitOut();
        }
        catch (Exception e)
        {
            var reason = e is ScriptException ? e.Message : e.ToString();
            throw new ScriptException($"{reason}\nThe last moves of seed {seed}, by step:\n{string.Join('\n', moves)}");
        }
        finally
        {
            driver.Stepped -= watch.Look;
        }
    }

    public void Do(Action move)
    {
        move();
        if (watch.SecondsInTheWay > SuspiciousSeconds)
            SitOut();
    }

    /// <summary>Makes one random move of any kind that hands can make.</summary>
    public void Move()
    {
        Action move = random.Next(100) switch
        {
            _ when TextInput.Focused != null && random.Next(2) == 0 => Write,
            < 40 => () => Tap(Touchable()),
            < 48 => Hammer,
            < 55 => () => Tap(Anywhere()),
            < 62 => TapTwice,
            < 74 => Drag,
            < 82 => SeveralFingers,
            < 85 => Turn,
            < 89 => () => Press(Any(OtherKeys)),
            _ => () => Press(Key.Escape),
        };
        move();
        // Mostly too soon: faults hide in the steps in which something still moves.
        driver.Step(random.Next(8) == 0 ? random.Next(90) : random.Next(20));
    }

    /// <summary>Taps the control that it has tried least, and gives the game time to answer.</summary>
    public void Explore()
    {
        if (TextInput.Focused != null && random.Next(2) == 0)
            Write();
        else if (Touchables().OrderBy(found => tries.GetValueOrDefault(KindOf(found.Item))).FirstOrDefault() is ({ } item, var point))
        {
            tries[KindOf(item)] = tries.GetValueOrDefault(KindOf(item)) + 1;
            Tap(point);
        }
        driver.Step(random.Next(15, 45));
    }

    public void Press(Key key)
    {
        Note($"presses {key}");
        Input.KeyDown(key);
        driver.Step();
        Input.KeyUp(key);
        driver.Step();
    }

    public void Note(string move)
    {
        var line = $"  {watch.Steps} {move}";
        Diary?.WriteLine(line);
        moves.Enqueue(line);
        if (moves.Count > RememberedMoves)
            moves.Dequeue();
    }

    public void Tap(Vector2 point, int steps)
    {
        Note($"taps {Name(point)} for {steps} steps");
        Input.Press(FirstFinger, point);
        driver.Step(steps);
        Input.Lift(FirstFinger);
        driver.Step();
    }

    /// <summary>Waits until a cover or overlay has gone by itself, unless a dialog is open: more moves might free it by chance.</summary>
    void SitOut()
    {
        Note("waits");
        while (watch.SecondsInTheWay > 0 && !ScreenReader.OpenDialogs.Any())
            driver.Step();
    }

    void Tap(Vector2 point) => Tap(point, steps: random.Next(20) == 0 ? 40 : random.Next(1, 6));

    void TapTwice()
    {
        var point = Touchable();
        Tap(point);
        driver.Step(random.Next(16));
        Tap(point);
    }

    /// <summary>Taps at every step of what a tap sets going, and so finds any gap in the tap cover.</summary>
    void Hammer()
    {
        Tap(Touchable());
        var pressesEscape = random.Next(2) == 0;
        Note(pressesEscape ? "hammers on Escape" : "hammers on whatever can be touched");
        for (var i = random.Next(20); i > 0; i--)
        {
            if (pressesEscape)
                Input.KeyDown(Key.Escape);
            else
                Input.Press(FirstFinger, Touchable());
            driver.Step();
            Input.KeyUp(Key.Escape);
            Input.Lift(FirstFinger);
            driver.Step();
        }
    }

    void Drag()
    {
        var from = Touchable();
        var (to, steps) = (Vector2.Lerp(from, Anywhere(), random.NextSingle()), random.Next(2, 25));
        Note($"drags {Name(from)} to ({to.X:0}, {to.Y:0}) in {steps} steps");
        Input.Press(FirstFinger, from);
        for (var i = 1; i <= steps; i++)
        {
            driver.Step();
            Input.Move(FirstFinger, Vector2.Lerp(from, to, i / (float)steps));
        }
        driver.Step(random.Next(6));
        if (random.Next(10) == 0)
            Input.Cancel(FirstFinger);
        else
            Input.Lift(FirstFinger);
        driver.Step();
    }

    void SeveralFingers()
    {
        var fingers = Enumerable.Range(0, random.Next(2, 5)).Select(finger => FirstFinger + finger).ToArray();
        foreach (var finger in fingers)
        {
            var point = Touchable();
            Note($"puts finger {finger - FirstFinger} on {Name(point)}");
            Input.Press(finger, point);
            driver.Step(random.Next(3));
        }
        random.Shuffle(fingers);
        foreach (var finger in fingers)
        {
            if (random.Next(4) == 0)
                Input.Move(finger, Anywhere());
            driver.Step(random.Next(16));
            Note($"lifts finger {finger - FirstFinger}");
            Input.Lift(finger);
        }
        driver.Step();
    }

    void Turn()
    {
        var (point, notches) = (Touchable(), random.Next(-6, 7));
        Note($"turns the wheel by {notches} over {Name(point)}");
        Input.Move(Input.Mouse, point);
        Input.Turn(notches);
        driver.Step();
    }

    void Write()
    {
        var text = Any(Texts);
        Note($"types \"{text}\"");
        Input.Type(text);
        driver.Step();
    }

    /// <summary>The middle of something that would answer a finger now; anywhere when nothing would.</summary>
    Vector2 Touchable() => Touchables().FirstOrDefault() is (not null, var point) ? point : Anywhere();

    /// <summary>In random order.</summary>
    IEnumerable<(SceneObject Item, Vector2 Point)> Touchables()
    {
        var items = Scene.FindAll<BoxCollider>().Select(collider => collider.Object)
            .Where(item => item.Get<ITouchable>() != null).ToArray();
        random.Shuffle(items);
        foreach (var item in items)
            if (TouchTarget.Middle(item) is { } point && TouchTarget.IsInView(point) && Scene.ObjectAt(point) == item)
                yield return (item, point);
    }

    Vector2 Anywhere() => new(random.NextSingle() * Display.Width, random.NextSingle() * Display.Height);

    T Any<T>(T[] choices) => choices[random.Next(choices.Length)];

    static string Name(Vector2 point) => $"{Scene.ObjectAt(point)?.Path ?? "nothing"} ({point.X:0}, {point.Y:0})";

    /// <summary>The cells of a list differ only by their numbers, and are one kind.</summary>
    static string KindOf(SceneObject item) => string.Concat(item.Path.Where(letter => !char.IsDigit(letter)));
}
