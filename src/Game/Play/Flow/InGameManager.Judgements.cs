namespace Lanelight.Play;

partial class InGameManager
{
    JudgementFold fold = new(new InGameRecord(RhythmGamePlayMode.Single));

    /// <summary>Raised with each judgement: the lane, what was judged and how, and whether others belong to the same moment.</summary>
    public event Action<ButtonType, JudgeNoteType, NoteResultType, bool>? OnJudgeNote;

    /// <summary>Every judgement and every miss of a note comes this way. It counts when the pass ends.</summary>
    public void RegisterOneFrameData(in OneFrameData judgement, bool isSync)
    {
        fold.Add(judgement);
        processHealSkill(judgement.adjustedResult);
        OnJudgeNote?.Invoke(judgement.buttonType_, judgement.noteType_, judgement.adjustedResult, isSync);
    }

    void processHealSkill(NoteResultType adjustedResult)
    {
        if (SituationSkillManager_.HealOf(adjustedResult) is not { } heal)
            return;
        InGameRecord_.AddIPower(heal);
        UIManager_.IPower_.UpdateView(InGameRecord_.iPower);
    }

    /// <summary>Makes the pass's judgements seen and heard, and the record grow.</summary>
    internal void Reflect()
    {
        if (fold.IsEmpty)
            return;
        var total = fold.ReflectOneFrameData();
        InGameRecord_.AddScore(total.addScore_);
        InGameRecord_.AddIPower(total.addPower_);

        MusicManager_.PlaySE(fold.Sounds);
        UIManager_.Combo_.ExecUpdate(InGameRecord_.currentCombo);
        UIManager_.Result_.Show(total);
        UIManager_.Score_.UpdateView(total.addScore_, InGameRecord_.score);
        if (total.addPower_ != 0)
            UIManager_.IPower_.UpdateView(InGameRecord_.iPower);
    }

    void OnCounted(int points)
    {
        ComboCharacterEffectManager.UpdateCombo(InGameRecord_.currentCombo);
        AddScoreManager.Play(points);
    }
}
