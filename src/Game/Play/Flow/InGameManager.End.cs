using Lanelight.Content;

namespace Lanelight.Play;

partial class InGameManager
{
    /// <summary>The music has ended and every note is judged.</summary>
    bool IsGameClear() => MusicManager_ is { HasStarted: true, IsPlaying: false } && InGameRecord_.IsEndAllNoteJudge_;

    /// <summary>A debug play never ends by itself.</summary>
    void TransitionGameEndState()
    {
        if (RhythmGameStartData.Instance.RhythmGameMode == RhythmGameMode.Debug)
            return;
        if (MusicManager_.HasFailed)
            Refuse();
        else if (IsGameClear())
            OnGameClear();
        else if (InGameRecord_ is { iPower: < 1, IsGameOverEffectPlayed: false })
            OnGameOver();
        else if (!InGameRecord_.IsEndAllNoteJudge_)
            EndWhatOutlastsTheMusic();
        else if (!isApplauded)
            Applaud();
    }

    /// <summary>The hall doesn't wait until the last chord has faded.</summary>
    void Applaud()
    {
        isApplauded = true;
        SoundManager.Instance.PlaySEOneShot("SE_CHEER_BIG");
    }

    /// <summary>No chart can keep a play going for ever: what the music leaves behind counts as missed.</summary>
    void EndWhatOutlastsTheMusic()
    {
        if (!MusicManager_.HasStarted || MusicManager_.IsPlaying)
            return;
        secondsOfSilence += Time.Delta;
        if (secondsOfSilence < MostSilence)
            return;

        NoteManager_.DeactivateAllNote();
        var rest = InGameRecord_.maxNoteCount - InGameRecord_.AllJudgeCount_;
        Log.Warning($"The music has ended; {rest} notes of the chart count as missed");
        InGameRecord_.AddCombo(-1);
        for (var i = 0; i < rest; i++)
            InGameRecord_.AddNoteCount(NoteResultType.Miss);
    }

    void OnGameClear()
    {
        ChangeGameState(GameState.GameClearAnimStart);
        LaneKeys.TurnOff();
        Mixer.Main.IsPrompt = false;
        foreach (var part in parts)
            part.OutroAnimation();
        ButtonManager_.FadeOutLineUI();
        GameOverCoverManager.HideGameOverScorePlate();
        if (InGameRecord_.IsFullCombo)
        {
            FullComboAnimator.Play();
            SoundManager.Instance.PlaySEOneShot("SE_RHYTHM_FULLCOMBO");
        }
        GameClearAnimController.PlayAnimation(InGameRecord_.IsFullCombo);
        SoundManager.Instance.PlaySEOneShot("SE_RHYTHM_CLEAR");
        SoundManager.Instance.PlaySEOneShot("SE_RHYTHM_CLEAR_VO");
        UIManager_.Combo_.Hide();
    }

    void OnGameOver()
    {
        if (RhythmGameStartData.Instance.PlayMode == RhythmGamePlayMode.Single)
        {
            ChangeGameState(GameState.GameOverMotionFirstStart);
            GameOverManager.GameOver();
        }
        else
        {
            InGameRecord_.IsGameOverEffectPlayed = true;
            GameOverCoverManager.ShowGameOverScorePlate();
        }
    }

    /// <summary>After a continue: full life, and a moment without damage.</summary>
    public void StartGameFromContinue()
    {
        InGameRecord_.IsSinglePlayGameOver = false;
        InGameRecord_.FullRecoveryIPower();
        InGameRecord_.ImmortalityTimer = BMSDefine.ContinueImmortalityTime;
        ShowLife();
        SoundManager.Instance.Pause(false);
        ChangeGameState(GameState.PlayingSound);
    }

    /// <summary>A song or chart that is missing or damaged can't be played, and gives no result.</summary>
    void Refuse()
    {
        ChangeGameState(GameState.Finish);
        Dialogs.Tell("dialog_rhythmgameBroken_title", "dialog_rhythmgameBroken_message", EscapeGame);
    }
}
