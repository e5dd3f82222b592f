namespace Lanelight.Play;

/// <summary>One judgement on its way from the note to the record.</summary>
/// <param name="index_">The note's number in the chart.</param>
/// <param name="buttonType_">Its lane.</param>
/// <param name="addScore_">Points before the combo's rate and the score-up rate.</param>
/// <param name="addPower_">Change of life.</param>
/// <param name="addCombo_">1 lengthens the combo, -1 breaks it.</param>
/// <param name="noteType_">What was judged.</param>
/// <param name="result_">As measured.</param>
/// <param name="adjustedResult">As skills made it: what counts, is shown and heard.</param>
/// <param name="scoreUpRate">What skills and fever multiply the points by.</param>
public readonly record struct OneFrameData(
    int index_, ButtonType buttonType_, float addScore_, int addPower_, int addCombo_, JudgeNoteType noteType_,
    NoteResultType result_, NoteResultType adjustedResult, float scoreUpRate);

/// <summary>All judgements of a pass together; the results are those of the best one as measured.</summary>
public readonly record struct OneFrameTotalData(
    int addScore_, int addPower_, int addCombo_, NoteResultType result_, NoteResultType adjustedResult_)
{
    public static readonly OneFrameTotalData None = new(0, 0, 0, NoteResultType.None, NoteResultType.None);
}

/// <summary>Sounds that a pass's judgements ask for, each at most once, in the order in which they are played.</summary>
[Flags]
public enum JudgeSounds
{
    None = 0,
    Miss = 1,
    Bad = 2,
    Good = 4,
    Great = 8,
    Perfect = 16,
    FlickGood = 32,
    FlickGreat = 64,
    FlickPerfect = 128,
}

/// <summary>Gathers the judgements of a pass and folds them into the record, in the order in which they came.</summary>
public sealed class JudgementFold(InGameRecord record)
{
    readonly List<OneFrameData> waiting = new(5);

    public bool IsEmpty => waiting.Count == 0;

    public JudgeSounds Sounds { get; private set; }

    /// <summary>Called for each judgement when it has been counted, with its points; the combo stands in the record.</summary>
    public event Action<int>? Counted;

    public void Add(in OneFrameData judgement) => waiting.Add(judgement);

    public OneFrameTotalData ReflectOneFrameData()
    {
        Sounds = JudgeSounds.None;
        if (waiting.Count == 0)
            return OneFrameTotalData.None;

        var total = OneFrameTotalData.None;
        foreach (var judgement in waiting)
        {
            var comboChange = record.AddCombo(judgement.addCombo_);
            var comboRate = judgement.buttonType_ == ButtonType.None ? 1 : ScoreUtility.GetComboCorrectionRate(record.currentCombo);
            var points = ScoreUtility.Points(judgement.addScore_, comboRate, judgement.scoreUpRate);
            var isBest = judgement.result_ > total.result_;
            total = new OneFrameTotalData(
                total.addScore_ + points, total.addPower_ + judgement.addPower_, total.addCombo_ + comboChange,
                isBest ? judgement.result_ : total.result_, isBest ? judgement.adjustedResult : total.adjustedResult_);
            Sounds |= SoundOf(judgement);
            if (judgement.adjustedResult != NoteResultType.None)
                record.AddNoteCount(judgement.adjustedResult);
            Counted?.Invoke(points);
        }
        // A miss is heard only when nothing better happened in the same moment.
        if (total.adjustedResult_ == NoteResultType.Miss)
            Sounds |= JudgeSounds.Miss;
        waiting.Clear();
        return total;
    }

    static JudgeSounds SoundOf(in OneFrameData judgement)
    {
        var isFlick = judgement.noteType_ is JudgeNoteType.Flick or JudgeNoteType.LongEndFlick;
        return judgement.adjustedResult switch
        {
            NoteResultType.Bad => JudgeSounds.Bad,
            NoteResultType.Good => isFlick ? JudgeSounds.FlickGood : JudgeSounds.Good,
            NoteResultType.Great => isFlick ? JudgeSounds.FlickGreat : JudgeSounds.Great,
            NoteResultType.Perfect => isFlick ? JudgeSounds.FlickPerfect : JudgeSounds.Perfect,
            _ => JudgeSounds.None,
        };
    }
}
