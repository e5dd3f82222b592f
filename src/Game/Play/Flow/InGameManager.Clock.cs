namespace Lanelight.Play;

partial class InGameManager
{
    /// <summary>The clock may be this far from the music before it skips a pass, or runs more to catch up.</summary>
    const double MostDrift = 0.016;
    const int PassesBetweenTests = 6;

    /// <summary>The share of a smaller drift that each test takes back, unseen.</summary>
    const double Pull = 0.2;

    /// <summary>How long notes may outlast the music; a late timing and the slowest speaker are well within it.</summary>
    const double MostSilence = 2;

    int gameFrameCounter;
    int judgeAdjustFastCounter;
    int judgeAdjustSlowCounter;
    double inGameSec_;
    double secondsOfSilence;
    bool isApplauded;
    float beatsAfterClear;

    /// <summary>
    /// Seconds of the song as the player hears it, by which notes and commands go. It adds up passes, and the music
    /// only corrects it; before the first sound is heard it reads 0.
    /// </summary>
    public double GetInGameSec() => Math.Max(0, inGameSec_ - MusicManager_.LatencySec_);

    /// <summary>The beats that the hall moves to: those of the song, and after its end more of them while the crowd cheers.</summary>
    public float StageBeats => IsRehearsing ? 0 : NoteManager_.MusicBeats + beatsAfterClear;

    static int JudgementAdjustValue => RhythmGameStartData.Instance.JudgementAdjustValue;

    void ResetClock()
    {
        (gameFrameCounter, judgeAdjustFastCounter, judgeAdjustSlowCounter) = (0, 0, 0);
        (inGameSec_, secondsOfSilence) = (0, 0);
    }

    void updatePlayState()
    {
        gameFrameCounter++;
        var lead = gameFrameCounter % PassesBetweenTests == 0 ? LeadOverMusic() : 0;
        if (Math.Abs(lead) <= MostDrift)
            inGameSec_ -= lead * Pull;
        if (lead > MostDrift)
            InputManager_.ExecInput();
        else if (Pass(withInput: true))
            for (; lead < -MostDrift && GameStateCurrent_.IsPlaying(); lead += Time.Delta)
                Pass(withInput: false);
    }

    /// <summary>By how many seconds the clock is ahead of where the music, and the player's adjustment, want it.</summary>
    double LeadOverMusic() => MusicManager_ is { HasStarted: true, IsPlaying: true }
        ? inGameSec_ - MusicManager_.PlaybackTime - JudgementAdjustValue * BMSDefine.OneFrameIntervalIn60
        : 0;

    /// <summary>False when the clock is held.</summary>
    bool Pass(bool withInput)
    {
        StartSound();
        if (judgeAdjustSlowCounter < -JudgementAdjustValue)
        {
            judgeAdjustSlowCounter++;
            return false;
        }

        inGameSec_ += Time.Delta;
        if (InGameRecord_.ImmortalityTimer > 0)
            InGameRecord_.ImmortalityTimer -= Time.Delta;
        if (withInput)
            InputManager_.ExecInput();
        if (!GameStateCurrent_.HasSound())
            return false;

        NoteManager_.ExecUpdate(GetInGameSec());
        foreach (var part in parts)
            part.ExecUpdate(Time.Delta);
        Reflect();
        TransitionGameEndState();
        return true;
    }

    /// <summary>The first pass sets the music off, or one some frames later when the player wants it late.</summary>
    void StartSound()
    {
        if (GameStateCurrent_ is GameState.PlayingNone or GameState.PlayingMotion)
            ChangeGameState(GameStateCurrent_ + (GameState.PlayingSound - GameState.PlayingNone));
        if (!MusicManager_.HasStarted && judgeAdjustFastCounter++ >= JudgementAdjustValue)
            MusicManager_.PlayMusic();
    }
}
