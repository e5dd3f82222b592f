using System.Numerics;

namespace Lanelight.Play;

/// <summary>Sees whether a finger flicks at the end of a hold. What it does before the end's time doesn't count.</summary>
struct FlickWatch(Vector2 from)
{
    Vector2 from = from;

    /// <summary>Where the flick is measured from.</summary>
    public readonly Vector2 From => from;

    public static bool IsFlick(Vector2 from, Vector2 to) =>
        Vector2.Distance(from, to) / (Display.Width / 2) > BMSDefine.FlickNotesJudgeDistanceRate;

    /// <summary>Leaves out of the measure what the finger has moved sideways towards a button.</summary>
    public void Approach(Vector2 finger, Vector2 button)
    {
        if (MathF.Abs(finger.X - button.X) < MathF.Abs(from.X - button.X))
            from.X = finger.X;
    }

    public bool SeesFlick(Vector2 finger, bool isTime)
    {
        if (!isTime)
            from = finger;
        return IsFlick(from, finger);
    }
}
