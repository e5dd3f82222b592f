using System.Collections;
using System.Runtime.InteropServices;

namespace Lanelight.Play;

/// <summary>
/// Owns a chart's notes: sends each down its lane in time for its beat, moves them with the music, and finds the one
/// that a touch is aimed at.
/// </summary>
public sealed class NoteManager : PlayComponent
{
    readonly List<NoteFrontBase> activeNoteList = new(128);
    readonly List<NoteFrontBase> refExecuteNotes = new(128);
    readonly SyncPairs syncPairs = new();
    SongPosition position = new(NoteDataBMSBuilder.DefaultTempo, []);
    NotePool<NoteFrontBase>[] frontNoteList_ = [];
    NoteSprites? sprites;
    int nextCommand;

    public required NotesLauncher NotesLauncher_ { get; init; }

    public PlayableChart Chart { get; private set; } = PlayableChart.Empty;

    /// <summary>The next moment whose notes set off.</summary>
    public int NoteGroupIndex_ { get; private set; }

    public int BasicBpm => position.BasicBpm;

    public int CurrentBpm => position.CurrentBpm;

    /// <summary>Every tempo that the song will have.</summary>
    public IEnumerable<int> Tempos => position.Tempos;

    /// <summary>Where in the song the notes are, in steps of which a bar has 192.</summary>
    public float MusicPos => position.Steps;

    /// <summary>The bar that the music is in, and how many steps into it.</summary>
    public int MusicBarProgress => (int)(MusicPos / NoteInformation.StepsPerBar);
    public float MusicBeatProgress => MusicPos % NoteInformation.StepsPerBar;

    /// <summary>Beats since the song began, four to a bar.</summary>
    public float MusicBeats => MusicPos * 4 / NoteInformation.StepsPerBar;

    /// <summary>How many steps before its time a note sets off.</summary>
    public float BasicDistance { get; private set; }

    /// <summary>All that was sent off has been judged.</summary>
    public bool IsEmpty => activeNoteList.Count == 0;

    /// <summary>The notes on the lanes, earliest first.</summary>
    public ReadOnlySpan<NoteFrontBase> ActiveNotes => CollectionsMarshal.AsSpan(activeNoteList);

    public NotePool<NoteAfterNormal> LongEnds { get; private set; } = null!;
    public NotePool<NoteAfterNormal> FlickEnds { get; private set; } = null!;
    public NotePool<NoteSlideAfter> SlideNotes { get; private set; } = null!;
    public NotePool<NoteMesh> Meshes { get; private set; } = null!;
    public NotePool<NoteSyncLine> SyncLines { get; private set; } = null!;

    /// <summary>Makes the notes' objects, in the player's skin, in several frames: a collection never meets all of them at once.</summary>
    public IEnumerator InitResources()
    {
        var make = new NoteTemplates(Object, RhythmGameStartData.Instance.NoteSkin);
        sprites = make.Sprites;
        var slides = new NotePool<NoteFrontBase>("NoteSlide", 30, make.Slide);
        frontNoteList_ =
        [
            new NotePool<NoteFrontBase>("NoteNormal", 64, make.Normal),
            new NotePool<NoteFrontBase>("NoteLong", 60, make.Long),
            new NotePool<NoteFrontBase>("NoteFlick", 30, make.Flick),
            slides,
            slides,
        ];
        yield return null;
        LongEnds = new NotePool<NoteAfterNormal>("NoteAfter", 60, make.LongEnd);
        FlickEnds = new NotePool<NoteAfterNormal>("NoteFlickAfter", 30, make.FlickEnd);
        yield return null;
        SlideNotes = new NotePool<NoteSlideAfter>("NoteSlideAfter", 120, make.SlideNote);
        yield return null;
        Meshes = new NotePool<NoteMesh>("NoteMesh", 120, make.Body);
        SyncLines = new NotePool<NoteSyncLine>("NoteSyncLine", 32, make.SyncLine);
    }

    /// <summary>From the start of a Chart.</summary>
    public void InitData(PlayableChart newChart)
    {
        DeactivateAllNote();
        (Chart, NoteGroupIndex_, nextCommand) = (newChart, 0, 0);
        position = new SongPosition(Chart.StartBpm, Chart.TempoChanges);
        BasicDistance = NoteUtility.ArrivalSecondsAtBasicTempo / NoteUtility.GetBarSeconds(Chart.StartBpm) * NoteInformation.StepsPerBar;
    }

