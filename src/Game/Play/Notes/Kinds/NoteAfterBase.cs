namespace Lanelight.Play;

/// <summary>
/// What trails a note: the end of a long note, or the next note of a slide. It comes down the lane when its own time
/// is near, stops at the button, and owns the band that leads to it.
/// </summary>
public abstract class NoteAfterBase : NoteSpecialBase
{
    /// <summary>Just behind the notes of its moment.</summary>
    protected const float Behind = 0.001f;

    protected static readonly Color meshColorNormal = new(0.9f, 0.9f, 0.9f);
    protected static readonly Color meshColorTouch = Color.White;

    NoteMesh? mesh;

    /// <summary>The band shows that a finger holds it.</summary>
    public void Touch()
    {
        if (mesh != null)
            mesh.Mesh.Color = meshColorTouch;
    }

    /// <summary>Hides the band; the note before it has come past.</summary>
    public void KillMesh()
    {
        if (mesh != null)
            mesh.Object.Active = false;
    }

    public virtual void Deactivate()
    {
        if (IsStateDeactive)
            return;
        if (mesh != null)
        {
            mesh.Deactivate();
            NoteManager_.Meshes.Give(mesh);
            mesh = null;
        }
        ExecInitialize();
    }

    /// <summary>Hidden at the lane's start until its time, with the band from the note before.</summary>
    protected void Appear(NoteBase front, NoteInformation info, int absolutePos, GamePlayButton button)
    {
        Appear(info, absolutePos, button, NoteState.Wait, Behind);
        CachedSprite_.Enabled = false;
        mesh = NoteManager_.Meshes.Take();
        mesh.Activate(front, this, meshColorNormal);
    }

    protected override void WaitState()
    {
        if (AbsolutePos > NoteManager_.MusicPos + NoteManager_.BasicDistance)
            return;
        changeState(NoteState.Move);
        Move();
        CachedSprite_.Enabled = true;
        Object.Jump();
    }

    protected override void MoveState()
    {
        Move();
        if (Lateness < 0)
            return;
        PlaceOn(targetButton!);
        changeState(NoteState.Stop);
    }

    protected override void AfterState()
    {
        if (mesh is { Object.Active: true })
            mesh.ExecUpdate();
    }
}
