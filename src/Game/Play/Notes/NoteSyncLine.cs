/*
 * Draws the line between two notes while both are moving. Setup binds the pair, and each call of
 * Follow copies place, opacity and width from the notes again, so the line keeps up with them only
 * as long as Follow is called.
 */
using System.Numerics;

namespace Lanelight.Play;

/// <summary>Joins two notes that belong to one moment, while both are on their way.</summary>
public sealed class NoteSyncLine : Component
{
    NoteBase? targetNoteA;
    NoteBase? targetNoteB;

    public required Line LineRenderer { get; init; }

    public void Setup(NoteBase a, NoteBase b)
    {
        (targetNoteA, targetNoteB) = (a, b);
        Follow();
    }

    /// <summary>False when one of its notes is gone.</summary>
    public bool Follow()
    {
        if (targetNoteA is not { IsStateDeactive: false } a || targetNoteB is not { IsStateDeactive: false } b)
            return false;
        // A note that has left the Move state only hides the line; the answer stays true until one
        // is missing or deactivated.
        Object.Active = a.noteState == NoteState.Move && b.noteState == NoteState.Move;
        if (!Object.Active)
            return true;

        LineRenderer.Set(PlaceOf(a), PlaceOf(b));
        LineRenderer.Alpha = a.CachedSprite_.Alpha;
        LineRenderer.StartWidth = LineRenderer.EndWidth = BMSDefine.SyncLineDefaultWidth * a.Object.Scale.X;
        return true;
    }

    public void Deactivate()
    {
        (targetNoteA, targetNoteB) = (null, null);
        Object.Active = false;
    }

    static Vector2 PlaceOf(NoteBase note) => new(note.Object.X, note.Object.Y);
}
