/*
 * Turns the lines of the acting texts into the engine's motions, expressions, physics and
 * transitions, and refuses what the rig can't do. The constructor takes the rig's parameters and
 * reads the pose table, on which arm keys in motions and the stances of figures draw. Parameter
 * names go through Known, which makes two names of one with "?", and motion keys flow from KeysOf
 * into Motion, which makes a curve for each parameter. ByName and Transitions need no rig and are
 * static. A mistake is thrown with its line, so the first one ends the reading.
 */
using System.Text.Json;
using Lanelight.Engine.Deforming;

namespace Lanelight.Studio.HalfFigures;

/// <summary>Reads what is done with a rig's parameters: arm poses, motions, expressions, physics and transitions.</summary>
public sealed class ActingReader
{
    /// <summary>
    /// Seconds. A blink at 2 has keys at 2, 2.07, 2.11 and 2.22, so the next one for the same eyes
    /// must start after 2.22.
    /// </summary>
    const float BlinkClosing = 0.07f, BlinkClosed = 0.04f, BlinkOpening = 0.11f;

    readonly Dictionary<string, RigParameter> parameters;
    readonly Dictionary<string, float[]> poses = [];
    /// <summary>
    /// Names with "?" for the side, in the order of the numbers in each pose. Empty until the line
    /// "columns" is read.
    /// </summary>
    readonly string[] poseColumns = [];

    public ActingReader(RigParameter[] rig, List<Line> poseTable)
    {
        // Names must be unique here, or this throws; ParametersIn has refused doubles.
        parameters = rig.ToDictionary(parameter => parameter.Name);
        foreach (var line in poseTable)
        {
            line.RefuseInner();
            // With three columns a pose has four words, its name first. Numbers that stand above
            // the columns fail the count below, as there are no columns yet.
            if (line.Name == "columns")
                poseColumns = poseColumns is [] ? ColumnsOf(line) : throw line.Wrong("the columns are named once, above all poses");
            else if (line.Words.Length != poseColumns.Length + 1)
                throw line.Wrong($"a pose needs a number for each of the {poseColumns.Length} columns");
            else if (!poses.TryAdd(line.Name, [.. poseColumns.Select((column, i) => ValueOf(line, column, line.Words[i + 1]))]))
                throw line.Wrong($"'{line.Name}' stands here twice");
        }
    }

    /// <summary>The entries of a file, each "KIND NAME …", by name. Names hold no dot, since the game cuts extensions off.</summary>
    public static OrderedDictionary<string, Line> ByName(List<Line> lines, string kind)
    {
        // Keeps the order of the file, which the lists of motions and expressions then follow.
        var entries = new OrderedDictionary<string, Line>();
        foreach (var line in lines)
        {
            if (line.Name != kind || line.Words.Length < 2
                || !line.Words[1].All(letter => char.IsAsciiLetterOrDigit(letter) || letter == '_'))
                throw line.Wrong($"expected: {kind} NAME, of letters, digits and underscores");
            if (!entries.TryAdd(line.Words[1], line))
                throw line.Wrong($"'{line.Words[1]}' stands here twice");
        }
        return entries;
    }

    /// <summary>The parameters that put one side's arm into a pose.</summary>
    public IEnumerable<(string Parameter, float Value)> Pose(Line line, string name, string side) =>
        poseColumns.Select(column => column.Replace("?", side)).Zip(
            name == "-" ? poseColumns.Select(_ => MotionCurve.Rest)
            : poses.GetValueOrDefault(name) ?? throw line.Wrong($"there is no pose '{name}'"));

