using System.Numerics;

namespace Lanelight.Play;

/// <summary>Tells the keyboard what a key means at this moment of the chart.</summary>
sealed class KeyGuide(InGameManager play) : IKeyGuide
{
    NoteManager Notes => play.NoteManager_;

    public Vector2 ButtonOnScreen(int lane) => play.ScreenPointOf(lane);

    /// <summary>Of the slides that come to the lane and a note to judge there, the key is for the one nearest in time.</summary>
    public int FingerFor(int lane)
    {
        var button = (ButtonType)lane;
        var toJudge = Notes.GetMoveEndTimeNearestZeroNote(button) is { fingerId: < 0 } note ? note : null;
        var (finger, least) = (-1, toJudge == null ? float.PositiveInfinity : MathF.Abs(Notes.SecondsSince(toJudge.AbsolutePos)));
        foreach (var active in Notes.ActiveNotes)
            if (active is NoteSlide { fingerId: >= 0 } slide && slide.SecondsFromPieceIn(button) is { } seconds && seconds < least)
                (finger, least) = (slide.fingerId, seconds);
        return finger;
    }

    public KeyRelease ReleaseOf(int fingerId, int lane)
    {
        foreach (var note in Notes.ActiveNotes)
        {
            if (fingerId < 0 || note.fingerId != fingerId)
                continue;
            if (note is NoteSlide slide && slide.GoesOnFrom((ButtonType)lane))
                return KeyRelease.Linger;
            // A slide's end counts at the lift, flick or not.
            return note is NoteLong { HasFlickEnd: true } ? KeyRelease.Flick : KeyRelease.Lift;
        }
        return KeyRelease.Lift;
    }
}
