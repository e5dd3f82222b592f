using Lanelight.Protocol;
using static Lanelight.Protocol.ActionSetPath;
using static Lanelight.Protocol.CharacterDirection;

namespace Lanelight.Studio.ActionSets;

/// <summary>One member while a set is compiled: where it is and looks, and its steps so far. Times are tenths of a second.</summary>
sealed class Actor(Cue start, ActionSetDetail detail)
{
    public const int WalkTime = 10, RunTime = 5;

    /// <summary>A tick is half a second.</summary>
    const float TimePerTick = 5;

    public Cue Start => start;

    public ActionSetDetail Detail => detail;

    public IntVector2 Cell { get; set; } = start.Place.Cell;

    public CharacterDirection Facing { get; set; } = Down;

    /// <summary>Its motion in the beats that give it none; empty for standing or sitting.</summary>
    public string Keeps { get; set; } = start.Keeps ?? "";

    public bool IsHidden { get; set; }

    /// <summary>How long its steps take so far.</summary>
    public int Time { get; private set; }

    /// <summary>From left to right on the screen.</summary>
    public int Across => Cell.x - Cell.y;

    public static float Ticks(int time) => time / TimePerTick;

    public static CharacterDirection Towards(IntVector2 way) =>
        Math.Abs(way.x) > Math.Abs(way.y) ? (way.x > 0 ? Right : Left) : (way.y < 0 ? Up : Down);

    /// <summary>Shows its face and looks to the side of the screen where this is.</summary>
    public void TurnTo(double across) => Facing = across > Across ? Right : across < Across ? Down : FromTheFront;

    /// <summary>Stays where it is. Every motion but standing is drawn from the front only.</summary>
    public ActionSetPath Stay(int time, string motion, int line)
    {
        var type = IsHidden ? ActionType.HideStay : ActionType.Stay;
        var facing = motion.Length > 0 ? FromTheFront : Facing;
        return Add(time, new() { type = type, direction = facing, motionName = motion, actionDataIndex = line });
    }

    public void Walk(IEnumerable<IntVector2> corners, int cellTime, int line)
    {
        foreach (var corner in corners.Skip(1))
        {
            Facing = Towards(corner - Cell);
            var time = (Math.Abs(corner.x - Cell.x) + Math.Abs(corner.y - Cell.y)) * cellTime;
            Add(time, new() { type = ActionType.Move, direction = Facing, oneCellMoveTick = Ticks(cellTime), actionDataIndex = line });
            Cell = corner;
        }
    }

    CharacterDirection FromTheFront => Facing switch { Up => Right, Left => Down, _ => Facing };

    ActionSetPath Add(int time, ActionSetPath path)
    {
        (path.column, path.row, path.tickToPlayProgress, path.durationTick) = (Cell.x, Cell.y, Ticks(Time), Ticks(time));
        if (path.oneCellMoveTick == 0)
            path.oneCellMoveTick = Ticks(WalkTime);
        detail.actionPaths.Add(path);
        detail.totalTick = Ticks(Time += time);
        return path;
    }
}
