using System.Numerics;
using Lanelight.Boot;
using Lanelight.Content;
using Lanelight.Tutorial;
using static Lanelight.Client.OfferContentController;

namespace Lanelight.Play;

/// <summary>
/// One play of one chart, from its set-up to the scene that follows. It knows all parts of the play and calls them in
/// a fixed order; what state it is in decides who is called at all.
/// </summary>
public sealed partial class InGameManager : Component
{
    const string CrowdNoise = "SE_RHYTHM_GAYA";
    const float CrowdFade = 1.5f;

    /// <summary>Seconds without damage that outlast any song.</summary>
    const float TutorialImmortality = 99999;

    List<PlayPart> parts = [];
    SoundResource? gayaSoundResource;

    /// <summary>Switches that the debug window keeps; no play reads them.</summary>
    public static bool DebugNoDamageFlag { get; set; }
    public static bool DebugHigherScoreFlag { get; set; }

    public GameState GameStateCurrent_ { get; private set; } = GameState.Prepare;

    public InGameRecord InGameRecord_ { get; } = new(RhythmGameStartData.Instance.PlayMode);

    /// <summary>Where each lane's notes come from, in world units.</summary>
    public IReadOnlyList<Vector3> NoteStartPosList { get; set; } = [];

    public required Camera GameCamera_ { get; init; }
    public required Camera UICamera_ { get; init; }

    /// <summary>Holds all that lies on the lanes.</summary>
    public required Panel Field { get; init; }
    public required NoteManager NoteManager_ { get; init; }
    public required ButtonPlayManager ButtonManager_ { get; init; }
    public required InputManager InputManager_ { get; init; }
    public required MusicManager MusicManager_ { get; init; }
    public required SlideNoteManager SlideNoteManager { get; init; }
    public required SituationSkillManager SituationSkillManager_ { get; init; }
    public required FeverTimeManager FeverTimeManager { get; init; }
    public required ComboCharacterEffectManager ComboCharacterEffectManager { get; init; }
    public required InGamePlayDisplay UIManager_ { get; init; }
    public required AddScoreManager AddScoreManager { get; init; }
    public required GameOverManager GameOverManager { get; init; }
    public required GameOverCoverManager GameOverCoverManager { get; init; }
    public required RhythmGameStartAnimation GameStartAnimation { get; init; }
    public required RhythmGameClearAnimController GameClearAnimController { get; init; }
    public required RhythmGameFullComboAnimator FullComboAnimator { get; init; }
    public required BondsEffectManager BondsEffectManager { get; init; }
    public required CommandNoteManager CommandNoteManager_ { get; init; }
    public required InGameStageCommandManager StageCommandManager { get; init; }
    public required InGameStageManager StageManager { get; init; }
    public required BgCoverManager BgCoverManager { get; init; }
    public required InGameSDCharaContoller SDCharaContoller { get; init; }
    public required InGameCutinController InGameCutInController { get; init; }
    public required InGameStackNoticeManager StackNoticeManager { get; init; }
    public required FeverTimeDisplayController FeverDisplayController { get; init; }

    /// <summary>None in the light mode.</summary>
    public required PsylliumManager? PsylliumManager { get; set; }

    /// <summary>Half the width and height that the play's camera shows, in world units.</summary>
    public Vector2 GetScreenSize() => new(GameCamera_.Size * Display.Aspect, GameCamera_.Size);

    /// <summary>A play that is finished stays so.</summary>
    public void ChangeGameState(GameState targetState)
    {
        if (GameStateCurrent_ == GameState.Finish)
            return;
        if (targetState == GameState.PlayingNone)
            gayaSoundResource?.FadeOut(CrowdFade);
        GameStateCurrent_ = targetState;
    }

    public void ExecAwake()
    {
        var volumes = SettingsManager.Instance?.LoadLiveVolumeSettings() ?? SettingsManager.UsualLiveVolumes;
        SoundManager.Instance.SetOptionVolume(1, volumes.bgmVolume, volumes.seVolume, volumes.voiceVolume);
        Room = RhythmGameStartData.Instance.PlayMode == RhythmGamePlayMode.Multi ? Scene.Find<IPlayRoom>() : null;
        if (!TutorialManager.Instance.IsComplete)
            InGameRecord_.ImmortalityTimer = TutorialImmortality;
        parts = Object.GetAllBelow<PlayPart>(withInactive: true);
        UIManager_.ChangeUIAlpha(0);
        ChangeGameState(GameState.AwakeEnd);
    }

    /// <summary>Once a frame: what its state allows.</summary>
    public void ExecUpdate()
    {
        if (GameStateCurrent_.IsPlaying())
            updatePlayState();
        else if (GameStateCurrent_ >= GameState.GameClearAnimStart)
            beatsAfterClear += Time.Delta * NoteManager_.CurrentBpm / 60;

        // After the pass, so that a touch of the same moment still counts.
        if (BackKey.WentDown && GameStateCurrent_.IsPlaying())
            OnHardwareBackKey();
    }

    /// <summary>The player has left the window: a solo play that runs waits with its dialog open.</summary>
    public void Suspend()
    {
        if (GameStateCurrent_.IsPlaying())
            ButtonManager_.PauseButton?.ExecTouchBegan(default, 0);
    }

    /// <summary>Leaves the play without a result.</summary>
    public void EscapeGame()
    {
        var end = RhythmGameClearData.Instance;
        (end.RhythmGameInterruptedFlag, end.LeftInGameRecord) = (true, InGameRecord_);
        OnExit();
        SoundManager.Instance.StopAll(1);
        LeaveFor(MenuScreenType.Home);
        var song = RhythmGameStartData.Instance;
        TrackEvent(TrackCategory.Live, LIVE_FREE_RESULT_EVENT_NAME, $"{song.MusicTitle}-{song.Difficulty}",
            LIVE_FREE_RESULT_EVENT_PARAM_FAILED, 1);
    }

    public void OnGameClearAnimationFinished()
    {
        OnExit();
        RhythmGameClearData.Instance.UserInGameRecord = InGameRecord_;
        var isSolo = RhythmGameStartData.Instance.PlayMode == RhythmGamePlayMode.Single;
        LeaveFor(isSolo ? MenuScreenType.SoloLiveResult : MenuScreenType.MultiPlayResult);
    }

    /// <summary>A failed request leads to the title without an exit; no key may touch anything there.</summary>
    protected override void OnDestroy()
    {
        LaneKeys.TurnOff();
        Mixer.Main.IsPrompt = false;
    }

    static void LeaveFor(MenuScreenType screen)
    {
        MenuBootData.Instance.BootMenuScreenType = screen;
        Scene.Load(SceneNames.Menu);
    }

    void OnHardwareBackKey()
    {
        BackKey.Use();
        ButtonManager_.PauseButton?.ExecTouchBegan(default, 0);
    }

    void OnExit()
    {
        LaneKeys.TurnOff();
        foreach (var part in parts)
            part.OnExit();
        SoundManager.Instance.RemoveSoundBundle(PlayContent.MusicBundle);
        SettingsManager.Instance?.LoadSystemSettings();
    }
}