    public DeformMotion Motion(Line motion)
    {
        var duration = (float)motion.Double(2);
        if (duration <= 0 || motion.Words.Length > 3)
            throw motion.Wrong("expected: motion NAME SECONDS, more than 0 of them");
        var curves = new OrderedDictionary<string, MotionCurve>();
        // One line can move many parameters, as a pose does, so its keys are split by parameter
        // and each gets a curve.
        foreach (var line in motion.Inner)
            foreach (var keys in KeysOf(line).GroupBy(key => key.Parameter))
            {
                // Adds a key at each end, where the parameter is at rest. Keys at 0.5 and 1 in a
                // motion of 2 seconds give the times 0, 0.5, 1, 2 and the values rest, a, b, rest.
                float[] times = [0, .. keys.Select(key => key.Time), duration];
                // Compares each time with the next. This refuses a key at 0 or at the very end,
                // keys out of order, and blinks that overlap.
                if (times.Zip(times[1..]).Any(pair => pair.First >= pair.Second))
                    throw line.Wrong($"times must rise, from above 0 to below the motion's {duration} seconds");
                // All keys of a parameter must come from one line; a second line isn't merged into
                // the curve.
                if (!curves.TryAdd(keys.Key, new(keys.Key, times, [MotionCurve.Rest, .. keys.Select(key => key.Value), MotionCurve.Rest])))
                    throw line.Wrong($"this motion already moves {keys.Key}");
            }
        return new(duration, [.. curves.Values]);
    }

    public byte[] ExpressionJson(Line expression)
    {
        // Both groups are written even when empty. "NAME 0.5" goes to "add" and "NAME *0.5" to
        // "multiply", and a parameter may stand once in each. Names are checked against the rig,
        // values not against its ranges.
        var members = new Dictionary<string, Dictionary<string, float>> { ["add"] = [], ["multiply"] = [] };
        foreach (var line in expression.Inner)
            foreach (var (names, value) in Pairs(line, 0))
                foreach (var name in Known(line, names))
                    if (!members[value.StartsWith('*') ? "multiply" : "add"].TryAdd(name, Number(line, value.TrimStart('*'))))
                        throw line.Wrong($"this expression already sets {name}");
        return JsonSerializer.SerializeToUtf8Bytes(members);
    }

    public DeformPhysics Physics(List<Line> lines)
    {
        var (drifts, springs) = (new List<Drift>(), new List<Spring>());
        // A line with "?" comes once for each side, so both sides get a drift or spring of their
        // own.
        foreach (var (line, _) in Sides.Expand(lines))
        {
            line.RefuseInner();
            // A spring's inputs are left open here; Pairs refuses a spring that has none, or half
            // a pair.
            if (line.Words is not (["drift", _, _, _] or ["drift", _, _, _, _] or ["spring", _, _, _, ..]))
                throw line.Wrong("expected: drift PARAMETER AMPLITUDE SECONDS [HOLD], or spring PARAMETER HERTZ DAMPING and its inputs");
            // Single holds because Expand has already put a side in place of "?".
            var (parameter, first, second) = (Known(line, line.Words[1]).Single(), (float)line.Double(2), (float)line.Double(3));
            if (first <= 0 || second <= 0)
                throw line.Wrong("both numbers must be above 0");
            // A drift without a fourth value holds for a share of 0. The pattern refuses 1 as
            // well, since the share must stay below it.
            if (line.Name == "spring")
                springs.Add(new(parameter, first, second,
                    [.. Pairs(line, 4).Select(input => new SpringInput(Known(line, input.First).Single(), Number(line, input.Second)))]));
            else if ((line.Words.Length > 4 ? line.Double(4) : 0) is >= 0 and < 1 and var hold)
                drifts.Add(new(parameter, first, second, (float)hold));
            else
                throw line.Wrong("the share that is held lies from 0 to below 1");
        }
        return new([.. drifts], [.. springs]);
    }

