using System.Numerics;

namespace Lanelight.Play;

/// <summary>How notes travel, and how far off the beat a touch may be.</summary>
public static class NoteUtility
{
    const int PerfectFrameInterval = 3;
    const int GreatFrameInterval = 6;
    const int GoodFrameInterval = 7;
    const int BadFrameInterval = 8;
    const float SlowestSpeed = 1;
    const float FastestSpeed = 11;

    /// <summary>Seconds after which a note can't be hit any more.</summary>
    public const float MissSecondInterval = 13 / 60f;

    /// <summary>The judgement of a touch that is so many seconds early or late; sweet frames widen every window.</summary>
    public static NoteResultType GetResult(float diffSecond, int sweetFrame)
    {
        var frames = MathF.Round(diffSecond / BMSDefine.OneFrameIntervalIn60) - sweetFrame;
        return frames switch
        {
            < PerfectFrameInterval => NoteResultType.Perfect,
            < GreatFrameInterval => NoteResultType.Great,
            < GoodFrameInterval => NoteResultType.Good,
            < BadFrameInterval => NoteResultType.Bad,
            _ => NoteResultType.None,
        };
    }

    /// <summary>Seconds that a note takes from its start to its lane's button while the song keeps its first tempo.</summary>
    public static float ArrivalSecondsAtBasicTempo =>
        (Math.Clamp(RhythmGameStartData.Instance.HiSpeed, SlowestSpeed, FastestSpeed) - 1) * -0.5f + 5.5f;

    /// <summary>The same at another tempo: faster music, faster notes.</summary>
    public static float GetNoteArrivalSeconds(int basicBpm, int targetBpm) =>
        (float)basicBpm / targetBpm * ArrivalSecondsAtBasicTempo;

    /// <summary>Seconds of a bar of four beats.</summary>
    public static float GetBarSeconds(int bpm) => 240f / bpm;

    /// <summary>Seconds that so many steps of a bar last.</summary>
    public static float GetSecWithDistance(float distance, int bpm) => GetBarSeconds(bpm) * distance / NoteInformation.StepsPerBar;

    /// <summary>
    /// Where a note is after this share of its way's time: it gathers speed as if it came from afar, stands on the
    /// target at 1 and flies on beyond it.
    /// </summary>
    public static Vector2 CalcNotePosition(float share, Vector2 start, Vector2 target)
    {
        var way = MathF.Pow(1.1f, (share - 1) * 50);
        return new Vector2(start.X + (target.X - start.X) * way, start.Y - MathF.Abs((start.Y - target.Y) * way));
    }
}
