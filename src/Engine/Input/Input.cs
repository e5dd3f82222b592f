using System.Numerics;

namespace Lanelight.Engine;

enum ReportKind { Press, Move, Flick, Lift, Cancel, Leave, Wheel, KeyDown, KeyUp, Text, Composition }

readonly record struct Report(ReportKind Kind, long Source, Vector2 Position, double Moment)
{
    /// <summary>None for a key that the game doesn't know by its letter.</summary>
    public Key? Key { get; init; }

    /// <summary>The lane that the key plays; -1 for none.</summary>
    public int Lane { get; init; }

    /// <summary>Whether the system repeats a key that is held.</summary>
    public bool IsRepeat { get; init; }
    public float Notches { get; init; }
    public bool IsExact { get; init; }
    public string? Text { get; init; }
}

/// <summary>
/// Takes in what hands do, from the window or from a script. A report may carry its moment on the game loop's clock:
/// after a hitch each missed step then gets what happened in its own time. Without one it is due at once.
/// </summary>
public static class Input
{
    /// <summary>The mouse's left button, among the sources of touches.</summary>
    public const long Mouse = long.MinValue;

    static readonly List<Report> Reports = new(64);

    /// <summary>
    /// Whether what is written comes from a key that went down before the field had the focus: the key was meant for something else.
    /// </summary>
    static bool isStray;

    /// <summary>The mouse's position, pressed or not. Unknown while it is outside the window, and when a finger touched last.</summary>
    public static Vector2? MousePosition { get; private set; }

    /// <summary>How many notches the wheel was turned in this step; away from the hand counts up.</summary>
    internal static float Wheel { get; private set; }

    /// <summary>Reports that a finger came down. Its source is any number that no other finger uses.</summary>
    public static void Press(long source, Vector2 position, double moment = 0) =>
        Reports.Add(new Report(ReportKind.Press, source, position, moment));

    public static void Move(long source, Vector2 position, double moment = 0) =>
        Reports.Add(new Report(ReportKind.Move, source, position, moment));

    public static void Lift(long source, double moment = 0) =>
        Reports.Add(new Report(ReportKind.Lift, source, default, moment));

    /// <summary>Reports that the system took a finger away: it ends, but nothing that it was about to do happens.</summary>
    public static void Cancel(long source, double moment = 0) =>
        Reports.Add(new Report(ReportKind.Cancel, source, default, moment));

    /// <summary>Reports that the mouse left the window.</summary>
    public static void Leave(double moment = 0) =>
        Reports.Add(new Report(ReportKind.Leave, Mouse, default, moment));

    public static void Turn(float notches, double moment = 0) =>
        Reports.Add(new Report(ReportKind.Wheel, Mouse, default, moment) { Notches = notches });

    public static void KeyDown(Key key, double moment = 0) => Strike(key, LaneKeys.LaneOf(key), isDown: true, moment);

    /// <summary>Reports what the system sends while a key is held: a text field takes it as another press, and nothing else does.</summary>
    public static void KeyRepeats(Key key, double moment = 0) => Strike(key, LaneKeys.LaneOf(key), isDown: true, moment, isRepeat: true);

    public static void KeyUp(Key key, double moment = 0) => Strike(key, LaneKeys.LaneOf(key), isDown: false, moment);

    /// <summary>Reports a text that the player has written.</summary>
    public static void Type(string text, double moment = 0) =>
        Reports.Add(new Report(ReportKind.Text, 0, default, moment) { Text = text });

    /// <summary>Reports the text that the input method still works on; empty when it is done.</summary>
    public static void Compose(string text, double moment = 0) =>
        Reports.Add(new Report(ReportKind.Composition, 0, default, moment) { Text = text });

    /// <summary>Turns all reports up to a moment into one step's touches and keys, and hands them to the objects they meet.</summary>
    internal static void Step(double until = double.PositiveInfinity)
    {
        Wheel = 0;
        Touches.BeginStep();
        Keys.BeginStep();
        LaneKeys.BeginStep();

        // Lane keys add reports of their own while this runs.
        var kept = 0;
        for (var i = 0; i < Reports.Count; i++)
            if (Reports[i].Moment > until || !Take(Reports[i]))
                Reports[kept++] = Reports[i];
        Reports.RemoveRange(kept, Reports.Count - kept);

        Touches.EndStep();
        Finger.Deliver();
    }

    /// <summary>Reports a key of any layout, whose letter and place may be those of two keys of ours.</summary>
    internal static void Strike(Key? key, int lane, bool isDown, double moment, bool isRepeat = false) =>
        Reports.Add(new Report(isDown ? ReportKind.KeyDown : ReportKind.KeyUp, 0, default, moment)
        {
            Key = key,
            Lane = lane,
            IsRepeat = isRepeat,
        });

    /// <summary>A key's finger comes down on its button.</summary>
    internal static void PressExactly(long source, Vector2 position) =>
        Reports.Add(new Report(ReportKind.Press, source, position, 0) { IsExact = true });

    internal static void Flick(long source, Vector2 position) =>
        Reports.Add(new Report(ReportKind.Flick, source, position, 0));

    internal static void Reset()
    {
        Reports.Clear();
        (MousePosition, Wheel, isStray) = (null, 0, false);
        Touches.Reset();
        Keys.Reset();
        MainKey.Reset();
        LaneKeys.Reset();
        Finger.Reset();
        Gestures.Enabled = true;
    }

    static bool Take(in Report report)
    {
        switch (report.Kind)
        {
            case ReportKind.Leave:
                MousePosition = null;
                return true;
            case ReportKind.Wheel:
                Wheel += report.Notches;
                return true;
            case ReportKind.KeyDown when TextInput.Focused is { } writing && report.Key is not (Key.Shift or Key.Control):
                isStray = report.Key is { } held && Keys.IsDown(held);
                if (!isStray && report.Key is { } pressed)
                    writing.Press(pressed);
                return true;
            case ReportKind.KeyDown when report.IsRepeat:
                return true;
            case ReportKind.KeyDown or ReportKind.KeyUp:
                isStray = false;
                if (report.Key is { } key)
                    Keys.Take(key, isDown: report.Kind == ReportKind.KeyDown);
                LaneKeys.Take(report.Lane, isDown: report.Kind == ReportKind.KeyDown);
                return true;
            case ReportKind.Text:
                if (!isStray)
                    TextInput.Focused?.Type(report.Text!);
                return true;
            case ReportKind.Composition:
                TextInput.Focused?.Compose(report.Text!);
                return true;
        }
        if (report.Source == Mouse && report.Kind is (ReportKind.Press or ReportKind.Move))
            MousePosition = report.Position;
        else if (report.Kind == ReportKind.Press)
            MousePosition = null;
        return Touches.Take(report);
    }
}