    /// <summary>"default MOTION"; "after MOTION" with lines "play MOTION [VOICE]" for its end and "on TEXT MOTION [VOICE]".</summary>
    public static VaskDeformMotionTransitionData Transitions(List<Line> lines, ICollection<string> motions)
    {
        // Every motion named in the file, as start, source or target, is checked here, so a
        // misspelt one fails the build.
        string MotionIn(Line line, string name) => motions.Contains(name) ? name : throw line.Wrong($"there is no motion '{name}'");

        // Without a voice, Concat gives an empty string.
        TransitionData Transition(Line line) => line.Words switch
        {
            ["play", var next, .. var voice] => new(TransitionType.ExitTime, MotionIn(line, next), string.Concat(voice)),
            ["on", var text, var next, .. var voice] =>
                new(TransitionType.StringValue, MotionIn(line, next), string.Concat(voice), 0, text),
            _ => throw line.Wrong("expected: play MOTION [VOICE], or on TEXT MOTION [VOICE]"),
        };

        // There must be at least one line; the caller leaves out a file that is absent or empty.
        if (lines[0].Words is not ["default", var first])
            throw lines[0].Wrong("expected: default MOTION");
        // ByName refuses a second "after" for a motion, so all its transitions stand in one block.
        return new(MotionIn(lines[0], first), new([.. ByName(lines[1..], "after").Select(row =>
            new TransitionElementPair(MotionIn(row.Value, row.Key), new([.. row.Value.Inner.Select(Transition)])))]));
    }

    /// <summary>
    /// Two known names for each column prove that it has a "?" and that both arms can take the
    /// pose. The pattern refuses a line without columns, as an empty list would look like no
    /// columns read yet.
    /// </summary>
    string[] ColumnsOf(Line line) =>
        line.Words[1..] is [_, ..] columns && columns.All(column => Known(line, column).Count() == 2) &&
        columns.Distinct().Count() == columns.Length
            ? columns
            : throw line.Wrong("each column is another parameter, with ? for its side");

    /// <summary>
    /// Gives the keys in the order of the words, unsorted; Motion checks their times. "arms 0.5 up
    /// 1 -" sets every column of both sides at 0.5 and lets them rest at 1. Pose values were
    /// checked when the table was read, those of single parameters are checked here.
    /// </summary>
    IEnumerable<(string Parameter, float Time, float Value)> KeysOf(Line line) => line.Name switch
    {
        "blink" =>
            from eye in (string[])[EyeBlink.LeftEye, EyeBlink.RightEye]
            from time in line.Words[1..].Select(word => Number(line, word))
            from key in ((float After, float Value)[])
            [
                (0, MotionCurve.Rest), (BlinkClosing, 0), (BlinkClosing + BlinkClosed, 0),
                (BlinkClosing + BlinkClosed + BlinkOpening, MotionCurve.Rest),
            ]
            select (eye, time + key.After, key.Value),
        "left" or "right" or "arms" =>
            from side in line.Name == "arms" ? Sides.Names : [line.Name == "left" ? "L" : "R"]
            from key in Pairs(line, 1)
            from value in Pose(line, key.Second, side)
            select (value.Parameter, Number(line, key.First), value.Value),
        _ =>
            from name in Known(line, line.Name)
            from key in Pairs(line, 1)
            select (name, Number(line, key.First), ValueOf(line, name, key.Second)),
    };

    float ValueOf(Line line, string name, string word)
    {
        // For a name with "?" the range of its first parameter stands for both.
        var parameter = parameters[Known(line, name).First()];
        var value = word == "-" ? MotionCurve.Rest : Number(line, word);
        // Rest passes the check, since it is NaN and each comparison with that is false.
        return value < parameter.Min || value > parameter.Max
            ? throw line.Wrong($"{name} runs from {parameter.Min} to {parameter.Max}, not to {word}")
            : value;
    }

    /// <summary>
    /// With "?" both sides must exist, or the name is refused.
    /// </summary>
    IEnumerable<string> Known(Line line, string name) =>
        Sides.Of(name).All(parameters.ContainsKey) ? Sides.Of(name) : throw line.Wrong($"the rig has no parameter {name}");

    static IEnumerable<(string First, string Second)> Pairs(Line line, int start) =>
        line.Words.Length > start && (line.Words.Length - start) % 2 == 0
            ? line.Words[start..].Chunk(2).Select(pair => (pair[0], pair[1]))
            : throw line.Wrong("words must come in pairs here");

    static float Number(Line line, string word) =>
        Line.IsNumber(word, out var value) ? (float)value : throw line.Wrong($"'{word}' is no number");
}
