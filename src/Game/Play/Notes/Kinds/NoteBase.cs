using System.Numerics;

namespace Lanelight.Play;

public enum NoteState
{
    None = -1,

    /// <summary>On its way down the lane.</summary>
    Move,

    /// <summary>Held at the lane's start, or touched and not yet judged.</summary>
    Wait,

    /// <summary>Held at its button.</summary>
    Stop,

    /// <summary>In the pool.</summary>
    Deactive,

    /// <summary>Its part is over; it goes when the whole of its slide does.</summary>
    WaitingDeactive,
}

/// <summary>A note as it is seen. Its place follows the music, so that it arrives on its beat whatever the tempo does.</summary>
public abstract class NoteBase : PlayComponent
{
    static readonly Vector3 ParkingPlace = new(50, 50, 0);

    NoteSyncLine? syncLine;

    public required SpriteRenderer CachedSprite_ { get; init; }

    /// <summary>The arrow over a note that may be flicked.</summary>
    public SpriteRenderer? FlickIcon { get; init; }

    public NoteState noteState { get; private set; } = NoteState.Deactive;

    /// <summary>What it stands for in the chart; none in the pool.</summary>
    public NoteInformation? infoData { get; protected set; }

    /// <summary>When it is to be hit, in steps of the song.</summary>
    public int AbsolutePos { get; protected set; }

    public GamePlayButton? targetButton { get; protected set; }

    /// <summary>Other notes belong to the same moment.</summary>
    public bool isSyncNote { get; private set; }

    public bool IsStateDeactive => noteState == NoteState.Deactive;

    protected NoteManager NoteManager_ => InGameManager_.NoteManager_;

    /// <summary>Seconds by which it is late; negative before its time.</summary>
    protected float Lateness => NoteManager_.SecondsSince(AbsolutePos);

    protected virtual void MoveState() => Move();

    protected virtual void WaitState() { }

    protected virtual void StopState() { }

    /// <summary>Follows the step of its state, unless that ended it.</summary>
    protected virtual void AfterState() { }

    public void ExecuteUpdate()
    {
        if (noteState == NoteState.Move)
            MoveState();
        else if (noteState == NoteState.Wait)
            WaitState();
        else if (noteState == NoteState.Stop)
            StopState();
        if (!IsStateDeactive)
            AfterState();
    }

    /// <summary>When all notes have moved.</summary>
    public virtual void ExecuteAfterUpdate()
    {
        if (syncLine is { } line && !line.Follow())
            DropSyncLine();
    }

    /// <summary>Marks both notes as one moment, and joins them by a line if the player wants such lines.</summary>
    public void SetupSyncLine(NoteBase syncTargetNote)
    {
        (isSyncNote, syncTargetNote.isSyncNote) = (true, true);
        if (!RhythmGameStartData.Instance.IsSyncLineEnabled)
            return;
        DropSyncLine();
        syncLine = NoteManager_.SyncLines.Take();
        syncLine.Setup(this, syncTargetNote);
    }

    /// <summary>Leaves the pool for the start of its lane. Later notes lie behind earlier ones.</summary>
    protected void Appear(NoteInformation info, int absolutePos, GamePlayButton button, NoteState state, float adjustPosZ = 0)
    {
        (infoData, AbsolutePos, targetButton) = (info, absolutePos, button);
        var start = InGameManager_.NoteStartPosList[(int)button.ButtonType_];
        start.Z += info.index_ * BMSDefine.NoteAddPosZRate + BMSDefine.DefaultNoteBasePosZ + adjustPosZ;
        Object.Position = start;
        Object.Scale = BMSDefine.NoteStartScale;
        changeState(state);
        Object.Active = true;
    }

    /// <summary>Back to the pool.</summary>
    protected void ExecInitialize()
    {
        DropSyncLine();
        (infoData, targetButton, isSyncNote) = (null, null, false);
        changeState(NoteState.Deactive);
        Object.Position = ParkingPlace;
        Object.Active = false;
    }

    protected void changeState(NoteState state)
    {
        if (state != NoteState.WaitingDeactive || !IsStateDeactive)
            noteState = state;
    }

    /// <summary>To where it must be at this moment of the music.</summary>
    protected void Move()
    {
        var start = InGameManager_.NoteStartPosList[(int)targetButton!.ButtonType_];
        var place = NoteUtility.CalcNotePosition(
            NoteManager_.ShareOfWay(AbsolutePos), new Vector2(start.X, start.Y), targetButton.ShowPos_);
        Object.Position = new Vector3(place, Object.Z);
        Object.Scale = CalcNoteScale(place.Y);
        CachedSprite_.Alpha = InGameManager_.ButtonManager_.VisibilityAt(place.Y);
        FlickIcon?.Alpha = CachedSprite_.Alpha;
    }

    /// <summary>The further down the lane, the larger.</summary>
    protected Vector2 CalcNoteScale(float y) => new(InGameManager_.ButtonManager_.SizeAt(y) * 0.97f + 0.03f);

    protected void PlaceOn(GamePlayButton button)
    {
        Object.Position = new Vector3(button.ShowPos_, Object.Z);
        Object.Scale = CalcNoteScale(button.ShowPos_.Y);
    }

    /// <summary>Slides along the line towards the next note's lane, to be there at that note's time.</summary>
    protected void moveToNextAfterNoteButton(NoteSlideAfter next)
    {
        var share = (NoteManager_.MusicPos - AbsolutePos) / Math.Max(1, next.AbsolutePos - AbsolutePos);
        var place = Between.At(targetButton!.ShowPos_, next.targetButton!.ShowPos_, Math.Clamp(share, 0, 1));
        Object.Position = new Vector3(place, Object.Z);
    }

    protected void changeNoteSprite(string key, ButtonType lane) => CachedSprite_.Image = NoteManager_.GetNoteSprite(key, lane);

    void DropSyncLine()
    {
        if (syncLine == null)
            return;
        syncLine.Deactivate();
        NoteManager_.SyncLines.Give(syncLine);
        syncLine = null;
    }
}
