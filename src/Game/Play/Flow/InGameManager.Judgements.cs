namespace Lanelight.Play;

partial class InGameManager
{
    JudgementFold fold = new(new InGameRecord(RhythmGamePlayMode.Single));

    /// <summary>The record that judgements go into: the play's, or that of the rehearsal.</summary>
    InGameRecord? counted;

    /// <summary>Raised with each judgement: the lane, what was judged and how, and whether others belong to the same moment.</summary>
    public event Action<ButtonType, JudgeNoteType, NoteResultType, bool>? OnJudgeNote;

    /// <summary>Raised with the life and the life at the start, whenever it has been shown anew.</summary>
    public event Action<int, int>? OnLifeChanged;

    /// <summary>Whether the notes that are judged now are those of the hidden rehearsal, of which no listener may hear.</summary>
    public bool IsRehearsing => counted != null && counted != InGameRecord_;

    /// <summary>Whoever changes the record's life calls it.</summary>
    public void ShowLife()
    {
        UIManager_.IPower_.UpdateView(InGameRecord_.iPower);
        if (!IsRehearsing)
            OnLifeChanged?.Invoke(InGameRecord_.iPower, InGameRecord_.PlayerMaxLife);
    }

    /// <summary>Every judgement and every miss of a note comes this way. It counts when the pass ends.</summary>
    public void RegisterOneFrameData(in OneFrameData judgement, bool isSync)
    {
        fold.Add(judgement);
        processHealSkill(judgement.adjustedResult);
        if (!IsRehearsing)
            OnJudgeNote?.Invoke(judgement.buttonType_, judgement.noteType_, judgement.adjustedResult, isSync);
    }

    void processHealSkill(NoteResultType adjustedResult)
    {
        if (SituationSkillManager_.HealOf(adjustedResult) is not { } heal)
            return;
        InGameRecord_.AddIPower(heal);
        ShowLife();
    }

    /// <summary>Makes the pass's judgements seen and heard, and the record grow.</summary>
    internal void Reflect()
    {
        if (fold.IsEmpty || counted == null)
            return;
        var total = fold.ReflectOneFrameData();
        counted.AddScore(total.addScore_);
        counted.AddIPower(total.addPower_);

        MusicManager_.PlaySE(fold.Sounds);
        UIManager_.Combo_.ExecUpdate(counted.currentCombo);
        ReflectOneFrameUIView(total);
    }

    void ReflectOneFrameUIView(in OneFrameTotalData total)
    {
        UIManager_.Result_.Show(total);
        UIManager_.Score_.UpdateView(total.addScore_, counted!.score);
        if (total.addPower_ != 0)
            ShowLife();
    }

    void OnCounted(int points)
    {
        ComboCharacterEffectManager.UpdateCombo(InGameRecord_.currentCombo);
        AddScoreManager.Play(points);
    }
}