    /// <summary>One pass: to this second of the song.</summary>
    public void ExecUpdate(double second)
    {
        position.AdvanceTo(second);

        // From the last to the first, since notes leave the list as they end.
        refExecuteNotes.Clear();
        for (var i = activeNoteList.Count - 1; i >= 0; i--)
        {
            var note = activeNoteList[i];
            note.ExecuteUpdate();
            if (!note.IsStateDeactive)
                refExecuteNotes.Add(note);
        }
        foreach (var note in refExecuteNotes)
            note.ExecuteAfterUpdate();

        GiveCommands();
        if (NoteGroupIndex_ < Chart.Moments.Count && Chart.Moments[NoteGroupIndex_].absolutePos <= MusicPos + BasicDistance)
            activateNotesJustNow(Chart.Moments[NoteGroupIndex_++]);
    }

    /// <summary>The share of its way that a note has gone which arrives at this position.</summary>
    public float ShareOfWay(int absolutePos) => 1 - (absolutePos - MusicPos) / BasicDistance;

    /// <summary>Seconds since the music was at this position; negative before.</summary>
    public float SecondsSince(int absolutePos) => NoteUtility.GetSecWithDistance(MusicPos - absolutePos, CurrentBpm);

    /// <summary>How a touch of this note would be judged now.</summary>
    public NoteResultType CalcNoteResultType(NoteFrontBase note) => note is NoteSlide
        ? InGameManager_.SlideNoteManager.Judge(note.Object.Y)
        : NoteUtility.GetResult(MathF.Abs(SecondsSince(note.AbsolutePos)), 0);

    /// <summary>The note that a touch on this lane is aimed at: the nearest, if it can be judged now.</summary>
    public NoteFrontBase? GetMoveEndTimeNearestZeroNote(ButtonType lane)
    {
        NoteFrontBase? nearest = null;
        NoteSlide? slide = null;
        foreach (var note in activeNoteList)
        {
            if (note.targetButton!.ButtonType_ != lane)
                continue;
            if (note is NoteSlide other)
                slide = slide == null ? (other.fingerId < 0 ? other : null)
                    : IsNearer(other.CurrentNote, slide.CurrentNote) ? other : slide;
            else if (nearest == null || MathF.Abs(note.AbsolutePos - MusicPos) < MathF.Abs(nearest.AbsolutePos - MusicPos))
                nearest = note;
        }

        if (slide != null && (nearest == null || IsNearer(slide.CurrentNote, nearest)))
            return InGameManager_.SlideNoteManager.Judge(slide.CurrentNote.Object.Y) == NoteResultType.None ? null : slide;
        return nearest == null || CalcNoteResultType(nearest) == NoteResultType.None ? null : nearest;
    }

    /// <summary>What is left when nothing more can be played: it ends, and the rest of the chart with it.</summary>
    public void DeactivateAllNote()
    {
        for (var i = activeNoteList.Count - 1; i >= 0; i--)
            activeNoteList[i].Deactivate();
        NoteGroupIndex_ = Chart.Moments.Count;
    }

    /// <summary>The player leaves: what is held falls silent.</summary>
    public void StopLongNoteSound()
    {
        foreach (var note in activeNoteList)
            note.Get<HoldEffects>()?.FadeoutSound();
    }

    public SpriteImage? GetNoteSprite(string key, ButtonType lane) => sprites!.Find(key, lane);

    internal void Enter(NoteFrontBase note) => activeNoteList.Add(note);

    internal void Leave(NoteFrontBase note)
    {
        activeNoteList.Remove(note);
        frontNoteList_[(int)note.infoData!.FireNoteType].Give(note);
    }

    void activateNotesJustNow(NoteBatchInformation moment)
    {
        syncPairs.BeginMoment();
        foreach (var info in moment.informationList_)
        {
            var note = frontNoteList_[(int)info.FireNoteType].Take();
            note.Activate(info);
            syncPairs.Add(note);
        }
        syncPairs.EndMoment(MusicPos);
    }

    void GiveCommands()
    {
        for (; nextCommand < Chart.Commands.Count && Chart.Commands[nextCommand].At <= MusicPos; nextCommand++)
            if (RhythmGameStartData.Instance.PlayMode == RhythmGamePlayMode.Multi)
                InGameManager_.FeverTimeManager.StartFeverTimeCommand(Chart.Commands[nextCommand].Command);
    }

    bool IsNearer(NoteBase note, NoteBase than)
    {
        var line = InGameManager_.ButtonManager_.GetGirlButton(ButtonType.Button_03_BMS_1P_03)!.ShowPos_.Y;
        return MathF.Abs(note.Object.Y - line) < MathF.Abs(than.Object.Y - line);
    }
}
