using System.Numerics;

namespace Lanelight.Play;

/// <summary>The body of a long note or a piece of a slide: a band from one note up to the next, as wide as they are.</summary>
public sealed class NoteMesh : PlayComponent
{
    /// <summary>So many that the texture's stripes stay straight where the band narrows.</summary>
    public const int Rows = 33;

    /// <summary>World units from the middle of a band to its edge, beside a note of full size.</summary>
    const float HalfWidth = 0.8f;

    NoteBase? noteFrontRef;
    NoteAfterBase? noteAfterRef;

    public required StripMesh Mesh { get; init; }

    public void Activate(NoteBase noteFront, NoteAfterBase noteAfter, Color meshColor)
    {
        (noteFrontRef, noteAfterRef, Mesh.Color) = (noteFront, noteAfter, meshColor);
        ExecUpdate();
        Object.Active = true;
    }

    /// <summary>Follows its two notes.</summary>
    public void ExecUpdate()
    {
        var (front, after) = (noteFrontRef!.Object, noteAfterRef!.Object);
        var near = new Vector2(front.Scale.X * HalfWidth, 0);
        var far = new Vector2(InGameManager_.ButtonManager_.SizeAt(after.Y) * HalfWidth, 0);
        var (start, end) = (new Vector2(front.X, front.Y), new Vector2(after.X, after.Y));
        var points = Mesh.Rewrite();
        for (var row = 0; row < Rows; row++)
        {
            var share = row / (Rows - 1f);
            points[row * 2] = Between.At(start - near, end - far, share);
            points[row * 2 + 1] = Between.At(start + near, end + far, share);
            Mesh.Alphas[row] = InGameManager_.ButtonManager_.VisibilityAt(points[row * 2].Y);
        }
    }

    public void Deactivate()
    {
        (noteFrontRef, noteAfterRef) = (null, null);
        Object.Active = false;
    }
}
