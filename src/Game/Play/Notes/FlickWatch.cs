using System.Numerics;

namespace Lanelight.Play;

/// <summary>Sees whether a finger flicks at the end of a hold. What it does before the end's time doesn't count.</summary>
struct FlickWatch(Vector2 from)
{
    Vector2 from = from;

    public static bool IsFlick(Vector2 from, Vector2 to) =>
        Vector2.Distance(from, to) / (Display.Width / 2) > BMSDefine.FlickNotesJudgeDistanceRate;

    public bool SeesFlick(Vector2 finger, bool isTime)
    {
        if (!isTime)
            from = finger;
        return IsFlick(from, finger);
    }
}
